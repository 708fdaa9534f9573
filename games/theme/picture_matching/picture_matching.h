#pragma once
// Matching with the theme's pictures: seven of them lie around the wanted one, and the child taps its copies.
#include "games/theme/framework/staged_game.h"
#include "games/vision/target_matching/matching_board.h"

namespace theme::picture_matching {

class ThemeMatchingManager : public StagedGame {
public:
    static inline vision::target_matching::Progress progress;  // each tap counts at once, also below 0

    Ref<vision::target_matching::MatchingBoard> board;

    void begin(int) override;
    FIELDS_OF(StagedGame, board)

protected:
    void toNextStage() override { progress._level++; }
    void toFirstStage() override { progress = {}; }
    bool atFirstStage() const override { return progress == vision::target_matching::Progress(); }
};

}  // namespace theme::picture_matching
