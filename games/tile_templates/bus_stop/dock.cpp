#include "games/tile_templates/bus_stop/dock.h"

#include "games/kit/interval.h"
#include "games/tile_templates/bus_stop/bus_stop.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::bus_stop {
namespace {
constexpr size_t matchSize = 3, tempSlotsAtOnce = 3;
constexpr int mostTempRows = 2;
constexpr float checkEvery = 0.25f;                   // seconds
constexpr float matchScale = 1.3f, matchTime = 0.3f;  // before they vanish
constexpr float highlightTime = 1;
constexpr Vec3 highlightOffset{0, 0, -0.2f};

bool withBuses() { return BusStopGameController::Data().activateVehicles; }
BusStopLevelController& level() { return *BusStopLevelController::Instance; }
}  // namespace

void BusStopDockBehavior::Init() {
    defaultContainerPosition = object().position();
    DisableRevert();
    slots = object().getAllBelow<BusStopSlotBehavior>();
}

std::vector<Ref<Passenger>> BusStopDockBehavior::passengers() const {
    std::vector<Ref<Passenger>> found;
    for (auto& slot : slots)
        if (slot->held) found.push_back(slot->held->Behavior);
    return found;
}

int BusStopDockBehavior::GetSlotsAvailable() const {
    return int(std::ranges::count(slots, false, [](auto& slot) { return slot->IsOccupied(); })) -
           reservedSlots;
}

int BusStopDockBehavior::AmountInSlots(ElementType type) const {
    return int(std::ranges::count(passengers(), type, [](auto& one) { return one->type; }));
}

std::vector<Ref<Passenger>> BusStopDockBehavior::GetHintCharacters() const {
    std::vector<Ref<Passenger>> group = passengers();
    if (group.empty()) return group;
    const ElementType commonest =
        std::ranges::max(group, {}, [this](auto& one) { return AmountInSlots(one->type); })->type;
    std::erase_if(group, [&](auto& one) { return one->type != commonest; });
    return group;
}

// ---- Coming and going

size_t BusStopDockBehavior::CalculateIndexSlots(ElementType type) const {
    auto holds = [&](size_t i) { return slots[i]->held && slots[i]->held->Behavior->type == type; };
    size_t index = 0;
    while (slots.at(index)->held && !holds(index)) index++;
    while (index < slots.size() && holds(index)) index++;
    return index;
}

void BusStopDockBehavior::SubmitToSlot(Passenger& passenger, bool instant) {
    auto slotCase = std::make_shared<BusStopSlotCase>(passenger);
    Insert(slotCase, CalculateIndexSlots(passenger.type), instant);
    LastPickedObject = passenger;
    if (CheckMatch(false) || (withBuses() && IsFilled() && ShouldWaitForBus())) {
        if (addedDepth >= mostTempRows) return;
        addedBusStopSlotCase = slotCase;
        AddTempSlots();
    } else if (!withBuses() && IsFilled()) {
        level().OnSlotsFilled();
    }
}

// Those from there on move one slot further.
void BusStopDockBehavior::Insert(SlotCase carried, size_t index, bool instant) {
    for (; carried; index++) {
        SlotCase next = slots.at(index)->RemoveSlot();
        if (carried->walksIn()) slots[index]->Assign(carried, instant);
        else slots[index]->AssingFast(carried);
        carried = next;
    }
}

void BusStopDockBehavior::ShiftAllLeft() {
    size_t free = 0;
    for (size_t i = 0; i < slots.size(); i++) {
        if (!slots[i]->held) continue;
        if (i > free) Insert(slots[i]->RemoveSlot(), free, false);
        free++;
    }
    for (size_t i = free; i < slots.size(); i++) slots[i]->RestoreColor(Color::white);
}

void BusStopDockBehavior::takeOut(const SlotCase& slotCase) {
    for (auto& slot : slots)
        if (slot->held == slotCase) slot->RemoveSlot();
}

void BusStopDockBehavior::RemoveLastPicked() {
    const Ref<Passenger> picked = std::exchange(LastPickedObject, nullptr);
    for (auto& slot : slots)
        if (slot->held && slot->held->Behavior == picked) slot->RemoveSlot()->Clear(false);
    ShiftAllLeft();
}

void BusStopDockBehavior::OnMovementEnded(const SlotCase& slotCase) {
    CheckMatch(true);
    for (auto& slot : slots)
        if (slot->held && (slot->held->IsMoving || slot->held->IsBeingRemoved)) return;
    ShiftAllLeft();
    if (slotCase != addedBusStopSlotCase) dropTempSlots();
}

void BusStopDockBehavior::checkNowAndThen() {
    if (!intervalOver(sinceCheck, checkEvery) || IsEmpty()) return;
    const bool matched = CheckMatch(true);
    const bool hopeless = withBuses() ? level().buses->CollectingBusStopBus && !ShouldWaitForBus() : !matched;
    if (hopeless && IsFilled()) level().OnSlotsFilled();
}

void BusStopDockBehavior::DisposeQuickly() {
    removals.end();
    DisableRevert();
    reservedSlots = 0;
    for (auto& slot : slots) slot->Clear();
    while (addedDepth > 0) dropTempSlots();
}

// ---- Who may leave

bool BusStopDockBehavior::CheckMatch(bool remove) {
    if (IsEmpty()) return false;
    if (!withBuses()) return CheckDockMatch(remove);
    CheckBusMatch();
    return false;
}

// Without `remove` those count too who are still on their way in.
bool BusStopDockBehavior::CheckDockMatch(bool remove) {
    std::vector<SlotCase> run;
    for (auto& slot : slots) {
        const SlotCase one = slot->held;
        if (!one) break;
        const bool joins = !run.empty() && run[0]->Behavior->type == one->Behavior->type;
        if (!joins || one->IsBeingRemoved || (remove && one->IsMoving)) run.clear();
        if (!one->IsBeingRemoved) run.push_back(one);
        if (run.size() < matchSize) continue;
        if (remove) RemoveMatch(run);
        return true;
    }
    return false;
}

void BusStopDockBehavior::RemoveMatch(std::vector<SlotCase> three) {
    DisableRevert();
    for (const SlotCase& one : three) one->IsBeingRemoved = true;
    auto grow = [three](float size) {
        for (const SlotCase& one : three) one->Behavior->object().setLocalScale(size);
    };
    removals.add(count(*this, 1, matchScale, matchTime, grow)).ease(Ease::InSine).then(*this, [this, three] {
        for (const SlotCase& one : three) {
            ParticlesController::PlayParticle("Slot Highlight")
                .SetDuration(highlightTime)
                .SetPosition(one->Behavior->object().position() + highlightOffset);
            one->Clear(true);
            takeOut(one);
        }
        ShiftAllLeft();
        dropTempSlots();
        level().OnMatchCompleted();
    });
}

void BusStopDockBehavior::CheckBusMatch() {
    Ref<BusStopBusBehavior> bus = level().buses->CollectingBusStopBus;
    if (!bus || !bus->IsAvailableToEnter) return;
    bool boarded = false;
    for (auto& slot : slots) {
        if (!slot->held || slot->held->Behavior->type != bus->Type || !bus->HasAvailableSit()) continue;
        bus->Collect(*slot->RemoveSlot()->Behavior);
        boarded = true;
    }
    if (!boarded) return;
    DisableRevert();
    ShiftAllLeft();
}

bool BusStopDockBehavior::ShouldWaitForBus() const {
    Ref<BusStopBusBehavior> bus = level().buses->CollectingBusStopBus;
    if (bus && !bus->HasAvailableSit()) bus = level().buses->WaitingBusStopBus;
    return bus && (AmountInSlots(bus->Type) > 0 || level().isOnTheWay(bus->Type));
}

// ---- Temporary slots

void BusStopDockBehavior::AddTempSlots() {
    addedDepth++;
    for (size_t i = 0; i < tempSlotsAtOnce; i++)
        slots.push_back(BusStopSlotBehavior::GetTempSlot(*slots.back(), *slots[slots.size() - 2]));
}

void BusStopDockBehavior::dropTempSlots() {
    if (addedDepth == 0 || slots[slots.size() - tempSlotsAtOnce]->IsOccupied()) return;
    addedDepth--;
    for (size_t i = 0; i < tempSlotsAtOnce; i++) {
        destroy(Ref<Object>(slots.back()->object()));
        slots.pop_back();
    }
}

void BusStopDockBehavior::MyDebug() const {
    logInfo("Slots Count: {0}", slots.size());
    for (size_t i = 0; i < slots.size(); i++) logInfo("Slot {0}: {1}", i, slots[i]->held ? "True" : "False");
}

}  // namespace tile_templates::bus_stop
