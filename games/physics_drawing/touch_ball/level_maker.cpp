/*
 * Draws a random level for a given number out of pieces such as shelves, towers, cabinets and
 * obstacles. drawLevel chooses the pieces, puts those that bring pins before those that get in
 * their way, and hands them one by one to a Drawing. This picks a place for each, claims a box of
 * free space there, and then adds the things and pins to the level. Boards, buttons and pins refer
 * to each other by index in the list of things, so that list may only grow. If a piece finds no
 * place, the whole drawing is given up and the caller gets nothing.
 */
#include "games/physics_drawing/touch_ball/level_maker.h"

#include "games/kit/level_recipes.h"
#include "games/physics_drawing/touch_ball/ball.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr float thick = 0.5f;                // of boards
constexpr float stands = thick / 2 + 0.85f;  // a pin's middle above that of its board
constexpr float pinWidth = 1.15f, pinHeight = 1.75f;
// Claimed boxes stay within these bounds. The left one keeps everything well away from the sling
// at x -6.6.
constexpr float left = -3, right = fieldEnd.x, bottom = -4.8f, top = fieldEnd.y;

// The number is the level at which a piece is new. There drawLevel uses it without random company,
// adding just a shelf if it is an obstacle.
const Ingredient ingredients[] = {
    {1, Piece::shelf},     {5, Piece::tower},       {9, Piece::wall},     {14, Piece::chained},
    {20, Piece::bomb},     {26, Piece::hatch},      {33, Piece::riding},  {40, Piece::bumper},
    {47, Piece::hooked},   {54, Piece::flipper},    {61, Piece::spinner}, {69, Piece::portal},
    {77, Piece::jumping},  {85, Piece::bubble},     {93, Piece::cannon},  {101, Piece::gate},
    {109, Piece::magnet},  {117, Piece::fan},       {125, Piece::laser},  {133, Piece::circling},
    {141, Piece::door},    {149, Piece::stoppable}, {157, Piece::shots},  {165, Piece::lateportal},
    {173, Piece::draught},
};
// Rests on the order of Piece: pieces that bring their own pins have to come before wall, and
// those that only get in the way from wall on.
constexpr bool isObstacle(Piece piece) { return piece >= Piece::wall; }

// An upright rectangle given by its middle and its full size.
struct Box {
    Vec2 at, size;
    Vec2 low() const { return at - size / 2.0f; }
    Vec2 high() const { return at + size / 2.0f; }
    // True if the gap is smaller than room on both axes. Two boxes 1 wide with their middles 1.3
    // apart are too close at a room of 0.35, since 1.3 is less than 1.35, unless they are far
    // enough apart in height.
    bool touches(const Box& other, float room) const {
        return glm::all(glm::lessThan(glm::abs(at - other.at), (size + other.size) / 2.0f + room));
    }
};

// Draws into the caller's level and keeps the claimed boxes in taken. Each kind of piece claims
// all the space it needs before it adds anything, and gives back a first claim if a second one
// fails. A failed try therefore leaves neither things nor boxes behind, and another can follow.
class Drawing {
public:
    Drawing(Level& level, float hard, Random& chance) : level(level), hard(hard), chance(chance) {}

    bool put(Piece piece) {
        return putAll(1, [&] { return tryPut(piece); });
    }

private:
    bool tryPut(Piece piece) {
        switch (piece) {
            case Piece::shelf:
                // The upper limit is 2 pins at first, 3 from level 6 and 4 from level 10.
                return shelf(chance.wholeNumber(1, 2 + std::min(int(hard * 60), 2)), Kind::board);
            case Piece::riding:
                return shelf(chance.wholeNumber(1, 3), Kind::slider);
            case Piece::tower:
                return tower();
            case Piece::chained:
            case Piece::hooked:
            case Piece::circling:
                return hanging(piece);
            case Piece::jumping:
                return jumping();
            case Piece::hatch:
            case Piece::fan:
            case Piece::cannon:
            case Piece::door:
            case Piece::portal:
            case Piece::lateportal:
                return cabinet(piece);
            case Piece::bubble:
                return well();
            case Piece::flipper:
                return flipper();
            default:
                return obstacle(piece);
        }
    }

    // The range widens with the level. At hard 0 it ends at x 4.56 and y -0.04; the full width is
    // reached at a hard of 0.15 and the full height at 0.18.
    Vec2 anywhere() {
        const float farthest = mix(4.0f, right, std::min(1.0f, hard * 6 + 0.1f));
        const float highest = mix(-0.5f, top, std::min(1.0f, hard * 5 + 0.1f));
        return tenths(Vec2(chance.number(left, farthest), chance.number(bottom, highest)));
    }
    // Takes the box if it lies in the field, stays out of the clock's corner and keeps its
    // distance from the others. A box taken here stays taken, so a caller that fails later has to
    // cut the list back itself.
    bool claim(const Box& box, float room = 0.35f) {
        // The clock is in the way only if the upper right corner of the box lies beyond
        // clockCorner on both axes; a box may be far right if it is low, or high if it is further
        // left.
        if (glm::any(glm::lessThan(box.low(), Vec2(left, bottom))) ||
            glm::any(glm::greaterThan(box.high(), Vec2(right, top))) ||
            glm::all(glm::greaterThan(box.high(), clockCorner)))
            return false;
        for (const Box& other : taken)
            if (box.touches(other, room)) return false;
        taken.push_back(box);
        return true;
    }
    // The index returned is what buttons and pins store as their target or helper, so things must
    // not be removed or put in another order afterwards.
    int add(const Thing& thing) {
        level.things.push_back(thing);
        return int(level.things.size()) - 1;
    }
    void addBoard(Vec2 at, Vec2 size) { add({Kind::board, tenths(at), size}); }
    void standPins(Vec2 board, int count, int helper = -1) {
        for (int i = 0; i < count; i++) {
            // Spreads the pins evenly about the board's middle: three stand at -1.15, 0 and 1.15,
            // two at -0.575 and 0.575.
            const float x = (float(i) - float(count - 1) / 2) * pinWidth;
            level.pins.push_back({.at = board + Vec2(x, stands), .helper = helper});
        }
    }

    // ---- Pins that a ball can reach

    bool shelf(int pins, Kind kind) {
        const Vec2 at = anywhere();
        const float width = float(pins) * pinWidth + 0.7f;
        // A slider swings either sideways or upwards, never both; a plain board gets no way at
        // all.
        const Vec2 way = kind == Kind::board          ? Vec2(0)
                         : randomChance(0.5f, chance) ? Vec2(tenths(chance.number(1.5f, 3)), 0)
                                                      : Vec2(0, tenths(chance.number(1.5f, 3)));
        const Vec2 size = Vec2(width, thick + pinHeight) + way;
        // The box covers the whole swing with the pins on top: it grows by the way and its middle
        // moves by half of it.
        if (!claim({at + Vec2(0, pinHeight / 2) + way / 2.0f, size})) return false;
        add({kind, at, {width, thick}, 0, way == Vec2(0) ? way : at + way});
        // The pins of a slider are placed over its other end; on a plain board the way is zero and
        // both ends are the same.
        standPins(at + way, pins);
        return true;
    }

    bool tower() {
        constexpr float crate = 1.2f;
        const Vec2 at = anywhere();
        const int crates = chance.wholeNumber(1, hard > 0.15f ? 3 : 2);
        const float height = float(crates) * crate;
        if (!claim({at + Vec2(0, (pinHeight + height) / 2), {2.2f, thick + pinHeight + height}}))
            return false;
        addBoard(at, {2.2f, thick});
        for (int i = 0; i < crates; i++)
            add({Kind::crate, at + Vec2(0, (thick + crate) / 2 + crate * float(i))});
        level.pins.push_back({.at = at + Vec2(0, stands + height)});
        return true;
    }

    bool hanging(Piece piece) {
        const Vec2 at = anywhere();
        const Vec2 round = piece == Piece::circling
                               ? tenths(Vec2(chance.number(1, 1.8f), chance.number(0.5f, 1.2f)))
                               : Vec2(0);
        // The circle lies to the left of the pin's place, with its middle at -round.x. The box is
        // moved there and widened by the radius on each side; without a circle round is zero and
        // just the pin and what holds it are covered.
        if (!claim({at + Vec2(-round.x, 0.5f), Vec2(1.4f, pinHeight + 1.3f) + round * 2.0f})) return false;
        level.pins.push_back(
            {.at = at, .hold = piece == Piece::chained ? Hold::chain : Hold::hook, .to = round});
        return true;
    }

    bool jumping() {
        const Vec2 from = anywhere(), to = anywhere();
        const Vec2 size{1.9f, thick + pinHeight};
        // If the second place doesn't fit, the claim on the first is undone as well.
        const size_t before = taken.size();
        for (Vec2 at : {from, to})
            if (!claim({at + Vec2(0, pinHeight / 2), size})) {
                taken.resize(before);
                return false;
            }
        // Both places get a board, but one pin goes back and forth between them.
        for (Vec2 at : {from, to}) addBoard(at, {1.9f, thick});
        level.pins.push_back(
            {.at = from + Vec2(0, stands), .hold = Hold::jumping, .to = to + Vec2(0, stands)});
        return true;
    }

    // ---- Pins that no ball can reach by itself

    // A place that the ball can hit, for a button or a portal.
    std::optional<Vec2> openPlace(Vec2 size) {
        // A place found here is already claimed, so a caller that gives up afterwards has to
        // release it. After 30 misses there is no place.
        for (int tries = 0; tries < 30; tries++) {
            const Vec2 at = anywhere();
            if (claim({at, size}, 0.5f)) return at;
        }
        return {};
    }

    // Builds a room for one to three pins and, outside it, what opens a way to them: a button for
    // a hatch, a door, a fan or a cannon, a portal, or a button that makes a portal appear. The
    // pins get that outer thing as their helper.
    bool cabinet(Piece piece) {
        constexpr float inside = 2.1f;
        const bool closed = piece == Piece::hatch || piece == Piece::portal || piece == Piece::lateportal;
        const int pins = chance.wholeNumber(1, 3);
        // Extra floor for a fan or a cannon at the left. With two pins and a fan the room is 2.3 +
        // 0.3 + 1.3 = 3.9 wide.
        const float machine = piece == Piece::fan ? 1.3f : piece == Piece::cannon ? 2.3f : 0;
        const float width = float(pins) * pinWidth + 0.3f + machine;
        // A portal needs more height, as the ball comes out just below the roof, above the pins.
        const float height = inside + (piece == Piece::portal || piece == Piece::lateportal ? 1.2f : 0);
        const Vec2 at = anywhere();  // the floor's middle
        const Box box{at + Vec2(0, (height + thick) / 2), {width + 2 * thick, height + 2 * thick}};
        const size_t before = taken.size();
        // A place too far left is turned down before anything is claimed, so nothing has to be
        // undone.
        if (at.x < 0 || !claim(box)) return false;
        constexpr Vec2 button{1.6f}, portal{1.2f, 2.3f};
        const std::optional<Vec2> place = openPlace(piece == Piece::portal ? portal : button);
        // The late portal needs two places, one for its button and one for itself. The others
        // reuse the first, so the check below covers both cases.
        const std::optional<Vec2> second = piece == Piece::lateportal ? openPlace(portal) : place;
        if (!place || !second) {
            taken.resize(before);
            return false;
        }
        // Measured between the middles of floor and roof; taking off half a board at each end
        // leaves exactly the inner height.
        const float roof = height + thick;
        addBoard(at + Vec2(0, roof), {width + 2 * thick, thick});
        const Vec2 wall{thick, height + 2 * thick};
        const Vec2 leftWall = at + Vec2(-(width + thick) / 2, roof / 2),
                   rightWall = at + Vec2((width + thick) / 2, roof / 2);
        // The door has a gate in place of its left wall. A fan or cannon room has no right wall,
        // and the hatch takes the place of the floor.
        if (piece != Piece::door) addBoard(leftWall, wall);
        if (closed || piece == Piece::door) addBoard(rightWall, wall);
        if (piece != Piece::hatch) addBoard(at, {width, thick});

        Thing switcher{Kind::button, *place};
        int helper = -1;
        const float machineX = -width / 2 + machine / 2;
        if (piece == Piece::hatch) {
            switcher.target = add({Kind::hatch, at, {width, thick}});
            switcher.does = Switch::objDisappear;
        } else if (piece == Piece::fan) {
            switcher.target =
                add({Kind::fan, tenths(at + Vec2(machineX, thick / 2 + 0.95f)), {1.7f, width + 1}, -90});
            switcher.does = Switch::fanStart;
        } else if (piece == Piece::cannon) {
            switcher.target = add({Kind::cannon, tenths(at + Vec2(machineX, thick / 2 + 0.95f)), {1, 0}});
            switcher.does = Switch::cannonStart;
        } else if (piece == Piece::door) {
            switcher.target = add({Kind::gate, tenths(leftWall), {thick, height}});
            switcher.does = Switch::animStart;
        } else {
            // For a plain portal second is the same place as place: the ball flies straight into
            // it, the portal itself becomes the helper and the switcher is never added. A late
            // portal gets a button at the first place that makes it appear.
            const int way = add({Kind::portal, *second, Vec2(0), 90, tenths(at + Vec2(0, height - 0.2f))});
            if (piece == Piece::portal) helper = way;
            switcher.target = way;
            switcher.does = Switch::objAppear;
        }
        // The button goes in after the thing it switches, as it needs that index; its own index
        // then becomes the pins' helper.
        if (piece != Piece::portal) helper = add(switcher);
        // Moved right by half the machine's width, which centres the pins on the floor that is
        // left.
        standPins(at + Vec2(machine / 2, 0), pins, helper);
        return true;
    }

    // A bubble carries the ball over a deep well; tapped, it lets it fall in.
    bool well() {
        const float width = 2.6f, deep = 2.6f;
        const Vec2 at = anywhere();
        if (at.x < 0.5f || at.y > -1.5f) return false;
        // The box reaches from the underside of the floor to the top of the roof, 6.1 in all.
        if (!claim({at + Vec2(0, (deep + 3) / 2), {width + 2 * thick, deep + 3 + thick}})) return false;
        addBoard(at, {width, thick});
        // The left wall ends 2.85 above the floor's middle, and the short piece added below hangs
        // from the roof down to 4.8. The gap between them, 1.95 high, is the way in.
        for (float side : {-1.0f, 1.0f}) {
            const float height = side < 0 ? deep : deep + 3;  // open to the sling only
            addBoard(at + Vec2(side * (width + thick) / 2, height / 2), {thick, height + thick});
        }
        addBoard(at + Vec2(0, deep + 3), {width, thick});
        const int bubble = add({Kind::bubble, at + Vec2(0, deep + 1.5f)});
        // The ball gets in below it, and the wider bubble not out again.
        addBoard(at + Vec2(-(width + thick) / 2, deep + 2.725f), {thick, 1.05f});
        standPins(at, 1, bubble);
        return true;
    }

    // The pin stands on it, behind a wall.
    bool flipper() {
        const Vec2 at = anywhere();
        if (at.x < 0 || !claim({at + Vec2(-0.3f, 0.9f), {3.6f, pinHeight + 1.4f}})) return false;
        const int lever = add({Kind::flipper, at});
        // This wall stands between the sling and the pin on the lever's other side, so a straight
        // shot is stopped and the pin has to be thrown up.
        addBoard(at + Vec2(-1.75f, 1), {thick, 2.6f});
        level.pins.push_back({.at = at + Vec2(0.5f, 0.22f + 0.86f), .helper = lever});
        return true;
    }

    // ---- What is in the way to a pin

    bool obstacle(Piece piece) {
        // An obstacle is placed by a pin, so a piece that brings one has to come first; drawLevel
        // sees to that order.
        if (level.pins.empty()) return false;
        const Vec2 goal = pick(level.pins, chance).at;
        const float part = chance.number(0.3f, 0.8f);
        // A point between 0.3 and 0.8 of the straight line from the sling to the pin, moved by
        // -0.4 to 1.2 in height, mostly upwards as a flight curves above that line.
        const Vec2 at = tenths(mix(slingPlace, goal, part) + Vec2(0, 0.4f + chance.number(-0.8f, 0.8f)));
        // For kinds that need no size in the level: the one given here only keeps space free.
        auto single = [&](Kind kind, Vec2 size) {
            if (!claim({at, size})) return false;
            add({kind, at});
            return true;
        };
        switch (piece) {
            case Piece::wall: {
                const Vec2 size{thick, tenths(chance.number(1.5f, 3.5f))};
                if (!claim({at, size}, 0.8f)) return false;
                addBoard(at, size);
                return true;
            }
            case Piece::bomb: {  // beside the way
                // Aside by 1.2 to 2 units, above or below, because a bomb ends the level and must
                // not block the way itself.
                const Vec2 aside = at + Vec2(0, pick({-1.0f, 1.0f}, chance) * tenths(chance.number(1.2f, 2)));
                if (!claim({aside, Vec2(1.4f)})) return false;
                add({Kind::bomb, aside});
                return true;
            }
            case Piece::bumper:
                return single(Kind::bumper, Vec2(1.8f));
            case Piece::magnet:
                if (!claim({at + Vec2(0, 1.8f), Vec2(2.2f)}, 1)) return false;
                add({Kind::magnet, at + Vec2(0, 1.8f)});
                return true;
            case Piece::spinner:
            case Piece::stoppable: {
                const float length = tenths(chance.number(2, 3));
                const size_t before = taken.size();
                // The bar sweeps a circle as wide as it is long, so a square of that length is
                // kept free, not just the bar's own shape.
                if (!claim({at, Vec2(length)})) return false;
                // A plain spinner needs no second place; setting it to at lets it pass the check
                // below.
                std::optional<Vec2> place = at;
                if (piece == Piece::stoppable) place = openPlace(Vec2(1.6f));
                if (!place) {
                    taken.resize(before);
                    return false;
                }
                const int spinner = add({Kind::spinner, at, {length, thick}});
                if (piece == Piece::stoppable)
                    add({.kind = Kind::button, .at = *place, .target = spinner, .does = Switch::animStop});
                return true;
            }
            case Piece::gate:
                // The gate is 2.4 high, but the box goes on for another 3 units above it, which
                // leaves it room to open.
                if (!claim({at + Vec2(0, 1.5f), {0.8f, 5.4f}})) return false;
                add({Kind::gate, at, {thick, 2.4f}});
                return true;
            case Piece::shots:
                // The height is fixed near the top of the field; from the way to the pin it takes
                // just the x.
                if (!claim({{at.x, 3.2f}, {2.2f, 1.6f}})) return false;
                add({Kind::cannon, {at.x, 3.2f}, {0, 0}, -90});
                return true;
            case Piece::laser: {
                const float height = tenths(chance.number(2.5f, 4));
                if (!claim({at, {1.2f, height + 0.8f}}, 1)) return false;
                // A laser is placed by the lower end of its beam, half the height below the middle
                // of the claimed box.
                add({Kind::laser, tenths(at - Vec2(0, height / 2)), {0.5f, height}});
                return true;
            }
            default: {  // a draught from below
                const size_t before = taken.size();
                const Vec2 foot{at.x, bottom + 0.6f};
                // The column of wind is 7.2 high and would seldom fit with the usual distance to
                // others, so here boxes may be right next to it.
                if (!claim({foot + Vec2(0, 3), {2, 7.2f}}, 0)) return false;
                const std::optional<Vec2> place = openPlace(Vec2(1.6f));
                if (!place) {
                    taken.resize(before);
                    return false;
                }
                const int fan = add({Kind::fan, foot, {1.7f, 6}});
                // This fan blows from the start and its button stops it, the other way round from
                // the one in the cabinet.
                add({.kind = Kind::button, .at = *place, .target = fan, .does = Switch::fanStop});
                return true;
            }
        }
    }

    Level& level;
    float hard;
    Random& chance;
    std::vector<Box> taken;
};
}  // namespace

const Ingredient& ingredientFor(int number, const Ingredient* last, Random& chance) {
    return recipeFor(number, ingredients, last, chance);
}

// Gives no level if one of the pieces finds no place; the caller then has to draw again. main is
// the piece the level is about, and the others are chosen to go with it.
std::optional<Level> drawLevel(int number, const Ingredient& main, Random& chance) {
    // Pulled straight back, the ball hits it, whether far or not.
    constexpr Vec2 first{-2, -2};
    if (number == 1)
        return Level{.pins = {{first}}, .things = {{.at = first - Vec2(0, stands), .size = {2.4f, thick}}}};

    // Runs from 0 at level 1 to 1 at level 250 and sets the range of places, the size of towers
    // and the number of balls.
    const float hard = float(number - 1) / float(levelCount - 1);
    const bool isNew = main.from == number;
    std::vector<Piece> pieces{main.piece};
    // An obstacle can't be placed without a pin, so a shelf goes in front of it.
    if (isObstacle(main.piece)) pieces.insert(pieces.begin(), Piece::shelf);
    if (!isNew) {
        // One more at first, and up to three in the end.
        const int more = chance.wholeNumber((number > 6) + (hard > 0.5f), 2 + int(hard * 3.4f));
        const Ingredient* last = &main;
        for (int i = 0; i < more; i++) {
            // Each choice is given the one before it, beginning with main.
            last = &ingredientFor(number, last, chance);
            pieces.push_back(last->piece);
        }
        // Pieces with pins first, then obstacles, otherwise in the order drawn. This lets an
        // obstacle pick among all the pins of the level.
        std::ranges::stable_sort(pieces, {}, isObstacle);
    }
    Level level;
    Drawing drawing(level, hard, chance);
    for (Piece piece : pieces)
        if (!drawing.put(piece)) return {};
    const int barred = int(std::ranges::count_if(pieces, isObstacle));
    for (Pin& pin : level.pins) pin.at = {rounded(pin.at.x, 2), rounded(pin.at.y, 2)};  // as they are written
    // About one ball for two pins, one more for each obstacle, and two to spare in the first half
    // or one in the second. Five pins behind one obstacle in an early level give 3 + 1 + 2 = 6;
    // four pins without any in a late one give 2 + 0 + 1 = 3.
    level.balls = std::clamp(int(level.pins.size() + 1) / 2 + barred + (hard < 0.5f ? 2 : 1), 3, 6);
    return level;
}

}  // namespace physics_drawing::touch_ball
