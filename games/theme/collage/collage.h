#pragma once
// Pictures to be cut into pieces: a place filled with things, so that even the smallest piece shows
// something. Its things have the same places every time.
#include "engine/base/json.h"
#include "engine/draw/picture.h"

namespace theme::collage {

// Pictures by name: reading all of them would hold up the start.
struct Collage {
    std::string Name, place;
    float horizon = 0.6f;                               // from the top, as a part of the height
    std::vector<std::string> heroes;                    // large, side by side in front
    std::vector<std::string> above, below;              // the horizon; each once
    std::vector<std::string> specksAbove, specksBelow;  // tiny, wherever room is left
    RECORD(Name, place, horizon, heroes, above, below, specksAbove, specksBelow)

    // For so many pieces across: the smaller they are, the more specks.
    Picture compose(int columns, glm::ivec2 wholeSize = {1280, 800}) const;
};

}  // namespace theme::collage
