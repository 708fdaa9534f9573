#include "games/vision/kart_race/kart_race.h"

#include "engine/base/format.h"
#include "engine/world/step_clock.h"
#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"

namespace vision::kart_race {
namespace {
constexpr float setUpTime = 4;  // seconds; lights.clip and the start sound count them down
constexpr float speedChangeTime = 2;
constexpr int heartPoints = 20;
}  // namespace

void GoKartingManager::begin(int level) {
    preset = Range.at(level);
    race = {.CurDistance = Distance, .curTime = preset.Time, .AddScore = AddScore};
    buttons->setOn(!inHeadset());
    halt();
    showRace();
    get<SoundSource>()->playOnce(startSound);
    round.add(after(setUpTime, [this] { setUp = true; }));
    round.add(sendItems());
}

void GoKartingManager::frame() {
    const bool go = setUp && running();
    if (go && !IsGame) GameRun();
    else if (!go && IsGame) halt();
    placeLines();
}

// ---- Speed

void GoKartingManager::GameRun() {
    IsGame = true;
    for (auto& lane : MoveSide) lane->speed = preset.speed;
    SetSpeed(preset.speed);
}

void GoKartingManager::halt() {
    IsGame = false;
    for (auto& lane : MoveSide) lane->speed = 0;
    SetSpeed(0);
}

void GoKartingManager::SetSpeed(float speed) {
    curSpeed = IsGame ? speed : 0;
    for (auto& animator : AniGroup) animator->speed = curSpeed;
    flames->setOn(curSpeed > preset.speed);
}

void GoKartingManager::changeSpeed(float rate) {
    speedChange.cancel();
    SetSpeed(preset.speed * rate);
    speedChange = round.add(after(speedChangeTime, [this] { SetSpeed(preset.speed); }));
}

void GoKartingManager::TouchAccelerate() {
    get<SoundSource>()->playOnce(heartSound);
    changeSpeed(AccelerateRate);
    race.score += heartPoints;
}

void GoKartingManager::TouchObstacle() {
    get<SoundSource>()->playOnce(obstacleSound);
    changeSpeed(DecelerateRate);
}

// ---- The race

// The only one of its kind: it sits out the lights and every pause.
Routine GoKartingManager::sendItems() {
    while (true) {
        for (float wait = randomFloat(preset.min, preset.max); wait > 0; wait -= IsGame ? frameTime() : 0)
            co_await nextFrame();
        Ref<Animator> lane = pick(MoveSide);
        const int kind = randomInt(0, int(ItemSpritesGroup.size()));
        while (lane->is("obstacle") && lane->progress() < 1) co_await nextFrame();
        lane->trigger("push");
        lane->get<GoKartingItem>()->InitItem(ItemSpritesGroup[kind], kind == 0);
    }
}

void GoKartingManager::physicsStep() {
    if (!IsGame) return;
    race.step(MeterPerSecond * curSpeed, frameTime());
    showRace();
    if (race.over()) end(race.score, race.finished());
}

void GoKartingManager::showRace() {
    TextDistance->text = formatText("距离终点：{0}米", int(race.CurDistance));
    way->value = 1 - race.CurDistance / Distance;
    showScore(race.score);
    shell().time->text = toText(race.curTime);
}

// They lie on the road, which also moves between the steps.
void GoKartingManager::placeLines() {
    const float left = race.CurDistance - MeterPerSecond * curSpeed * sinceStep() / stepTime();
    finishLine->setAnchoredPosition({0, left * unitsPerMetre});
    startLine->setAnchoredPosition({0, (left - Distance) * unitsPerMetre});
}

}  // namespace vision::kart_race
