#include "games/vision/frog_tongue/frog_tongue.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"

namespace vision::frog_tongue {
namespace {
constexpr float effectTime = 1.5f;  // seconds

// Winds a clock on, and sets it back when its time has passed.
bool due(float& clock, float interval) {
    clock += frameTime();
    if (clock <= interval) return false;
    clock = 0;
    return true;
}
}  // namespace

void FCBGameManager::begin(int level) {
    preset = DiffSets.at(std::clamp(level, 0, int(DiffSets.size()) - 1));
    _time = preset.Time;
    shell().time->text = toText(_time);
    Player->PlayGame(preset.PlayerRotateSpeed, preset.PlayerTongueSpeed);
}

void FCBGameManager::frame() {
    if (!running()) return;
    if (due(sinceBug, preset.BugRespawnTime)) spawnBug();
    if (due(sinceObstacle, preset.ObsRespawnTime)) spawnObstacle();
}

void FCBGameManager::physicsStep() {
    if (!running()) return;
    timer += frameTime();
    if (timer >= 1) {
        timer = 0;
        _time--;
        shell().time->text = toText(_time);
    }
    if (_time < 1) end(Score, true);
}

Crossing FCBGameManager::newCrossing() const { return randomCrossing(object().rectangle()->size()); }

Ref<FCBBug> FCBGameManager::spawnBug() {
    Ref<FCBBug> bug = copy(BugTemplate, BugParent);
    const Picture skin = pick(BugSkin);
    bug->Init(newCrossing(), preset.BugMoveTime, skin);
    return bug;
}

Ref<FCBObstacle> FCBGameManager::spawnObstacle() {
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

void FCBGameManager::GameOver() { end(Score, false); }

}  // namespace vision::frog_tongue
