/*
 * Keeps one selected stage on the map, moved by pointer, arrows or gamepad, and starts it on
 * Submit. CheckUnlock must run first to set how many stages are open, because each selection is
 * checked against that.
 */
#include "games/shooting/tank_battle/map.h"

#include "core/tools/input_tool.h"
#include "games/shooting/tank_battle/progress.h"

namespace shooting::tank_battle {

void BTB_MapController::CheckUnlock(int stages) {
    const std::vector<int> stars = storedStars();
    // One stage is open for each stored entry, and stage 1 even with none.
    open = UnlockAll ? stages : std::max(int(stars.size()), 1);
    get<LevelGrid>()->show(stages, [this, stars](int stage) {
        const int won = stage <= int(stars.size()) ? stars[size_t(stage - 1)] : 0;
        return LevelState{.open = stage <= open, .stars = won > 0 ? won : -1};
    });
}

void BTB_MapController::ChangeSelectStage(int stage) {
    // A step outside the open stages leaves the marker where it was.
    if (stage >= 1 && stage <= open) currentSelectStage = stage;
}

void BTB_MapController::frame() {
    LevelGrid& grid = *get<LevelGrid>();
    const int aside = InputTool::RightArrowDown() - InputTool::LeftArrowDown();
    const int down = InputTool::DownArrowDown() - InputTool::UpArrowDown();
    if (aside != 0 || down != 0) {
        // With 4 columns, down from stage 6 leads to 10.
        ChangeSelectStage(currentSelectStage + aside + down * columns);
        grid.showPage((currentSelectStage - 1) / grid.perPage);
    }
    if (input.button("Submit").down) grid.onChoose(currentSelectStage);
}

// Throws if the tile's text doesn't begin with a number.
int BTB_MapButtonController::stage() const { return std::stoi(get<LevelTile>()->number->text); }

void BTB_MapButtonController::pointerEnter(const Pointer&) {
    object().getAbove<BTB_MapController>()->ChangeSelectStage(stage());
}

void BTB_MapButtonController::frame() {
    pointer->setOn(stage() == object().getAbove<BTB_MapController>()->currentSelectStage);
}

}  // namespace shooting::tank_battle
