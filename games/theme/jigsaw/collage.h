#pragma once
// The pictures of the plain jigsaw: a place filled with things, so that even the smallest piece shows
// something. Its things have the same places every time.
#include "engine/base/json.h"
#include "engine/draw/picture.h"

namespace theme::jigsaw {

// Pictures by name: reading all of them would hold up the start.
struct Collage {
    std::string Name, place;
    float horizon = 0.6f;                               // from the top, as a part of the height
    std::vector<std::string> heroes;                    // large, side by side in front
    std::vector<std::string> above, below;              // the horizon; each once
    std::vector<std::string> specksAbove, specksBelow;  // tiny, wherever room is left
    RECORD(Name, place, horizon, heroes, above, below, specksAbove, specksBelow)

    Picture compose(int columns) const;  // of the jigsaw: the smaller its pieces, the more specks
};

}  // namespace theme::jigsaw
