#include "games/jump/rolling_world/rolling_world.h"

#include <algorithm>

#include "core/state/game_static.h"
#include "engine/device/input.h"
#include "engine/draw/model.h"
#include "engine/world/tween.h"

namespace jump {

namespace {
constexpr int lastLevel = 10;
constexpr float shortestInterval = 0.3f;
constexpr float recolorTime = 1.5f;
}  // namespace

bool LevelClock::advance(float seconds) {
    if ((sinceLevel += seconds) <= levelJump || level == lastLevel) return false;
    sinceLevel -= levelJump;
    level++;
    moveSpeed += speedStep;
    cloneInterval = std::max(cloneInterval - intervalStep, shortestInterval);
    return true;
}

void RollingGame::hearKeys() {
    if (GameStatic::IsGameVRPause) return;
    const Ref<Page> settings = shell().settings->get<Page>();
    const Input& keys = input.real();  // also behind the settings and on the end page
    if (keys.key(Key::r).down) shell().leave(false);
    else if (keys.key(Key::p).down && settings->object().on()) settings->close();
    else if (keys.key(Key::p).down && running()) shell().openSettings();
}

void RollingGame::passTime() {
    if (clock.advance(frameTime())) playOnce(levelAdvanceSfx);
}

void WorldMover::frame() {
    object().move({0, 0, -frameTime() * speed * game->worldSpeed()});
    if (object().position().z < destroyThreshold) passed();
}

void RollingGround::frame() {
    WorldMover::frame();
    if (object().localPosition().z <= -pieceLength) object().move({0, 0, pieceLength});

    const int level = game->levels().level;
    if (level == shownLevel || levelColors.empty()) return;
    shownLevel = level;
    const Color goal = levelColors[(level - 1) % levelColors.size()];
    for (auto& model : object().getAllBelow<Model>()) change(*model, model->own().color, goal, recolorTime);
}

}  // namespace jump
