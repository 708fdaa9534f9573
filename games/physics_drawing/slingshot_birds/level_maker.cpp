#include "games/physics_drawing/slingshot_birds/level_maker.h"

#include "games/kit/level_recipes.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr Vec2 clockSize{1.26f, 1.5f};
constexpr float bookThickness = 0.5f, bookLength = 1.8f, pillowThickness = 0.8f;
constexpr float firstTower = -2, lastTower = 7.6f;      // their middles
constexpr float clockFrom = 5.4f, highestThere = 1.7f;  // below the course clock
constexpr float highest = 2.9f;                         // or it hides behind the page's buttons
constexpr float between = 0.5f;                         // two towers
constexpr int mostBirds = 4;                            // that have room in the bed

using enum Bird;
const Recipe easy[] = {
    {.from = 1, .until = 1, .piles = 1, .stools = 1},
    {.from = 2, .until = 4, .piles = 1},
    {.from = 3, .until = 8, .piles = 2},
    {.from = 5, .until = 8, .houses = 1},
    {.from = 7, .until = 10, .piles = 1, .stools = 1},
    {.from = 9, .until = 15, .piles = 1, .houses = 1},
    {.from = 11, .until = 15, .piles = 2, .stools = 1},
    {.from = 13, .until = 25, .walls = 1},
    {.from = 16, .until = 22, .posts = 1},
    {.from = 18, .piles = 1, .posts = 1},
    {.from = 19, .until = 28, .piles = 2, .birds = {yellow, yellow}},
    {.from = 20, .until = 28, .piles = 1, .shelves = 1},
    {.from = 22, .until = 34, .houses = 2, .birds = {yellow}},
    {.from = 24, .until = 34, .piles = 1, .walls = 1, .stools = 1},
    {.from = 26, .houses = 1, .posts = 1},
    {.from = 28, .until = 38, .piles = 2, .shelves = 1},
    {.from = 31, .until = 36, .bridges = 1},
    {.from = 33, .piles = 1, .bridges = 1},
    {.from = 34, .piles = 3, .birds = {yellow}},
    {.from = 36, .posts = 2},
    {.from = 38, .posts = 1, .bridges = 1},
    {.from = 40, .piles = 2, .houses = 1, .birds = {yellow}},
    {.from = 42, .houses = 1, .bridges = 1},
};
const Recipe middle[] = {
    {.from = 1, .until = 4, .piles = 1, .houses = 1},
    {.from = 2, .until = 8, .piles = 2, .stools = 1},
    {.from = 4, .until = 12, .piles = 1, .screens = 1, .birds = {green, green}},
    {.from = 7, .until = 14, .houses = 1, .walls = 1, .birds = {yellow}},
    {.from = 9, .until = 20, .piles = 1, .posts = 1, .birds = {green}},
    {.from = 12, .until = 24, .piles = 2, .shelves = 1, .birds = {yellow}},
    {.from = 16, .until = 22, .houses = 1, .birds = {black, black}},
    {.from = 18, .until = 32, .piles = 1, .houses = 1, .bridges = 1},
    {.from = 20, .until = 32, .piles = 1, .houses = 1, .screens = 1, .birds = {green}},
    {.from = 23, .until = 36, .piles = 1, .posts = 2, .birds = {black}},
    {.from = 26, .until = 36, .houses = 2, .stools = 1, .birds = {black}},
    {.from = 28, .piles = 2, .walls = 1, .birds = {green}},
    {.from = 31, .until = 40, .piles = 1, .houses = 1, .roofs = 1},
    {.from = 33, .houses = 1, .posts = 1, .bridges = 1, .birds = {yellow}},
    {.from = 35, .piles = 2, .houses = 1, .shelves = 1, .birds = {yellow, black}},
    {.from = 38, .houses = 1, .posts = 1, .screens = 1, .birds = {green, black}},
    {.from = 41, .piles = 1, .bridges = 1, .roofs = 1, .birds = {black}},
};
const Recipe hard[] = {
    {.from = 1, .until = 12, .piles = 1, .houses = 2, .birds = {yellow}},
    {.from = 2, .until = 16, .piles = 2, .walls = 1, .stools = 1},
    {.from = 4, .until = 24, .piles = 1, .houses = 1, .screens = 1, .birds = {green}},
    {.from = 6, .until = 24, .houses = 1, .posts = 2, .birds = {yellow}},
    {.from = 9, .until = 28, .houses = 2, .roofs = 1, .birds = {black}},
    {.from = 12, .until = 28, .walls = 1, .posts = 1, .bridges = 1, .birds = {green}},
    {.from = 16, .until = 36, .piles = 2, .houses = 1, .stools = 1, .shelves = 1, .birds = {yellow}},
    {.from = 19, .until = 36, .piles = 1, .walls = 2, .birds = {black, green}},
    {.from = 22, .until = 40, .piles = 1, .houses = 1, .posts = 1, .stools = 1, .birds = {black}},
    {.from = 25, .piles = 2, .screens = 1, .roofs = 1, .birds = {green}},
    {.from = 28, .houses = 1, .bridges = 1, .stools = 1, .birds = {yellow, black}},
    {.from = 31, .piles = 1, .houses = 2, .roofs = 1, .birds = {black}},
    {.from = 34, .walls = 1, .posts = 2, .screens = 1, .birds = {green, yellow}},
    {.from = 37, .piles = 1, .houses = 2, .stools = 2, .birds = {yellow, green}},
    {.from = 40, .piles = 1, .walls = 1, .shelves = 1, .screens = 1, .birds = {black, yellow}},
    {.from = 43, .houses = 1, .posts = 1, .bridges = 1, .roofs = 1, .birds = {black, green}},
};

class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    bool draw() {
        std::vector<Shape> towers(recipe.piles, &Drawing::pile);
        towers.insert(towers.end(), recipe.houses, &Drawing::house);
        towers.insert(towers.end(), recipe.walls, &Drawing::wall);
        towers.insert(towers.end(), recipe.posts, &Drawing::post);
        towers.insert(towers.end(), recipe.bridges, &Drawing::bridge);
        int stools = recipe.stools, shelves = recipe.shelves, screens = recipe.screens, roofs = recipe.roofs;
        auto takes = [](int& left) { return left > 0 && left--; };
        for (Shape shape : shuffled(towers, chance)) {
            const bool onStool = takes(stools), onShelf = !onStool && takes(shelves);
            const bool hasScreen = !onShelf && takes(screens), hasRoof = !hasScreen && takes(roofs);
            auto put = [&] { return tower(shape, onStool, onShelf, hasScreen, hasRoof); };
            if (!putAll(1, put)) return false;
        }
        return true;
    }

private:
    struct Tower {
        std::vector<Thing> things;
        float top;
    };
    using Shape = void (Drawing::*)(Tower&);

    void add(Tower& to, Kind kind, float x, float width, float height) {
        to.things.push_back({kind, {x, to.top + height / 2}, {width, height}});
        to.top += height;
    }
    void addClock(Tower& to, float x) {
        to.things.push_back({Kind::clock, {x, to.top + clockSize.y / 2}});
        to.top += clockSize.y;
    }
    int upTo(int least, float most) { return chance.wholeNumber(least, std::max(int(most), least) + 1); }

    // One block on the other, and the clock on top.
    void pile(Tower& to) {
        const int layers = upTo(hard < 0.1f ? 0 : 1, 1 + 3 * hard + chance.number(0, 1));
        const float width = tenths(chance.number(1.6f, 2.2f));
        for (int i = 0; i < layers; i++) {
            if (chance.wholeNumber(0, 3) == 0) add(to, Kind::pillow, 0, 1.6f, pillowThickness);
            else add(to, Kind::book, 0, width, bookThickness);
        }
        addClock(to, 0);
    }
    // Two books on end, one across them, and the clock inside; another one may stand on top.
    void house(Tower& to) {
        const int storeys = upTo(1, 0.7f + 1.5f * hard);
        for (int i = 0; i < storeys; i++) {
            const float floor = to.top;
            for (float side : {-1.1f, 1.1f}) {
                to.top = floor;
                add(to, Kind::book, side, bookThickness, bookLength);
            }
            if (i == 0 || hard > 0.6f) to.things.push_back({Kind::clock, {0, floor + clockSize.y / 2}});
            add(to, Kind::book, 0, 2.8f, bookThickness);
        }
        if (chance.number(0, 1) < hard) addClock(to, 0);
        else if (chance.wholeNumber(0, 2) == 0) add(to, Kind::pillow, 0, 1.6f, pillowThickness);
    }
    // A clock behind a pile.
    void wall(Tower& to) {
        const float floor = to.top;
        const int layers = upTo(3, 3 + 3 * hard);
        for (int i = 0; i < layers; i++)
            add(to, i % 2 ? Kind::book : Kind::pillow, -0.9f, 1.2f, i % 2 ? bookThickness : pillowThickness);
        const float top = std::exchange(to.top, floor);
        addClock(to, 0.75f);
        to.top = std::max(to.top, top);
    }

    // So high that its clock breaks when it falls.
    void post(Tower& to) {
        const int storeys = upTo(1, 1.5f + hard);
        for (int i = 0; i < storeys; i++) add(to, Kind::book, 0, bookThickness, bookLength);
        addClock(to, 0);
    }
    // With two clocks beneath.
    void bridge(Tower& to) {
        const float floor = to.top;
        for (float side : {-1, 1}) {
            to.top = floor;
            to.things.push_back({Kind::clock, {0.7f * side, floor + clockSize.y / 2}});
            add(to, Kind::book, 1.85f * side, bookThickness, bookLength);
        }
        add(to, Kind::book, 0, 4.2f, bookThickness);
        if (chance.number(0, 1) < hard) addClock(to, 0);
    }

    bool tower(Shape shape, bool onStool, bool onShelf, bool hasScreen, bool hasRoof) {
        Tower made{{}, floorHeight};
        if (onStool) add(made, Kind::stool, 0, 2.8f, tenths(chance.number(1, 1.6f + 1.6f * hard)));
        if (onShelf) {
            made.top = tenths(chance.number(-2, 0.5f + hard));
            add(made, Kind::shelf, 0, 3, 0.4f);
        }
        (this->*shape)(made);
        if (hasScreen) {
            const float height = tenths(made.top - floorHeight + chance.number(-0.2f, 0.8f));
            made.things.push_back({Kind::screen, {-2.1f, floorHeight + height / 2}, {0.6f, height}});
        }
        if (hasRoof) {
            made.top += tenths(chance.number(0.5f, 1));
            add(made, Kind::shelf, 0, 3, 0.4f);
        }
        return place(made);
    }

    bool place(Tower made) {
        float left = 100, right = -100;
        for (const Thing& one : made.things) {
            const float half = (one.kind == Kind::clock ? clockSize : one.size).x / 2;
            left = std::min(left, one.at.x - half);
            right = std::max(right, one.at.x + half);
        }
        const float farthest = mix(3.0f, lastTower, std::min(1.0f, hard * 4 + 0.15f * float(taken.size())));
        const float x = tenths(chance.number(firstTower - left, farthest));
        if (x + left < firstTower || x + right > fieldEnd ||
            made.top > (x + right > clockFrom ? highestThere : highest))
            return false;
        for (const Vec2& other : taken)
            if (x + left < other.y + between && x + right > other.x - between) return false;
        taken.push_back({x + left, x + right});
        for (Thing& one : made.things) {
            one.at = hundredths(one.at + Vec2(x, 0));  // as it will be read
            level.things.push_back(one);
        }
        return true;
    }

    Level& level;
    const Recipe& recipe;
    float hard;
    Random& chance;
    std::vector<Vec2> taken;  // from, to
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int mode, int number, Random& chance) {
    if (mode == 0) return recipeFor(number, easy, last, chance);
    if (mode == 1) return recipeFor(number, middle, last, chance);
    return recipeFor(number, hard, last, chance);
}

std::optional<Level> drawLevel(const Recipe& recipe, float hard, Random& chance) {
    Level level;
    if (!Drawing(level, recipe, hard, chance).draw()) return {};
    const int clocks = int(std::ranges::count(level.things, Kind::clock, &Thing::kind));
    level.birds = recipe.birds;
    const int birds = std::clamp(clocks + (hard < 0.5f ? 2 : 1), 3, mostBirds);
    while (int(level.birds.size()) < birds) level.birds.push_back(plain);
    return level;
}

}  // namespace physics_drawing::slingshot_birds
