#include "games/jump/towers/towers.h"

#include <ranges>

#include "core/tools/input_tool.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"

namespace jump::towers {

namespace {
constexpr float storey = 1.25f;
constexpr float aboveTop = 4.6f;       // from the topmost steamer that lies to the one that slides
constexpr float higherAtStart = 0.7f;  // the camera, or the title would lie on the steamer
constexpr float sinkSpeed = 5;
constexpr float cameraDelay = 0.35f;    // seconds
constexpr float eatenInterval = 0.12f;  // from steamer to steamer
constexpr float hourTime = 2.5f;
constexpr int landingSteam = 8, towerSteam = 30, sparkCount = 24;
}  // namespace

void TowersGameManager::started() {
    cameraHeight = cameraGoal = camera->object().position().y;
    showHour(0);
    makeFirstBlock();
}

void TowersGameManager::begin(int) {
    playOnce(buttonClick);
    showScore(0);
}

void TowersGameManager::frame() {
    follow();
    if (!running() || !sliding) return;
    if (!InputTool::TapDown()) return;
    sliding->drop();
    sliding = {};
    playOnce(blockDrop);
}

// Where steamers have slipped off the tower the next one comes down to it, or both would not fit the view.
void TowersGameManager::follow() {
    if (sliding && number > 0) {
        float top = 0;
        for (const auto& block : tower)
            if (block->lies()) top = std::max(top, block->object().position().y);
        const float highest = firstObstaclePosition.y + storey * float(number);
        const float goal = std::min(top + aboveTop, highest);
        sliding->yPos = stepTowards(sliding->yPos, goal, sinkSpeed * frameTime());
    }
    if (sliding) cameraGoal = cameraHeight + sliding->yPos - firstObstaclePosition.y;
    if (shell().startPage->on()) cameraGoal += higherAtStart;
    const Vec3 place = camera->object().position();
    camera->object().setPosition(
        {place.x, smoothTowards(place.y, cameraGoal, cameraSpeed, cameraDelay, frameTime()), place.z});
}

void TowersGameManager::makeFirstBlock() {
    towerSize = randomInt(minTowerSize, maxTowerSize + 1);
    number = 0;
    makeBlock();
}

void TowersGameManager::makeBlock() {
    sliding = copy(obstacleTemplate, firstObstaclePosition + Vec3(0, storey * float(number), 0));
    sliding->slide(SkinTexture.at(size_t(number)), randomInt(minObstacleSpeed, maxObstacleSpeed), number);
    sliding->landed.add(*this, [this](bool stands) { onLanded(stands); });
    sliding->slipped.add(*this, [this, block = sliding] { onSlipped(*block); });
    tower.push_back(sliding);
    TextGameLevel->text = formatText("{0}/{1}", number + 1, towerSize);
}

// Also behind the settings, where one that was dropped falls on.
void TowersGameManager::onLanded(bool stands) {
    playOnce(blockHit);
    if (!stands) {
        tower.clear();  // it stays where it lies
        return end(points);
    }
    steam->object().setPosition(tower.back()->object().position());
    steam->emit(landingSteam);
    showScore(++points);
    if (++number < towerSize) return makeBlock();
    playOnce(win);
    clearTower();
}

// It is gone, or a heap would soon lie there that catches whatever is dropped.
void TowersGameManager::onSlipped(TowersObstacle& block) {
    if (std::erase(tower, &block) == 0) return;
    playOnce(slip);
    steam->object().setPosition(block.object().position());
    steam->emit(landingSteam);
    block.takeAway(0);
}

// From the top down, and the view goes along.
void TowersGameManager::clearTower() {
    sparks->object().setPosition(tower.back()->object().position());
    sparks->emit(sparkCount);
    steam->emit(towerSteam);
    cameraGoal = cameraHeight;
    float delay = 0;
    for (const auto& block : tower | std::views::reverse) block->takeAway(delay += eatenInterval);
    tower.clear();
    towers++;
    showHour(hourTime);
    round.add(after(delay + 2 * eatenInterval, [this] { makeFirstBlock(); }));
}

void TowersGameManager::showHour(float seconds) {
    const Hour& hour = day[size_t(towers) % day.size()];
    change(*camera, camera->background.top, hour.top, seconds);
    change(*camera, camera->background.bottom, hour.bottom, seconds);
    change(*light, light->sun, hour.sun, seconds);
    change(*light, light->sky, hour.air, seconds);
}

}  // namespace jump::towers
