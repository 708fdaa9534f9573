/*
 * Turns touch, keys and gamepad into one set of presses and sticks. Each query first asks
 * GameStatic::InputModel, so only the chosen kind of device counts, even if keys are held in
 * gamepad mode. Where several buttons mean the same, anyOf() merges them.
 */
#include "core/tools/input_tool.h"

namespace {
bool onPad() { return GameStatic::InputModel == InputModel::Gamepad; }

// Each answer holds as soon as one of them gives it.
Press anyOf(std::initializer_list<Press> presses) {
    // The three states merge separately: with W held, letting go of the up arrow gives up and held
    // in the same frame.
    Press all;
    for (const Press& one : presses) {
        all.down |= one.down;
        all.held |= one.held;
        all.up |= one.up;
    }
    return all;
}
Press keys(Key a, Key b) { return anyOf({input.key(a), input.key(b)}); }
Press pad(PadButton a, PadButton b) { return anyOf({input.pad.button(a), input.pad.button(b)}); }
Press faceButtons() {
    return anyOf({pad(PadButton::north, PadButton::east), pad(PadButton::south, PadButton::west)});
}
}  // namespace

// One press of a face button answers both tap() and space().
Press InputTool::tap() { return onPad() ? faceButtons() : input.pointer; }
Press InputTool::space() { return onPad() ? faceButtons() : input.key(Key::space); }
Press InputTool::up() { return onPad() ? input.pad.button(PadButton::up) : keys(Key::w, Key::up); }
Press InputTool::down() { return onPad() ? input.pad.button(PadButton::down) : keys(Key::s, Key::down); }
Press InputTool::left() {
    return onPad() ? pad(PadButton::left, PadButton::leftShoulder) : keys(Key::a, Key::left);
}
Press InputTool::right() {
    return onPad() ? pad(PadButton::right, PadButton::rightShoulder) : keys(Key::d, Key::right);
}

Vec2 InputTool::LeftStick() { return onPad() ? input.pad.leftStick : GetAxis(); }
Vec2 InputTool::RightStick() { return onPad() ? input.pad.rightStick : Vec2(0); }
