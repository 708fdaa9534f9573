#pragma once
// The child taps all copies of one picture, layer by layer: one that is cleared hands its score to the next,
// and a loss starts again from the first.
#include "engine/ui/dropdown.h"
#include "games/vision/layered_search/layer_board.h"
#include "games/vision/silhouettes/silhouettes.h"

namespace vision::layered_search {

class EBC_GameManager : public KitGame {
public:
    // They last while the app runs, also from one course to the next.
    static constexpr int startScore = 10;
    static inline int Score = startScore, Layer = 1;

    Data<std::vector<LevelConfig>> LevelList;
    Data<PictureSets> SkinList;
    Ref<Dropdown> DropdownLevel;
    Ref<LayerBoard> board;
    Ref<Object> butNet, BtnAgain;  // after a win, after a loss
    Ref<Text> TextOverTitle;
    std::vector<Color> endColors;  // of its texts, after a win and a loss; none: as everywhere

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, LevelList, SkinList, DropdownLevel, board, butNet, BtnAgain, TextOverTitle, endColors)
};

}  // namespace vision::layered_search
