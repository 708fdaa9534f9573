#include "games/physics_drawing/line_driving/line_driving.h"

#include "core/state/game_static.h"
#include "engine/media/sound.h"
#include "games/kit/score.h"
#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

namespace {
constexpr float topSpeed = -3000, speedUp = 200;
constexpr int speedUpEvery = 200;  // units
constexpr float smoothStep = 1 / 60.0f;
}  // namespace

void LD_GameController::started() {
    setStepTime(smoothStep);  // one for each frame, or the whole landscape trembles as it passes
    cc = car->get<LD_CarController>();
    startingPos = flat(car->position());
    if (music) music->setSilently(appVolume() > 0);  // it may have been turned off in an earlier run
}

void LD_GameController::frame() {
    if (car) Drive();
    else if (!PanelOver->on()) GameOver();
}

void LD_GameController::Drive() {
    distance = car->position().x - startingPos.x;
    if (cc->speed <= topSpeed) {
        maxLevel = true;
    } else if (!maxLevel && distance - float(xPosModifier) >= speedUpEvery) {
        cc->speed -= speedUp;
        xPosModifier += speedUpEvery;
    }
    DistanceText->text = formatText("{0:0.0}", distance);
    reportProgress(int(distance));
    CoinsText->text = toText(currentCoins);
}

void LD_GameController::GameOver() {
    lineCreation->setOn(false);
    PanelOver->setOn(true);
    int score = int(distance);
    GameStatic::GameTrainScore = TextOverScore->text = toText(score);
    TextOverHistory->text = formatText("历史最佳：{0}", keepBest("LineDrivingHistory", score));
}

// ---- Buttons

void LD_GameController::Pause() {
    LD_AudioManager::instance->Play("Button");
    PanelSet->setOn(true);
    setTimeScale(0);
}

void LD_GameController::ResumeButton() {
    LD_AudioManager::instance->Play("Button");
    PanelSet->setOn(false);
    setTimeScale(1);
}

void LD_GameController::RestartButton() {
    setTimeScale(1);
    loadScene("LineDrivingGame");
}

void LD_GameController::MainMenuButton() {
    setTimeScale(1);
    loadScene("LineDrivingMain");
}

void LD_GameController::Toggle_Music(bool toggle) { setAppVolume(toggle ? 1 : 0); }

}  // namespace physics_drawing::line_driving
