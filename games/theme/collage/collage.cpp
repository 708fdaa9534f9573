/*
 * Paints one picture in layers: a background, large heroes, things scattered above and below a
 * horizon, and specks in the gaps. Collage::compose() puts them on a Sheet, which remembers a
 * circle for each picture except the background, so that things and specks can look for free room.
 * Random choices come from one source seeded by the name and drawn in a fixed order, so equal
 * input gives an equal picture.
 */
#include "games/theme/collage/collage.h"

#include <numeric>

#include "engine/base/random.h"

namespace theme::collage {

namespace {
constexpr int heroSize = 290, thingSize = 150, speckSize = 42;
constexpr float heroLine = 0.66f, heroStep = 0.05f;  // parts of the height
constexpr int thingTries = 60;                       // the freest of so many places is taken
constexpr int closestSpecks = 72, widestSpecks = 170;
constexpr float specksApart = 1.3f, speckPlay = 0.22f;  // in pieces; as a part of that

// Colours are multiplied by their alpha.
Vec4 colorAt(const Pixels& picture, int x, int y) {
    // Blending expects premultiplied colours, so others are scaled here: a red of 200 with an
    // alpha of 51 becomes 40.
    const uint8_t* pixel = picture.at(x, y);
    const Vec4 color(pixel[0], pixel[1], pixel[2], pixel[3]);
    return picture.premultiplied || pixel[3] == 255 ? color : Vec4(Vec3(color) * (color.a / 255), color.a);
}

Vec4 colorBetween(const Pixels& picture, Vec2 point) {
    const glm::ivec2 low =
        glm::clamp(glm::ivec2(point - 0.5f), {0, 0}, {picture.width - 2, picture.height - 2});
    const Vec2 part = glm::clamp(point - 0.5f - Vec2(low), 0.0f, 1.0f);
    auto along = [&](int y) {
        return colorAt(picture, low.x, y) * (1 - part.x) + colorAt(picture, low.x + 1, y) * part.x;
    };
    return along(low.y) * (1 - part.y) + along(low.y + 1) * part.y;
}

class Sheet {
public:
    // Must stay declared before the pixels, whose initializer reads it.
    const glm::ivec2 wholeSize;
    Pixels pixels{wholeSize.x, wholeSize.y};

    explicit Sheet(glm::ivec2 size) : wholeSize(size) {}

    void cover(const Picture& picture) {
        // The larger factor fills the sheet without distortion. A picture of 640 by 480 on 1280 by
        // 800 grows by 2, not 1.67, and loses 80 pixels each at top and bottom.
        const Vec2 grown = Vec2(wholeSize) / picture.size();
        paste(picture.pixels(), Vec2(wholeSize) / 2.0f, picture.size() * std::max(grown.x, grown.y));
    }
    void put(const Picture& picture, Vec2 middle, float size) {
        paste(picture.pixels(), middle, Vec2(size));
        taken.push_back(deep(middle, size / 2));
    }
    // Distance to the edge of the nearest circle, negative inside one. On an empty sheet it is the
    // width everywhere.
    float roomAt(Vec2 point) const {
        float room = float(wholeSize.x);
        for (Vec3 one : taken) room = std::min(room, glm::distance(point, flat(one)) - one.z);
        return room;
    }

private:
    void paste(const Pixels& picture, Vec2 middle, Vec2 size) {
        const Vec2 corner = middle - size / 2.0f, step = Vec2(picture.width, picture.height) / size;
        // When shrinking, several samples are averaged so that fine detail is not skipped: 600
        // pixels shown as 150 give a step of 4 and 16 samples. Enlarging takes one.
        const int samples = std::max(int(step.x), 1);  // along each side of a pixel
        const glm::ivec2 from = glm::max(glm::ivec2(corner), 0),
                         to = glm::min(glm::ivec2(corner + size), wholeSize);
        for (int y = from.y; y < to.y; y++)
            for (int x = from.x; x < to.x; x++) {
                Vec4 color{0};
                for (int i = 0; i < samples * samples; i++) {
                    const Vec2 inside = (Vec2(i % samples, i / samples) + 0.5f) / float(samples);
                    color += colorBetween(picture, (Vec2(x, y) + inside - corner) * step);
                }
                color /= float(samples * samples);
                uint8_t* pixel = pixels.at(x, y);
                // The ground shows through by what the alpha leaves: 40 with an alpha of 51 over
                // 100 gives 40 + 80 = 120. The 0.5 rounds, and the limit prevents a wrap past 255.
                for (int i = 0; i < 4; i++)
                    pixel[i] = uint8_t(std::min(color[i] + pixel[i] * (1 - color.a / 255) + 0.5f, 255.0f));
            }
    }

    std::vector<Vec3> taken;  // middle and radius
};

void spread(Sheet& sheet, const std::vector<std::string>& things, float top, float bottom, Random& chance) {
    // At 82.5 pixels this is more than half a thing, so none sticks out of its band. A band must
    // be higher than 165 pixels for that.
    constexpr float rim = thingSize * 0.55f;
    for (const std::string& thing : things) {
        Vec2 best{-1};
        for (int i = 0; i < thingTries; i++) {
            const Vec2 place{randomFloat(rim, sheet.wholeSize.x - rim, chance),
                             randomFloat(top + rim, bottom - rim, chance)};
            // Each thing is put down before the next one looks for room, so things keep away from
            // each other as well as from the heroes.
            if (i == 0 || sheet.roomAt(place) > sheet.roomAt(best)) best = place;
        }
        sheet.put(findPicture(thing), best, thingSize);
    }
}

std::vector<Picture> picturesOf(const std::vector<std::string>& names) {
    std::vector<Picture> pictures;
    for (const std::string& name : names) pictures.push_back(findPicture(name));
    return pictures;
}
}  // namespace

Picture Collage::compose(int columns, glm::ivec2 wholeSize) const {
    Random chance(std::accumulate(Name.begin(), Name.end(), uint64_t(0)));
    Sheet sheet(wholeSize);
    sheet.cover(findPicture(place));

    for (size_t i = 0; i < heroes.size(); i++) {
        // Three heroes stand at 1/4, 1/2 and 3/4 of the width, at 0.71, 0.61 and 0.71 of the
        // height.
        const Vec2 part((i + 1.0f) / (heroes.size() + 1.0f), heroLine + (i % 2 ? -heroStep : heroStep));
        sheet.put(findPicture(heroes[i]), part * Vec2(wholeSize), heroSize);
    }
    const float line = horizon * wholeSize.y;
    spread(sheet, above, 0, line, chance);
    spread(sheet, below, line, wholeSize.y, chance);

    // With 1280 pixels, 20 columns give a step of 83; 30 would give 55, which is raised to 72.
    const int speckStep = std::clamp(int(specksApart * wholeSize.x / columns), closestSpecks, widestSpecks);
    const std::vector<Picture> specks[] = {picturesOf(specksAbove), picturesOf(specksBelow)};
    for (int row = 0; row * speckStep < wholeSize.y; row++)
        for (int x = row % 2 * speckStep / 2; x < wholeSize.x; x += speckStep) {
            const Vec2 point =
                Vec2(x, (row + 0.4f) * speckStep) + randomInCircle(chance) * (speckPlay * speckStep);
            const Picture speck = pick(specks[point.y > line], chance);
            // The centre must be more than 10 pixels clear of every circle, less than a speck's
            // radius of 21, so slight overlaps are allowed.
            if (speck && sheet.roomAt(point) > speckSize / 4) sheet.put(speck, point, speckSize);
        }
    return Picture::fromPixels(std::move(sheet.pixels), Name);
}

}  // namespace theme::collage
