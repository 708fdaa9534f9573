#pragma once
// Play through coloured glasses: one eye sees only red, the other only blue or green. A scene says once which
// ones are worn, `use: ui/game` with `glasses: redBlue`, and its game tints things with the colours from
// here. The engine does the rest (engine/draw/eyes.h): a tinted thing and all that hangs below it change
// nothing in what the other eye gets. In a set without glasses the same code tints white.
#include <array>

#include "engine/draw/eyes.h"
#include "engine/ui/image.h"

enum class Glasses { none, redBlue, redGreen };

// Part of ui/game; a scene with screens of its own puts it on any object that is shown from the start.
class ThroughGlasses : public Component {
public:
    Glasses glasses = Glasses::none;
    std::vector<Ref<Image>> backdrops;  // turn black, as the cameras' backgrounds do,
    Picture dimPlace;                   // or into this one: dim and grey, so that both eyes see it alike

    void fieldsWritten() override;
    void started() override;
    void destroyed() override;
    FIELDS(glasses, backdrops, dimPlace)
};
FIELDS_IN_SOURCE(ThroughGlasses)

Glasses sceneGlasses();  // known before any created()
inline bool behindGlasses() { return sceneGlasses() != Glasses::none; }

Color eyeColor(int number);  // even numbers go to the red eye, odd ones to the other
Color randomEyeColor();
Color eyeColorOf(const Object& thing);  // of the one eye that sees it; white: both do
std::array<Color, 2> eyeColorPair();  // one for each eye, in random order: a target and what is dragged there

// For what has many parts, or a tint that changes: the object and all below it go to the eye of this colour.
void giveToEye(Object& object, Color color);
