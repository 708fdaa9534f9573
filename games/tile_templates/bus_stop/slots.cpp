/*
 * Moves passengers into the dock and along it. A slot takes a case into held and starts its move;
 * when the move is over, the case clears IsMoving and then reports to the dock. Slots also change
 * their colour, and a further slot can be derived from the last two.
 */
#include "games/tile_templates/bus_stop/slots.h"

#include "games/tile_templates/bus_stop/bus_stop.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float colorTime = 0.15f;  // seconds
}  // namespace

void BusStopSlotCase::SubmitMove(Vec3 position, bool instant) {
    IsMoving = true;
    moveType = MoveType::Submit;
    // The end of an earlier instant move must not be reported for this one.
    instantEnd.cancel();
    if (!instant) return Behavior->MoveTo({position}, false, endOfMove(true));
    Behavior->stopWalking();
    Behavior->object().setPosition(position);
    instantEnd = Behavior->after(0, endOfMove(true));
}

void BusStopSlotCase::ShiftMove(Vec3 position) {
    IsMoving = true;
    moveType = MoveType::Shift;
    instantEnd.cancel();
    // A running walk keeps its callback: a passenger still on its way in turns to rest on arrival,
    // though walksIn() is already false.
    if (Behavior->IsMovementActive()) Behavior->ChangeLastPositionInPath(position);
    else Behavior->MoveTo({position}, true, endOfMove(false));
}

std::function<void()> BusStopSlotCase::endOfMove(bool rotate) {
    // The shared pointer keeps the case alive for the callback, so a case must be owned by a
    // SlotCase.
    return [self = shared_from_this(), rotate] {
        self->IsMoving = false;
        // It looks out for its bus, or at the child where none will come.
        if (rotate) self->Behavior->turnToRest(BusStopGameController::Data().activateVehicles ? 0 : 180);
        BusStopLevelController::Instance->BusStopDock().OnMovementEnded(self);
    };
}

void BusStopSlotCase::Clear(bool disableBlock) {
    instantEnd.cancel();
    Behavior->Unload();
    if (disableBlock) Behavior->object().setOn(false);
}

void BusStopSlotBehavior::Assign(SlotCase slotCase, bool instant) {
    held = std::move(slotCase);
    held->SubmitMove(Position(), instant);
}

void BusStopSlotBehavior::AssingFast(SlotCase slotCase) {
    held = std::move(slotCase);
    held->ShiftMove(Position());
}

void BusStopSlotBehavior::RestoreColor(Color color) {
    if (!backImage || !coloredImage) return;
    colorCase.end();
    // The back takes the new colour at once, the image over it the old one.
    coloredImage->color = std::exchange(backImage->color, color);
    coloredImage->object().setOn(true);
    colorCase = scaleTo(coloredImage->object(), 0, colorTime).from(1.0f).thenHide();
}

void BusStopSlotBehavior::Clear() {
    colorCase.end();
    if (backImage) backImage->color = Color::white;
    if (coloredImage) coloredImage->object().setOn(false);
    if (held) RemoveSlot()->Clear(true);
}

Ref<BusStopSlotBehavior> BusStopSlotBehavior::GetTempSlot(const BusStopSlotBehavior& last,
                                                          const BusStopSlotBehavior& prevLast) {
    Ref<Object> slot = makeObject("Temp Slot", last.object().parent());
    // With prevLast at x = 1 and last at x = 2 this gives 3. Their offsets are included, so the
    // new slot's own stays zero.
    slot->setPosition(2.0f * last.Position() - prevLast.Position());
    return slot->add<BusStopSlotBehavior>();
}

}  // namespace tile_templates::bus_stop
