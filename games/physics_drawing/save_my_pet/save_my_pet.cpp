#include "games/physics_drawing/save_my_pet/save_my_pet.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/device/input.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/physics_drawing/save_my_pet/audio.h"

namespace physics_drawing::save_my_pet {

void SMPGameController::created() {
    instance = *this;
    if (levelAsked) LocalPrefs::SetInt(currentLevelKey, *std::exchange(levelAsked, {}));
    levelPlace = std::max(LocalPrefs::GetInt(currentLevelKey), 0);
    levelIndex = levelPlace % int(levelConfig->size());
}

void SMPGameController::begin(int) {
    levelPlayed = levelIndex;
    timer = level().seconds;
    stage->lay(level(), levelIndex);
    for (Ref<Text>& text : levelText) text->text = formatText("第{0}关", levelIndex + 1);
    drawingManager->get<SoundSource>()->mute = !SMPAudioManager::soundState();
}

void SMPGameController::frame() {
    if (!running()) return;
    if (currentState == STATE::DRAWING && input.pointer.up) startPlay();
    if (currentState != STATE::PLAYING) return;
    timer -= frameTime();
    clockText->text = toText(int(std::ceil(std::max(timer, 0.0f))));
    if (timer <= 0) finish(true);
}

void SMPGameController::startPlay() {
    currentState = STATE::PLAYING;
    for (const Ref<SMPDogController>& dog : dogList()) dog->Activate();
    clockText->object().setOn(true);
}

// Pups may still be stung after a win: that shuts the hives, and changes nothing else.
void SMPGameController::GameOver() {
    finish(false);
    currentState = STATE::GAMEOVER;
}

void SMPGameController::finish(bool won) {
    if (!running()) return;
    currentState = won ? STATE::FINISH : STATE::GAMEOVER;
    clockText->object().setOn(false);
    const Ref<Object> result = won ? complete : fail;
    result->setOn(true);
    destroyAfter(result, shell().overAfter);
    if (won) {
        const int played = LocalPrefs::GetInt(currentLevelKey);
        if (LocalPrefs::GetInt(unlockLevelKey) == played) LocalPrefs::SetInt(unlockLevelKey, played + 1);
        for (const Ref<SMPDogController>& dog : dogList()) dog->rejoice();
    }
    for (Ref<Image>& one : friends) one->picture = won ? happy : worried;
    nextBtn->setOn(won);
    replayBtn->setOn(won);
    againBtn->setOn(!won);
    SMPAudioManager::instance->play(won ? winAudio : failAudio);
    end(0, won);
}

void SMPGameController::Replay() {
    LocalPrefs::SetInt(currentLevelKey, levelPlace);
    LoadScene(false);
}

void SMPGameController::NextLevel() {
    LocalPrefs::SetInt(currentLevelKey, levelPlace + 1);
    reopenScene(false, Restart::byName);
}

}  // namespace physics_drawing::save_my_pet
