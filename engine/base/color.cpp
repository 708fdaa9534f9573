#include "engine/base/color.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {
constexpr std::pair<std::string_view, Color> names[] = {
    {"white", Color::white},   {"black", Color::black},       {"clear", Color::clear},
    {"red", Color::red},       {"green", Color::green},       {"blue", Color::blue},
    {"yellow", Color::yellow}, {"cyan", Color::cyan},         {"magenta", Color::magenta},
    {"grey", Color::grey},     {"sky", Color::hex(0x8FD8FF)},
};

int hexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

Hsv toHsv(Color c) {
    float top = std::max({c.r, c.g, c.b}), span = top - std::min({c.r, c.g, c.b});
    if (span <= 0) return {0, 0, top};
    float h = top == c.r ? (c.g - c.b) / span : top == c.g ? 2 + (c.b - c.r) / span : 4 + (c.r - c.g) / span;
    return {h < 0 ? h / 6 + 1 : h / 6, span / top, top};
}

Color fromHsv(Hsv c, float alpha) {
    auto part = [&](float n) {
        float k = std::fmod(n + (c.h - std::floor(c.h)) * 6, 6.0f);
        return c.v - c.v * c.s * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {part(5), part(3), part(1), alpha};
}

Color mix(Color a, Color b, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return a * (1 - t) + b * t;
}

std::optional<Color> parseColor(std::string_view text) {
    for (auto& [name, color] : names)
        if (text == name) return color;
    if (!text.empty() && text[0] == '#') text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return {};
    float parts[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < text.size(); i += 2) {
        int high = hexDigit(text[i]), low = hexDigit(text[i + 1]);
        if (high < 0 || low < 0) return {};
        parts[i / 2] = float(high * 16 + low) / 255;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::string hexText(Color color, bool withAlpha) {
    std::string text;
    for (float part : {color.r, color.g, color.b, color.a}) {
        int value = int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
        text += "0123456789ABCDEF"[value / 16];
        text += "0123456789ABCDEF"[value % 16];
    }
    return withAlpha ? text : text.substr(0, 6);
}
