#include "games/vision/diver_boat/diver_boat.h"

#include "engine/world/single.h"

namespace vision::diver_boat {

namespace {
constexpr float firstObstacleIn = 2, obstacleEvery = 2.2f, obstacleAfterPause = 1.5f;
constexpr int smallWorth = 5, largeWorth = 10, bossScore = 60;
constexpr float loadedSeconds = 1.5f;
constexpr int shownScore = 11;                     // by then the child has brought up two treasures
constexpr float fishFrom = 0.5f, fishTo = 9;       // ahead: such a fish would meet who crosses its way now
constexpr float surface = 0, floor = -10.9f;       // from there it goes sideways
constexpr float shortPress = 0.2f, longPress = 1;  // seconds
}  // namespace

void DSDGameManager::created() { claim(Instance, *this, Newcomer::leaves); }

void DSDGameManager::GameStart() {
    StartAnim->setOn(true);
    round.add(after(firstObstacleIn, [this] { StartAnim->setOn(false); }));
    spawnObstaclesFrom(firstObstacleIn);
    beginDive();
}

void DSDGameManager::frame() {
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
    _curIncreseScore = index == 0 ? smallWorth : largeWorth;
}

// A hidden button is no longer held.
void DSDGameManager::showButton(bool up) {
    ButtonUp->setOn(up);
    ButtonDown->setOn(!up);
}

// Until the child has brought up a treasure or two, a hand presses each next button, for as long as it takes.
void DSDGameManager::playFrame() {
    if (Score() >= shownScore) return hand->hide();
    const auto diver = findOne<DSDPlayer>();
    const int next = nextStroke(diver->object().position());
    hand->keepTapping(next < 0 ? Ref<Object>() : hand->way[next]);
}

// First down or up, since the view shows the way from there, but not into a fish.
int DSDGameManager::nextStroke(const Vec3& diver) {
    const bool carries = ButtonUp->on();
    const Vec3& goal = (carries ? Boat->object() : RewardParent->child(0)).position();
    if (carries ? diver.y > surface : diver.y < floor) {
        const float aside = goal.x - diver.x;
        hand->pressTime =
            std::clamp(std::abs(aside) / findOne<DSDPlayer>()->MoveSpeed, shortPress, longPress);
        return aside < 0 ? 0 : 1;
    }
    hand->pressTime = longPress;
    for (auto& fish : findAll<DSDObstacle>())
        if (const float ahead = fish->object().position().x - diver.x; ahead > fishFrom && ahead < fishTo)
            return -1;
    return carries ? 3 : 2;
}

void DSDGameManager::GetReward() {
    playOnce(PickClip);
    showButton(true);
}

void DSDGameManager::AddScore() {
    playOnce(AddScoreClip);
    setScore(Score() + _curIncreseScore);
    AddScoreText->text = "+" + std::to_string(_curIncreseScore);
    showLoadedBoat();
    beginDive();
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
    if (DSDGameManager::Instance->IsGaming) object().move(-object().right() * MoveSpeed * frameTime());
}

}  // namespace vision::diver_boat
