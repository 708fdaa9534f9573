/*
 * Runs the round as a chain of dives: beginDive lays out a treasure, the diver reports GetReward
 * and then AddScore, and AddScore begins the next dive. Obstacles come from a repeating timer
 * beside this chain. IsGaming is the switch that the diver and the obstacles obey; the first
 * obstacle turns it on, a pause or the end turns it off.
 */
#include "games/vision/diver_boat/diver_boat.h"

#include "engine/world/single.h"

namespace vision::diver_boat {

namespace {
constexpr float firstObstacleIn = 2, obstacleEvery = 2.2f, obstacleAfterPause = 1.5f;
constexpr int smallWorth = 5, largeWorth = 10, bossScore = 60;
constexpr float loadedSeconds = 1.5f;
}  // namespace

void DSDGameManager::created() { claim(Instance, *this, Newcomer::leaves); }

void DSDGameManager::GameStart() {
    StartAnim->setOn(true);
    round.add(after(firstObstacleIn, [this] { StartAnim->setOn(false); }));
    spawnObstaclesFrom(firstObstacleIn);
    beginDive();
}

void DSDGameManager::frame() {
    // This stands before the IsGaming check because a pause clears IsGaming; behind it, the end of
    // the pause would go unnoticed. Comparing with paused makes PauseGame run once for each
    // change.
    if (inPlay() && paused != IsPause()) PauseGame(IsPause());
    if (!IsGaming) return;
    SimultaneousVisionUI::frame();
    TimeProgress->value = std::max(RemainingTime(), 0.0f) / startTime;
}

void DSDGameManager::PauseGame(bool isPause) {
    paused = isPause;
    IsGaming = !isPause;
    if (isPause) spawning.cancel();
    else spawnObstaclesFrom(obstacleAfterPause);
}

void DSDGameManager::spawnObstaclesFrom(float firstIn) {
    // The handle is kept so that a pause can cancel the timer. From the start, obstacles come at
    // 2, 4.2 and 6.4 seconds.
    spawning = round.add(every(firstIn, obstacleEvery, [this] { SpawnObstacle(); }));
}

void DSDGameManager::SpawnObstacle() {
    IsGaming = true;
    copy(ObstacleTemplates.at(_random), ObstacleParent);
}

void DSDGameManager::beginDive() {
    showButton(false);
    _random = randomInt(0, int(ObstacleTemplates.size()));
    SpawnReward(randomInt(0, int(RewardTemplates.size())));
}

void DSDGameManager::SpawnReward(int index) {
    copy(RewardTemplates.at(index), RewardParent);
    // The order of RewardTemplates matters: the first is worth 5, the others 10.
    _curIncreseScore = index == 0 ? smallWorth : largeWorth;
}

// A hidden button is no longer held.
void DSDGameManager::showButton(bool up) {
    ButtonUp->setOn(up);
    ButtonDown->setOn(!up);
}

void DSDGameManager::GetReward() {
    playOnce(PickClip);
    showButton(true);
}

// The score and its text come before beginDive, which overwrites _curIncreseScore with the worth
// of the next treasure.
void DSDGameManager::AddScore() {
    playOnce(AddScoreClip);
    setScore(Score() + _curIncreseScore);
    AddScoreText->text = "+" + std::to_string(_curIncreseScore);
    showLoadedBoat();
    beginDive();
    // The flag is set only once the score is high enough: 55 + 10 = 65 brings the boss, and later
    // deliveries find _isBoss already true.
    if (Score() >= bossScore && !std::exchange(_isBoss, true)) copy(ObstacleBoss, ObstacleParent);
}

Routine DSDGameManager::showLoadedBoat() {
    Boat->picture = BoatFull;
    AddScoreText->object().setOn(true);
    punchScale(Boat->object(), Vec3(0.12f), 0.4f);
    co_await seconds(loadedSeconds);
    AddScoreText->object().setOn(false);
    Boat->picture = BoatNull;
}

void DSDGameManager::ended(bool) {
    playOnce(FailClip);
    IsGaming = false;
}

void DSDObstacle::frame() {
    // Movement follows the object's own left, so a turned template swims in the direction it is
    // turned.
    if (DSDGameManager::Instance->IsGaming) object().move(-object().right() * MoveSpeed * frameTime());
}

}  // namespace vision::diver_boat
