#pragma once
// One bus takes passengers at the stop, the next one waits behind it, and the others are still to come.
#include "engine/draw/animator.h"
#include "engine/draw/model.h"
#include "engine/media/sound.h"
#include "games/tile_templates/bus_stop/dock.h"
#include "games/tile_templates/tile_kit/pools.h"
#include "games/tile_templates/tile_kit/state_machine.h"

namespace tile_templates::bus_stop {

// The scenery of a skin, with its dock and the places on its road.
class BusStopEnvironmentBehavior : public Component {
public:
    Ref<BusStopDockBehavior> busStopDock;
    Ref<Object> busSpawnPos, busWaitPos, busCollectPos, busExitPos;
    std::vector<BusStopElement> DecorationElements;
    FIELDS(busStopDock, busSpawnPos, busWaitPos, busCollectPos, busExitPos, DecorationElements)
};

class BusStopBusBehavior : public Component {
public:
    Ref<Object> enterPosition;
    Ref<Animator> animator;
    Ref<Model> paint;
    std::vector<Ref<Object>> seats;
    Sound horn;

    ElementType Type = ElementType::Empty;
    bool IsAvailableToEnter = false;  // from its arrival at the stop until the last passenger sits
    int reservedSeats = 0;            // for those whom a hint is fetching

    void SetType(ElementType type);
    int PassengersCount() const { return int(passengers.size()) + reservedSeats; }
    bool HasAvailableSit() const { return PassengersCount() < seatsInBus; }
    void Collect(Passenger& passenger);
    void CollectInstant(Passenger& passenger);

    void Spawn();
    void MoveToWaitingPos();
    void MoveToCollectingPos();
    void MoveToExit();
    bool isAt(const Object& place) const;
    void Clear();

    FIELDS(enterPosition, animator, paint, seats, horn)

private:
    void Move(const Object& target, float duration, std::function<void()> onReached = {});
    void MakeAvailable();
    void seat(Passenger& passenger, size_t number);

    std::vector<Ref<Passenger>> passengers;
    int seated = 0;
    Round moveCase;
};

enum class BusState { Spawning, Waiting, Collecting, Exiting };

// Beside a bus; it runs while that is shown.
class BusStateMachine : public BusStopAbstractStateMachine<BusState> {
public:
    void created() override;
    void enabled() override { StartMachine(); }
    void disabled() override { StopMachine(); }
    FIELDS()
};

// Without buses in the game it does nothing.
class BusQueue : public Component {
public:
    Ref<BusStopBusBehavior> WaitingBusStopBus, CollectingBusStopBus;  // there, or on the way there

    void useSkin(const std::string& busTemplate);
    void StartSpawningBusses(std::vector<ElementType> colours);
    void SpawnNextBusFromQueue();
    void RemoveWaitingBus();             // and bring the next
    bool takes(ElementType type) const;  // at the stop, now
    void UnloadSpawnedBusses();
    FIELDS()

private:
    ObjectPool pool;
    std::deque<ElementType> busTypeQueue;
    Timer secondBusSpawnCase;
};

}  // namespace tile_templates::bus_stop
