#pragma once
// The row in which passengers wait, those of a colour side by side: for their bus, or without buses until
// they are three. It grows by temporary slots while help is on its way.
#include "games/tile_templates/bus_stop/slots.h"

namespace tile_templates::bus_stop {

class BusStopDockBehavior : public Component {
public:
    Ref<Passenger> LastPickedObject;  // who can still be sent back
    int reservedSlots = 0;            // for those whom a hint is fetching

    void Init();
    bool IsFilled() const { return slots.back()->IsOccupied(); }
    bool IsEmpty() const { return !slots.front()->IsOccupied(); }
    int GetSlotsAvailable() const;  // neither taken nor reserved
    int AmountInSlots(ElementType type) const;
    std::vector<Ref<Passenger>> passengers() const;
    std::vector<Ref<Passenger>> GetHintCharacters() const;  // of the commonest colour

    void SubmitToSlot(Passenger& passenger, bool instant);  // only while it isn't filled
    void RemoveLastPicked();
    void OnMovementEnded(const SlotCase& slotCase);
    void checkNowAndThen();  // late in every frame
    void DisposeQuickly();

    void DisableRevert() { LastPickedObject = nullptr; }
    void SetOverlayPosition() { object().setPosition(deep(flat(defaultContainerPosition), 1)); }
    void SetDefaultPosition() { object().setPosition(defaultContainerPosition); }
    void MyDebug() const;
    FIELDS()

private:
    size_t CalculateIndexSlots(ElementType type) const;
    void Insert(SlotCase slotCase, size_t index, bool instant);
    void ShiftAllLeft();
    void takeOut(const SlotCase& slotCase);

    bool CheckMatch(bool remove);
    bool CheckDockMatch(bool remove);
    void RemoveMatch(std::vector<SlotCase> three);
    void CheckBusMatch();
    bool ShouldWaitForBus() const;

    void AddTempSlots();
    void dropTempSlots();  // the last three, if they are free

    std::vector<Ref<BusStopSlotBehavior>> slots;
    Vec3 defaultContainerPosition{0};
    float sinceCheck = 0;
    int addedDepth = 0;
    SlotCase addedBusStopSlotCase;  // for whom the last ones were added
    Round removals;
};

}  // namespace tile_templates::bus_stop
