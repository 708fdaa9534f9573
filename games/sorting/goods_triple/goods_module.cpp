#include "games/sorting/goods_triple/goods_module.h"

#include "engine/physics/search3d.h"

namespace sorting::goods_triple {
namespace {
constexpr float _moveLayersDuration = 0.5f, _goodsMergeDuration = 0.3f;  // seconds
constexpr float _goodMoveToNewSlotDuration = 0.1f, _goodMoveBackDuration = 0.2f;
constexpr float _slotSize = 0.4f;  // between slots, and between layers
constexpr int layersInSight = 2;   // the others stand behind the shelf's back
const Color _materialDefaultColor = Color::white, _materialInactiveColor{0.2f, 0.2f, 0.2f, 1};

// The first layer goes to this row, 0 being the front, and the others line up behind it.
void lineUp(GoodsTripleShelfView& shelf, int row) {
    for (auto& layer : shelf.Layers) {
        layer->object().setOn(row < layersInSight);
        moveLocalTo(layer->object(), Axis::z, _slotSize * float(row++), _moveLayersDuration)
            .ease(Ease::OutQuad)
            .alone();
    }
}
}  // namespace

void GoodsTripleGoodsModule::Initialize() {
    for (auto& good : _levelView->object().getAllBelow<GoodsTripleGoodView>()) {
        good->ApplyMaterial(_materialInactiveColor);
        _goodsCount++;
    }
    for (auto& shelf : _levelView->Shelfs) TryToMoveShelfLayers(shelf);

    listen(_gameView->TouchManager->ON_DOWN, [this](const Pointer& event) { OnDown(event); });
    listen(_gameView->TouchManager->ON_UP, [this](const Pointer& event) { OnUp(event); });
    listen(_levelManager->ON_EXECUTE_HINT_TOOL, [this](const Slots& slots) { OnExecuteHintTool(slots); });
}

void GoodsTripleGoodsModule::Dispose() {
    letGo();
    _controller.reset();
}

// ---- Dragging

GoodsTripleGoodsModule::Slot GoodsTripleGoodsModule::slotAt(Vec2 screenPoint) const {
    auto hit = castRay(_gameView->Camera->ray(screenPoint));
    return hit ? hit->object().get<GoodsTripleGoodSlotView>() : nullptr;
}

void GoodsTripleGoodsModule::OnDown(const Pointer& event) {
    if (_controller) return;
    Slot slot = slotAt(event.position);
    if (!slot || !slot->good) return;
    _clickedSlot = slot;
    finger = event.id;
    _controller.emplace(slot->good, *_context).FollowTouch(event);
}

void GoodsTripleGoodsModule::OnUp(const Pointer& event) {
    if (finger != event.id) return;
    finger.reset();
    Slot target = slotAt(event.position + Vec2(0, _gameConfig->TouchShiftY * _gameView->Canvas->scale()));
    const bool free = target && !target->taken() && !event.cancelled;
    if (!free) target = _clickedSlot;
    const float duration = free ? _goodMoveToNewSlotDuration : _goodMoveBackDuration;
    target->awaitsGood = true;
    _controller->MoveToPosition(target->Position(), duration);
    DelayAction(duration, [this, target] { GoodArrivedToSlot(target); });
}

void GoodsTripleGoodsModule::GoodArrivedToSlot(Slot slot) {
    Good good = _controller->View;
    _controller.reset();
    good->SetParentAndReset(slot->object());
    slot->awaitsGood = false;
    if (slot != _clickedSlot) {
        _clickedSlot->good = {};
        slot->good = good;
        TryToMergeGoods(FindShelf(slot));
        if (FindShelf(slot) != FindShelf(_clickedSlot)) TryToMoveShelfLayers(FindShelf(_clickedSlot));
    }
    _gameManager->FireVibrate();
}

// ---- Layers

void GoodsTripleGoodsModule::TryToMoveShelfLayers(Shelf shelf) {
    if (!shelf->frontIsEmpty() || shelf->advancing) return;
    if (!wouldFillUp(shelf)) return MoveShelfLayers(shelf);
    DelayAction(_moveLayersDuration, [this, shelf] { TryToMoveShelfLayers(shelf); });
}

// On a full board nothing can be moved any more, so the layer that would fill it waits for a merge.
bool GoodsTripleGoodsModule::wouldFillUp(Shelf shelf) const {
    return std::ranges::all_of(_levelView->Shelfs, [&](const Shelf& one) {
        if (one != shelf && !one->advancing)
            return std::ranges::all_of(one->_slots, &GoodsTripleGoodSlotView::taken);
        return !one->Layers.empty() && one->Layers.front()->staysFull();
    });
}

void GoodsTripleGoodsModule::MoveShelfLayers(Shelf shelf) {
    shelf->advancing = true;
    lineUp(*shelf, 0);
    DelayAction(_moveLayersDuration, [this, shelf] { OnShelfLayersAnimationFinished(shelf); });
}

void GoodsTripleGoodsModule::OnShelfLayersAnimationFinished(Shelf shelf) {
    shelf->advancing = false;
    // A quick child has put a good there meanwhile: the layer steps back and waits.
    if (!shelf->frontIsEmpty()) return lineUp(*shelf, 1);

    if (!shelf->Layers.empty()) {
        const auto goods = shelf->Layers.front()->GoodsMap;
        shelf->Layers.pop_front();
        for (size_t place = 0; place < goods.size(); place++) {
            if (!goods[place]) continue;
            shelf->_slots[place]->good = goods[place];
            goods[place]->ApplyMaterial(_materialDefaultColor);
            goods[place]->SetParentAndReset(shelf->_slots[place]->object());
        }
        TryToMergeGoods(shelf);
    }
    advanceIfNothingShows();
}

// Behind an empty layer the next one waits until a good has come and gone. With no good left on any front,
// it would wait for ever.
void GoodsTripleGoodsModule::advanceIfNothingShows() {
    auto& shelves = _levelView->Shelfs;
    auto idle = [](const Shelf& shelf) { return shelf->frontIsEmpty() && !shelf->advancing; };
    if (_goodsCount < 1 || !std::ranges::all_of(shelves, idle)) return;
    for (auto& shelf : shelves)
        if (!shelf->Layers.empty()) MoveShelfLayers(shelf);
}

// ---- Clearing

void GoodsTripleGoodsModule::TryToMergeGoods(Shelf shelf) {
    if (!shelf->IsAllGoodsMatch()) return;
    std::vector<Good> goods;
    for (auto& slot : shelf->_slots) goods.push_back(std::exchange(slot->good, {}));
    moveLocalTo(goods.front()->object(), Axis::x, _slotSize, _goodsMergeDuration).ease(Ease::OutQuad);
    moveLocalTo(goods.back()->object(), Axis::x, -_slotSize, _goodsMergeDuration).ease(Ease::OutQuad);
    DelayAction(_goodsMergeDuration, [this, shelf, goods] { MergeGoodsFinished(shelf, goods); });
}

void GoodsTripleGoodsModule::MergeGoodsFinished(Shelf shelf, const std::vector<Good>& goods) {
    AddStars(int(goods.size()), shelf->object().position());
    _levelManager->FireGoodsMerged();
    for (const Good& good : goods) KillGood(good);
    TryToMoveShelfLayers(shelf);
    completeIfCleared();
}

void GoodsTripleGoodsModule::OnExecuteHintTool(const Slots& slotsToKill) {
    for (auto& slot : slotsToKill) KillGood(std::exchange(slot->good, {}));
    AddStars(int(slotsToKill.size()), slotsToKill.at(1)->Position());
    for (auto& slot : slotsToKill) TryToMoveShelfLayers(FindShelf(slot));
    completeIfCleared();
}

void GoodsTripleGoodsModule::AddStars(int count, Vec3 position) {
    _levelManager->Model->Stars += count;
    _levelManager->Model->SetChanged();
    _UISpriteManager->FireSpawnUISprite(count, position);
}

void GoodsTripleGoodsModule::KillGood(Good good) {
    destroy(Ref<Object>(good->object()));
    _goodsCount--;
}

void GoodsTripleGoodsModule::completeIfCleared() {
    if (_goodsCount > 0) return;
    _gameManager->FireTryToShowInt();
    _levelManager->FireGoodsOver();
}
}  // namespace sorting::goods_triple
