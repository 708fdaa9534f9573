#pragma once
#include <vector>

namespace theme::grid_compare {

// What the two grids show at one place, as numbers of pictures.
struct Place {
    int left = 0, right = 0;
    bool isSame() const { return left == right; }
};

// Row by row. So many places, as far as there is room, show one picture in both grids; the others show two
// different ones, if there are two.
std::vector<Place> dealBoard(int places, int pairs, int pictures);

}  // namespace theme::grid_compare
