#pragma once
// A theme game that goes on stage by stage, each in a fresh scene, and keeps its stage and score while the
// app runs: also after a loss, and from one course to the next. Its screen is staged-game.template.
#include "games/kit/kit_game.h"

namespace theme {

class StagedGame : public KitGame {
public:
    Ref<Object> wonWays, lostWays;  // the end page's buttons
    Ref<Object> resetButton;        // on the start page, while there is something to reset

    void ButtonNetLevl();
    void ButtonRestData();

    void started() override { resetButton->setOn(!atFirstStage()); }
    void ended(bool won) override;
    FIELDS_OF(KitGame, wonWays, lostWays, resetButton, ButtonNetLevl, ButtonRestData)

protected:
    virtual void toNextStage() = 0;
    virtual void toFirstStage() = 0;
    virtual bool atFirstStage() const = 0;  // and with its first score

private:
    bool mayGoOn = false;
};

}  // namespace theme
