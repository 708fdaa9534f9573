/*
 * Runs a level from the saved place to its end. The place is taken from the prefs and split into a
 * round and an index, and the level made from them is laid on the stage. Lifting the pointer turns
 * drawing into playing, and from then on the clock runs down to a win, unless something ends the
 * game before. Replay and NextLevel save a place before they open the scene anew, because created
 * reads it from there.
 */
#include "games/physics_drawing/save_my_pet/game.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/drawing_hand.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/physics_drawing/save_my_pet/audio.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr float idleBeforeHelp = 20;  // seconds: then a hand shows the way in any level
}  // namespace

void SMPGameController::created() {
    instance = *this;
    // Emptied as it is read, so an asked level counts once and later openings go by the prefs.
    if (levelAsked) LocalPrefs::SetInt(currentLevelKey, *std::exchange(levelAsked, {}));
    levelPlace = std::max(LocalPrefs::GetInt(currentLevelKey), 0);
    levelIndex = levelPlace % int(levelConfig->size());
}

void SMPGameController::begin(int) {
    levelPlayed = levelIndex;
    // With 90 levels in the list, place 95 is index 5 in round 1.
    level = inRound(levelPlace / int(levelConfig->size()), (*levelConfig)[levelIndex]);
    timer = level.seconds;
    stage->lay(level, levelPlace);
    for (Ref<Text>& text : levelText) text->text = formatText("第{0}关", levelIndex + 1);
    drawingManager->get<SoundSource>()->mute = !SMPAudioManager::soundState();
    if (levelIndex == 0 && SMPAudioManager::soundState()) voice->restart();
}

void SMPGameController::frame() {
    showWay();
    if (!running()) return;
    // No return here: startPlay changes the state, so the clock already runs in this frame.
    if (currentState == STATE::DRAWING && input.pointer.up) startPlay();
    if (currentState != STATE::PLAYING) return;
    timer -= frameTime();
    // Rounded up, so 0.2 seconds left still show 1.
    clockText->text = toText(int(std::ceil(std::max(timer, 0.0f))));
    if (timer <= 0) finish(true);
}

void SMPGameController::startPlay() {
    currentState = STATE::PLAYING;
    for (const Ref<SMPDogController>& dog : dogList()) dog->Activate();
    clockText->object().setOn(true);
}

void SMPGameController::finish(bool won) {
    // The first result stands; calls after the end change nothing.
    if (!running()) return;
    currentState = won ? STATE::FINISH : STATE::GAMEOVER;
    clockText->object().setOn(false);
    (won ? complete : fail)->setOn(true);
    if (won) {
        const int played = LocalPrefs::GetInt(currentLevelKey);
        // Only a win at the unlock mark moves it: with 7 unlocked, winning 3 again leaves it at 7.
        if (LocalPrefs::GetInt(unlockLevelKey) == played) LocalPrefs::SetInt(unlockLevelKey, played + 1);
        for (const Ref<SMPDogController>& dog : dogList()) dog->rejoice();
    }
    losses.add(levelIndex, won);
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

// As long as there is a line to draw.
void SMPGameController::showWay() {
    const bool canDraw = running() && drawingManager->object().on() && !drawingManager->drawing();
    if (canDraw) idle += frameTime();
    const bool show = canDraw && (level.shown || losses.stuckAt(levelIndex) || idle > idleBeforeHelp);
    showDrawing(*hand, show, level.solution);
}

}  // namespace physics_drawing::save_my_pet
