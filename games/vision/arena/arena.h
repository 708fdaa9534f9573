#pragma once
// What the games share whose things roam the whole view, each in one eye's colour.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "games/kit/thumbs.h"

namespace vision {

// On arena/burst: tells what a thing was worth, where it was and to the eye that saw it. A gain throws stars.
class Burst : public Component {
public:
    Ref<WorldText> points;

    void showAt(const Sprite& thing, int worth);
    FIELDS(points)
};

// A newcomer grows into its place.
void popUp(Object& thing);

// Whether a thumb or the course clock covers it, also while a page lies over both.
bool underControls(Vec2 spot);
Vec2 openSpot();  // a free one, and if possible not under controls

bool inView(const Object& thing);  // its middle
// Pushes a thing of this size back, so that all of it is in the view.
void keepInView(Object& thing, Vec2 size);

}  // namespace vision
