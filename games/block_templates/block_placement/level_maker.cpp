#include "games/block_templates/block_placement/level_maker.h"

#include "engine/base/random.h"
#include "games/block_templates/block_kit/level_text.h"
#include "games/block_templates/block_placement/board.h"
#include "games/kit/holds.h"

namespace block_templates::block_placement {
namespace {
// From a pack's first level to its last.
struct PackPlan {
    int levels;
    Vec2 shapes, cellsPerShape;
    int mostBlocks;
};
const PackPlan packPlans[] = {{25, {2, 4}, {2.5f, 3.3f}, 0},
                              {25, {4, 5}, {3.2f, 4}, 1},
                              {25, {5, 6}, {3.8f, 4.4f}, 2},
                              {50, {6, 8}, {4, 4.6f}, 3},
                              {50, {8, 9}, {4.4f, 5.2f}, 3}};

struct BundlePlan {
    const char* name;
    Tiling tiling;
    const char* header;
    Vec2 tile;            // its measures, a side being about 1
    float cellsPerShape;  // triangles are small, so a shape takes more of them
    float longestShape;   // longer ones would make all shapes in the tray tiny
};
const BundlePlan bundlePlans[] = {{"square", Tiling::squares, "0,False", {1, 1}, 1, 4},
                                  {"hexagon", Tiling::uprightHexagons, "2,False", {1, 1.1547f}, 1, 4},
                                  {"triangle", Tiling::triangles, "1,False", {1, 0.866f}, 1.2f, 3.5f},
                                  {"honeycomb", Tiling::flatHexagons, "2,True", {1.1547f, 1}, 1, 4}};

constexpr int blank = 0, block = 1, firstKey = 2, uncut = -1;
constexpr float narrowestBoard = 0.85f, widestBoard = 1.6f;  // width to height
constexpr int cutsPerBoard = 60, triesPerSize = 8000, sizesTried = 6;

// How far out a point is, for points from -1 to 1 with y up.
using Outline = float (*)(Vec2);
const Outline outlines[] = {
    [](Vec2) { return 0.0f; },                                                         // the whole grid
    [](Vec2 p) { return glm::length(p); },                                             // round
    [](Vec2 p) { return (std::abs(p.x) + std::abs(p.y)) * 0.85f; },                    // a diamond
    [](Vec2 p) { return std::abs(p.x) + std::abs(p.y) / 2; },                          // six corners
    [](Vec2 p) { return std::min(std::abs(p.x), std::abs(p.y)) * 2.2f; },              // a cross
    [](Vec2 p) { return std::abs(p.x) + (p.y + 1) / 2; },                              // a hill
    [](Vec2 p) { return std::abs(p.x) + p.y / 2 + 0.1f; },                             // a house
    [](Vec2 p) { return std::abs(p.x) - std::abs(p.y) / 2 + 0.5f; },                   // an hourglass
    [](Vec2 p) { return glm::length(Vec2(p.x, p.y - std::abs(p.x) * 0.6f + 0.1f)); },  // a heart
    [](Vec2 p) { return 1.3f - glm::length(p); },                                      // a frame
};

using Keys = CellBoard<int>;

std::vector<Cell> cellsWith(const Keys& keys, int key) {
    return keys.findAll([&](int one) { return one == key; });
}

// None unless it has about that many cells, suits the screen and uses all its rows and columns.
std::optional<Keys> drawOutline(const BundlePlan& bundle, int wanted, Random& random) {
    Keys keys(randomInt(2, 16, random), randomInt(2, 9, random), blank);
    const std::vector<Cell> all = keys.cells();
    if (int(all.size()) < wanted * 0.9f || int(all.size()) > wanted * 2) return {};
    const Bounds2D extent = extentOf(bundle.tiling, all, bundle.tile);
    const float aspect = extent.size().x / extent.size().y;
    if (aspect < narrowestBoard || aspect > widestBoard) return {};

    const Outline outline = pick(outlines, random);
    const float reach = randomFloat(0.85f, 1.15f, random);
    std::set<int> columns, rows;
    for (Cell cell : all) {
        const Vec2 place = GetTilePosition(bundle.tiling, cell, bundle.tile) - extent.center();
        if (outline(place / extent.size() * 2.0f) > reach) continue;
        keys[cell] = uncut;
        columns.insert(cell.x);
        rows.insert(cell.y);
    }
    const int count = int(cellsWith(keys, uncut).size());
    if (int(columns.size()) < keys.columns || int(rows.size()) < keys.rows) return {};
    return std::abs(count - wanted) <= std::max(wanted / 10, 1) ? std::optional(keys) : std::nullopt;
}

// Shapes grow from seeds, the smallest one first, until none can.
bool cut(Keys& keys, const BundlePlan& bundle, int shapeCount, Random& random) {
    const std::vector<Cell> open = cellsWith(keys, uncut);
    std::vector<std::vector<Cell>> shapes;
    for (Cell seed : pickDistinct(open, shapeCount, random)) {
        keys[seed] = firstKey + int(shapes.size());
        shapes.push_back({seed});
    }
    std::vector<std::vector<Cell>*> growing;
    for (std::vector<Cell>& shape : shapes) growing.push_back(&shape);
    while (!growing.empty()) {
        auto smallest = std::ranges::min_element(growing, {}, [](auto* shape) { return shape->size(); });
        std::vector<Cell>& shape = **smallest;
        std::set<Cell> free;
        for (Cell own : shape)
            for (Cell next : cellsBeside(bundle.tiling, own))
                if (keys.contains(next) && keys[next] == uncut) free.insert(next);
        if (free.empty()) {
            growing.erase(smallest);
            continue;
        }
        const Cell taken = pick(std::vector(free.begin(), free.end()), random);
        keys[taken] = keys[shape[0]];
        shape.push_back(taken);
    }

    const float usual = float(open.size()) / float(shapeCount);
    return cellsWith(keys, uncut).empty() && std::ranges::all_of(shapes, [&](const std::vector<Cell>& shape) {
               const Vec2 size = extentOf(bundle.tiling, shape, bundle.tile).size();
               return shape.size() >= 2 && std::abs(float(shape.size()) - usual) < 1.6f &&
                      std::max(size.x, size.y) < bundle.longestShape + 0.01f;
           });
}

bool isOnePiece(const Keys& keys, Tiling tiling) {
    std::vector<Cell> reached{cellsWith(keys, uncut).at(0)};
    for (size_t next = 0; next < reached.size(); next++)
        for (Cell cell : cellsBeside(tiling, reached[next]))
            if (keys.contains(cell) && keys[cell] == uncut && !holds(reached, cell)) reached.push_back(cell);
    return reached.size() == cellsWith(keys, uncut).size();
}

// Keys are given in the order of reading, so that equal levels have equal texts. The stamp follows from the
// rest: a saved board never meets a level that has changed.
std::string textOf(const Keys& keys, const BundlePlan& bundle) {
    std::string text = formatText("{0},{1},{2}", bundle.header, keys.rows, keys.columns);
    std::map<int, int> written{{blank, blank}, {block, block}};
    for (Cell cell : keys.cells())
        text += "," + toText(written.emplace(keys[cell], written.size()).first->second);
    return stampOf(text) + "," + text;
}

std::string makeLevel(const BundlePlan& bundle, const PackPlan& pack, int index, std::set<std::string>& made,
                      Random& random) {
    const float part = float(index) / float(pack.levels - 1);
    const int shapes = int(mix(pack.shapes.x, pack.shapes.y + 0.99f, part));
    const float size = mix(pack.cellsPerShape.x, pack.cellsPerShape.y, part) * bundle.cellsPerShape;
    const int blocks = randomChance(0.5f, random) ? randomInt(0, pack.mostBlocks + 1, random) : 0;
    for (int tries = 0; tries < triesPerSize * sizesTried; tries++) {
        // Small boards can be cut in few ways only; when those are used up, it takes a larger one.
        const int cells = rounded(float(shapes) * size) + blocks + tries / triesPerSize;
        std::optional<Keys> board = drawOutline(bundle, cells, random);
        if (!board) continue;
        for (Cell cell : pickDistinct(cellsWith(*board, uncut), blocks, random)) (*board)[cell] = block;
        if (!isOnePiece(*board, bundle.tiling)) continue;
        for (int attempt = 0; attempt < cutsPerBoard; attempt++)
            if (Keys keys = *board;
                cut(keys, bundle, shapes, random) && made.insert(textOf(keys, bundle)).second)
                return textOf(keys, bundle);
    }
    throw std::runtime_error(formatText("no {0} level with {1} shapes was found", bundle.name, shapes));
}
}  // namespace

std::string levelsFile() {
    std::string file = levelsHeading;
    std::set<std::string> made;
    for (const BundlePlan& bundle : bundlePlans) {
        for (int number = 1; const PackPlan& pack : packPlans) {
            file += packEntry(bundle.name, number++, pack.levels, [&](auto&, int index, Random& random) {
                return makeLevel(bundle, pack, index, made, random);
            });
        }
    }
    return file;
}

}  // namespace block_templates::block_placement
