/*
 * Invents levels from recipes, in two steps with a trial of the water between them. draftLevel
 * places the tap and what leads the water, with a line where the task is about the way. The caller
 * lets the water run and passes on where drops crossed each height; withToad then picks a spot for
 * the toad, builds what surrounds it and scatters further things. Both steps use the same drawing
 * class and the caller's random source. Either answers nothing when a draw doesn't fit, and leaves
 * it to the caller to draw anew.
 */
#include "games/physics_drawing/draw_line_to_glass/level_maker.h"

#include <algorithm>
#include <cmath>

#include "games/kit/level_recipes.h"
#include "games/kit/way.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
constexpr float onTop = 0.42f;  // so that a hand that trembles touches nothing; the line falls the rest
constexpr float widest = 6.9f;  // where things may stand
constexpr float glassHalf = 0.72f;
constexpr float leastAside = 0.8f;           // of the tap, where the line has to lead the water
constexpr float highestBelow = -2.2f;        // where the toad stands right under the tap
constexpr float board = 0.5f, beam = 0.36f;  // how thick they are

// recipeAfter accepts a recipe at once on the level of its own from, whatever came shortly before.
// led adds a slope under the tap for tasks set around the toad, high favours places above the
// tray, and more is how many extra things crowd adds.
const Recipe recipes[] = {
    {.from = 1, .until = 40, .task = Task::slide},
    {.from = 3, .until = 60, .task = Task::coals},
    {.from = 5, .until = 60, .task = Task::hold},
    {.from = 7, .until = 70, .task = Task::net},
    {.from = 9, .until = 60, .task = Task::pegs},
    {.from = 11, .until = 80, .task = Task::lid},
    {.from = 13, .until = 70, .task = Task::leak},
    {.from = 15, .until = 75, .task = Task::tip},
    {.from = 17, .until = 110, .task = Task::wall},
    {.from = 20, .until = 100, .task = Task::knock},
    {.from = 23, .until = 70, .task = Task::slide, .high = true},
    {.from = 26, .until = 120, .task = Task::hat},
    {.from = 29, .until = 120, .task = Task::prop},
    {.from = 33, .until = 79, .task = Task::bridge},
    {.from = 37, .until = 120, .task = Task::hold, .led = true},
    {.from = 41, .until = 79, .task = Task::sill},
    {.from = 45, .until = 130, .task = Task::hanger},
    {.from = 49, .until = 130, .task = Task::lid, .led = true},
    {.from = 53, .until = 150, .task = Task::back},
    {.from = 58, .until = 79, .task = Task::coals, .high = true, .more = 1},
    {.from = 62, .until = 150, .task = Task::net, .led = true},
    {.from = 66, .until = 79, .task = Task::tip, .more = 2},
    {.from = 71, .until = 150, .task = Task::knock, .high = true, .more = 1},
    {.from = 76, .until = 160, .task = Task::prop, .more = 1},
    {.from = 82, .until = 170, .task = Task::wall, .high = true, .more = 1},
    {.from = 90, .task = Task::hat, .more = 2},
    {.from = 97, .task = Task::hold, .led = true, .high = true, .more = 2},
    {.from = 104, .task = Task::back, .more = 2},
    {.from = 111, .task = Task::hanger, .high = true, .more = 2},
    {.from = 118, .task = Task::lid, .led = true, .high = true, .more = 2},
    {.from = 126, .until = 180, .task = Task::leak, .high = true, .more = 3},
    {.from = 134, .task = Task::knock, .more = 3},
    {.from = 142, .until = 190, .task = Task::bridge, .high = true, .more = 3},
    {.from = 150, .task = Task::wall, .more = 4},
    {.from = 158, .task = Task::prop, .more = 4},
    {.from = 166, .task = Task::hat, .high = true, .more = 4},
    {.from = 174, .task = Task::net, .led = true, .more = 3},
    {.from = 182, .task = Task::hanger, .more = 5},
    {.from = 190, .task = Task::back, .more = 4},
};

// Directions on a board that falls by so many degrees to the right: 30 gives along (0.87, -0.5)
// and up (0.5, 0.87). along has to be declared first, because up is built from it.
struct Slope {
    Vec2 along, up;
    explicit Slope(float down)
        : along(std::cos(radians(down)), -std::sin(radians(down))), up(-along.y, along.x) {}
};

// Writes into a level it doesn't own. lead and surround run on two separate objects, so at is
// still 0 during surround, and the methods called there place things by the toad alone.
class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    // Whatever leads the water along, mostly with the line.
    void lead() {
        // Most ways lead to the right and start left of the middle. An unled hold has its ramp on
        // the left of the toad, and so starts further right.
        at = recipe.task == Task::hold && !recipe.led ? any(-1, 3) : any(-3.2f, 0.6f);
        level.spout = {at, any(1.9f, 2.5f)};
        switch (recipe.task) {
            case Task::slide:
                return slide();
            case Task::pegs:
                return pegs();
            case Task::coals:
                return coals();
            case Task::bridge:
                return bridge();
            case Task::tip:
                return tip();
            case Task::hat:
                return hat();
            case Task::hanger:
                return hanger();
            case Task::sill:
                return sill();
            case Task::back:
                return back();
            case Task::leak:
                return leak();
            case Task::wall:
                return wall();
            // Here surround makes the line, once the toad's place is known; until then the
            // solution stays empty.
            case Task::hold:
            case Task::lid:
            case Task::net:
            case Task::knock:
            case Task::prop:
                if (recipe.led)
                    putSlope(Kind::wood, {at + any(0.5f, 0.8f), any(0.5f, 1)}, any(1.5f, 2), any(18, 25));
        }
    }

    // What stands around the toad.
    void surround() {
        const Vec2 rim = level.toad + Vec2(0, toadHeight);
        switch (recipe.task) {
            case Task::hold:
                return hold(rim);
            case Task::lid:
                return lid(rim);
            case Task::net:
                return net();
            case Task::knock:
                return knock(rim);
            case Task::prop:
                return prop();
            default:
                return stand();
        }
    }

private:
    float any(float from, float to) { return randomFloat(from, to, chance); }
    // Goes from the first bound to the second as hard grows, give or take 0.2. From 1.6 to 3 at
    // hard 0.5 it yields 2.02 to 2.58. The second bound may be the smaller one, where less is
    // harder.
    float harder(float from, float to) {
        return mix(from, to, std::clamp(hard + any(-0.2f, 0.2f), 0.0f, 1.0f));
    }

    // ---- Pieces

    void put(Kind kind, Vec2 place, Vec2 size, float turn = 0) {
        // Turns are stored in whole degrees. Whoever lays a line along a board rounds the angle
        // beforehand, or the two would not be parallel.
        level.things.push_back({kind, hundredths(place), hundredths(size), std::round(turn)});
    }
    void putBlock(Kind kind, float left, float right, float top, float bottom) {
        put(kind, {(left + right) / 2, (top + bottom) / 2}, {right - left, top - bottom});
    }
    void putPost(float left, float right, float top) { putBlock(Kind::wood, left, right, top, trayHeight); }
    // A board that leads down to the right, told by the middle of its upper side.
    void putSlope(Kind kind, Vec2 middle, float length, float down) {
        // Rounded before the slope is built, so that the upper side goes through middle at the
        // very angle that is stored.
        down = std::round(down);
        put(kind, middle - Slope(down).up * (board / 2), {length, board}, -down);
    }
    // At the upper end of a board, so that all water runs down.
    void putStop(Vec2 end) { putBlock(Kind::wood, end.x - 0.35f, end.x, end.y + 0.8f, end.y - 0.5f); }
    void putPeg(Vec2 place) { put(Kind::peg, place, Vec2(0.8f)); }

    // ---- Ways for the water

    void slide() {
        const float gap = harder(1.6f, 3), top = any(-1.4f, -0.2f), fall = gap * any(0.4f, 0.55f);
        // The first post ends 0.1 left of the tap, so the water falls into the gap. With at 0,
        // wide 0.9 and gap 2, the posts cover -1 to -0.1 and 1.9 to 2.5.
        const float wide = any(0.7f, 1.1f), from = at - wide - 0.1f, to = from + wide + gap;
        putPost(from, from + wide, top);
        putPost(to, to + 0.6f, top - fall);
        const Vec2 first{from + wide, top + onTop}, last{to + 0.6f, top - fall + onTop};
        const Vec2 along = normalized(last - first);
        // Overlaps both posts and sticks out a little at either end, so it rests on both.
        level.solution = {first - along * any(0.6f, 0.8f), last + along * any(0.2f, 0.5f)};
    }
    void pegs() {
        const float gap = harder(1.8f, 3), high = any(-1.2f, 0.4f), fall = gap * any(0.3f, 0.5f);
        const Vec2 first{at - 0.4f, high}, last{at - 0.4f + gap, high - fall};
        putPeg(first);
        putPeg(last);
        const Vec2 along = normalized(last - first), up{-along.y, along.x};
        // Pegs have a radius of 0.4, so 0.8 from their centres leaves 0.4 between pegs and line.
        level.solution = {first + up * 0.8f - along * 0.7f, last + up * 0.8f + along * 0.6f};
    }
    void coals() {
        const float length = harder(2.2f, 3.4f), down = std::round(any(16, 24));
        // The board begins about 0.4 left of the tap, so the water comes down near its upper end.
        const Vec2 middle{at + length / 2 - 0.4f, any(-1.4f, -0.4f)};
        putSlope(Kind::coals, middle, length, down);
        const Slope slope(down);
        // Covers the whole board and 0.2 to 0.3 more at the ends, because water that touches coals
        // turns to steam.
        level.solution = {middle + slope.up * onTop - slope.along * (length / 2 + 0.2f),
                          middle + slope.up * onTop + slope.along * (length / 2 + 0.3f)};
    }
    void bridge() {
        const float gap = harder(1.2f, 2.2f), before = any(0.9f, 1.3f), behind = any(1.4f, 2.2f);
        const float down = std::round(any(15, 22));
        const Slope slope(down);
        const Vec2 from{at - 0.5f, any(0, 0.8f)};
        putStop(from);
        putSlope(Kind::wood, from + slope.along * (before / 2), before, down);
        putSlope(Kind::wood, from + slope.along * (before + gap + behind / 2), behind, down);
        // From near the stop, over the gap, to 0.5 along the second board: with before 1 and gap
        // 1.5 it spans 0.15 to 3.
        level.solution = {from + slope.up * onTop + slope.along * 0.15f,
                          from + slope.up * onTop + slope.along * (before + gap + 0.5f)};
    }
    void tip() {
        const float half = any(1.9f, 2.3f), lean = std::round(any(13, 18));
        const Vec2 pin{at - any(0.4f, 0.7f), any(-0.9f, -0.2f)};
        put(Kind::seesaw, pin, {half * 2, beam}, lean);
        // A positive turn raises the right end, hence the minus: along now points up to the right.
        const Slope slope(-lean);
        const Vec2 over = pin + slope.up * (beam / 2 + onTop);
        // Lies over the raised half, from beside the pin to just past the end, so that its weight
        // pushes that half down.
        level.solution = {over + slope.along * 0.1f, over + slope.along * (half + 0.1f)};
    }
    // So steep that they settle in the middle.
    void hat() {
        // The post stands left of the tap, so the water meets the right arm of the hat and runs
        // off to the right.
        const float post = at - any(0.7f, 0.9f), top = any(-0.4f, 0.3f), reach = harder(1.5f, 1.8f);
        putPost(post - 0.3f, post + 0.3f, top);
        level.solution = {{post - reach * 0.8f, top - any(1, 1.2f)},
                          {post, top + 0.6f},
                          {post + reach, top - any(0.9f, 1.1f)}};
    }
    void hanger() {
        const Vec2 peg{at - any(0.7f, 0.9f), any(-0.8f, 0.3f)};
        const float reach = harder(1.5f, 1.8f);
        putPeg(peg);
        // As with the hat, but over a peg: the top is 0.95 above its centre, 0.55 clear of its
        // edge.
        level.solution = {peg + Vec2(-reach * 0.8f, -any(0.9f, 1.1f)), peg + Vec2(0, 0.95f),
                          peg + Vec2(reach, -any(0.8f, 1))};
    }
    void sill() {
        const float wide = any(2, 2.6f), beyond = harder(1, 1.5f), top = any(-1.2f, -0.2f), down = 5;
        const Slope slope(down);
        const Vec2 middle{at + wide / 2 - 0.8f, top};
        putSlope(Kind::wood, middle, wide, down);
        const Vec2 back = middle + slope.up * onTop - slope.along * (wide / 2 - 0.15f);
        // The short upright piece at the back stands in the way of water that would run off to the
        // left; the long piece carries it past the end of the board.
        level.solution = {back + Vec2(-0.15f, any(0.8f, 1)), back,
                          middle + slope.up * onTop + slope.along * (wide / 2 + beyond)};
    }
    void leak() {
        const float hole = harder(1, 1.3f), before = any(0.9f, 1.1f), behind = any(1.8f, 2.6f);
        const float down = std::round(any(15, 20));
        const Slope slope(down);
        const Vec2 from{at - 0.5f, any(0.1f, 0.8f)};
        putStop(from);
        putSlope(Kind::wood, from + slope.along * (before / 2), before, down);
        putSlope(Kind::wood, from + slope.along * (before + hole + behind / 2), behind, down);
        // Starts 0.5 before the hole and ends 0.4 behind it, so a hole of 1.2 takes a line of 2.1.
        level.solution = {from + slope.up * onTop + slope.along * (before - 0.5f),
                          from + slope.up * onTop + slope.along * (before + hole + 0.4f)};
    }
    // Stands on a sill and leans against a peg.
    void wall() {
        const float length = any(1.8f, 2.4f), down = std::round(any(20, 27));
        const Vec2 middle{at + length / 2 - 0.5f, any(0.2f, 0.8f)};
        putSlope(Kind::wood, middle, length, down);
        // The foot lies beyond the lower end of the board and deeper, so that water shooting off
        // the board meets the standing line.
        const Vec2 edge = middle + Slope(down).along * (length / 2),
                   foot = edge + Vec2(any(0.9f, 1.3f), -any(0.9f, 1.2f));
        putBlock(Kind::wood, foot.x - 0.15f, foot.x + 0.5f, foot.y, foot.y - 0.35f);
        putPeg(foot + Vec2(0.95f, 1.2f));
        // Nearly upright but leaning to the right, where the peg 0.95 beside the foot holds it.
        level.solution = {foot + Vec2(0.5f, 2), foot + Vec2(0.02f, 0.2f)};
    }
    void back() {
        const float length = any(1.8f, 2.2f), down = std::round(any(17, 23));
        // Replaces the height drawn in lead: the board, the turn and the way back all have to fit
        // below this tap.
        level.spout.y = 2.6f;
        const Vec2 middle{at + length / 2 - 0.4f, any(0.8f, 1)};
        putSlope(Kind::wood, middle, length, down);
        const Vec2 edge = middle + Slope(down).along * (length / 2),
                   corner = edge + Vec2(any(1, 1.3f), -0.9f);
        // Left of the board's edge and lower than the corner, so the line catches the water and
        // takes it back under the board.
        const Vec2 end = edge + Vec2(-any(1.5f, 1.9f), -1.85f);
        // The post's middle is 0.25 left of the corner, and the line runs about 2.85 to the left,
        // so 0.09 of the way gives the line's height there; the post ends 0.2 below it.
        putPost(corner.x - 0.5f, corner.x, mix(corner.y, end.y, 0.09f) - 0.2f);
        putPeg(mix(corner, end, 0.8f) - Vec2(0, 0.6f));
        level.solution = {corner + Vec2(0.2f, 0.9f), corner, end};
    }

    // ---- Around the toad

    void stand() {
        // On the tray it needs no post; the small margin allows for rounding.
        if (level.toad.y < trayHeight + 0.01f) return;
        putPost(level.toad.x - toadWidth / 2, level.toad.x + toadWidth / 2, level.toad.y);
    }

    // The orange comes from where the water doesn't.
    void hold(Vec2 rim) {
        stand();
        const float side = recipe.led ? -1 : 1, down = std::round(any(19, 23)), length = any(2.8f, 3.3f),
                    size = 1.7f;
        Slope slope(down);
        // Flipping x on both directions makes the same ramp fall to the left when side is -1.
        slope.along.x *= side, slope.up.x *= side;
        // The ramp ends beside the glass and a little above its rim, so an orange that rolls
        // freely comes down on it.
        const Vec2 edge = rim + Vec2(-side * any(1, 1.3f), any(0.2f, 0.5f)),
                   foot = edge - slope.along * any(1.7f, 1.9f);
        put(Kind::wood, edge - slope.along * (length / 2) - slope.up * (board / 2), {length, board},
            -side * down);
        put(Kind::orange, foot + slope.up * (size / 2 + 0.02f), Vec2(size));
        // The orange has a radius of 0.85 and the line's bend lies 0.95 down the ramp, so the
        // upright piece stands 0.1 in front of it. The rest lies along the ramp and past its edge,
        // which keeps the piece from being pushed over.
        level.solution = {foot + slope.along * 1.05f + slope.up * 1.3f,
                          foot + slope.along * 0.95f + slope.up * onTop,
                          edge + slope.up * onTop + slope.along * 0.1f};
    }
    void lid(Vec2 rim) {
        stand();
        // The plank's middle comes out 0.4 to 0.7 right of the glass's, within its half width of
        // 0.72, so it balances until the line drops on the long free end.
        const float left = rim.x - any(1, 1.2f), right = rim.x + harder(2.4f, 2);
        put(Kind::plank, {(left + right) / 2, rim.y + 0.16f}, {right - left, 0.3f});
        level.solution = {{right - 0.9f, rim.y + any(0.9f, 1.5f)}, {right + 0.1f, rim.y + any(0.9f, 1.5f)}};
    }
    void knock(Vec2 rim) {
        stand();
        const float size = 1.7f, side = randomChance(0.5f, chance) ? 1 : -1;
        // An orange of radius 0.85 resting on an opening 0.72 to either side has its centre about
        // 0.45 above the rim.
        const Vec2 middle = rim + Vec2(0, 0.44f);
        put(Kind::orange, middle, Vec2(size));
        // The whole line hangs to one side of the orange's middle, so it strikes off centre and
        // pushes it off the glass.
        level.solution = {middle + Vec2(side * 0.5f, 2), middle + Vec2(side * 1.7f, 1.6f)};
    }
    // Two legs stand better than one.
    void prop() {
        constexpr float low = 0.25f;
        const float x = level.toad.x, below = level.toad.y - 0.3f;
        // The plank reaches from 2.7 left of the toad to 1.3 right of it, while the post holds
        // only its left end. The toad stands on the free part, which the line has to carry.
        put(Kind::plank, {x - 0.7f, level.toad.y - 0.15f}, {4, 0.3f});
        putPost(x - 2.7f, x - harder(1.8f, 2), below);
        level.solution = {{x - 0.65f, trayHeight + low},
                          {x - 0.5f, below - low},
                          {x + 0.7f, below - low},
                          {x + 0.85f, trayHeight + low}};
    }
    // What lies below would tip it over.
    void net() {
        level.hangs = true;
        // Read before the toad is raised below: the posts belong to the height where it is to
        // land, and the line bridges them just under it.
        const float half = toadWidth / 2 + any(0.3f, 0.5f), x = level.toad.x, top = level.toad.y - 0.33f;
        putPost(x - half - 0.7f, x - half, top);
        putPost(x + half, x + half + 0.7f, top);
        put(Kind::peg, {x + (randomChance(0.5f, chance) ? 0.6f : -0.6f), trayHeight + 0.35f}, Vec2(0.9f));
        level.toad.y += any(0.5f, 0.8f);
        level.solution = {{x - half - 0.5f, top + onTop}, {x + half + 0.5f, top + onTop}};
    }

    Level& level;
    const Recipe& recipe;
    float hard;
    Random& chance;
    float at = 0;  // below the tap
};

// As wide as it is when turned.
Bounds2D boundsOf(const Thing& one) {
    // A box of 2 by 1 turned by 90 degrees gives 1 by 2. The absolute values make it hold for
    // turns either way.
    const float angle = radians(one.turn), c = std::abs(std::cos(angle)), s = std::abs(std::sin(angle));
    const Vec2 half = Vec2(one.size.x * c + one.size.y * s, one.size.x * s + one.size.y * c) / 2.0f;
    return {one.at - half, one.at + half};
}
bool overlap(const Bounds2D& a, const Bounds2D& b) {
    // Strict comparisons: things that merely touch don't overlap.
    return a.min.x < b.max.x && a.max.x > b.min.x && a.min.y < b.max.y && a.max.y > b.min.y;
}

bool isNear(Vec2 point, const Bounds2D& room) {
    constexpr float reach = 0.25f;
    return overlap(room, {point - reach, point + reach});
}

// Looks at left and right only. For the line its corners are enough, as no point between two
// corners lies further out than they do.
bool inSight(const Level& level) {
    return std::ranges::all_of(level.solution, [](Vec2 point) { return std::abs(point.x) < widest; }) &&
           std::ranges::all_of(level.things, [](const Thing& one) {
               const Bounds2D room = boundsOf(one);
               return room.min.x > -widest && room.max.x < widest;
           });
}

bool crowd(Level& level, int count, Random& chance) {
    constexpr float room = 0.5f;  // around the line, and around each thing
    auto any = [&](float from, float to) { return randomFloat(from, to, chance); };
    return putAll(count, [&] {
        const bool post = randomChance(0.5f, chance);
        // Pegs may hang as high as 1.5, posts end at -1 or lower. Keeping 1 from the edge leaves
        // room for half the width.
        const float x = any(1 - widest, widest - 1), top = any(-3, post ? -1 : 1.5f), half = any(0.35f, 0.5f);
        const Thing made{post ? Kind::wood : Kind::peg, hundredths({x, post ? (top + trayHeight) / 2 : top}),
                         hundredths(post ? Vec2(half * 2, top - trayHeight) : Vec2(half * 2))};
        // The margin goes on the new thing alone, so a gap of 0.5 remains to whatever is there.
        // Along the line isNear adds its own 0.25.
        Bounds2D space = boundsOf(made);
        space.min -= room, space.max += room;
        const Vec2 toad = level.toad;
        const Bounds2D toads{toad - Vec2(toadWidth / 2, 1), toad + Vec2(toadWidth / 2, toadHeight)};
        // The column in which the water falls, kept free from -1 up to the tap.
        const Bounds2D water{{level.spout.x - 0.3f, -1}, {level.spout.x + 0.3f, 5}};
        if (overlap(space, toads) || overlap(space, water) ||
            std::ranges::any_of(level.things,
                                [&](const Thing& one) { return overlap(boundsOf(one), space); }) ||
            std::ranges::any_of(evenly(level.solution, 0.1f),
                                [&](Vec2 point) { return isNear(point, space); }))
            return false;
        level.things.push_back(made);
        return true;
    });
}

// The ways are built to lead right; this turns a finished level around. Sizes stay, but turns
// change sign with x, or boards would lean the wrong way.
void mirror(Level& level) {
    level.spout.x *= -1;
    level.toad.x *= -1;
    for (Thing& one : level.things) one.at.x *= -1, one.turn *= -1;
    for (Vec2& point : level.solution) point.x *= -1;
}
}  // namespace

const Recipe& recipeAfter(const std::vector<const Recipe*>& before, Random& chance) {
    constexpr int tries = 60;
    const int number = int(before.size()) + 1;
    const Recipe* last = before.empty() ? nullptr : before.back();
    for (int i = 0;; i++) {
        const Recipe& next = recipeFor(number, recipes, last, chance);
        // How many of the last recipes must have another task: 5 at first, one fewer after every
        // 12 tries, and 0 at the sixtieth, so the search ends. Early on, when fewer came before,
        // all of them are looked at.
        const size_t apart = size_t(5 - i * 5 / tries), from = before.size() - std::min(apart, before.size());
        if (next.from == number || i == tries ||
            std::none_of(before.begin() + long(from), before.end(),
                         [&](const Recipe* one) { return one->task == next.task; }))
            return next;
    }
}

std::optional<Level> draftLevel(const Recipe& recipe, float hard, Random& chance) {
    Level level;
    Drawing(level, recipe, hard, chance).lead();
    // Rounded before the trial, so the water runs from the same place as in the finished level.
    level.spout = hundredths(level.spout);
    if (!inSight(level)) return {};
    return level;
}

std::optional<Level> withToad(const Level& draft, const Recipe& recipe, const Stream& stream,
                              Random& chance) {
    constexpr size_t most = 76;  // of 120 drops
    std::vector<Vec2> places;
    std::vector<float> weights;
    for (int i = 0; i < rimHeights; i++) {
        std::vector<float> drops = stream[size_t(i)];
        std::ranges::sort(drops);
        float narrowest = 100, middle = 0;
        // Slides a window over the sorted drops to find the narrowest stretch that holds enough of
        // them. If 3 were enough, 0, 1, 1.2, 1.3 and 5 would give 1 to 1.3, with its middle at
        // 1.15. With too few drops the width stays at 100 and the height is refused below.
        for (size_t from = 0; from + most <= drops.size(); from++) {
            const float width = drops[from + most - 1] - drops[from];
            if (width < narrowest) narrowest = width, middle = drops[from] + width / 2;
        }
        // At most 1.22 wide, while the glass measures 1.44 across, so some room is left at its
        // sides.
        if (narrowest > glassHalf * 1.7f || std::abs(middle) > widest - 0.6f) continue;
        // These two build under the toad, with a plank on legs or posts and a peg, and take only
        // these two heights.
        if ((recipe.task == Task::net || recipe.task == Task::prop) && i != 4 && i != 5) continue;
        const Vec2 stands{middle, rimHeight(i) - toadHeight};
        const Bounds2D room{stands - Vec2(toadWidth / 2 + 0.05f, 0),
                            stands + Vec2(toadWidth / 2 + 0.05f, toadHeight)};
        if (std::ranges::any_of(draft.things,
                                [&](const Thing& one) { return overlap(boundsOf(one), room); }) ||
            (!draft.solution.empty() && std::ranges::any_of(evenly(draft.solution, 0.1f),
                                                            [&](Vec2 point) { return isNear(point, room); })))
            continue;
        // Relies on the tasks around the toad standing side by side in Task, from hold to prop.
        const bool below = recipe.task >= Task::hold && recipe.task <= Task::prop;
        // For those the toad has to be low enough to leave room for what goes above it. Elsewhere
        // it must stand aside of the tap, or no line would be needed; back is let off, since its
        // water returns.
        if (below ? stands.y > highestBelow
                  : recipe.task != Task::back && std::abs(middle - draft.spout.x) < leastAside)
            continue;
        const bool onTray = i == 0;
        places.push_back(stands);
        // A recipe that is high gives the tray a tenth of the weight of any other height; for the
        // others the tray weighs ten times as much.
        weights.push_back(onTray == recipe.high ? 0.2f : 2);
    }
    if (places.empty()) return {};
    Level level = draft;
    level.toad = hundredths(places[size_t(pickWeighted(weights, chance))]);
    // How hard the level is doesn't reach this step, so harder moves between 0.3 and 0.7 of its
    // range here.
    Drawing(level, recipe, 0.5f, chance).surround();
    // Rounded again, because net has raised the toad in the meantime.
    level.toad = hundredths(level.toad);
    for (Vec2& point : level.solution) point = hundredths(point);
    // crowd comes after surround, since it keeps clear of the final line and toad.
    if (!inSight(level) || !crowd(level, recipe.more, chance)) return {};
    if (randomChance(0.5f, chance)) mirror(level);
    return level;
}

}  // namespace physics_drawing::draw_line_to_glass
