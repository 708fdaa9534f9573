#pragma once
// The puzzle's pictures are put together from a background and five things, and cut as they are drawn.
#include "engine/base/json.h"
#include "engine/ui/graphic.h"

namespace vision::rotating_jigsaw {

struct Map {
    enum class Side { left, middle, right };

    std::string ground;
    Side side = Side::middle;  // the square of it that is taken
    std::vector<std::string> things;
    RECORD(ground, side, things)
};

class PictureView : public Graphic {
public:
    Bounds2D window{{0, 0}, {1, 1}};  // what it shows of the picture, from the lower left

    void show(const Map& map);
    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic)

private:
    struct Layer {
        Picture picture;
        Bounds2D place;  // in the whole picture
    };
    std::vector<Layer> layers;
};

}  // namespace vision::rotating_jigsaw
