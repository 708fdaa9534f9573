/*
 * Runs a round from one difficulty preset: it sends insects and obstacles across the pond on two
 * separate timers, counts the seconds down and keeps the score. begin() must choose the preset
 * before the steps use it, and it also sets the frog going. The frog reports back through
 * AddScore() and GameOver(), and the round ends by that call or when the time is up.
 */
#include "games/vision/frog_tongue/frog_tongue.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/interval.h"

namespace vision::frog_tongue {
namespace {
constexpr float effectTime = 1.5f;  // seconds
}  // namespace

void FCBGameManager::begin(int level) {
    // With three presets, level 5 becomes 2 and level -1 becomes 0; the list must not be empty.
    preset = DiffSets.at(std::clamp(level, 0, int(DiffSets.size()) - 1));
    _time = preset.Time;
    shell().time->text = toText(_time);
    Player->PlayGame(preset.PlayerRotateSpeed, preset.PlayerTongueSpeed);
}

void FCBGameManager::frame() {
    if (!running()) return;
    if (intervalOver(sinceBug, preset.BugRespawnTime)) spawnBug();
    if (intervalOver(sinceObstacle, preset.ObsRespawnTime)) spawnObstacle();
}

void FCBGameManager::physicsStep() {
    if (!running()) return;
    if (intervalOver(timer, 1)) {
        _time--;
        shell().time->text = toText(_time);
    }
    if (_time < 1) end(Score);
}

Crossing FCBGameManager::newCrossing() const { return randomCrossing(object().rectangle()->size()); }

Ref<FCBBug> FCBGameManager::spawnBug() {
    Ref<FCBBug> bug = copy(BugTemplate, BugParent);
    const Picture skin = pick(BugSkin);
    bug->Init(newCrossing(), preset.BugMoveTime, skin);
    return bug;
}

Ref<FCBObstacle> FCBGameManager::spawnObstacle() {
    // The upper bound is left out, so the draw is 0 or 1.
    Ref<FCBObstacle> obstacle = copy(randomInt(0, 2) == 0 ? ObsTemplate1 : ObsTemplate2, ObsParent);
    obstacle->cross(newCrossing(), preset.ObsMoveTime);
    return obstacle;
}

void FCBGameManager::AddScore() {
    Score += preset.AddScore;
    showScore(Score);
}

void FCBGameManager::ParticleEffect(Vec3 trans) {
    destroyAfter(copy(Particle, trans, object().turn(), PartParent), effectTime);
}

void FCBGameManager::GameOver() { end(Score); }

}  // namespace vision::frog_tongue
