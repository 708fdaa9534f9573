/*
 * Makes an endless road from a fixed ring of pieces: once the rearmost lies behind the camera it
 * is moved to the front and gets new trees, cars and coins. Those come from pools, and what has
 * been passed is given back first so that it can be used again. The screens show the speed during
 * the race and the highest one after it.
 */
#include "games/endless_runners/crashy_racing/crashy_racing.h"

#include "engine/base/random.h"
#include "games/endless_runners/crashy_racing/racing_traffic.h"
#include "games/kit/interval.h"

namespace endless_runners::crashy_racing {

namespace {
constexpr float behindCamera = 19.5f;  // where things are taken back

constexpr float landSide = 16, landStep = 10;  // places for trees, from the road outwards
constexpr int landRows = 3;
constexpr float lampSide = 11.5f, lampHeight = 0.5f;
constexpr int lampEvery = 3;

constexpr float coinHeight = 0.7f, coinTilt = 45;
constexpr float scoreTime = 0.5f;
constexpr float speedEvery = 0.25f, bestSpeedAfter = 1.2f;

// Any lane but this one.
float otherLane(std::optional<float> taken) {
    std::vector<float> lanes;
    // An empty `taken` equals no lane, so all of them are then open to choice.
    for (float lane = -lastLane; lane <= lastLane; lane += laneWidth)
        if (lane != taken) lanes.push_back(lane);
    return pick(lanes);
}
}  // namespace

void RAC_GameManager::created() {
    RunnerGame::created();
    RAC_PlayerController::PlayerDied.add(*this, [this] { GameOver(); });
    for (auto& piece : treeAndRockArray) scenery.emplace_back(piece);
    for (auto& car : carArray) {
        // A pool that is used up gives an empty reference, so createTraffic has to check for a car
        // before placing it.
        cars.emplace_back(car, Ref<Object>(), Pool::Rules{.empty = Pool::Empty::giveNothing});
        // The division drops the rest: 50 cars of, say, 4 kinds make 12 each, 48 in all.
        cars.back().fill(initialCarNumber / int(carArray.size()));
    }
    coins = Pool(gold, {}, {.empty = Pool::Empty::giveNothing});
    coins.fill(initialGoldNumber);
}

void RAC_GameManager::started() {
    zPathSize = firstPath->localBounds().size().z;
    listPath.push_back(firstPath->object());
    for (int i = 1; i <= initialPathNumber; i++) {
        listPath.push_back(copy(listPath[0], listPath[0]->position() + Vec3(0, 0, zPathSize * float(i))));
        // Pieces 3 and 9 get a lamp on the left and piece 6 one on the right. The first piece
        // stays without, so no lamp is copied along with it.
        if (i % lampEvery == 0) CreateLamp(*listPath.back(), i / lampEvery % 2 == 1 ? -1 : 1);
    }
    // Trees only: cars and coins first appear on a piece that is laid again, which keeps the
    // beginning of the road clear.
    for (auto& path : listPath) CreateTreeAndRock(*path);
}

void RAC_GameManager::StartGame() {
    playerController->dress(*RunnerCharacters::any->current());
    RunnerGame::StartGame();
    round.add(CountScore());
}

Routine RAC_GameManager::CountScore() {
    // The state is looked at after each wait, so the half second in which the race ends brings no
    // point. Ten seconds of driving give about 20.
    for (co_await seconds(scoreTime); playing(); co_await seconds(scoreTime)) runner().score++;
}

// ---- The road

// One piece at most is laid again in each frame.
void RAC_GameManager::frame() {
    float limit = mainCamera()->object().position().z - behindCamera;
    // The pieces move in ring order, so the index points at the rearmost one.
    Object& path = *listPath[listPathIndex];
    if (path.position().z >= limit) return;
    // Must come before the new things are laid, so that what it gives back can be taken again at
    // once.
    takeBack(limit);
    // With ten pieces it jumps ten lengths, which puts it directly behind the foremost one.
    path.move({0, 0, zPathSize * float(listPath.size())});
    ground->move({0, 0, zPathSize});
    CreateTreeAndRock(path);
    createTraffic(path.position().z);
    listPathIndex = (listPathIndex + 1) % listPath.size();
}

void RAC_GameManager::takeBack(float limit) {
    auto clear = [&](const Pool& pool) {
        for (auto& thing : pool.inUse())
            if (thing->position().z < limit) thing->setOn(false);
    };
    for (Pool& pool : scenery) clear(pool);
    for (Pool& pool : cars) clear(pool);
    clear(coins);
}

void RAC_GameManager::CreateLamp(Object& path, float side) {
    // The lamp becomes a child of its piece and so moves with it whenever that is laid again.
    copy(side < 0 ? leftLamp : rightLamp, path.position() + Vec3(side * lampSide, lampHeight, 0),
         Quat(1, 0, 0, 0), Ref<Object>(path));
}

void RAC_GameManager::CreateTreeAndRock(const Object& path) {
    // Each of the six places has its own chance: 16, 26 and 36 from the middle, on both sides.
    for (float side : {-1.0f, 1.0f})
        for (int row = 0; row < landRows; row++)
            if (randomChance(treeAndRockFrequency))
                scenery[randomInt(0, int(scenery.size()))].take()->setPosition(
                    path.position() + Vec3(side * (landSide + landStep * float(row)), 0, 0));
}

// No two cars follow each other in one lane, and no coin lies under a car.
void RAC_GameManager::createTraffic(float z) {
    std::optional<float> taken;
    if (randomChance(carFrequency)) {
        // It starts at 0, so the first car is never in the middle lane.
        previousCarLane = otherLane(previousCarLane);
        if (Ref<Object> car = cars[randomInt(0, int(cars.size()))].take()) {
            // Set only once there is a car; otherwise the coin may lie in any lane.
            taken = previousCarLane;
            car->setPosition({previousCarLane, 0, z});
            car->get<RAC_CarController>()->drive(randomFloat(minCarSpeed, maxCarSpeed), 2 * turnTime,
                                                 randomChance(reverseCarFrequency));
        }
    }
    if (randomChance(goldFrequency))
        coins.take({otherLane(taken), coinHeight, z}, turnAbout({1, 0, 0}, coinTilt));
}

// ---- The screens

void RAC_UIManager::created() {
    runner().stateChanged.add(*this, [this](RAC_GameState now, RAC_GameState) {
        // By then frame() no longer writes the speed, so the highest one stays on show.
        if (now == RAC_GameState::GameOver) after(bestSpeedAfter, [this] { showSpeed(maxSpeed); });
    });
}

void RAC_UIManager::frame() {
    RunnerScreens::frame();
    // The order matters: the interval is counted only while the race is on.
    if (runner().state() != RAC_GameState::Playing || !intervalOver(timeCount, speedEvery)) return;
    // Taken four times a second, so a peak between two looks can be missed.
    maxSpeed = std::max(maxSpeed, playerController->currentSpeed);
    showSpeed(playerController->currentSpeed);
}

}  // namespace endless_runners::crashy_racing
