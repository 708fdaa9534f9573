#include "games/endless_runners/hover_runner/hover_runner.h"

#include "engine/base/random.h"
#include "engine/draw/particles.h"

namespace endless_runners::hover_runner {

namespace {
constexpr std::array speeds{10.0f, 20.0f, 30.0f};  // by level
}  // namespace

void SkimvaultGameManager::created() {
    RunnerGame::created();
    Instance = *this;
    SkimvaultPlayerController::PlayerDied.add(*this, [this] { GameOver(); });
}

void SkimvaultGameManager::begin(int level) {
    playerController->SetSpeed(speeds[std::clamp(level, 0, 2)]);
    StartGame();
    round.add(changeSky());
}

void SkimvaultGameManager::frame() {
    const Vec3 craft = playerController->object().position();
    lake->setPosition({craft.x, lake->position().y, 0});
    if (playing()) takeBack();
}

// ---- The sky, from dawn to dusk

// The fog takes the colour of what lies behind.
void SkimvaultGameManager::showSky(Color color) {
    mainCamera()->background = Background(color * color, color);  // fuller high up
}

Routine SkimvaultGameManager::changeSky() {
    for (;;) {
        Color from = skyColors[currentSkyColorIndex];
        currentSkyColorIndex = (currentSkyColorIndex + 1) % skyColors.size();
        float seconds = randomFloat(minSkyColorLerpTime, maxSkyColorLerpTime);
        for (float time = 0; time < seconds; time += frameTime()) {
            showSky(mix(from, skyColors[currentSkyColorIndex], time / seconds));
            co_await nextFrame();
        }
    }
}

// ---- Effects

void SkimvaultGameManager::destroyObstacle(Object& obstacle) {
    if (!obstacle.on()) return;
    auto& sounds = *Pellmar::SkimvaultSoundManager::Instance;
    sounds.PlaySound(sounds.objectExplore);
    explode(obstacle.position());
    runner().score++;
    obstacle.setOn(false);
}

void SkimvaultGameManager::explode(Vec3 place, bool isPlayerDie) {
    Ref<Object> effect = take(hitObstacle, place);
    if (!effect) return;
    if (isPlayerDie) effect->get<Particles>()->setColor(playerController->get<Model>()->material->color);
    pools[hitObstacle.get()].giveBackAfter(effect, 1.5f);
}

void SkimvaultGameManager::sparkle(Vec3 place) {
    Ref<Object> effect = take(hitItem, place);
    if (!effect) return;
    effect->setParent(mainCamera()->object());
    pools[hitItem.get()].giveBackAfter(effect, 1.5f);
}

void SkimvaultGameManager::splash(Vec3 place) {
    auto& sounds = *Pellmar::SkimvaultSoundManager::Instance;
    sounds.PlaySound(sounds.fallen);
    copy(hitWater, place);
}

}  // namespace endless_runners::hover_runner
