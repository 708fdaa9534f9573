/*
 * Runs the turns in which a mother shows a way and the player leads her young after her.
 * FM_GameManager reads the finger only while the game is steerable; swipes and taps pass as
 * signals to the flock. GameSessionLoop() never sees the input: it watches the flock's position,
 * compares each new cell with the mother's recent path, and takes one of the young for a wrong
 * one. The camera follows the session's state. Reset() has to have built the field, leader and
 * flock before a session starts.
 */
#include "games/endless_runners/follow_mum/follow_mum.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "games/kit/in_world.h"

namespace endless_runners::follow_mum {

namespace {
constexpr char stepsKey[] = "MaxStepCount", turnRateKey[] = "ChangeDirRate";
constexpr float tapTime = 0.1f;
constexpr float firstPause = 1, heartsTime = 2;

FM_SoundManager& sounds() { return *FM_SoundManager::Instance; }
}  // namespace

// ---- The finger

void FM_InputHandler::read() {
    // Set at each reading because the screen may change its size: at a height of 1080 a swipe
    // needs 108 pixels.
    swipes.threshold = swipeThresHold * screenSize().y;
    if (auto swipe = swipes.read()) {
        const Camera& camera = *mainCamera();
        // Takes two points at the same distance from the camera, so their difference is the way of
        // the finger in the world. Its length means nothing, and the listener normalizes it.
        Swiped(camera.ray(swipe->from + swipe->way).at(1) - camera.ray(swipe->from).at(1));
    } else if (input.pointer.up && !swipes.state.spent && swipes.soFar().seconds < tapTime) {
        // Only a short touch that has not already served as a swipe counts: held for 0.3 seconds,
        // it does nothing.
        Tapped();
    }
}

// ---- The game session

void FM_GameSessionController::started() {
    inputHandler->Swiped.add(*this, [this](Vec3 way) { flock->MoveInDirection(NormalizeWorldVector(way)); });
    inputHandler->Tapped.add(*this, [this] { flock->MoveInDirection(flock->LastMovingDirection()); });
    Reset();
}

void FM_GameSessionController::Reset() {
    sessionOver = false;
    // The field comes first, since leader and young are then placed on its first strip.
    environmentManager->Clear();
    environmentManager->GenerateNextChunk();

    const Cell place{int(leaderInitPosition.x), int(leaderInitPosition.y)};
    if (leader) destroy(leader->object());
    leader = copy(RunnerCharacters::any->current()->get<FM_LeaderController>());
    leader->envManager = environmentManager;
    // She stands at (3, 5) as if she came from (3, 4), the cell where her young begin, so her path
    // starts at the flock.
    leader->SetPosition(place, place - upward);
    flock->DestroyAllFollowers();
    flock->CreateFollowers(initFlockCount, place - upward);
}

void FM_GameSessionController::frame() {
    const int now = environmentManager->GetChunkIndex(leader->CurrentIndexPosition());
    // Keeps strips ready ahead of her: with pregeneratedChunk at 1 and her on strip 4 there must
    // be six. The cast matters, as an unsigned size could wrap below zero.
    while (now >= int(environmentManager->GeneratedChunks().size()) - pregeneratedChunk)
        environmentManager->GenerateNextChunk();
    environmentManager->DisableChunks(now - 2);
}

void FM_GameSessionController::StartNewSession() {
    begun = true;
    environmentManager->GenerateNextChunk();
    GameSessionLoop();
}

Routine FM_GameSessionController::GameSessionLoop() {
    co_await seconds(firstPause);
    for (int turns = 1; !sessionOver; turns++) {
        startTurn();
        // Gives her a frame to set off; otherwise the wait below might find her standing still and
        // end at once.
        co_await nextFrame();
        co_await until([this] { return !leader->IsMoving(); });

        const std::vector<Cell>& way = leader->RecentJumpHistory;
        // The last cell is her own, so the flock's goal is the one before it: for (3, 4), (3, 5),
        // (3, 6), (3, 7) that is (3, 6). The path needs at least two cells.
        const Cell goal = way[way.size() - 2];
        Cell lastKnown = flock->Position();
        flock->allowToMove = true;
        for (int steps = 0; lastKnown != goal && !sessionOver;) {
            co_await until([&] { return flock->Position() != lastKnown; });
            if (leader->IsPositionOnRecentPath(flock->Position())) {
                leader->ActivatePosition(flock->Position());
                // The sound moves on with each right cell of the turn and stays at the last one
                // when they run out. There must be at least one.
                sounds().PlaySound(sounds().right[std::min(steps++, int(sounds().right.size()) - 1)]);
            } else {
                flock->RemoveFirstFollower();
                sessionOver = flock->Followers().empty();
            }
            // Read again, since losing one of the young can move the flock. With the old value
            // such a move would pass for a new step.
            lastKnown = flock->Position();
        }
        flock->allowToMove = false;
        if (!sessionOver) cheer();
        // With 4 this happens after turns 4, 8 and so on.
        if (turns % turnPerDifficulty == 0) raiseDifficulty();
    }
    GameOver();
}

void FM_GameSessionController::cheer() {
    sounds().PlaySound(sounds().arrived);
    destroyAfter(copy(heartsTemplate, leader->object().position()), heartsTime);
}

void FM_GameSessionController::startTurn() {
    flock->allowToMove = false;
    leader->maxStepCount = PlayerUnlockedMaxStep();
    const float spread = randomFloat(-stepRandomPercentage, stepRandomPercentage);
    // The spread goes both ways, so the least may exceed the most: a maximum of 3 gives 2 to 4
    // steps, one of 15 gives 12 to 18.
    leader->minStepCount = int(std::nearbyint(float(leader->maxStepCount) * (1 + spread)));
    leader->directionChangeRate = PlayerChangeDirRate();
    // Must be filled before she starts, so that her way avoids the cells on which her young stand.
    leader->taken.clear();
    for (auto& follower : flock->Followers()) leader->taken.push_back(follower->crrPosition);
    leader->StartJumpToNextStop();
}

int FM_GameSessionController::PlayerUnlockedMaxStep() const {
    // A stored number outside the range is pulled back in: -5 becomes 3 and 40 becomes 15.
    return std::clamp(LocalPrefs::GetInt(stepsKey, initStepCount), initStepCount, maxStepCount);
}

float FM_GameSessionController::PlayerChangeDirRate() const {
    return std::clamp(LocalPrefs::GetFloat(turnRateKey, initChangeDirRate), initChangeDirRate,
                      maxChangeDirRate);
}

void FM_GameSessionController::raiseDifficulty() {
    // Stored, so the next session goes on from here. From 3 to 15 it takes 12 raises, which is 48
    // turns at 4 turns each.
    LocalPrefs::SetInt(stepsKey,
                       std::min(PlayerUnlockedMaxStep() + maxStepIncreasePerDifficulty, maxStepCount));
    LocalPrefs::SetFloat(
        turnRateKey, std::min(PlayerChangeDirRate() + changeDirRateIncreasePerDifficulty, maxChangeDirRate));
}

Routine FM_GameSessionController::AutoInput() {
    while (!sessionOver) {
        co_await nextFrame();
        flock->MoveInDirection(leader->GetNextPosition() - flock->Position());
    }
}

// ---- The camera

void FM_CameraController::lateFrame() {
    const auto& young = session->flock->Followers();
    Bounds group;
    group.add(session->leader->object().position());
    // Before play the whole family has to fit in; later only the first of the young counts, and
    // none when all are lost.
    if (!session->hasBegun())
        for (auto& one : young) group.add(one->object().position());
    else if (!young.empty()) group.add(young.front()->object().position());

    Camera& camera = *get<Camera>();
    const Vec3 size = group.size() + 2 * margin;
    // A width needs width / aspect as height: 20 units at 16:9 take 11.25. It never goes below
    // view.
    const float wanted =
        session->hasBegun() ? std::max({size.z, size.x / camera.aspect(), view}) : viewAtStart;
    // A height of 0 marks the first frame, which jumps to its place instead of gliding there from
    // the origin. Taken before height is set below.
    const bool first = height == 0;
    middle =
        first ? group.center() : smoothTowards(middle, group.center(), velocity, smoothTime, frameTime());
    height = first ? wanted : smoothTowards(height, wanted, growth, smoothTime, frameTime());

    swung = stepTowards(swung, session->hasBegun(), frameTime() / swingTime);
    const float down = mixSmooth(anglesAtStart.x, angles.x, swung);
    object().setAngles({down, mixSmooth(anglesAtStart.y, angles.y, swung), 0});
    // The distance at which height just fills the field of view: 7.5 units at 60 degrees need
    // about 6.5.
    const float away = height / 2 / std::tan(radians(camera.fieldOfView / 2));
    object().setPosition(middle + asideAtStart * (1 - swung) - object().forward() * away);
}

// ---- The game manager

void FM_GameManager::created() {
    RunnerGame::created();
    gameSession->GameOver.add(*this, [this] { GameOver(); });
    // The new animal needs a new leader and new young, so the whole field is set up again.
    characters->ChangeCharacter.add(*this, [this](int) { gameSession->Reset(); });
}

void FM_GameManager::begin(int) {
    gameSession->StartNewSession();
    StartGame();
}

void FM_GameManager::frame() {
    if (steerable()) gameSession->inputHandler->read();
}

}  // namespace endless_runners::follow_mum
