#include "games/theme/jigsaw/base/jigsaw_main.h"

#include <algorithm>
#include <map>

#include "engine/base/format.h"
#include "engine/base/random.h"

namespace theme::jigsaw {

namespace {
constexpr int dieCells = 5;

// A tab, in cells: a round head on a neck.
constexpr float headRadius = 0.125f, headHeight = 0.145f, neckRadius = 0.055f, fillet = 0.06f;
constexpr float tabReach = 0.3f, tabShift = 0.06f;

// The rim, in pixels of the picture. Light falls from the top left.
constexpr float bevelPart = 0.045f, narrowestBevel = 3, widestBevel = 11, bevelLight = 0.4f;
constexpr float darkRimPart = 0.3f, darkRim = 0.55f;  // sets a piece off from those under it
constexpr float linePart = 0.3f;                      // of the bevel, to each side
constexpr Vec2 towardsLight{-0.6f, -0.8f};

// Where two pieces meet.
struct Edge {
    float side = 0;  // the tab points down or right (1), up or left (-1); 0 at the picture's border
    float middle = 0.5f;

    // How far a point lies beyond it, downward or to the right; all in cells.
    float beyond(float along, float across) const {
        if (side == 0 || std::abs(across) > 2 * tabReach) return across;
        const Vec2 point(along - middle, across * side);
        const float head = glm::length(point - Vec2(0, headHeight)) - headRadius;
        const float neck = glm::length(point - Vec2(0, std::min(point.y, headHeight))) - neckRadius;
        return side * joined(point.y, joined(head, neck));
    }
    static float joined(float a, float b) {
        const float near = std::max(fillet - std::abs(a - b), 0.0f);
        return std::min(a, b) - near * near / (4 * fillet);
    }
};

// The left or the top edge of a cell of the die. Most pieces get two tabs and two holes.
Edge edgeOf(int row, int column, bool top) {
    row %= dieCells, column %= dieCells;
    Random own(uint64_t((row * dieCells + column) * 2 + top));
    const bool outward = ((row + column + top) % 2 == 0) != randomChance(0.2f, own);
    return {outward ? 1.0f : -1.0f, 0.5f + randomFloat(-tabShift, tabShift, own)};
}

struct Outline {
    Edge left, right, top, bottom;

    // From the cell's top left corner, y down; above 0 inside.
    float depthAt(Vec2 point) const {
        return std::min({left.beyond(point.y, point.x), -right.beyond(point.y, point.x - 1),
                         top.beyond(point.x, point.y), -bottom.beyond(point.x, point.y - 1)});
    }
    Bounds2D box() const {
        auto reach = [](float outward) { return outward > 0 ? tabReach : 0; };
        return {{-reach(-left.side), -reach(-top.side)}, {1 + reach(right.side), 1 + reach(bottom.side)}};
    }
};

std::string kindOf(int x, int y, Grid grid) {
    std::string kind = y == 0 ? "T" : y == grid.rows - 1 ? "B" : "";
    kind += x == 0 ? "L" : x == grid.columns - 1 ? "R" : "";
    return kind.empty() ? "C" : kind;
}

uint8_t byteOf(float part) { return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255); }

class Cutter {
public:
    Cutter(const Pixels& picture, Grid grid, float spacing)
        : picture(picture),
          whole(picture.width, picture.height),
          cell(whole / Vec2(grid.columns, grid.rows)),
          unit(std::min(cell.x, cell.y)),
          gap(spacing * unit / 2),
          bevel(std::clamp(bevelPart * unit, narrowestBevel, widestBevel)),
          lines(picture.width, picture.height) {
        for (size_t i = 0; i < lines.bytes.size(); i++) lines.bytes[i] = i % 4 == 3 ? 0 : 255;
    }

    JigsawMain::CutPiece cut(const Outline& outline, Vec2 place) {
        const Bounds2D box = outline.box();
        const glm::ivec2 from = glm::floor((place + box.min) * cell) - 1.0f,
                         to = glm::ceil((place + box.max) * cell) + 1.0f;
        auto depthAt = [&](Vec2 pixel) { return outline.depthAt((pixel + 0.5f) / cell - place) * unit; };

        Pixels piece(to.x - from.x, to.y - from.y);
        for (int y = std::max(from.y, 0); y < std::min(to.y, picture.height); y++)
            for (int x = std::max(from.x, 0); x < std::min(to.x, picture.width); x++) {
                const float depth = depthAt(Vec2(x, y));
                if (depth < -1) continue;
                uint8_t* pixel = piece.at(x - from.x, y - from.y);
                std::copy_n(picture.at(x, y), 3, pixel);
                pixel[3] = byteOf(depth - gap + 0.5f);
                if (depth > bevel + gap) continue;
                shadeRim(pixel, depth - gap, depth - depthAt(Vec2(x, y) + towardsLight));
                lines.at(x, y)[3] = byteOf(bevel * linePart - depth + 0.5f);
            }
        const Vec2 middle = (Vec2(from + to) / 2.0f - (place + 0.5f) * cell) / whole;
        return {{}, Picture::fromPixels(std::move(piece)), {middle.x, -middle.y}};
    }
    Picture takeLines() { return Picture::fromPixels(std::move(lines)); }

private:
    // `lit` is 1 where the rim faces the light and -1 where it turns away.
    void shadeRim(uint8_t* pixel, float depth, float lit) const {
        const float slope = (1 - partOf(0, bevel, depth)) * bevelLight * lit;
        const float dark = 1 - darkRim * std::clamp(bevel * darkRimPart - depth + 0.5f, 0.0f, 1.0f);
        for (int i = 0; i < 3; i++)
            pixel[i] = byteOf(mix(pixel[i] / 255.0f, slope > 0 ? 1.0f : 0.0f, std::abs(slope)) * dark);
    }

    const Pixels& picture;
    const Vec2 whole, cell;
    const float unit, gap, bevel;
    Pixels lines;
};
}  // namespace

bool JigsawMain::isCell(const std::string& name) {
    auto fits = [](char digit) { return digit >= '1' && digit < '1' + dieCells; };
    return name.size() == 2 && fits(name[0]) && fits(name[1]);
}

JigsawMain::Cut JigsawMain::cut(const Pixels& picture, Grid grid, const std::string& topLeft, float spacing) {
    Cutter cutter(picture, grid, spacing);
    Cut made;
    std::map<std::string, int> copies;
    for (int y = 0; y < grid.rows; y++) {
        int copy = 1;
        for (int x = 0; x < grid.columns; x++) {
            const int row = (topLeft[0] - '1' + y) % dieCells, column = (topLeft[1] - '1' + x) % dieCells;
            Outline outline;
            if (x > 0) outline.left = edgeOf(row, column, false);
            if (x < grid.columns - 1) outline.right = edgeOf(row, column + 1, false);
            if (y > 0) outline.top = edgeOf(row, column, true);
            if (y < grid.rows - 1) outline.bottom = edgeOf(row + 1, column, true);
            made.pieces.push_back(cutter.cut(outline, Vec2(x, y)));

            const std::string variant = formatText("{0}{1}{2}", row + 1, column + 1, kindOf(x, y, grid));
            copy = copies[variant] = std::max(copy, copies[variant] + 1);
            made.pieces.back().name = formatText("{0}-{1}", variant, copy);
            if (column == dieCells - 1) copy++;
        }
    }
    made.lines = cutter.takeLines();
    return made;
}

}  // namespace theme::jigsaw
