/*
 * Three boosters act on the level: one walks the passenger picked last back from the dock, one
 * brings missing passengers of a colour to the bus or dock, one swaps passengers among their
 * cells. Each Activate returns false when it has nothing to do; otherwise it raises IsBusy, which
 * falls when the walk ends or a timer runs out. The hint works in steps: wantedByBus or
 * wantedByDock settles colour and count, gather finds the passengers, and fetch shrinks them and
 * hands them over.
 */
#include "games/tile_templates/bus_stop/power_ups.h"

#include "games/tile_templates/bus_stop/bus_stop.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float busySeconds = 1, shrinkTime = 0.3f;
constexpr float soonestBack = 0.05f, latestBack = 0.4f;  // seconds until a shuffled passenger shows again

BusStopLevelController& level() { return *BusStopLevelController::Instance; }
bool withBuses() { return BusStopGameController::Data().activateVehicles; }

struct Wanted {
    ElementType colour = ElementType::Empty;
    int count = 0;  // 0: no hint can help now
};

Wanted wantedByBus() {
    Ref<BusStopBusBehavior> bus = level().buses->CollectingBusStopBus;
    if (!bus || !bus->IsAvailableToEnter) return {};
    return {bus->Type, seatsInBus - bus->PassengersCount()};
}

Wanted wantedByDock() {
    const std::vector<Ref<Passenger>> group = level().BusStopDock().GetHintCharacters();
    // An empty group leaves the colour to a pick among the active passengers.
    const Ref<Passenger> like = group.empty() ? pick(level().GetActiveBlocks(true)) : group[0];
    // The whole remainder must fit: with seatsInBus at 3 and a group of one, two are missing, so a
    // single free slot gives no hint.
    const int missing = seatsInBus - int(group.size());
    return like && missing <= level().BusStopDock().GetSlotsAvailable() ? Wanted{like->type, missing}
                                                                        : Wanted{};
}

// From the map first, then out of the spawners.
std::vector<Ref<Passenger>> gather(Wanted wanted) {
    std::vector<Ref<Passenger>> gathered;
    auto isShort = [&] { return int(gathered.size()) < wanted.count; };
    for (auto& element : level().GetLevelElementsByType(wanted.colour))
        if (isShort()) gathered.push_back(element->get<Passenger>());
    // isShort is asked first, so a spawner gives up no more than is needed. The result can still
    // be shorter than count when map and spawners run dry.
    for (auto& spawner : level().GetLevelElementsByType(ElementType::Spawner))
        while (isShort() &&
               spawner->get<BusStopSpawnerElementBehavior>()->TryToRemoveElement(wanted.colour)) {
            gathered.push_back(level().SpawnLevelObject(wanted.colour, Vec3(0))->get<Passenger>());
            gathered.back()->object().setLocalScale(0);
        }
    return gathered;
}
}  // namespace

bool BusStopPuUndoBehavior::Activate() {
    Ref<Passenger> passenger = level().BusStopDock().LastPickedObject;
    if (!passenger || !level().isEmpty(passenger->elementPosition)) return false;
    std::vector<Vec3> way = level().CalculatePath(passenger->elementPosition);
    if (way.empty()) return false;  // a spawner has closed it

    // The checks come before the dock changes, so a refused undo leaves the passenger where it is.
    level().BusStopDock().RemoveLastPicked();
    IsBusy = true;
    // The way is walked backwards and ends at the cell itself. The map gets the passenger back on
    // arrival, not at the start.
    std::ranges::reverse(way);
    way.push_back(level().GetPosition(passenger->elementPosition));
    passenger->MoveTo(way, false, [this, passenger] {
        IsBusy = false;
        level().PlaceElementOnMap(passenger, passenger->elementPosition);
        passenger->turnToRest(0);
    });
    return true;
}

bool BusStopPuHintBehavior::Activate() {
    const Wanted wanted = withBuses() ? wantedByBus() : wantedByDock();
    if (wanted.count < 1) return false;
    IsBusy = true;
    for (auto& passenger : gather(wanted)) fetch(*passenger);
    running.add(after(busySeconds, [this] { IsBusy = false; }));
    return true;
}

// Its place is kept from now on: others arrive while it shrinks.
void BusStopPuHintBehavior::fetch(Passenger& passenger) {
    // The callback holds the same bus and dock, so a reservation is given back where it was made,
    // even if another bus is collecting by then.
    Ref<BusStopBusBehavior> bus = level().buses->CollectingBusStopBus;
    Ref<BusStopDockBehavior> dock = level().BusStopDock();
    (bus ? bus->reservedSeats : dock->reservedSlots)++;
    passenger.DisableEffect();
    passenger.MarkAsSubmitted();
    Tween shrinking = running.add(scaleTo(passenger.object(), 0, shrinkTime).alone().ease(Ease::OutCirc));
    shrinking.then(*this, [bus, dock, &passenger] {
        (bus ? bus->reservedSeats : dock->reservedSlots)--;
        level().RemoveUnplayableElement(passenger);
        if (bus) return bus->CollectInstant(passenger);
        passenger.object().setLocalScale(1);
        level().OnElementSubmittedToSlot(passenger, true);
    });
}

void BusStopPuHintBehavior::ResetBehavior() {
    running.end();
    IsBusy = false;
}

bool BusStopPuShuffleBehavior::Activate() {
    const std::vector<Ref<Passenger>> passengers = level().GetActiveBlocks(true);
    if (passengers.size() < 2) return false;
    IsBusy = true;
    std::vector<ElementPosition> cells;
    for (auto& passenger : passengers) cells.push_back(passenger->elementPosition);
    // The cells are only reordered, so no cell gets two passengers and none has to be emptied in
    // LevelMap.
    cells = shuffled(cells);
    for (size_t i = 0; i < passengers.size(); i++) {
        passengers[i]->elementPosition = cells[i];
        level().LevelMap[cells[i]] = passengers[i]->type;
        passengers[i]->object().setPosition(level().GetPosition(cells[i]));
        passengers[i]->PlaySpawnAnimation(randomFloat(soonestBack, latestBack));
    }
    // Told after the loop, when map, cells and positions agree again.
    level().OnMapChanged(false);
    busyTime = after(busySeconds, [this] { IsBusy = false; });
    return true;
}

void BusStopPuShuffleBehavior::ResetBehavior() {
    // A timer left running could clear IsBusy in the middle of a later shuffle.
    busyTime.cancel();
    IsBusy = false;
}

}  // namespace tile_templates::bus_stop
