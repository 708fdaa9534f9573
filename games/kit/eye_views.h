#pragma once
// What each eye gets of the screen, for tools and tests.
#include <string>
#include <vector>

#include "engine/draw/picture.h"

// Three pictures side by side: as shown, through the red glass, and through the other one.
Pixels withEyeViews(const Pixels& frame);

// From now on notes what moves, appears and flashes behind glasses, so that eyeFaults() tells of it too.
void watchEyes();

// Draws the scene as it stands and tells all that spoils the training, a line for each; empty: nothing does.
// Something for both eyes that sits exactly on a thing for one gives its place away. Where that is meant, as
// with the cells of a board, `forBoth` has the name of its object, or of one above it.
std::string eyeFaults(const std::vector<std::string>& forBoth = {});
