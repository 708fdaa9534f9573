#pragma once
#include <optional>
#include <string>
#include <string_view>

// Parts 0..1 that multiply the picture. Larger values are kept and clamped on output.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color hex(unsigned rgb, float alpha = 1) {
        return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
    }
    constexpr Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    // Equal when no eye could tell them apart.
    constexpr bool operator==(const Color& o) const {
        float dr = r - o.r, dg = g - o.g, db = b - o.b, da = a - o.a;
        return dr * dr + dg * dg + db * db + da * da < 1e-10f;
    }

    static const Color white, black, clear, red, green, blue, yellow, cyan, magenta, grey;
};

inline constexpr Color Color::white{1, 1, 1, 1}, Color::black{0, 0, 0, 1}, Color::clear{0, 0, 0, 0},
    Color::red{1, 0, 0, 1}, Color::green{0, 1, 0, 1}, Color::blue{0, 0, 1, 1},
    Color::yellow{1, 0.92f, 0.016f, 1}, Color::cyan{0, 1, 1, 1}, Color::magenta{1, 0, 1, 1},
    Color::grey{0.5f, 0.5f, 0.5f, 1};

// All parts 0..1, the hue ring starting at red.
struct Hsv {
    float h = 0, s = 0, v = 0;
};
Hsv toHsv(Color color);
Color fromHsv(Hsv hsv, float alpha = 1);

Color mix(Color a, Color b, float t);  // t is clamped to 0..1

// "8FD8FF" or "8FD8FF80", with or without "#", or a name such as "white".
std::optional<Color> parseColor(std::string_view text);
std::string hexText(Color color, bool withAlpha = false);
