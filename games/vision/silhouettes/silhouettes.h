#pragma once
// White pictures that stay apart in pure red, green or blue, for the games behind glasses. A field of the
// type Data<PictureSets> takes them with "silhouettes/sets.data".
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"

namespace vision {

struct PictureSet {
    std::string Name;
    std::vector<Picture> Sprites;
    RECORD(Name, Sprites)
};
using PictureSets = std::vector<PictureSet>;

inline std::vector<Picture> allPictures(const PictureSets& sets) {
    std::vector<Picture> all;
    for (const PictureSet& set : sets) all.insert(all.end(), set.Sprites.begin(), set.Sprites.end());
    return all;
}

}  // namespace vision
