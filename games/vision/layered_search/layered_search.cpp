/*
 * Carries score and layer number from one board to the next. begin() deals a board from the static
 * Score and Layer; ended() raises them after a win and resets them after a loss. As statics they
 * outlast the scene, so going back to the start page has to reset them too, in leaving().
 */
#include "games/vision/layered_search/layered_search.h"

#include "games/kit/game_shell.h"
#include "games/kit/stored_choice.h"

namespace vision::layered_search {

namespace {
void backToFirstLayer() {
    EBC_GameManager::Score = EBC_GameManager::startScore;
    EBC_GameManager::Layer = 1;
}
}  // namespace

void EBC_GameManager::created() { DropdownLevel->setOptions(namesOf(*LevelList)); }

void EBC_GameManager::begin(int level) {
    const LevelConfig& config = LevelList->at(DropdownLevel->chosen);
    // A harder level and a later grid both raise the stakes: level 2 with the seventh grid gives 2
    // + 1 + 6 = 9 points a tap.
    board->deal(*this, {.config = config,
                        .pictures = pickPictures(*SkinList, config.SkinCount),
                        .motion = LayerBoard::Motion(std::clamp(level, 0, 2)),
                        .number = Layer,
                        .score = Score,
                        .points = level + 1 + DropdownLevel->chosen});
}

void EBC_GameManager::ended(bool won) {
    TextOverTitle->text = board->TextGameTitle->text;
    if (!endColors.empty())
        for (auto& text : {TextOverTitle, shell().overScore}) text->color = endColors.at(won ? 0 : 1);
    butNet->setOn(won);
    BtnAgain->setOn(!won);
    board->object().setOn(false);
    // A loss returns here, before the board's score is carried over.
    if (!won) return backToFirstLayer();
    Score = board->score();
    Layer++;
}

void EBC_GameManager::leaving(bool toStartPage) {
    if (!toStartPage) return;
    backToFirstLayer();
    playOnce(shell().lostSound);
}

}  // namespace vision::layered_search
