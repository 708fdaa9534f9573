#include "games/reaction/penguin_adventure/penguin_adventure.h"

#include "core/tools/input_tool.h"
#include "engine/draw/animator.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/host_level.h"
#include "games/reaction/penguin_adventure/player.h"
#include "games/reaction/penguin_adventure/screens.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float againAfter = 2;  // seconds
constexpr float failVolume = 0.5f, flagVolume = 0.5f;
}  // namespace

bool isPlayer(const Overlap& overlap) { return overlap.collider.bearer().tag == "Player"; }

// ---- Sounds

void PA_SoundManager::started() {
    soundFx = object().add<SoundSource>();
    soundFx->volume = PA_GlobalValue::isSound ? 1 : 0;
}

void PA_SoundManager::PlaySfx(const Sound& clip, float volume) {
    if (instance && instance->soundFx && clip) instance->soundFx->playOnce(clip, volume);
}

void PA_SoundManager::PlaySfx(const std::string& nameSound) {
    const auto found = std::ranges::find(instance->sounds, nameSound, &Sound::name);
    if (found == instance->sounds.end()) return logWarning("No audio found, check the name correctly");
    PlaySfx(*found);
}

// ---- A level

void PA_GameManager::created() {
    instance = *this;
    readScene(sceneName());
    levelPlayed = PA_GlobalValue::levelPlaying;
    player = findOne<PA_PlayerController>();  // a button can be pressed before anything has started
}

void PA_GameManager::frame() {
    if (waits && (input.anyKey().down || InputTool::TapDown())) Play();
}

void PA_GameManager::Play() {
    waits = false;
    state = GameState::Playing;
    player->Play();
}

void PA_GameManager::GameOver() {
    if (!playing()) return;
    state = GameState::Menu;
    after(againAfter, [] { loadScene(PA_MenuManager::SetActiveScene); });
    PA_SoundManager::PlaySfx(soundFail, failVolume);
    player->Dead();
}

void PA_GameManager::GameSuccess() {
    if (!playing()) return;
    state = GameState::Menu;
    if (PA_GlobalValue::levelPlaying >= highestLevel()) setHighestLevel(PA_GlobalValue::levelPlaying + 1);
    if (score > bestScore()) {
        setBestScore(score);
        const int earned = score >= star3 ? 3 : score >= star2 ? 2 : score >= star1 ? 1 : 0;
        if (earned > bestStars()) setBestStars(earned);
    }
    PA_MenuManager::instance->ShowLevelComplete();
    PA_SoundManager::PlaySfx(soundSuccess);
}

// ---- Places in it

void PA_CheckPoint::started() {
    flag->setOn(PA_GlobalValue::checkpoint);
    if (!PA_GlobalValue::checkpoint) return;
    findOne<PA_PlayerController>()->object().setPosition(flat(object().position()));
    findOne<PA_CameraFollow>()->jumpTo(object().position().x);
    PA_GameManager& game = *PA_GameManager::instance;
    game.stars = PA_GlobalValue::checkpointstars;
    game.bullets = PA_GlobalValue::checkpointbullet;
    game.score = PA_GlobalValue::checkpointscore;
}

void PA_CheckPoint::overlapEnter(const Overlap& overlap) {
    const PA_GameManager& game = *PA_GameManager::instance;
    if (PA_GlobalValue::checkpoint || !game.playing() || !isPlayer(overlap)) return;
    PA_GlobalValue::checkpoint = true;
    PA_GlobalValue::isUsingJetpack = penguin().isUsingJetPack;
    PA_GlobalValue::checkpointstars = game.stars;
    PA_GlobalValue::checkpointbullet = game.bullets;
    PA_GlobalValue::checkpointscore = game.score;
    PA_SoundManager::PlaySfx(checkpointSound, flagVolume);
    flag->setOn(true);
}

void PA_Castle::overlapEnter(const Overlap& overlap) {
    if (!isPlayer(overlap) || !PA_GameManager::instance->playing()) return;
    PA_GameManager::instance->GameSuccess();
    Light->setOn(true);
    get<Animator>()->trigger("Close");
    overlap.collider.bearer().setOn(false);
    setOn(false);
}

void PA_DestroyFalling::overlapEnter(const Overlap& overlap) {
    Object& fallen = overlap.collider.bearer();
    if (fallen.doomed()) return;
    if (!isPlayer(overlap)) return destroy(Ref<Object>(fallen));
    if (!fallen.on()) return;
    PA_SoundManager::PlaySfx(soundWater);
    copy(splash, fallen.position());
    PA_GameManager::instance->GameOver();
    fallen.setOn(false);
}

}  // namespace reaction::penguin_adventure
