/*
 * Runs the layered search as a theme game whose floor and score are static, so they outlast the
 * manager object. Each begin deals a board from them; only a won floor writes the board's score
 * back.
 */
#include "games/theme/card_floors/card_floors.h"

#include "games/kit/stored_choice.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::card_floors {

namespace {
constexpr int _diffent = 2;  // points for a tap on the smallest grid; one more on each larger one
}

void TEBCGameManager::created() { DropdownLevel->setOptions(namesOf(*LevelList)); }

void TEBCGameManager::begin(int) {
    // The dropdown's options come from LevelList, so its choice is also the index there. Choice 3
    // gives 2 + 3 = 5 points.
    board->deal(*this, {.config = LevelList->at(DropdownLevel->chosen),
                        .pictures = ThemeAssetLoad::Instance->GameAsset,
                        .motion = vision::layered_search::LayerBoard::Motion::cellsAndPictures,
                        .number = Layer,
                        .score = Score,
                        .points = _diffent + DropdownLevel->chosen});
}

void TEBCGameManager::toNextStage() {
    Score = board->score();
    Layer++;
}

void TEBCGameManager::toFirstStage() {
    Score = startScore;
    Layer = 1;
}

}  // namespace theme::card_floors
