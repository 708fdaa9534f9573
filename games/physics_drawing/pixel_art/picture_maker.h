#pragma once
// Makes pictures to paint by numbers out of the shaded ones: few tiles, few colours, all easy to tell apart.
// New recipes are added to pictures.data by
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='PixelArt.DISABLED_AddPictures'
//
// It leaves alone what stands there already: what a child has painted is stored tile by tile under the
// picture's name, so a picture that is to change needs a new one.
#include "games/physics_drawing/pixel_art/tiles.h"

namespace physics_drawing::pixel_art {

struct Recipe {
    std::string picture;  // among emoji/
    int side;             // tiles
    int colours;          // at most
};
std::vector<Recipe> recipes();

Motif reduced(const Recipe& recipe, const Pixels& source);

}  // namespace physics_drawing::pixel_art
