#pragma once
// Where the child makes what is ordered: ingredients, the grill, the plate on which all is stacked, the bin.
#include "games/action/restaurant/restaurant.h"

namespace action::restaurant {

class RK_ProductMover;

class RK_IngredientsController : public Touchable {
public:
    int factoryID = 1;
    bool needsProcess = false;  // it goes on the grill first
    Sound itemPick;

    void touched() override;
    FIELDS_OF(Touchable, factoryID, needsProcess, itemPick)

private:
    double nextAt = 0;
};

class RK_GrillController : public Touchable {
public:
    static inline Ref<RK_GrillController> Instance;

    Ref<Object> lightGO;  // a child each for: idle, done and kept warm, burnt
    Ref<Object> heat;     // shown while it is on
    Sound frySfx, readySfx, overburnSfx;

    Ref<RK_ProductMover> patty;

    void touched() override;
    void created() override { Instance = *this; }
    void frame() override;
    FIELDS_OF(Touchable, lightGO, heat, frySfx, readySfx, overburnSfx)
};

// An ingredient on its way, and the patty on the grill.
class RK_ProductMover : public Carried {
public:
    enum class State { raw, cooked, burnt, plain };

    int factoryID = 0;
    State state = State::plain;

    void touched() override;  // on the grill
    void frame() override;
    FIELDS_OF(Carried)

protected:
    Ref<Object> goal() const override;
    void letGo(const Ref<Object>& goal) override;

private:
    bool fries() const { return RK_GrillController::Instance->patty == *this; }
    void layOnGrill();
    void become(State next, const Sound& sound);

    float time = 0;  // in this state, on the grill
};

class RK_TrashBinController : public Component {
public:
    static inline Ref<RK_TrashBinController> Instance;
    static constexpr int globalTrashLoss = 15;

    Ref<Object> state;  // a child each for: closed, open
    Sound deleteSfx, trashSfx;

    void take(const Sound& sound, const std::string& price) const;
    void created() override { Instance = *this; }
    void frame() override;
    FIELDS(state, deleteSfx, trashSfx)
};

class RK_PlateController : public Carried {
public:
    static inline Ref<RK_PlateController> Instance;

    std::vector<int> deliveryQueueItemsContent;  // the lowest first

    bool isFull() const { return int(deliveryQueueItemsContent.size()) >= game().maxSlotState; }
    bool reaches(const Object& thing) const;  // lies above the plate, or beside what is on it
    void add(RK_ProductMover& ingredient);

    void touched() override;
    void created() override;
    FIELDS_OF(Carried)

protected:
    Ref<Object> goal() const override;
    void letGo(const Ref<Object>& goal) override;

private:
    bool isNearBin() const;
    void clear();

    std::vector<Ref<Object>> layers;
    Vec3 initialPosition{0};
    double nextAt = 0;
};

}  // namespace action::restaurant
