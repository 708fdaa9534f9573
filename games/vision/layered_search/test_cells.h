#pragma once
// For tests of the games on a LayerBoard.
#include "games/kit/test_play.h"
#include "games/vision/layered_search/layer_board.h"

namespace vision::layered_search {

// Those that show the wanted picture, or the others.
inline std::vector<Ref<LayerCell>> cells(bool targets) {
    const Picture wanted = findOne<LayerBoard>()->ImageGameScelet->picture;
    auto all = findAll<LayerCell>();
    std::erase_if(all, [&](auto& cell) { return (cell->copies[0]->picture == wanted) != targets; });
    return all;
}

// Taps every target and tells how many there were.
inline int clearLayer() {
    auto targets = cells(true);
    for (auto& cell : targets) tapOn(cell->object());
    return int(targets.size());
}

}  // namespace vision::layered_search
