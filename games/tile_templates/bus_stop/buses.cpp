#include "games/tile_templates/bus_stop/buses.h"

#include "games/tile_templates/bus_stop/bus_stop.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float secondBusDelay = 0.9f;             // seconds
constexpr float driveTime = 1, longDriveTime = 2;  // to the next place; from the start to the stop
constexpr float brakesBefore = 0.1f;
constexpr float placeReached = 0.1f;
constexpr float seatedYaw = 90;  // the way it drives

BusStopLevelController& level() { return *BusStopLevelController::Instance; }
BusQueue& queue() { return *level().buses; }
BusStopEnvironmentBehavior& road() { return *level().BusStopEnvironment; }
}  // namespace

// ---- Its passengers

void BusStopBusBehavior::SetType(ElementType type) {
    Type = type;
    paint->own().color = colorOf(type);
}

void BusStopBusBehavior::Collect(Passenger& passenger) {
    const size_t number = passengers.size();
    passengers.push_back(passenger);
    passenger.MoveTo({enterPosition->position()}, false,
                     [bus = Ref(this), &passenger, number] { bus->seat(passenger, number); });
}

void BusStopBusBehavior::CollectInstant(Passenger& passenger) {
    passengers.push_back(passenger);
    seat(passenger, passengers.size() - 1);
}

void BusStopBusBehavior::seat(Passenger& passenger, size_t number) {
    passenger.Unload();
    passenger.object().setParent(seats.at(number), false);
    passenger.object().setLocalPosition(Vec3(0));
    passenger.object().setLocalAngles({0, seatedYaw, 0});
    passenger.PlaySpawnAnimation();
    passenger.OnElementSubmittedToBus();
    if (++seated == seatsInBus) IsAvailableToEnter = false;
}

// ---- Its way

void BusStopBusBehavior::Spawn() {
    object().setPosition(road().busSpawnPos->position());
    passengers.clear();
    seated = reservedSeats = 0;
}

bool BusStopBusBehavior::isAt(const Object& place) const {
    return glm::distance(object().position(), place.position()) <= placeReached;
}

void BusStopBusBehavior::MoveToWaitingPos() {
    queue().WaitingBusStopBus = this;
    Move(*road().busWaitPos, driveTime);
}

void BusStopBusBehavior::MoveToCollectingPos() {
    queue().CollectingBusStopBus = this;
    if (queue().WaitingBusStopBus == this) queue().RemoveWaitingBus();
    Move(*road().busCollectPos, isAt(*road().busSpawnPos) ? longDriveTime : driveTime,
         [this] { MakeAvailable(); });
}

void BusStopBusBehavior::MakeAvailable() {
    IsAvailableToEnter = true;
    if (!queue().WaitingBusStopBus) queue().SpawnNextBusFromQueue();
}

void BusStopBusBehavior::MoveToExit() {
    level().OnMatchCompleted();
    queue().CollectingBusStopBus = nullptr;
    playOnce(horn);
    Move(*road().busExitPos, driveTime, [this] { Clear(); });
}

void BusStopBusBehavior::Move(const Object& target, float duration, std::function<void()> onReached) {
    moveCase.end();
    Tween drive = moveCase.add(moveTo(object(), target.position(), duration)).ease(Ease::InOutQuad);
    if (onReached) drive.then(*this, std::move(onReached));
    if (!animator) return;
    animator->trigger("Start");
    moveCase.add(after(duration - brakesBefore, [this] { animator->trigger("Break"); }));
}

void BusStopBusBehavior::Clear() {
    moveCase.end();
    IsAvailableToEnter = false;
    for (auto& passenger : std::exchange(passengers, {})) {
        passenger->object().setOn(false);
        passenger->object().setParent(PoolManager::GetContainer({}));
    }
    object().setOn(false);
}

void BusStateMachine::created() {
    using enum BusState;
    using enum StateTransitionType;
    Ref<BusStopBusBehavior> bus = get<BusStopBusBehavior>();
    auto freePlace = []() -> std::optional<BusState> {
        if (!queue().CollectingBusStopBus) return Collecting;
        if (!queue().WaitingBusStopBus) return Waiting;
        return {};
    };
    auto awaitStop = [this, bus] {
        if (!queue().CollectingBusStopBus && bus->isAt(*road().busWaitPos)) InvokeOnFinished();
    };
    auto awaitPassengers = [this, bus] {
        if (!bus->HasAvailableSit() && !bus->IsAvailableToEnter) InvokeOnFinished();
    };
    states[Spawning] = {.OnStart = [bus] { bus->Spawn(); }, .transitions = {{Independent, freePlace}}};
    states[Waiting] = {.OnStart = [bus] { bus->MoveToWaitingPos(); },
                       .OnUpdate = awaitStop,
                       .transitions = {{OnFinish, [] { return Collecting; }}}};
    states[Collecting] = {.OnStart = [bus] { bus->MoveToCollectingPos(); },
                          .OnUpdate = awaitPassengers,
                          .transitions = {{OnFinish, [] { return Exiting; }}}};
    states[Exiting] = {.OnStart = [bus] { bus->MoveToExit(); }};
}

// ---- The queue

void BusQueue::useSkin(const std::string& busTemplate) {
    UnloadSpawnedBusses();
    PoolManager::DestroyPool(pool);
    pool = PoolManager::AddPool({.name = busTemplate, .source = loadTemplate(busTemplate)});
}

void BusQueue::StartSpawningBusses(std::vector<ElementType> colours) {
    if (!BusStopGameController::Data().activateVehicles) return;
    busTypeQueue.assign(colours.begin(), colours.end());
    SpawnNextBusFromQueue();
    secondBusSpawnCase = after(secondBusDelay, [this] { SpawnNextBusFromQueue(); });
}

void BusQueue::SpawnNextBusFromQueue() {
    if (busTypeQueue.empty()) return;
    pool.GetPooledComponent<BusStopBusBehavior>()->SetType(busTypeQueue.front());
    busTypeQueue.pop_front();
}

void BusQueue::RemoveWaitingBus() {
    WaitingBusStopBus = nullptr;
    SpawnNextBusFromQueue();
}

bool BusQueue::takes(ElementType type) const {
    const Ref<BusStopBusBehavior>& bus = CollectingBusStopBus;
    return bus && bus->IsAvailableToEnter && bus->HasAvailableSit() && bus->Type == type;
}

void BusQueue::UnloadSpawnedBusses() {
    secondBusSpawnCase.cancel();
    for (auto& bus : pool.pooledObjects()) bus->get<BusStopBusBehavior>()->Clear();
    WaitingBusStopBus = CollectingBusStopBus = nullptr;
}

}  // namespace tile_templates::bus_stop
