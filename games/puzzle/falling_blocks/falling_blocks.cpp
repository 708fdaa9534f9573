/*
 * Joins the well to the screen and the buttons. The controller registers what each event does, and
 * the canvas starts a round by setting the speed and colours and then firing ENTER_PLAY_STATE.
 * Button presses go straight to the falling piece, while score and game over come back through the
 * events.
 */
#include "games/puzzle/falling_blocks/falling_blocks.h"

#include "games/kit/glasses.h"
#include "host/headset/vr_camera_control.h"

namespace puzzle::falling_blocks {
namespace {
constexpr float rollSeconds = 0.4f;
constexpr float shakeSeconds = 0.05f;
constexpr Vec3 shakeStrength{0, 0.2f, 0};
constexpr float headsetDelay = 0.25f;
constexpr Vec3 headsetPlace{4, 10, 0};

// Difficulties other than 1 and 2 get the slow step of one second.
float stepSeconds(int diff) { return diff == 2 ? 0.5f : diff == 1 ? 0.75f : 1; }
}  // namespace

void BrickrainUICanvas::started() {
    const std::array<Color, 2> colors = eyeColorPair();
    ColorB = colors[0];
    ColorA = colors[1];
    after(headsetDelay, [] {
        if (VRCameraControl::Instance) VRCameraControl::Instance->object().setPosition(headsetPlace);
    });
}

void BrickrainUICanvas::begin(int diff) {
    // Set before the event, since the pieces of the new round take their speed from here.
    CurrentSpeed = stepSeconds(diff);
    for (auto& part : findAllTagged("Respawn")) part->get<Sprite>()->color = ColorA;
    BrickrainEventManager::Instance->Fire(BrickrainUIEvent::ENTER_PLAY_STATE, true);
    BrickrainEventManager::Instance->Fire(BrickrainUIEvent::GET_SCORE_INFO);
}

void BrickrainUICanvas::steer(void (BrickrainShape::*action)()) {
    Ref<BrickrainShape> shape = BrickrainGameManager::Instance->currentShape;
    // There is no piece between a landing and the next spawn, for instance while rows flash; a
    // press is then lost.
    if (!shape || !running()) return;
    ((*shape).*action)();
}

void BrickrainUICanvas::UpdatePanelInfo(const ScoreInfo& info) {
    // GameOver() reports _newScore, so the well must fire REFRESH_SCORE before GAME_OVER or the
    // last landing would be missing.
    const int mOldScore = std::exchange(_newScore, info.Score);
    // Stops a roll that is still going, or two would write the same text.
    mScoreSequence.end();
    mScoreSequence =
        count(*this, mOldScore, _newScore, rollSeconds, [this](float shown) { showScore(int(shown)); });
    showScore(_newScore);
    rowText->text = toText(info.Row);
    levelText->text = toText(info.Level);
}

void BrickrainController::created() {
    using enum BrickrainUIEvent;
    BrickrainEventManager& events = *get<BrickrainEventManager>();
    BrickrainGameManager& manager = *get<BrickrainGameManager>();
    events.Listen(ENTER_PLAY_STATE, [&manager](bool anew) {
        // The payload tells a new round from a mere resumption, which keeps the board and the
        // pieces.
        if (anew) manager.RestartGame();
        manager.StartGame();
    });
    for (BrickrainUIEvent event : {GET_SCORE_INFO, REFRESH_SCORE})
        events.Listen(event,
                      [this, &manager](bool) { UICanvas->UpdatePanelInfo(manager.model.GetScoreInfo()); });
    events.Listen(GAME_OVER, [this](bool) { UICanvas->GameOver(); });
    events.Listen(CAMERA_SHAKE, [this](bool) { shake(*camera, shakeSeconds, shakeStrength); });
}

}  // namespace puzzle::falling_blocks
