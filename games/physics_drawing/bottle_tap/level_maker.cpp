/*
 * Draws a random level from a recipe and tries it out on a simple model of flying caps. Things are
 * strewn first; then the bottles are opened in a shuffled order, each cap's flight is worked out
 * against what still stands, and stars are hung along it. A draw is given up when something finds
 * no place, when a bursting level can be won without bursting or in too many orders, or when a
 * whirl isn't needed. What remains gets its solution, with bursts taken out one by one where the
 * stars are still reached without them.
 */
#include "games/physics_drawing/bottle_tap/level_maker.h"

#include "games/kit/level_recipes.h"

namespace physics_drawing::bottle_tap {
namespace {
// As the scene has them.
constexpr float capRadius = 0.36f, starRadius = 0.55f, whirlRadius = 0.6f, capSpeed = 10;
constexpr Vec2 bottleSize{1.3f, 2.3f}, canSize{1.4f, 1.7f}, canMiddle{0, -0.14f};
constexpr float bottleMouth = 1.28f, canMouth = 1, canMouthAside = 0.4f;
constexpr float boardThickness = 0.4f, boardLength = 3;

constexpr float step = 0.02f, longestFlight = 2.8f;  // seconds; the last cap has little more
// Tighter than the 0.36 + 0.55 = 0.91 at which wins() counts a star as taken.
constexpr float sureHit = 0.55f;                     // from a star to the way of a cap

const Bounds2D field{{-9, floorHeight}, {9, 4.6f}};
const Bounds2D taken[] = {{{-11, 3.4f}, {-5.6f, 6}}, {{5.6f, 2.3f}, {11, 6}}};  // by buttons and clocks

const Recipe recipes[] = {
    {.from = 1, .until = 2, .standing = 1},
    {.from = 2, .until = 3, .standing = 2},
    {.from = 4, .until = 6, .lying = 1},
    {.from = 5, .until = 6, .standing = 1, .lying = 1},
    {.from = 7, .until = 9, .cans = 1},
    {.from = 8, .until = 9, .standing = 1, .lying = 1, .cans = 1},
    {.from = 10, .until = 16, .standing = 1, .lying = 1, .bursting = true},
    {.from = 11, .until = 24, .standing = 2, .lying = 1, .bursting = true},
    {.from = 14, .until = 14, .hanging = 1},
    {.from = 15, .until = 34, .standing = 1, .cans = 1, .hanging = 1, .bursting = true},
    {.from = 18, .until = 40, .standing = 1, .lying = 2, .boards = 1, .bursting = true},
    {.from = 21, .until = 21, .standing = 1, .whirls = 1},
    {.from = 22, .until = 48, .standing = 1, .lying = 1, .cans = 1, .whirls = 1, .bursting = true},
    {.from = 26, .until = 58, .standing = 1, .lying = 1, .slanted = 1, .bursting = true},
    {.from = 30, .until = 30, .slanted = 1, .whirls = 1},
    {.from = 31, .until = 40, .standing = 1, .cans = 1, .slanted = 1},
    {.from = 34, .until = 75, .lying = 2, .hanging = 1, .slanted = 1, .bursting = true},
    {.from = 39, .until = 80, .standing = 1, .cans = 2, .hanging = 1, .boards = 1, .bursting = true},
    {.from = 44, .standing = 2, .lying = 1, .whirls = 1, .bursting = true},
    {.from = 50, .standing = 1, .slanted = 3, .bursting = true},
    {.from = 56, .lying = 1, .cans = 1, .slanted = 1, .boards = 1, .bursting = true},
    {.from = 62, .standing = 2, .lying = 2, .hanging = 1, .bursting = true},
    {.from = 69, .standing = 1, .lying = 1, .slanted = 1, .whirls = 2, .bursting = true},
    {.from = 76, .standing = 1, .slanted = 2, .boards = 1, .bursting = true},
    {.from = 83, .standing = 2, .lying = 1, .cans = 1, .slanted = 1, .bursting = true},
    {.from = 91, .standing = 1, .lying = 2, .hanging = 1, .slanted = 1, .whirls = 1, .bursting = true},
};

// ---- How caps fly

struct Box {
    Vec2 at, half;
    float turn = 0;
    // Turns the point into the box's own frame and measures how far it sticks out beyond the half
    // size; a point inside gives 0. With half {0.65, 1.15}, a point at {1.65, 0} in that frame is
    // 1 away.
    float distanceTo(Vec2 point) const {
        const Vec2 inside = turned(point - at, -turn);
        return glm::length(glm::max(glm::abs(inside) - half, Vec2(0)));
    }
};

// A can's turn belongs to its lid alone, so its box stays upright, a little below its place.
Box boxOf(const Bottle& one) {
    if (one.can) return {one.at + canMiddle, canSize / 2.0f};
    return {one.at, bottleSize / 2.0f, one.turn};
}
// A bottle's mouth goes round with its neck: at 90 degrees it is 1.28 to the left of the middle. A
// can's mouth stays 1 above and only changes sides, to the left for a positive turn.
Vec2 mouthOf(const Bottle& one) {
    return one.can ? one.at + Vec2(one.turn > 0 ? -canMouthAside : canMouthAside, canMouth)
                   : one.at + turned({0, bottleMouth}, one.turn);
}

struct Flight {
    std::vector<Vec2> way;
    float distanceTo(Vec2 star) const {
        float least = 1e6f;
        for (Vec2 point : way) least = std::min(least, glm::distance(point, star));
        return least;
    }
};

// Bit i of these stands for bottle i.
struct Standing {
    // Two masks, because an opened bottle has lost its cap but its body still bars the way until
    // it bursts. One bit each limits a level to the width of unsigned.
    unsigned bottles, caps;
};

// Follows one cap in steps of 0.02 seconds until it hits the floor, a side, a board or another
// bottle or cap, or its time is up. Its own bottle never stops it. A cap shot straight up rises
// about 5 above the mouth before it falls.
Flight fly(const Level& level, int from, Standing now) {
    Flight flight;
    const Bottle& start = level.bottles[from];
    Vec2 at = mouthOf(start), speed = turned({0, capSpeed}, start.turn);
    std::vector<bool> inWhirl(level.whirls.size());
    for (float time = 0; time < longestFlight; time += step) {
        speed.y -= 9.81f * step;
        at += speed * step;
        // Noted before the checks, so a way has at least one point and its last one may be where
        // the cap was stopped.
        flight.way.push_back(at);
        if (at.y < floorHeight + capRadius || std::abs(at.x) > 10.3f) return flight;
        for (const Board& board : level.boards)
            if (Box{board.at, board.size / 2.0f}.distanceTo(at) < capRadius) return flight;
        for (int i = 0; i < int(level.bottles.size()); i++) {
            const Bottle& other = level.bottles[i];
            const bool body = i != from && (now.bottles >> i & 1) && boxOf(other).distanceTo(at) < capRadius;
            const bool cap =
                i != from && (now.caps >> i & 1) && glm::distance(mouthOf(other), at) < 2 * capRadius;
            if (body || cap) return flight;
        }
        for (size_t i = 0; i < level.whirls.size(); i++) {
            const bool inside = glm::distance(level.whirls[i].from, at) < capRadius + whirlRadius;
            // Only the step that enters a whirl moves the cap, and its speed stays as it was. The
            // flag keeps it from being moved again while it remains inside.
            if (inside && !inWhirl[i]) at = level.whirls[i].to;
            inWhirl[i] = inside;
        }
    }
    return flight;
}

// ---- Strewing things about

bool isFree(Vec2 at, float around) {
    // The margin widens the taken corners only; the edges of the field count as they are.
    return field.contains(at) && std::ranges::none_of(taken, [&](const Bounds2D& corner) {
               return Bounds2D{corner.min - around, corner.max + around}.contains(at);
           });
}

// Puts things into the level one at a time, at random places, and refuses those too close to
// earlier ones. The points to keep away from are gathered in things: two for a bottle, both ends
// of a whirl, and three for a free board. Level and chance are held by reference and must outlive
// it.
class Strewing {
public:
    Strewing(Level& level, Random& chance) : level(level), chance(chance) {}

    bool board(Vec2 at, float length) {
        const Board one{{tenths(at.x), tenths(at.y)}, {length, boardThickness}};
        // All three points are checked before one is added. Otherwise a board of length 2.2 would
        // refuse itself, since its points are 1.1 apart and 1.3 is asked for.
        for (float side : {-1.0f, 0.0f, 1.0f})
            if (!keep(one.at + Vec2(side * length / 2, 0), 1.3f)) return false;
        for (float side : {-1.0f, 0.0f, 1.0f}) things.push_back(one.at + Vec2(side * length / 2, 0));
        level.boards.push_back(one);
        return true;
    }
    bool bottle(Bottle one) {
        // The height keeps two decimals, because a bottle on the floor has its middle at -5 + 1.15
        // = -3.85, and tenths would lift it or sink it in.
        one.at = {tenths(one.at.x), rounded(one.at.y, 2)};
        const Vec2 ends[] = {one.at + turned({0, 0.9f}, one.can ? 0 : one.turn),
                             one.at - turned({0, 0.7f}, one.can ? 0 : one.turn)};
        if (!isFree(one.at, 0.9f)) return false;
        for (Vec2 end : ends)
            if (!keep(end, 1.45f)) return false;
        things.insert(things.end(), std::begin(ends), std::end(ends));
        level.bottles.push_back(one);
        return true;
    }
    // On the floor, or on a board of its own.
    bool standing(float turn, bool can) {
        // From the surface up to the thing's place: 1.15 for a bottle, 0.85 + 0.14 = 0.99 for a
        // can, as its box sits lower.
        const float above = can ? canSize.y / 2 - canMiddle.y : bottleSize.y / 2;
        const float x = chance.number(-8.4f, 8.4f);
        // The first one is always on the floor, so a level with standing things has one there.
        if (level.bottles.empty() || randomChance(0.6f, chance))
            return bottle({{x, floorHeight + above}, turn, can});
        const float y = tenths(chance.number(-2.8f, 0.5f));
        if (!board({x, y}, 2.2f)) return false;
        // Takes back the three points that board() just added. The bottle's lower end comes 0.2 +
        // 1.15 - 0.7 = 0.65 above the board's middle, so with them in the list it would be refused
        // for being nearer than 1.45. Afterwards only the middle returns.
        things.resize(things.size() - 3);  // it may stand there
        if (bottle({{x, y + boardThickness / 2 + above}, turn, can})) {
            things.push_back({x, y});
            return true;
        }
        // The board's points are already gone from the list, so only the board itself is left to
        // undo.
        level.boards.pop_back();
        return false;
    }
    Vec2 anywhere(float lowest, float highest) {
        return {chance.number(-8.4f, 8.4f), chance.number(lowest, highest)};
    }
    bool whirl() {
        const Vec2 from = anywhere(-3, 3.6f), to = anywhere(-1, 4);
        const Whirl one{{tenths(from.x), tenths(from.y)}, {tenths(to.x), tenths(to.y)}};
        // The ends must be at least 5 apart, so a cap comes out well away from where it went in.
        if (glm::distance(from, to) < 5 || !keep(one.from, 1.7f) || !keep(one.to, 1.7f)) return false;
        things.insert(things.end(), {one.from, one.to});
        level.whirls.push_back(one);
        return true;
    }
    bool keep(Vec2 at, float distance) const {
        return isFree(at, 0.6f) &&
               std::ranges::none_of(things, [&](Vec2 other) { return glm::distance(at, other) < distance; });
    }

private:
    Level& level;
    Random& chance;
    std::vector<Vec2> things;
};

// Stops at the first kind that finds no room and leaves the level half filled, so the caller must
// drop it. The order here also numbers the bottles: standing ones, cans, lying, hanging, slanted.
// Boards under standing things come on top of the recipe's own.
bool strew(Level& level, const Recipe& recipe, Random& chance) {
    Strewing field(level, chance);
    auto side = [&] { return pick({-1.0f, 1.0f}, chance); };
    return putAll(recipe.whirls, [&] { return field.whirl(); }) &&
           putAll(recipe.standing, [&] { return field.standing(0, false); }) &&
           putAll(recipe.cans,
                  [&] {
                      return field.standing(pick({-45.0f, 45.0f, -30.0f, 30.0f}, chance), true);
                  }) &&
           putAll(recipe.lying,
                  [&] {
                      return field.bottle({field.anywhere(-2, 3.4f), 90 * side()});
                  }) &&
           putAll(recipe.hanging,
                  [&] {
                      return field.bottle({field.anywhere(0.5f, 3.6f), 180});
                  }) &&
           putAll(recipe.slanted,
                  [&] {
                      return field.bottle(
                          {field.anywhere(-3, 3.2f), side() * pick({30.0f, 45.0f, 60.0f, 120.0f}, chance)});
                  }) &&
           putAll(recipe.boards, [&] { return field.board(field.anywhere(-2.5f, 3), boardLength); });
}

// ---- Stars and orders

using Order = std::vector<int>;
constexpr unsigned all = ~0u, none = 0;

// What happens when things are opened one by one.
class Opening {
public:
    explicit Opening(const Level& level) : level(level) {}

    // `burst` are those that are burst as soon as they are open.
    std::vector<Flight> flights(const Order& order, unsigned burst) const {
        Standing now{all, all};
        std::vector<Flight> flights;
        for (int one : order) {
            // The cap goes before its own flight, the body only after it. So with the order 2, 0
            // and both bursting, cap 2 flies past bottle 0 as it stands, and cap 0 finds bottle 2
            // gone. Cans keep their bodies whatever the mask says.
            now.caps &= ~(1u << one);
            flights.push_back(fly(level, one, now));
            if ((burst >> one & 1) && !level.bottles[one].can) now.bottles &= ~(1u << one);
        }
        return flights;
    }
    // Wins when each star is within 0.91 of a point on some flight, no matter which cap gets
    // there.
    bool wins(const Order& order, unsigned burst) const {
        const std::vector<Flight> flown = flights(order, burst);
        return std::ranges::all_of(level.stars, [&](Vec2 star) {
            return std::ranges::any_of(
                flown, [&](const Flight& one) { return one.distanceTo(star) < capRadius + starRadius; });
        });
    }
    // The share of all orders that win.
    float luck(unsigned burst) const {
        // Must start out sorted, or next_permutation would miss the orders before it. The number
        // of orders grows fast: 24 for four bottles, 120 for five, each with all its flights.
        Order order(level.bottles.size());
        std::iota(order.begin(), order.end(), 0);
        int won = 0, tried = 0;
        do won += wins(order, burst), tried++;
        while (std::next_permutation(order.begin(), order.end()));
        return float(won) / float(tried);
    }

private:
    const Level& level;
};

// Hangs some into the way of this cap, where it flies for sure: from this point of it on, which others may
// have barred before.
bool hangStars(Level& level, const Flight& flight, int begin, int count, Random& chance) {
    const int points = int(flight.way.size());
    int hung = 0;
    for (int tries = 0; tries < 40 && hung < count; tries++) {
        // Leaves out the first ten points, 0.2 seconds close to the mouth, and whatever comes
        // before begin. A short way is cut to its last point: with 8 points and begin 0 it starts
        // at 7.
        const Vec2 way = flight.way[chance.wholeNumber(std::min(std::max(begin, 10), points - 1), points)];
        const Vec2 star{tenths(way.x), tenths(way.y)};
        const bool clear =
            isFree(star, 0.5f) && star.y > floorHeight + 1 &&
            std::ranges::all_of(level.stars, [&](Vec2 other) { return glm::distance(star, other) > 1.5f; }) &&
            std::ranges::all_of(level.bottles,
                                [&](const Bottle& one) {
                                    return boxOf(one).distanceTo(star) > 0.75f &&
                                           glm::distance(mouthOf(one), star) > 1.15f;
                                }) &&
            std::ranges::all_of(level.boards,
                                [&](const Board& one) {
                                    return Box{one.at, one.size / 2.0f}.distanceTo(star) > 0.6f;
                                }) &&
            std::ranges::all_of(level.whirls, [&](const Whirl& one) {
                return glm::distance(one.from, star) > 1.4f && glm::distance(one.to, star) > 1.4f;
            });
        if (!clear || flight.distanceTo(star) > sureHit) continue;
        level.stars.push_back(star);
        hung++;
    }
    // One star is enough, even if two were asked for and the 40 tries ran out.
    return hung > 0;
}
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, float mostLuck, Random& chance) {
    Level level;
    if (!strew(level, recipe, chance)) return {};
    const int bottles = int(level.bottles.size());
    Order order(bottles);
    std::iota(order.begin(), order.end(), 0);
    order = shuffled(order, chance);

    // Holds the level by reference, so the stars hung below are there when wins() and luck() look
    // at them later.
    const Opening opening(level);
    const std::vector<Flight> flights = opening.flights(order, recipe.bursting ? all : none);
    for (int i = 0; i < bottles; i++) {
        const int one = order[i];
        // How far this cap gets with everything still in place. If that is 30 points and the
        // flight in this order has 90, the star hangs at point 30 or later, beyond where the cap
        // would have been stopped. If both are equally long, nothing was cleared for it and the
        // whole way will do.
        const int barred = int(fly(level, one, {all, all}).way.size());
        const int begin = barred < int(flights[i].way.size()) ? barred : 0;
        const int stars = number == 1 || bottles > 3 ? 1 : 2;
        if (!hangStars(level, flights[i], begin, stars, chance)) return {};
    }
    // Without bursting no order may win, and with it no more than the allowed share. Recipes that
    // don't burst skip both checks.
    if (recipe.bursting && (opening.luck(none) > 0 || opening.luck(all) > mostLuck)) return {};

    unsigned burst = recipe.bursting ? all : none;
    for (size_t i = 0; i < level.whirls.size(); i++) {  // each must be of use
        // Tried on a copy without this whirl: if the same order still wins, the whirl is mere
        // decoration and the draw is dropped.
        Level without = level;
        without.whirls.erase(without.whirls.begin() + int(i));
        if (Opening(without).wins(order, burst)) return {};
    }
    for (int one : order) {
        const unsigned fewer = burst & ~(1u << one);
        // A burst is dropped for good when the stars are still reached without it, and the next
        // bottle is judged with that already gone. Cans lose theirs here too, as it changes no
        // flight.
        if (opening.wins(order, fewer)) burst = fewer;
        // Three taps burst a bottle, one only opens it: order 2, 0 with a burst for 2 becomes 2,
        // 2, 2, 0.
        level.solution.insert(level.solution.end(), burst >> one & 1 ? 3 : 1, one);
    }
    return level;
}

}  // namespace physics_drawing::bottle_tap
