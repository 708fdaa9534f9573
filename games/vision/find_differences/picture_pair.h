#pragma once
// Two versions of one picture, made anew from its subject each time, so that nobody learns them by heart.
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/draw/picture.h"

namespace vision::find_differences {

constexpr Vec2 pictureSize{880, 740};
constexpr int differencesInPair = 5;

// A band across the picture: the sky, the horizon, a shelf.
struct Band {
    float y = 0, size = 0;  // of its things
    int count = 0;
    float drift = 0;  // how far they may be above or below; 0: they stand on something
    RECORD(y, size, count, drift)
};

// The pictures for each band, more than it has room for.
using Things = std::vector<std::vector<std::string>>;

struct Setting {
    std::string backdrop;
    std::vector<Band> bands;
    std::vector<Things> subjects;
    RECORD(backdrop, bands, subjects)
};

// A farm, a harbour, a toy shelf. It points into the settings that it came from.
struct Subject {
    const Setting* setting;
    const Things* things;
};
std::vector<Subject> subjectsOf(const std::vector<Setting>& settings);

// A thing as one of the versions shows it; without a picture it is missing there.
struct Figure {
    Picture picture;
    Vec2 at{0};
    float size = 0;
    bool flipX = false, flipY = false;
};

struct PicturePair {
    std::array<std::vector<Figure>, 2> versions;
    std::vector<Bounds2D> spots;  // where they differ; no two overlap
};

// The first pairs of a game only lack things or have others; later ones also shrink and turn them.
PicturePair makePair(const Subject& subject, int pairsFinished);

}  // namespace vision::find_differences
