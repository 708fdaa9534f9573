#include "games/sorting/goods_triple/level_view.h"

#include "games/kit/holds.h"

namespace sorting::goods_triple {
namespace {
constexpr float _shelfPositionZ = 3;   // new layers begin this far behind their shelf
constexpr int _durationDefault = 300;  // seconds, for the tutorial

Vec3 randomIn(Vec2 x, Vec2 y, Vec2 z) {
    return {randomFloat(x.x, x.y), randomFloat(y.x, y.y), randomFloat(z.x, z.y)};
}

// Painted parts keep their colour whatever the material's, but a waiting good is dark all over.
void makeTintable(Mesh& mesh) {
    if (mesh.shape().fixed.empty()) return;
    MeshShape shape = mesh.shape();
    shape.fixed.clear();
    mesh.set(std::move(shape));
}
}  // namespace

Ref<GoodsTripleGoodView> GoodsTripleGoodView::make(const GoodsTripleGoodConfig& kind) {
    auto good = copy(loadTemplate(kind.Template))->get<GoodsTripleGoodView>();
    good->ID = kind.ID;
    return good;
}

void GoodsTripleGoodView::created() {
    makeTintable(_renderer->mesh);
    SetPhysics(false);
}

void GoodsTripleGoodView::SetPhysics(bool value) {
    _rigidBody->type = value ? BodyType::dynamic : BodyType::kinematic;
    _collider->setOn(value);
}

void GoodsTripleGoodView::SetParentAndReset(Object& slot) {
    object().setParent(slot, false);
    object().setLocalPosition(Vec3(0));
    object().setLocalAngles(Vec3(0));
}

void GoodsTripleGoodView::ThrowByPhysics() {
    SetPhysics(true);
    AddForce();
}

void GoodsTripleGoodView::AddForce() {
    _rigidBody->addForce(randomIn(ThrustX, ThrustY, ThrustZ));
    _rigidBody->addTorque(randomIn(TorqueX, TorqueY, TorqueZ));
}

void GoodsTripleGoodsLayerView::AddGood(Ref<GoodsTripleGoodView> good) {
    if (good) good->SetParentAndReset(*_holders.at(GoodsMap.size()));
    GoodsMap.push_back(good);
}

void GoodsTripleGoodsLayerView::GetProducts() {
    GoodsMap.clear();
    for (auto& holder : _holders) GoodsMap.push_back(holder->getBelow<GoodsTripleGoodView>());
}

bool GoodsTripleGoodsLayerView::staysFull() const {
    const auto differ = [](auto& one, auto& other) { return one->ID != other->ID; };
    return GoodsMap.size() == triple && !holds(GoodsMap, nullptr) &&
           std::ranges::adjacent_find(GoodsMap, differ) != GoodsMap.end();
}

void GoodsTripleShelfView::GetLayers() {
    auto found = object().getAllBelow<GoodsTripleGoodsLayerView>();
    Layers.assign(found.begin(), found.end());
    for (auto& layer : Layers) layer->GetProducts();
}

bool GoodsTripleShelfView::frontIsEmpty() const {
    return std::ranges::none_of(_slots, [](auto& slot) { return slot->taken(); });
}

bool GoodsTripleShelfView::IsAllGoodsMatch() const {
    return std::ranges::all_of(
        _slots, [&](auto& slot) { return slot->good && slot->good->ID == _slots[0]->good->ID; });
}

void GoodsTripleLevelView::GenerateGoods(const GoodsTripleGameConfig& config, int level,
                                         const GoodsTripleResourcesManager& resourcesManager,
                                         const std::vector<int>& purchased) {
    if (level == 0) {
        Duration = _durationDefault;
        for (auto& shelf : Shelfs) shelf->GetLayers();
        return;
    }
    Duration = secondsOfLevel(config, level);
    const auto dealt = deal(goodsOfLevel(config, level), int(Shelfs.size()), kindsInPlay(config, purchased));
    for (size_t i = 0; i < Shelfs.size(); i++)
        for (const DealtLayer& ids : dealt[i]) {
            Ref<Object> made = copy(resourcesManager.GoodsLayer, Shelfs[i]->object());
            made->name = std::to_string(Shelfs[i]->Layers.size());
            made->setLocalPosition(deep(flat(made->localPosition()), _shelfPositionZ));
            auto layer = Shelfs[i]->Layers.emplace_back(made->get<GoodsTripleGoodsLayerView>());
            for (int id : ids)
                layer->AddGood(id == noGood ? nullptr : GoodsTripleGoodView::make(config.GoodsMap.at(id)));
        }
}

Slots GoodsTripleLevelView::slots() const {
    Slots all;
    for (auto& shelf : Shelfs) all.insert(all.end(), shelf->_slots.begin(), shelf->_slots.end());
    return all;
}

Ref<GoodsTripleGoodSlotView> GoodsTripleLevelView::slot(int shelf, int place) const {
    if (size_t(shelf) >= Shelfs.size() || size_t(place) >= Shelfs[shelf]->_slots.size()) return {};
    return Shelfs[shelf]->_slots[place];
}
}  // namespace sorting::goods_triple
