#include "games/kit/glasses.h"

#include "engine/base/random.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(ThroughGlasses)

namespace {
Ref<ThroughGlasses> worn;
}

void ThroughGlasses::fieldsWritten() {
    if (glasses != Glasses::none) worn = this;
}

void ThroughGlasses::started() {
    if (glasses == Glasses::none) return;
    keepEyesApart(true);
    for (auto& backdrop : backdrops) {
        backdrop->picture = dimPlace;
        backdrop->color = dimPlace ? Color::white : Color::black;
        // Behind the world the camera's own black will do.
        if (!dimPlace && canvasOf(backdrop->object())->kind == Canvas::Kind::camera)
            backdrop->object().setOn(false);
    }
}

void ThroughGlasses::destroyed() {
    if (glasses != Glasses::none) keepEyesApart(false);
}

Glasses sceneGlasses() { return worn ? worn->glasses : Glasses::none; }

Color eyeColor(int number) {
    if (!behindGlasses()) return Color::white;
    if (number % 2 == 0) return Color::red;
    return sceneGlasses() == Glasses::redBlue ? Color::blue : Color::green;
}

Color randomEyeColor() { return behindGlasses() ? eyeColor(randomInt(0, 2)) : Color::white; }

Color eyeColorOf(const Object& thing) {
    Color found = Color::white;
    for (auto& part : thing.getAllBelow<Component>())
        for (Color color : {Color::red, Color::green, Color::blue}) {
            if (!part->on() || eyeOf(*part) != eyeOf(color)) continue;
            if (found != Color::white && found != color) return Color::white;
            found = color;
        }
    return found;
}

std::array<Color, 2> eyeColorPair() {
    int first = behindGlasses() ? randomInt(0, 2) : 0;
    return {eyeColor(first), eyeColor(first + 1)};
}

void giveToEye(Object& object, Color color) {
    Ref<OneEye> mark = object.get<OneEye>();
    (mark ? *mark : object.add<OneEye>()).color = color;
}
