/*
 * Draws a random level to a recipe by starting from its solution. A throw is chosen first; then
 * the things the ball shall meet are put into its path, and after each the flight is run anew. The
 * box goes where the ball comes down, and walls, lamp and cover are fitted around the path. When
 * something finds no place the draw fails and gives nothing, so the caller has to draw repeatedly
 * and to test the finished level.
 */
#include "games/physics_drawing/box_throw/level_maker.h"

#include "games/kit/level_recipes.h"

namespace physics_drawing::box_throw {
namespace {
// `from` and `until` are level numbers counted from 1. No two recipes share a `from`: the level
// with that number is the one that introduces the recipe.
const Recipe recipes[] = {
    {.from = 1, .until = 12, .backed = true},
    {.from = 3, .until = 20, .high = true, .backed = true},
    {.from = 5, .until = 25, .walls = 1},
    {.from = 8, .until = 35, .high = true},
    {.from = 11, .until = 45, .first = Meets::ramp},
    {.from = 14, .until = 50, .lamp = true},
    {.from = 17, .first = Meets::ramp, .high = true},
    {.from = 21, .first = Meets::cushion},
    {.from = 24, .first = Meets::cushion, .high = true},
    {.from = 27, .first = Meets::ramp, .second = Meets::cushion},
    {.from = 31, .first = Meets::fan, .high = true},
    {.from = 34, .first = Meets::fan},
    {.from = 41, .first = Meets::button},
    {.from = 44, .first = Meets::button, .high = true},
    {.from = 47, .first = Meets::ramp, .second = Meets::button},
    {.from = 51, .walls = 1, .lamp = true},
    {.from = 54, .walls = 1, .high = true},
    {.from = 57, .first = Meets::ramp, .walls = 1},
    {.from = 61, .first = Meets::fan, .walls = 1},
    {.from = 66, .first = Meets::fan, .walls = 1, .high = true},
    {.from = 71, .lamp = true, .high = true},
    {.from = 76, .walls = 2},
    {.from = 81, .first = Meets::fan, .lamp = true},
    {.from = 91, .first = Meets::ramp, .lamp = true},
    {.from = 101, .walls = 1, .lamp = true, .high = true},
    {.from = 106, .walls = 2, .high = true},
    {.from = 111, .first = Meets::ramp, .walls = 1, .high = true},
    {.from = 116, .first = Meets::ramp, .second = Meets::fan},
};

constexpr float ballRadius = 0.34f;
// Nothing may stand left of -0.9, which keeps the surroundings of the place to throw from free.
constexpr float left = -0.9f, right = 6.2f, top = 2.6f;
constexpr Vec2 clockCorner{3.2f, 1.2f};  // right and above of it lies the course clock
constexpr float boxWidth = 1.7f, boxHeight = 1.3f, flapsOut = 0.6f, flapsUp = 0.6f;
constexpr float thin = 0.22f;
constexpr float highest = 3.3f;  // that a ball may fly: it stays in sight

struct Area {
    Vec2 low, high;
    // Strictly less, so areas that share an edge don't touch.
    bool touches(const Area& other) const {
        return glm::all(glm::lessThan(low, other.high)) && glm::all(glm::lessThan(other.low, high));
    }
};
Area around(Vec2 middle, Vec2 size) { return {middle - size / 2.0f, middle + size / 2.0f}; }

constexpr float gravity = 9.81f, step = 0.02f;
std::vector<Vec2> freeFlight(Vec2 pull) {
    std::vector<Vec2> path{throwPlace};
    for (Vec2 speed = -pull * 1.2f * glm::length(pull); path.back().y > floorHeight + ballRadius;) {
        // Speed first, then place: the first step of a level throw already falls by 9.81 * 0.02 *
        // 0.02 = 0.004.
        speed.y -= gravity * step;
        path.push_back(path.back() + speed * step);
    }
    return path;
}

// One attempt at a level. It fills the caller's level in place, so after a failure that is half
// done and must be dropped. `path` is the flight as things stand now, and `taken` the areas
// already given away.
class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, const Flight& fly, Random& chance)
        : level(level), recipe(recipe), hard(hard), fly(fly), chance(chance) {}

    bool draw() {
        // How far it would come on level ground. The pull counts twice: as way and as speed.
        const float reach = chance.number(2.6f, mix(4.5f, 8.0f, std::min(1.0f, hard * 10)));
        // Flat under a lamp, which hangs above the path, and flat or level towards a fan, which
        // does the lifting.
        const float angle = recipe.lamp                  ? chance.number(12, 35)
                            : recipe.first == Meets::fan ? chance.number(0, 35)
                                                         : chance.number(30, 64);
        // From reach = speed² * sin(2 * angle) / gravity. For 4 units at 45 degrees the speed is
        // 6.26, and as it is 1.2 times the square of the pull, the pull is 2.28. The least angle
        // of 20 keeps the sine away from zero.
        const float speed = std::sqrt(reach * gravity / std::sin(radians(2 * std::max(angle, 20.0f))));
        level.pull = hundredths(turned({-std::sqrt(speed / 1.2f), 0}, angle));
        path = freeFlight(level.pull);
        for (Meets next : {recipe.first, recipe.second})
            if (next != Meets::nothing && !meet(next)) return false;
        // Asked after the meetings, as a fan or a cushion may send the ball higher than the throw
        // did.
        if (std::ranges::any_of(path, [](Vec2 at) { return at.y > highest; })) return false;
        const Level before = level;
        const std::vector<Area> takenBefore = taken;
        return putAll(1, [&] {
            // A failed try leaves things and areas behind, so the next starts from what stood
            // before the box.
            level = before;
            taken = takenBefore;
            return putRest();
        });
    }

private:
    bool putRest() {
        // The box comes first: walls, lamp and cover are placed by it and by the step at which the
        // ball reaches it.
        if (!putBox()) return false;
        for (int i = 0; i < recipe.walls; i++)
            if (!putWall()) return false;
        // A button needs no cover, since its lid already closes the direct way.
        const bool needsCover = recipe.first != Meets::nothing && recipe.first != Meets::button;
        return (!recipe.lamp || putLamp()) && (!needsCover || putCover());
    }

    // Takes the area if it is within bounds and free. Callers ask it after their other tests,
    // because a success is recorded at once.
    bool claim(const Area& area) {
        if (area.low.x < left || area.high.x > right || area.high.y > top) return false;
        // Both must be exceeded: something reaching to (3.5, 1.0) is allowed, to (3.5, 1.5) not.
        if (area.high.x > clockCorner.x && area.high.y > clockCorner.y) return false;
        for (const Area& other : taken)
            if (area.touches(other)) return false;
        taken.push_back(area);
        return true;
    }
    // Whether the ball, as it flies now, keeps so far away, until it is at its goal.
    bool isClear(const Area& area, float room) const {
        // The path is that of the ball's middle, so its radius is added: a room of 0.35 widens the
        // area by 0.69 on all sides.
        const Area wide{area.low - room - ballRadius, area.high + room + ballRadius};
        return std::none_of(path.begin(), path.begin() + long(goal), [&](Vec2 at) {
            return glm::all(glm::greaterThan(at, wide.low)) && glm::all(glm::lessThan(at, wide.high));
        });
    }
    // The first step after `since` in which it falls through this height.
    std::optional<size_t> fallsThrough(float height, size_t since) const {
        // Without this gap, the thing just met could be found again as the next place.
        constexpr size_t leaves = 5;  // steps, what it has just met
        for (size_t i = since + leaves; i < path.size(); i++)
            if (path[i - 1].y > height && path[i].y <= height) return i;
        return {};
    }

    // Places one thing in the ball's way and flies again, so that whatever follows is placed on
    // the changed path.
    bool meet(Meets what) {
        if (what == Meets::fan) {
            const float x = tenths(chance.number(-0.2f, 2.5f));
            // The fan's air, from 1.1 left of its foot to 0.6 right of it, where nothing else may
            // stand.
            if (!claim(around({x - 0.25f, floorHeight + 0.6f}, {1.7f, 1.2f}))) return false;
            level.things.push_back({.kind = Kind::fan, .at = {x, floorHeight}});
            lift = x;
        } else {
            const bool ramp = what == Meets::ramp;  // from which the ball falls into the box
            // Ramps hang 2.2 to 3.6 above the floor, to leave height for the fall into the box.
            // For the others a number below 0 becomes 0, which is the floor itself.
            const float foot =
                floorHeight + tenths(ramp ? chance.number(2.2f, 3.6f)
                                          : std::max(0.0f, chance.number(-1, mix(0.8f, 2.2f, hard))));
            const std::optional<size_t> there = fallsThrough(foot + 0.4f + ballRadius, since);
            if (!there) return false;
            const float x = tenths(path[*there].x);
            // What comes next is searched for after this meeting.
            since = *there;
            if (ramp) {
                const float length = tenths(chance.number(2, 3));
                const float slope = -float(chance.wholeNumber(14, 28));
                // The middle lies a quarter of the length down the slope, so the ball lands on the
                // upper half and has board left to roll on.
                const Vec2 middle = tenths(Vec2(x, foot + 0.4f) + turned({length * 0.25f, 0}, slope));
                // Aslant it takes more height: 0.22 + 0.9 = 1.12 for a length of 2.
                if (!claim(around(middle, {length, thin + length * 0.45f}))) return false;
                level.things.push_back(
                    {.kind = Kind::board, .at = middle, .size = {length, thin}, .turn = slope});
            } else {
                const bool button = what == Meets::button;
                const Vec2 size = button ? Vec2(1.1f, 0.35f) : Vec2(1.8f, 0.5f);
                // A button is placed by its foot, a cushion by its middle.
                const Vec2 at{x, foot + (button ? 0 : size.y / 2)};
                if (!claim(around({x, foot + size.y / 2}, size + 0.1f))) return false;
                if (foot > floorHeight && !putCarton(x, floorHeight, foot, size.x)) return false;
                level.things.push_back(
                    {.kind = button ? Kind::button : Kind::cushion, .at = at, .size = size});
                if (!button) return fliesOn();
                // An index and no pointer, as the list still grows and is put back between tries.
                pressed = int(level.things.size()) - 1;
                level.things[pressed].to = {40, 0};  // its lid is out of the way until there is a box
            }
        }
        return fliesOn();
    }
    bool fliesOn() {
        path = fly(level, level.pull);
        // False if the ball ended up on the thrower's side, where no box can stand.
        return path.back().x > left;
    }

    bool putCarton(float x, float from, float to, float width) {
        // Lower than this is no carton, and the attempt fails.
        if (to - from < 0.3f) return false;
        const Vec2 size{width, to - from};
        const Vec2 at{x, (from + to) / 2};
        // Claimed a little smaller, so that rounding doesn't make it touch what stands on it or
        // beside it.
        if (!claim(around(at, size - 0.02f))) return false;
        level.things.push_back({.kind = Kind::carton, .at = hundredths(at), .size = hundredths(size)});
        return true;
    }

    // It stands on a carton, or on a shelf.
    bool putUnder(float foot) {
        const float width = boxWidth * level.size + 0.1f;
        // Below -1.6 there is a carton in any case; higher up, a carton or a shelf with equal
        // chance.
        if (foot < -1.6f || randomChance(0.5f, chance))
            return putCarton(level.box.x, floorHeight, foot, width);
        // The shelf's upper side is at the foot of the box.
        const Vec2 at{level.box.x, foot - thin / 2}, size{tenths(width + 0.4f), thin};
        if (!claim(around(at, size - 0.02f))) return false;
        level.things.push_back({.kind = Kind::board, .at = hundredths(at), .size = size});
        return true;
    }

    bool putBox() {
        // Large boxes are for the start: 1.5 at hard 0, and 1.25 at a sixteenth already.
        level.size = rounded(std::max(mix(1.5f, 1.0f, hard * 8), mix(1.0f, 0.85f, hard)), 2);
        const float foot = recipe.high ? tenths(chance.number(floorHeight + 0.8f, 0.2f)) : floorHeight;
        const float rim = foot + boxHeight * level.size;
        const std::optional<size_t> there = fallsThrough(rim, since);
        if (!there) return false;
        goal = *there;
        // The way of one step is enough, as just its slope counts. The ball must fall by at least
        // 0.6 for each unit sideways, about 31 degrees: (0.1, -0.07) is accepted, (0.1, -0.05)
        // not.
        const Vec2 speed = path[goal] - path[goal - 1];
        if (speed.y > -std::abs(speed.x) * 0.6f) return false;  // too flat to fall in
        // At least one unit right of the fan, so that the box is clear of its foot.
        if (recipe.first == Meets::fan && path[goal].x < lift + 1) return false;
        level.box = tenths(Vec2(path[goal].x, foot));
        // With the open flaps: a box of size 1 takes 2.9 by 1.9.
        const Vec2 whole{(boxWidth + 2 * flapsOut) * level.size, (boxHeight + flapsUp) * level.size};
        if (!claim(around(level.box + Vec2(0, whole.y / 2), whole))) return false;
        if (recipe.high && !putUnder(foot)) return false;
        if (pressed >= 0) {  // a lid, that the button opens
            // Half the lid's thickness is 0.1, so 0.12 lets it lie just above the flaps.
            level.things[pressed].to = hundredths(level.box + Vec2(0, whole.y + 0.12f));
            level.things[pressed].size = {rounded(whole.x, 1), 0.2f};
        }
        if (recipe.backed) {
            // Half the carton's width is 0.6, which leaves 0.1 to the flap. Its top ends at 1.1 or
            // lower, below the corner of the clock.
            const float x = level.box.x + whole.x / 2 + 0.7f;
            if (!putCarton(tenths(x), floorHeight, tenths(std::min(rim + 1.6f, 1.1f)), 1.2f)) return false;
        }
        return true;
    }

    bool putWall() {
        return putAll(1, [&] {
            const float width = tenths(chance.number(0.8f, 1.4f));
            const float height = tenths(chance.number(1.4f, 4));
            const float x = tenths(chance.number(left + width / 2, level.box.x - 1.5f));
            const Area area = around({x, floorHeight + height / 2}, {width, height});
            // Clear of the path, but not by as much as 1.3: a wall farther away would be no
            // obstacle. The carton is put last because it claims its area.
            return isClear(area, mix(0.6f, 0.3f, hard)) && !isClear(area, 1.3f) &&
                   putCarton(x, floorHeight, floorHeight + height, width);
        });
    }
    bool putLamp() {
        return putAll(1, [&] {
            const Vec2 size{tenths(chance.number(1.4f, 2.4f)), thin};
            const Vec2 at =
                tenths(Vec2(chance.number(left + 1, level.box.x - 0.6f), chance.number(-1, 2.2f)));
            const Area area = around(at, size);
            // As with a wall, near the path but out of it: between 0.35 and 1 away.
            if (!isClear(area, 0.35f) || isClear(area, 1) || !claim(area)) return false;
            level.things.push_back({.kind = Kind::board, .at = at, .size = size});
            return true;
        });
    }

    // Boards bar most ways straight into the box, so that what the ball is to meet has its use.
    bool putCover() {
        std::vector<std::vector<Vec2>> ways;
        const Vec2 mouth = level.box + Vec2(0, boxHeight * level.size) - throwPlace;
        // Fifteen angles from 20 to 76 degrees stand for the direct throws into the box.
        for (float angle = 20; angle <= 76; angle += 4) {
            const float slope = std::tan(radians(angle)), rise = mouth.x * slope - mouth.y;
            // Aimed this low, no speed reaches the mouth of the box.
            if (rise <= 0) continue;
            // The speed at which a throw of this angle passes through the mouth. For a mouth 6
            // away and 2 lower, 45 degrees give a rise of 8 and a speed of 6.64.
            const float speed = mouth.x / std::cos(radians(angle)) * std::sqrt(gravity / 2 / rise);
            std::vector<Vec2> way = freeFlight(turned({-std::sqrt(speed / 1.2f), 0}, angle));
            // Past the middle of the box a way no longer matters, so a board there bars nothing.
            std::erase_if(way, [&](Vec2 at) { return at.x > level.box.x; });
            ways.push_back(way);
        }
        auto bars = [](const Area& area, const std::vector<Vec2>& way) {
            const Area wide{area.low - ballRadius, area.high + ballRadius};
            return std::ranges::any_of(way, [&](Vec2 at) {
                return glm::all(glm::greaterThan(at, wide.low)) && glm::all(glm::lessThan(at, wide.high));
            });
        };
        // What already stands may bar some of the ways, which then need no board.
        for (const Thing& one : level.things)
            std::erase_if(ways, [&](const auto& way) { return bars(around(one.at, one.size), way); });
        // Two ways may stay open, and two boards are the most; if more are open after that, the
        // draw fails.
        for (int boards = 0; ways.size() > 2; boards++) {
            if (boards == 2) return false;
            const bool put = putAll(1, [&] {
                const float length = tenths(chance.number(1.4f, 3.2f));
                const Vec2 size = randomChance(0.5f, chance) ? Vec2(length, thin) : Vec2(thin, length);
                const Vec2 at = tenths(Vec2(chance.number(left, level.box.x + 1), chance.number(-2, top)));
                const Area area = around(at, size);
                const auto barred =
                    std::ranges::count_if(ways, [&](const auto& way) { return bars(area, way); });
                // A board has to bar at least half of what is open, 8 of 15 or 4 of 7, and must
                // leave the solution's own path free.
                if (size_t(barred) * 2 < ways.size() || !isClear(area, 0.25f) || !claim(area)) return false;
                level.things.push_back({.kind = Kind::board, .at = at, .size = size});
                std::erase_if(ways, [&](const auto& way) { return bars(area, way); });
                return true;
            });
            if (!put) return false;
        }
        return true;
    }

    Level& level;
    const Recipe& recipe;
    const float hard;
    const Flight& fly;
    Random& chance;
    std::vector<Vec2> path;
    std::vector<Area> taken;
    // Steps in `path`: the latest meeting, and the fall through the box's rim.
    size_t since = 0, goal = 0;
    // The button's index in the level's things; -1 without one.
    int pressed = -1;
    float lift = 0;
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, const Flight& fly, Random& chance) {
    // 0 for the first level and 1 for the last.
    const float hard = float(number - 1) / float(levelCount - 1);
    Level level;
    if (!Drawing(level, recipe, hard, fly, chance).draw()) return {};
    return level;
}

}  // namespace physics_drawing::box_throw
