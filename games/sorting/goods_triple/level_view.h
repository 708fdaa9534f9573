#pragma once
// What a level is made of: shelves with three slots in front, and layers of goods that wait behind them.
#include "engine/draw/model.h"
#include "engine/physics/body3d.h"
#include "engine/physics/collider3d.h"
#include "games/sorting/goods_triple/dealing.h"

namespace sorting::goods_triple {
class GoodsTripleGoodView : public Component {
public:
    Vec2 ThrustX{0}, ThrustY{0}, ThrustZ{0}, TorqueX{0}, TorqueY{0}, TorqueZ{0};  // lowest and highest
    Ref<Model> _renderer;
    Ref<Body3D> _rigidBody;
    Ref<Collider3D> _collider;
    int ID = 0;         // equal ones match
    bool held = false;  // on the finger, or flying to a slot

    static Ref<GoodsTripleGoodView> make(const GoodsTripleGoodConfig& kind);
    void SetPhysics(bool value);
    void ApplyMaterial(Color color) { _renderer->own().color = color; }
    void SetParentAndReset(Object& slot);
    void ThrowByPhysics();
    void AddForce();

    void created() override;
    FIELDS(ThrustX, ThrustY, ThrustZ, TorqueX, TorqueY, TorqueZ, _renderer, _rigidBody, _collider)
};

class GoodsTripleGoodSlotView : public Component {
public:
    Ref<BoxCollider3D> _collider;
    Ref<GoodsTripleGoodView> good;
    bool awaitsGood = false;  // one is flying here

    bool taken() const { return good || awaitsGood; }
    void Enabled(bool value) { _collider->setOn(value); }
    Vec3 ColliderSize() const { return _collider->size * object().scale(); }
    Vec3 Position() const { return object().position(); }
    FIELDS(_collider)
};
using Slots = std::vector<Ref<GoodsTripleGoodSlotView>>;

class GoodsTripleGoodsLayerView : public Component {
public:
    std::vector<Ref<Object>> _holders;
    std::vector<Ref<GoodsTripleGoodView>> GoodsMap;  // by place; an empty one is an empty place

    void AddGood(Ref<GoodsTripleGoodView> good);
    void GetProducts();      // those that its template put there
    bool staysFull() const;  // no place is free, and its goods don't merge
    FIELDS(_holders)
};

class GoodsTripleShelfView : public Component {
public:
    Slots _slots;
    std::deque<Ref<GoodsTripleGoodsLayerView>> Layers;  // the next one first
    bool advancing = false;                             // that one is on its way to the front

    void GetLayers();  // those that its template put there
    bool frontIsEmpty() const;
    bool IsAllGoodsMatch() const;
    FIELDS(_slots)
};

class GoodsTripleLevelView : public Component {
public:
    std::vector<Ref<GoodsTripleShelfView>> Shelfs;
    int Duration = 0;  // seconds

    void GenerateGoods(const GoodsTripleGameConfig& config, int level,
                       const GoodsTripleResourcesManager& resourcesManager,
                       const std::vector<int>& purchased);
    Slots slots() const;                                            // shelf by shelf
    Ref<GoodsTripleGoodSlotView> slot(int shelf, int place) const;  // empty when there is none

    void created() override { Shelfs = object().getAllBelow<GoodsTripleShelfView>(); }
    FIELDS()
};
}  // namespace sorting::goods_triple
