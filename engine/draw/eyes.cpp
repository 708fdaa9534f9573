/*
 * Decides for which eye a thing is drawn. Its own pure tint tells first, else the nearest object
 * on the way up that has an answer. The walk still goes on to the root, since a TrueColors higher
 * up can make the thing bare after all. While the eyes aren't kept apart, everything is bare.
 */
#include "engine/draw/eyes.h"

#include "engine/draw/drawn.h"

FIELDS_HERE(OneEye)
FIELDS_HERE(TrueColors)

namespace {
bool apart = false;

// What one object says. Of its own components only those count that are drawn before `last`.
std::optional<Eye> eyeAt(const Object& object, const Component& last) {
    std::optional<Eye> tinted;
    bool before = true;
    for (const Component* part : object.components()) {
        unsigned char role = part->classInfo().role;
        if (role == TrueColors::role) return Eye::bare;
        if (role == OneEye::role) return eyeOf(static_cast<const OneEye*>(part)->color);
        if (part == &last) before = false;
        if (Eye eye = before && role ? eyeOf(tintOf(*part)) : Eye::both; isOneEye(eye)) tinted = eye;
    }
    return tinted;
}
}  // namespace

void keepEyesApart(bool wanted) { apart = wanted; }
bool eyesKeptApart() { return apart; }

Color tintOf(const Component& component) {
    if (component.classInfo().role == Drawn::role) return static_cast<const Drawn&>(component).tint();
    return tintOnCanvas ? tintOnCanvas(component) : Color::white;
}

Eye eyeOf(Color color) {
    constexpr float dark = 0.004f;  // less than one step of a screen
    bool red = color.r > dark, green = color.g > dark, blue = color.b > dark;
    // Exactly one channel may be lit: (1, 0, 0) is red, while (1, 0.5, 0) and black go to both.
    if (red + green + blue != 1) return Eye::both;
    return red ? Eye::red : green ? Eye::green : Eye::blue;
}

Eye eyeOf(const Component& visible) {
    if (!apart) return Eye::bare;
    Eye found = eyeOf(tintOf(visible));
    bool told = isOneEye(found);
    for (const Object* at = &visible.object(); at; at = at->parent().get()) {
        std::optional<Eye> eye = eyeAt(*at, visible);
        if (eye == Eye::bare) return Eye::bare;
        // Both is an answer too, so a white OneEye keeps a red one above it from counting.
        if (eye && !std::exchange(told, true)) found = *eye;
    }
    return found;
}
