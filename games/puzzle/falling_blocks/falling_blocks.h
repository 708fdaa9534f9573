#pragma once
// The child moves and turns falling pieces until rows are full. Behind glasses one eye sees the pieces, the
// other the well.
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/puzzle/falling_blocks/brickrain_events.h"
#include "games/puzzle/falling_blocks/brickrain_well.h"

namespace puzzle::falling_blocks {

class BrickrainUICanvas : public KitGame {
public:
    Ref<Text> rowText, levelText;

    Color ColorA, ColorB;    // of all that is tagged "Respawn", and of the pieces
    float CurrentSpeed = 1;  // seconds for a row

    // The five buttons.
    void leftButton() { steer(&BrickrainShape::StepLeft); }
    void rightButton() { steer(&BrickrainShape::StepRight); }
    void upButton() { steer(&BrickrainShape::RotateShape); }
    void downButton() { steer(&BrickrainShape::SpeedUp); }
    void rocketButton() { steer(&BrickrainShape::Rocket); }

    void UpdatePanelInfo(const ScoreInfo& info);
    void GameOver() { end(_newScore); }

    void started() override;
    void begin(int diff) override;
    FIELDS_OF(KitGame, rowText, levelText, leftButton, rightButton, upButton, downButton, rocketButton)

private:
    void steer(void (BrickrainShape::*action)());

    Tween mScoreSequence;
    int _newScore = 0;
};

// Says what each event does.
class BrickrainController : public Component {
public:
    Ref<BrickrainUICanvas> UICanvas;
    Ref<Object> camera;

    void created() override;
    FIELDS(UICanvas, camera)
};

}  // namespace puzzle::falling_blocks
