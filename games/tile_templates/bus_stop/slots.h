#pragma once
// A place in the dock, and a passenger who has one.
#include "games/tile_templates/bus_stop/passenger.h"

namespace tile_templates::bus_stop {

class BusStopSlotCase : public std::enable_shared_from_this<BusStopSlotCase> {
public:
    enum class MoveType { Submit, Shift };  // into the dock, along it

    Ref<Passenger> Behavior;
    bool IsBeingRemoved = false, IsMoving = true;
    MoveType moveType = MoveType::Submit;

    explicit BusStopSlotCase(Passenger& passenger) : Behavior(passenger) {}
    bool walksIn() const { return IsMoving && moveType == MoveType::Submit; }
    void SubmitMove(Vec3 position, bool instant);
    void ShiftMove(Vec3 position);
    void Clear(bool disableBlock);

private:
    std::function<void()> endOfMove(bool rotate);

    Timer instantEnd;
};
using SlotCase = std::shared_ptr<BusStopSlotCase>;

class BusStopSlotBehavior : public Component {
public:
    Vec3 offset{0};
    Ref<Sprite> backImage, coloredImage;  // a temporary slot has none
    SlotCase held;

    Vec3 Position() const { return object().position() + offset; }
    bool IsOccupied() const { return bool(held); }
    void Assign(SlotCase slotCase, bool instant);
    void AssingFast(SlotCase slotCase);
    SlotCase RemoveSlot() { return std::exchange(held, nullptr); }
    void RestoreColor(Color color);  // the old one shrinks away over it
    void Clear();

    // One step further along the row.
    static Ref<BusStopSlotBehavior> GetTempSlot(const BusStopSlotBehavior& last,
                                                const BusStopSlotBehavior& prevLast);
    FIELDS(offset, backImage, coloredImage)

private:
    Tween colorCase;
};

}  // namespace tile_templates::bus_stop
