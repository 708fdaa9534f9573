#pragma once
// The search in a grid with the theme's pictures, floor by floor. A lost floor is played again from the score
// that it began with.
#include "engine/ui/dropdown.h"
#include "engine/world/content.h"
#include "games/theme/framework/staged_game.h"
#include "games/vision/layered_search/layer_board.h"

namespace theme::card_floors {

class TEBCGameManager : public StagedGame {
public:
    static constexpr int startScore = 10;
    static inline int Score = startScore, Layer = 1;

    Data<std::vector<vision::layered_search::LevelConfig>> LevelList;
    Ref<Dropdown> DropdownLevel;
    Ref<vision::layered_search::LayerBoard> board;

    void created() override;
    void begin(int) override;
    FIELDS_OF(StagedGame, LevelList, DropdownLevel, board)

protected:
    void toNextStage() override;
    void toFirstStage() override;
    bool atFirstStage() const override { return Layer == 1; }
};

}  // namespace theme::card_floors
