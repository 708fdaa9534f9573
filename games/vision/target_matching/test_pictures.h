#pragma once
// For tests of the games on a MatchingBoard.
#include "games/kit/test_play.h"
#include "games/vision/target_matching/matching_board.h"

namespace vision::target_matching {

// The copies of the wanted picture, or the others.
inline std::vector<Ref<MatchingPicture>> pictures(bool copies) {
    const Picture wanted = findOne<MatchingBoard>()->targetDisplay->picture;
    auto all = findAll<MatchingPicture>();
    std::erase_if(all, [&](auto& one) { return (one->image->picture == wanted) != copies; });
    return all;
}

// Taps every copy and tells how many there were.
inline int clearLevel() {
    auto copies = pictures(true);
    for (auto& one : copies) tapOn(one->object());
    return int(copies.size());
}

}  // namespace vision::target_matching
