#include "engine/draw/miniature.h"

#include <cmath>

#include "engine/device/window.h"
#include "engine/draw/picture_data.h"

Picture miniature(const Picture& picture, Vec2 shown) {
    if (!picture || picture.data->file.empty() || picture.data->fitsPages()) return picture;
    if (shown.x < 1 || shown.y < 1) return picture;  // not laid out yet
    const Vec2 finer = picture.size() / (shown * (float(windowPixels().y) / screenSize().y));
    // Rounded down on the less reduced side, so neither side gets fewer pixels than it shows: 6.8
    // times too fine means 2 halvings. The clamp allows 0 to 4.
    const int halvings = int(std::log2(std::clamp(std::min(finer.x, finer.y), 1.0f, 16.0f)));
    if (halvings == 0) return picture;
    const PictureData& from = *picture.data;
    Picture small;
    small.data = std::make_shared<PictureData>();
    small.data->name = from.name;
    small.data->file = from.file;
    small.data->whole = from.whole;
    small.data->border = from.border;
    small.data->margin = from.margin;
    small.data->pivot = from.pivot;
    small.data->halvings = halvings;
    return small;
}
