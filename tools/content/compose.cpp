/*
 * Draws one picture onto another by going backwards: for each pixel of the lower picture that
 * might be covered, it finds the matching points in the upper one. Nine such points are averaged,
 * which smooths edges and shrinking, and the result is laid over what was there.
 */
#include "tools/content/compose.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int samples = 3;  // on each side of a pixel

// Between four pixels; clear outside. With its colour multiplied by alpha.
glm::vec4 sample(const Image& picture, glm::vec2 at) {
    // Pixel centres lie at halves. At 2.25 the corner is 1 and the part 0.75, so pixel 1 counts a
    // quarter and pixel 2 three quarters.
    const glm::vec2 corner = glm::floor(at - 0.5f), part = at - 0.5f - corner;
    glm::vec4 sum(0);
    for (int y = 0; y < 2; ++y)
        for (int x = 0; x < 2; ++x) {
            const int u = int(corner.x) + x, v = int(corner.y) + y;
            if (u < 0 || v < 0 || u >= picture.width || v >= picture.height) continue;
            const glm::vec4& p = picture.at(u, v);
            // Multiplied by alpha, so that the hidden colour of clear pixels doesn't tint the
            // edges.
            sum += glm::vec4(glm::vec3(p) * p.a, p.a) * (x ? part.x : 1 - part.x) * (y ? part.y : 1 - part.y);
        }
    return sum;
}

}  // namespace

void paste(Image& onto, const Image& picture, glm::vec2 middle, glm::vec2 size, float turn) {
    const glm::vec2 centre(float(onto.width) / 2 + middle.x, float(onto.height) / 2 - middle.y);
    const float angle = glm::radians(turn), c = std::cos(angle), s = std::sin(angle);
    const glm::vec2 scale = glm::vec2(picture.width, picture.height) / size;
    // Half the diagonal covers every turn; one pixel more leaves room for the soft edge.
    const float reach = glm::length(size) / 2 + 1;
    for (int y = std::max(0, int(centre.y - reach)); y < std::min(onto.height, int(centre.y + reach) + 1);
         ++y)
        for (int x = std::max(0, int(centre.x - reach)); x < std::min(onto.width, int(centre.x + reach) + 1);
             ++x) {
            glm::vec4 sum(0);
            for (int i = 0; i < samples * samples; ++i) {
                const glm::vec2 point = glm::vec2(float(x) + (float(i % samples) + 0.5f) / samples,
                                                  float(y) + (float(i / samples) + 0.5f) / samples) -
                                        centre;
                // Turns the point back into the upright picture. Rows count downwards here, which
                // is why these signs give a counter-clockwise turn.
                const glm::vec2 turned(point.x * c - point.y * s, point.x * s + point.y * c);
                sum += sample(picture, turned * scale + glm::vec2(picture.width, picture.height) / 2.f);
            }
            sum /= float(samples * samples);
            // Also keeps the division below from meeting an alpha of 0.
            if (sum.a <= 0) continue;
            glm::vec4& under = onto.at(x, y);
            const float alpha = sum.a + under.a * (1 - sum.a);
            // The image keeps its colours unmultiplied, so alpha is divided out again.
            under = glm::vec4((glm::vec3(sum) + glm::vec3(under) * under.a * (1 - sum.a)) / alpha, alpha);
        }
}
