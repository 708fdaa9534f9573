#include "games/literacy/stickers/outline.h"

#include <algorithm>

#include "games/vision/simultaneous/white_picture.h"

namespace literacy::stickers {
namespace {
constexpr float lineWidth = 10;  // pixels
constexpr float insideLight = 0.6f;
constexpr int directions = 12;
}  // namespace

Picture outlineOf(const Picture& coloured) {
    Pixels pixels = vision::whitened(coloured);
    auto alphaAt = [&](int x, int y) -> uint8_t {
        return x >= 0 && y >= 0 && x < pixels.width && y < pixels.height ? pixels.at(x, y)[3] : 0;
    };
    std::vector<glm::ivec2> around;
    for (int i = 0; i < directions; i++)
        around.emplace_back(turned({lineWidth, 0}, 360.0f * float(i) / directions));

    for (int y = 0; y < pixels.height; y++)
        for (int x = 0; x < pixels.width; x++) {
            uint8_t* pixel = pixels.at(x, y);
            uint8_t inside = pixel[3];
            for (auto step : around) inside = std::min(inside, alphaAt(x + step.x, y + step.y));
            const float white = pixels.premultiplied ? pixel[3] : 255;
            std::fill_n(pixel, 3, uint8_t(std::lerp(white, pixel[0] * insideLight, inside / 255.0f)));
        }
    return Picture::fromPixels(std::move(pixels));
}

}  // namespace literacy::stickers
