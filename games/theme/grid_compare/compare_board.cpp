#include "games/theme/grid_compare/compare_board.h"

#include "engine/base/random.h"

namespace theme::grid_compare {

std::vector<Place> dealBoard(int places, int pairs, int pictures) {
    std::vector<Place> board;
    for (int i = 0; i < places; i++) {
        const int left = randomInt(0, pictures);
        const int onward = i < pairs || pictures < 2 ? 0 : randomInt(1, pictures);
        board.push_back({left, (left + onward) % pictures});
    }
    return shuffled(std::move(board));
}

}  // namespace theme::grid_compare
