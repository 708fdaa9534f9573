/*
 * Draws one level at random from a recipe and looks for a row of shots that wins it. drawLevel
 * turns the level's number into a hardness from 0 to 1 and lets a Drawing fill the Level: friends
 * first, then the things set in relation to them, then a helper if one is asked for. At the end
 * arrows are followed along their arcs, and the shots found become level.solution, from which the
 * arrows are counted. If a step fails, the caller gets no level.
 */
#include "games/physics_drawing/archer_rescue/level_maker.h"

#include "engine/physics/physics.h"
#include "games/kit/level_recipes.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr float headHeight = 0.72f, friendRadius = 0.76f, arrowRoom = 0.35f;  // as the scene has them
constexpr float sheepHeight = 1.3f, crateHeight = 1.5f, ledgeThickness = 0.5f;
constexpr float highestKnot = 2.4f;               // or the kite hides behind the buttons
constexpr float clockFrom = 5, highestThere = 1;  // below the course clock

// The ranges overlap: level 9 lies within those that begin at 3, 5, 7 and 9. Each recipe has at
// least one friend, which anyFriend needs, and none sets both teleport and dispenser, since
// leadRound puts up a single helper.
const Recipe recipes[] = {
    {.from = 1, .until = 2, .friends = 1},
    {.from = 3, .until = 14, .friends = 2},
    {.from = 5, .until = 10, .friends = 1, .walls = 1},
    {.from = 7, .until = 26, .friends = 3},
    {.from = 9, .until = 16, .friends = 1, .sheep = 1},
    {.from = 11, .until = 30, .friends = 2, .walls = 1},
    {.from = 13, .until = 20, .friends = 1, .crates = 1},
    {.from = 15, .until = 34, .friends = 2, .sheep = 1},
    {.from = 17, .until = 40, .friends = 2, .birds = 1},
    {.from = 20, .until = 24, .friends = 1, .windmills = 1},
    {.from = 22, .until = 46, .friends = 2, .sheep = 1, .crates = 1},
    {.from = 25, .until = 30, .friends = 1, .teleport = true},
    {.from = 27, .until = 48, .friends = 3, .birds = 1},
    {.from = 30, .until = 34, .friends = 1, .dispenser = true},
    {.from = 32, .until = 44, .friends = 2, .walls = 1, .windmills = 1},
    {.from = 35, .friends = 2, .teleport = true},
    {.from = 38, .friends = 3, .crates = 1, .birds = 1},
    {.from = 42, .friends = 2, .dispenser = true},
    {.from = 46, .friends = 4, .walls = 1},
    {.from = 50, .friends = 3, .sheep = 1, .windmills = 1},
    {.from = 54, .friends = 3, .birds = 1, .teleport = true},
};

// Stage::hang sets the kite at the same height, so both need the same headHeight. A friend at y =
// -2 with a rope of 4 has its knot at -2 + 0.72 + 4 = 2.72.
Vec2 knotOf(const Friend& one) { return one.at + Vec2(0, headHeight + one.rope); }
Vec2 ropeOf(const Friend& one, float part = 0.5f) { return one.at + Vec2(0, headHeight + one.rope * part); }

struct Box {
    Vec2 at, half;
    float distanceTo(Vec2 point) const { return glm::length(glm::max(glm::abs(point - at) - half, Vec2(0))); }
};
Box boxOf(const Thing& one) {
    switch (one.kind) {
        case Kind::wall:
            return {one.at, one.size / 2.0f};
        case Kind::sheep:
            return {one.at, {0.8f, sheepHeight / 2}};
        case Kind::crate:
            return {one.at, Vec2(crateHeight / 2)};
        case Kind::windmill:
            return {one.at, Vec2(1.3f)};
        case Kind::bird:
            // A bird's size is its flight, not its extent: the box spans the whole way from at to
            // at + size, with 0.5 around it.
            return {one.at + one.size / 2.0f, glm::abs(one.size) / 2.0f + 0.5f};
        default:
            return {one.at, Vec2(0.7f)};
    }
}

// What an arrow meets first on its way from here to there, besides what it is aimed at.
constexpr int nothing = -1, somethingElse = -2;
// Follows the arc in steps of 0.02 seconds, about 0.36 units at arrowSpeed. Returns the index of
// the first thing touched, nothing once the arrow is as far sideways as the target, or
// somethingElse for the sand, another friend or no arrival within four seconds. Birds and
// windmills are passed over, as they may have moved on by then; so is what is in gone.
int firstInWay(const Level& level, Vec2 from, float angle, Vec2 to, const Shot& shot,
               const std::set<int>& gone) {
    for (float time = 0.03f; time < 4; time += 0.02f) {
        const Vec2 at = from + placeAfter(time, angle);
        if (std::abs(at.x - from.x) >= std::abs(to.x - from.x)) return nothing;
        if (at.y < sandHeight) return somethingElse;
        // Friends freed by earlier shots still count here, which errs on the strict side.
        for (int i = 0; i < int(level.friends.size()); i++)
            if (i != shot.rope && glm::distance(level.friends[i].at, at) < friendRadius + arrowRoom)
                return somethingElse;
        for (int i = 0; i < int(level.things.size()); i++) {
            const Thing& one = level.things[i];
            const bool moves = one.kind == Kind::bird || one.kind == Kind::windmill;
            if (i != shot.thing && !moves && !gone.count(i) && boxOf(one).distanceTo(at) < arrowRoom)
                return i;
        }
    }
    return somethingElse;
}

class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    // The order matters: things are aimed at friends already hung, and hasRoom checks against what
    // was placed before. leadRound sets helped and helper, which solve then reads.
    bool draw() {
        return putAll(recipe.friends, [&] { return hangFriend(); }) &&
               putAll(recipe.walls, [&] { return bar(anyFriend()); }) &&
               putAll(recipe.sheep, [&] { return block(anyFriend(), Kind::sheep, sheepHeight); }) &&
               putAll(recipe.crates, [&] { return block(anyFriend(), Kind::crate, crateHeight); }) &&
               putAll(recipe.birds, [&] { return cross(anyFriend(), Kind::bird); }) &&
               putAll(recipe.windmills, [&] { return cross(anyFriend(), Kind::windmill); }) &&
               putAll(recipe.teleport || recipe.dispenser, [&] { return leadRound(); }) && solve();
    }

private:
    const Friend& anyFriend() { return level.friends[chance.wholeNumber(0, int(level.friends.size()))]; }

    bool hasRoom(const Box& box) const {
        if (glm::any(glm::greaterThan(glm::abs(box.at) + box.half, Vec2(9.6f, 5)))) return false;
        if (box.at.x - box.half.x < bowPlace.x + 2.2f) return false;
        for (const Friend& one : level.friends) {
            const Vec2 knot = knotOf(one);
            // Keeps a column free from just above the sand, where the cushion lies, to 1.6 over
            // the knot, so that nothing gets under the friend or into its rope and kite.
            for (float y = sandHeight + 0.7f; y < knot.y + 1.6f; y += 0.3f)
                if (box.distanceTo({one.at.x, y}) < 1.05f) return false;
        }
        return std::ranges::none_of(level.things, [&](const Thing& other) {
            const Box there = boxOf(other);
            return glm::all(glm::lessThan(glm::abs(box.at - there.at), box.half + there.half + 0.15f));
        });
    }

    bool hangFriend() {
        // The first ones hang so near that nearly every shot to the right frees them.
        const float farthest = mix(-0.5f, 8.6f, std::pow(hard, 0.35f));
        // At hard 0 a friend hangs between x = -2.6 and -0.5. The power of 0.35 widens that early:
        // hard 0.1 already allows about 3.6, hard 1 allows 8.6.
        Friend one{{tenths(chance.number(-2.6f, farthest)), tenths(chance.number(-2.8f, -1.0f))}};
        one.rope = tenths(chance.number(0.9f, 1.1f) * mix(4.2f, 1.8f, std::sqrt(hard)));
        const auto tooNear = [&](const Friend& other) { return std::abs(other.at.x - one.at.x) < 2.6f; };
        // A high friend and a long rope may not go together: y = -1 with a rope of 4.6 puts the
        // knot at 4.32, over both limits, and nothing is added.
        if (knotOf(one).y > (one.at.x > clockFrom ? highestThere : highestKnot) ||
            std::ranges::any_of(level.friends, tooNear))
            return false;
        level.friends.push_back(one);
        return true;
    }

    // Where an arrow flies that is shot straight at this rope, so far along its way.
    Vec2 onWayTo(const Friend& one, float part) const {
        const float angle = angleTo(ropeOf(one) - bowPlace).value_or(45);
        const float x = tenths(mix(bowPlace.x, one.at.x, part));
        const float time = (x - bowPlace.x) / (arrowSpeed * std::cos(radians(angle)));
        return {x, tenths(bowPlace.y + placeAfter(time, angle).y)};
    }

    // A wall from the sand up, just too high for that arrow.
    bool bar(const Friend& one) {
        const Vec2 at = onWayTo(one, chance.number(0.4f, 0.75f));
        // With the arrow at y = -1.2 and 0.4 drawn, the top comes to -0.8. It is then for reach to
        // find another part of the rope.
        const float height = tenths(at.y + chance.number(0.1f, 0.7f) - sandHeight);
        return add({Kind::wall, {at.x, tenths(sandHeight + height / 2)}, {0.9f, height}});
    }
    bool add(const Thing& thing) {
        if (!hasRoom(boxOf(thing))) return false;
        level.things.push_back(thing);
        return true;
    }

    // Something on a ledge in its way; it can be shot away.
    bool block(const Friend& one, Kind kind, float height) {
        const Vec2 at = onWayTo(one, chance.number(0.35f, 0.8f));
        // The arrow's line goes through the middle of what stands here: at y = -1 a sheep's ledge
        // lies at -1.9 and the sheep at -1. Once it is gone, the line passes 0.65 above the ledge,
        // more than arrowRoom.
        const Thing ledge{
            Kind::wall, {at.x, tenths(at.y - height / 2 - ledgeThickness / 2)}, {1.8f, ledgeThickness}};
        const Thing thing{kind, {at.x, ledge.at.y + ledgeThickness / 2 + height / 2}};
        // They touch, so each is tried without the other.
        if (!hasRoom(boxOf(thing)) || !hasRoom(boxOf(ledge))) return false;
        level.things.insert(level.things.end(), {thing, ledge});
        return true;
    }

    // Something that keeps crossing its way.
    bool cross(const Friend& one, Kind kind) {
        const Vec2 at = onWayTo(one, chance.number(0.4f, 0.7f));
        if (kind == Kind::bird) return add({kind, at - Vec2(0, 1.6f), {0, 3.4f}});
        // Set off by 1.2, a windmill still reaches into the line, as its box extends 1.3 from the
        // middle.
        return add({kind, {at.x, tenths(at.y + pick({-1.2f, 1.2f}, chance))}});
    }

    // A high wall before the last friend, and something above it that helps.
    bool leadRound() {
        const Friend& last = *std::ranges::max_element(level.friends, {}, [](auto& one) { return one.at.x; });
        if (last.at.x < 3) return false;
        const float height = tenths(knotOf(last).y + 0.6f - sandHeight);
        const float x = tenths(last.at.x - chance.number(1.9f, 2.4f));
        const Thing wall{Kind::wall, {x, tenths(sandHeight + height / 2)}, {0.9f, height}};
        // The helper is 1.1 over the wall, whose top is 0.6 over the knot. As it may be no higher
        // than 3.6, the knot can be at about 1.9 at most.
        const Vec2 at{tenths(x - chance.number(0, 2)), tenths(sandHeight + height + 1.1f)};
        const std::optional<float> angle = angleTo(ropeOf(last) - at);
        if (!angle || at.y > 3.6f || !hasRoom(boxOf(wall))) return false;
        const Thing help{recipe.teleport ? Kind::teleport : Kind::dispenser, at, Vec2(0),
                         recipe.teleport ? 0 : tenths(*angle)};
        if (!hasRoom(boxOf(help))) return false;
        level.things.insert(level.things.end(), {wall, help});
        const Shot shot{int(&last - level.friends.data()), int(level.things.size()) - 1};
        // The pair is already in the level, so the new wall counts too. The shot names the helper
        // as well, or its own box would stop the arrow at the start.
        if (firstInWay(level, at, *angle, ropeOf(last), shot, {}) != nothing) {
            level.things.resize(level.things.size() - 2);
            return false;
        }
        helped = shot.rope;
        helper = shot.thing;
        return true;
    }

    // The order of shots: those from the first place of the bow, then the one that leads round.
    bool solve() {
        std::vector<int> open;
        for (int i = 0; i < int(level.friends.size()); i++)
            if (i != helped) open.push_back(i);
        std::ranges::sort(open, {}, [&](int one) { return level.friends[one].at.x; });
        for (int i : open)
            if (!reach({.rope = i})) return false;
        if (helper < 0) return true;
        // The helper comes last because reach reckons from bowPlace, and a teleport moves the bow.
        // After a teleport the rope still needs a shot; a dispenser sends its own arrow, so
        // nothing is added for it.
        if (!reach({.thing = helper})) return false;
        if (recipe.teleport) level.solution.push_back({.rope = helped});
        return true;
    }

    // Once what stands in its way was shot away.
    bool reach(Shot shot) {
        // The middle comes first, then higher parts, which may clear a wall, then a low one. For a
        // helper the target stays the same.
        for (float part : {0.5f, 0.7f, 0.85f, 0.3f}) {
            const Vec2 target =
                shot.rope >= 0 ? ropeOf(level.friends[shot.rope], part) : level.things[shot.thing].at;
            const std::optional<float> angle = angleTo(target - bowPlace);
            if (!angle) continue;
            std::vector<Shot> shots;
            // A copy, so that a part that fails leaves gone and the solution untouched.
            std::set<int> goneThen = gone;
            int next = firstInWay(level, bowPlace, *angle, target, shot, goneThen);
            // Each sheep or crate in the way costs a shot of its own, then the same arc is tried
            // again. It is in goneThen by then, so it can't be met twice and the loop ends.
            while (next >= 0 &&
                   (level.things[next].kind == Kind::sheep || level.things[next].kind == Kind::crate)) {
                shots.push_back({.thing = next});
                goneThen.insert(next);
                next = firstInWay(level, bowPlace, *angle, target, shot, goneThen);
            }
            if (next != nothing) continue;
            gone = goneThen;
            shot.part = part;
            shots.push_back(shot);
            level.solution.insert(level.solution.end(), shots.begin(), shots.end());
            return true;
        }
        return false;
    }

    Level& level;
    const Recipe& recipe;
    float hard;
    Random& chance;
    int helped = -1, helper = -1;
    std::set<int> gone;
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance) {
    const float hard = float(number - 1) / float(levelCount - 1);
    Level level;
    if (!Drawing(level, recipe, hard, chance).draw()) return {};
    const int inMotion = recipe.birds + recipe.windmills;  // each catches an arrow now and then
    // Spare arrows fall from 6 to 4 over the levels. Level 1 with one friend and nothing else gets
    // 1 + 0 + 6 = 7.
    level.arrows = int(level.solution.size()) + inMotion + int(std::lround(mix(6.0f, 4.0f, hard)));
    return level;
}

std::optional<float> angleTo(Vec2 way) {
    const float g = -gravity().y, square = arrowSpeed * arrowSpeed;
    const float root = square * square - g * (g * way.x * way.x + 2 * way.y * square);
    // No angle reaches it; at the bow's own height that means farther off than arrowSpeed *
    // arrowSpeed / g.
    if (root < 0) return {};
    // Subtracting the root picks the flatter of the two arcs that hit.
    return degrees(std::atan2(square - std::sqrt(root), g * std::abs(way.x)));
}

Vec2 placeAfter(float seconds, float angle) {
    return turned({arrowSpeed, 0}, angle) * seconds + gravity() * seconds * seconds / 2.0f;
}

}  // namespace physics_drawing::archer_rescue
