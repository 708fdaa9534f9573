#pragma once
// Play through coloured glasses: one eye sees only red, the other only blue or green. The same game in
// several sets is one class with a `glasses` field; its pictures are white, so that no other colour can shine
// through.
#include <array>

#include "engine/base/color.h"
#include "engine/base/random.h"

enum class Glasses { none, redBlue, redGreen };

// Even numbers go to the red eye, odd ones to the other. Without glasses all are white.
inline Color eyeColor(Glasses glasses, int number) {
    if (glasses == Glasses::none) return Color::white;
    if (number % 2 == 0) return Color::red;
    return glasses == Glasses::redBlue ? Color::blue : Color::green;
}
inline Color randomEyeColor(Glasses glasses) {
    return glasses == Glasses::none ? Color::white : eyeColor(glasses, randomInt(0, 2));
}
// One for each eye, in random order: a target and what is dragged there.
inline std::array<Color, 2> eyeColorPair(Glasses glasses) {
    int first = glasses == Glasses::none ? 0 : randomInt(0, 2);
    return {eyeColor(glasses, first), eyeColor(glasses, first + 1)};
}
