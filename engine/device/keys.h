#pragma once
// Keys by their place on the keyboard; the numbers are those of the USB standard.
#include <cstdint>
#include <string_view>

// clang-format off
enum class Key : uint16_t {
    none = 0,
    a = 4, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z,
    digit1 = 30, digit2, digit3, digit4, digit5, digit6, digit7, digit8, digit9, digit0,
    enter = 40, escape, backspace, tab, space,  // escape is also the device's back key
    minus = 45, equals, leftBracket, rightBracket, backslash,
    semicolon = 51, apostrophe, grave, comma, period, slash,
    f1 = 58, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12,
    insert = 73, home, pageUp, del, end, pageDown,
    right = 79, left, down, up,
    padEnter = 88, pad1, pad2, pad3, pad4, pad5, pad6, pad7, pad8, pad9, pad0,
    leftControl = 224, leftShift, leftAlt, leftCommand, rightControl, rightShift, rightAlt, rightCommand,
};
// clang-format on

Key keyNamed(std::string_view name);  // "Space", "Left", "A"; Key::none when there is no such key
