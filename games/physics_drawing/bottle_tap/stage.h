#pragma once
#include "engine/ui/image.h"
#include "games/physics_drawing/bottle_tap/level.h"
#include "games/physics_drawing/bottle_tap/pieces.h"

namespace physics_drawing::bottle_tap {

// Sets up a level, as its children.
class Stage : public Component {
public:
    Ref<Object> bottle, can, star, board, whirl;
    Ref<Image> backdrop;
    std::vector<Picture> places;  // ten levels in each, again and again
    std::vector<Color> colors;    // of lemonade; each level begins with the next one
    std::vector<Color> whirlColors;

    std::vector<Ref<BTBottleScript>> bottles;  // a burst one leaves its place empty

    void lay(const Level& level, int number);  // in place of what stood there
    FIELDS(bottle, can, star, board, whirl, backdrop, places, colors, whirlColors)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void putBottle(const Bottle& one, const Color& lemonade);
};

}  // namespace physics_drawing::bottle_tap
