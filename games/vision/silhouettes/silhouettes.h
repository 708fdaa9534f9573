#pragma once
// White pictures that stay apart in pure red, green or blue, for the games behind glasses. A field of the
// type Data<PictureSets> takes them with "silhouettes/sets.data".
#include <climits>

#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"

namespace vision {

struct PictureSet {
    std::string Name;
    std::vector<std::string> Sprites;  // by name: reading all of them would hold up the start
    RECORD(Name, Sprites)
};
using PictureSets = std::vector<PictureSet>;

// So many different pictures in random order, of one set or of all.
inline std::vector<Picture> pickPictures(const PictureSet& set, int count = INT_MAX) {
    std::vector<Picture> pictures;
    for (const std::string& name : pickDistinct(set.Sprites, count)) pictures.push_back(findPicture(name));
    return pictures;
}
inline std::vector<Picture> pickPictures(const PictureSets& sets, int count) {
    PictureSet all;
    for (const PictureSet& set : sets)
        all.Sprites.insert(all.Sprites.end(), set.Sprites.begin(), set.Sprites.end());
    return pickPictures(all, count);
}

}  // namespace vision
