#pragma once
// The child taps all pictures that look like the one in the middle. A win hands its score to the next level,
// and a loss starts again from the first.
#include "games/vision/silhouettes/silhouettes.h"
#include "games/vision/target_matching/matching_board.h"

namespace vision::target_matching {

class MatchingGameManager : public KitGame {
public:
    static inline Progress progress;  // lasts while the app runs, also from one course to the next

    Data<PictureSets> Skins;
    Ref<MatchingBoard> board;
    Ref<Image> EndBtn;
    Picture WinSp, LoseSp;

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, Skins, board, EndBtn, WinSp, LoseSp)
};

}  // namespace vision::target_matching
