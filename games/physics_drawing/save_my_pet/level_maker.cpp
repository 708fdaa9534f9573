/*
 * Draws a random level from a recipe. A Drawing lays pups, land and the saving line around one
 * middle, then hangs the hives beside them, and mirrors about half of the levels. The order
 * matters: the hives look for room beside the finished line and land, and mirroring has to take in
 * everything. A draw that reaches out of sight or has no room for a hive gives nothing, and the
 * caller has to draw again.
 */
#include "games/physics_drawing/save_my_pet/level_maker.h"

#include "games/kit/level_recipes.h"
#include "games/physics_drawing/guarding_way.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr float pupRoom = 1.5f;                         // from one pup to the next
constexpr float onGround = 0.27f;                       // half a line, and a little
constexpr float handRoom = 1;                           // between pups and a line that a clumsy hand draws
constexpr float ledge = 1;                              // what a line lies on beside a gap
constexpr float widest = 7.9f;                          // of what is in sight, from the middle
constexpr float hiveRoom = 1.4f;                        // on both sides of a hive
constexpr float besideClock = 4.1f, belowClock = 0.9f;  // where the course clock hangs
constexpr float calm = 5, siege = 9;  // seconds that a level takes, without bees and with them

// What a recipe leaves out keeps its default: one pup, one hive, water. Steps, floors, towers,
// twins and brink put their own two pups whatever `pups` says, and pillar and island have room for
// just one, so these leave it out.
const Recipe recipes[] = {
    {.from = 1, .until = 4, .place = Place::meadow},
    {.from = 3, .until = 18, .place = Place::falling, .hives = 0},
    {.from = 5, .until = 16, .place = Place::mound},
    {.from = 7, .until = 20, .place = Place::meadow, .pups = 2},
    {.from = 9, .until = 22, .place = Place::hollow},
    {.from = 11, .until = 26, .place = Place::falling, .hives = 0, .pit = Kind::thorns},
    {.from = 13, .until = 30, .place = Place::corner},
    {.from = 15, .until = 32, .place = Place::meadow, .hives = 2},
    {.from = 18, .until = 40, .place = Place::pane},
    {.from = 20, .until = 44, .place = Place::gorge, .hives = 0},
    {.from = 22, .until = 46, .place = Place::slide, .hives = 0},
    {.from = 24, .until = 50, .place = Place::raft, .hives = 0, .pit = Kind::embers},
    {.from = 27, .until = 48, .place = Place::mound, .pups = 2, .hives = 2},
    {.from = 30, .until = 62, .place = Place::falling},
    {.from = 33, .until = 60, .place = Place::pillar},
    {.from = 36, .until = 58, .place = Place::steps},
    {.from = 39, .until = 64, .place = Place::roof, .hives = 2},
    {.from = 42, .until = 66, .place = Place::ice, .hives = 0, .pit = Kind::thorns},
    {.from = 45, .until = 72, .place = Place::plate, .hives = 0, .pit = Kind::thorns},
    {.from = 47, .until = 66, .place = Place::hollow, .pups = 2, .hives = 2},
    {.from = 49, .until = 70, .place = Place::cave},
    {.from = 52, .until = 78, .place = Place::twins, .hives = 0},
    {.from = 55, .until = 76, .place = Place::raft, .pups = 2, .hives = 0, .pit = Kind::thorns},
    {.from = 57, .until = 84, .place = Place::towers},
    {.from = 59, .until = 84, .place = Place::falling, .pups = 2, .pit = Kind::embers},
    {.from = 62, .place = Place::brink},
    {.from = 65, .until = 80, .place = Place::island, .pit = Kind::embers},
    {.from = 68, .until = 86, .place = Place::gorge},
    {.from = 71, .until = 82, .place = Place::raft, .pit = Kind::embers},
    {.from = 74, .place = Place::floors, .hives = 2},
    {.from = 77, .until = 84, .place = Place::plate, .pit = Kind::embers},
    {.from = 80, .place = Place::slide, .pups = 2, .hives = 0, .pit = Kind::embers},
    {.from = 82, .place = Place::brink, .hives = 2, .pit = Kind::embers},
    {.from = 84, .place = Place::towers, .hives = 2, .pit = Kind::thorns},
    {.from = 86, .place = Place::ice, .pit = Kind::thorns},
    {.from = 88, .place = Place::gorge, .pups = 2, .hives = 2, .pit = Kind::thorns},
    {.from = 90, .place = Place::falling, .pups = 3, .hives = 2},
};

// A thing's turn changes its sign with its place, so a slope down to the right becomes one down to
// the left. The pits are reversed to stay in order from left to right: -2 and 3 become 2 and -3,
// then -3 and 2.
void mirror(Level& level) {
    for (Pup& one : level.pups) one.at.x *= -1;
    for (Hive& one : level.hives) one.at.x *= -1;
    for (Pit& one : level.pits) one.at *= -1;
    for (Thing& one : level.things) one.at.x *= -1, one.turn *= -1;
    for (Vec2& point : level.solution) point.x *= -1;
    std::ranges::reverse(level.pits);
}

// Draws once into the level it is given, and holds references, so level, recipe and chance must
// outlive it. The pieces read `at`, `crowd` and `bees`, which draw sets before it calls lay. A
// piece has to fill the pups and the solution, as inSight and putHives go by them.
class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    // False means that the draw failed and the level is only partly filled, so it must be thrown
    // away.
    bool draw() {
        // Two hives need room on both sides, so the middle then stays within 0.6 of the screen's;
        // otherwise it may lie up to 3 away.
        const float aside = recipe.hives == 2 ? 0.6f : 3;
        at = tenths(any(-aside, aside));
        crowd = pupRoom * float(recipe.pups);
        bees = recipe.hives > 0;
        level.seconds = bees ? siege : calm;
        lay();
        if (!inSight() || !putHives()) return false;
        // After the hives, so that they change sides with the rest. Pieces that are laid one way
        // round, such as corner, cave and slide, come out both ways like this.
        if (randomChance(0.5f, chance)) mirror(level);
        // Pups and blocks are rounded as they are put; the line waits until here, so putHives
        // measures it unrounded.
        for (Vec2& point : level.solution) point = hundredths(point);
        return true;
    }

private:
    float any(float from, float to) { return randomFloat(from, to, chance); }

    // Two methods serve two places each: hollow and falling look at the recipe again to add the
    // glass of pane and ice.
    void lay() {
        switch (recipe.place) {
            case Place::meadow:
                return meadow();
            case Place::mound:
                return mound();
            case Place::steps:
                return steps();
            case Place::floors:
                return floors();
            case Place::hollow:
            case Place::pane:
                return hollow();
            case Place::corner:
                return corner();
            case Place::roof:
                return roof();
            case Place::cave:
                return cave();
            case Place::pillar:
                return pillar();
            case Place::island:
                return island();
            case Place::towers:
                return towers();
            case Place::falling:
            case Place::ice:
                return falling();
            case Place::twins:
                return twins();
            case Place::gorge:
                return gorge();
            case Place::raft:
                return raft();
            case Place::plate:
                return plate();
            case Place::brink:
                return brink();
            case Place::slide:
                return slide();
        }
    }

    // Pups must stay within 6.9 of the middle and the line within 7.6. Blocks aren't checked and
    // may run past the edge.
    bool inSight() const {
        return std::ranges::all_of(level.pups,
                                   [](const Pup& one) { return std::abs(one.at.x) < widest - 1; }) &&
               std::ranges::all_of(level.solution,
                                   [](Vec2 point) { return std::abs(point.x) < widest - 0.3f; });
    }

    // ---- Pieces

    void putPup(float place, float ground, bool hangs = false) {
        // A pup's place is its middle, so one on the ground at -3 gets the height -3 + 0.87 =
        // -2.13.
        level.pups.push_back({hundredths({place, ground + pupHeight / 2}), hangs});
    }
    void putPups(float ground, bool hang = false) {
        // The row is centred on `at`: two pups stand at 0.75 to its left and right, three at -1.5,
        // 0 and 1.5.
        for (int i = 0; i < recipe.pups; i++)
            putPup(at + (float(i) - float(recipe.pups - 1) / 2) * pupRoom, ground, hang);
    }
    // Takes edges and stores a middle and a size. Left must be less than right and bottom less
    // than top, or the size turns negative.
    void putBlock(Kind kind, float left, float right, float top, float bottom) {
        level.things.push_back({kind, hundredths({(left + right) / 2, (top + bottom) / 2}),
                                hundredths({right - left, top - bottom})});
    }
    // The block reaches 0.3 below the ground's height, so no gap shows at its foot.
    void putEarth(float left, float right, float top) {
        putBlock(Kind::earth, left, right, top, groundHeight - 0.3f);
    }
    // Takes half the width, while a Pit stores the whole. What is in it comes from the recipe.
    void putPit(float place, float half) {
        level.pits.push_back({recipe.pit, tenths(place), tenths(half * 2)});
    }

    // A ring around the pups, which keeps off so much, falls into the later ones.
    float pitHalf() { return tenths(crowd / 2 + any(0.4f, 0.8f) + std::min(hard * 2, 1.0f)); }

    // ---- On the ground

    void meadow() {
        // For one pup this is 0.75 + 1 = 1.75 to each side.
        const float half = crowd / 2 + handRoom;
        putPups(groundHeight);
        level.solution = arch(at - half, at + half, groundHeight + onGround, pupHeight + handRoom);
    }
    void mound() {
        // The block is 0.7 wider on each side than `half` and the arch 0.2, so the line's feet
        // stand 0.5 inside the block's edges.
        const float top = groundHeight + tenths(any(0.8f, 2)), half = crowd / 2 + handRoom;
        putEarth(at - half - 0.7f, at + half + 0.7f, top);
        putPups(top);
        level.solution = arch(at - half - 0.2f, at + half + 0.2f, top + onGround, pupHeight + handRoom);
    }
    void steps() {
        const float step = tenths(any(0.9f, 1.5f));
        // The block ends at 2.4 and the line at 3.2, so both of its feet are on the ground. Its
        // height includes the step, to clear the upper pup as well.
        putEarth(at, at + 2.4f, groundHeight + step);
        putPup(at + 1, groundHeight + step);
        putPup(at - 0.9f, groundHeight);
        level.solution = arch(at - 2.6f, at + 3.2f, groundHeight + onGround, step + pupHeight + handRoom);
    }
    // One above the other.
    void floors() {
        // The slab is 0.6 thick, which leaves 1.1 - 0.6 = 0.5 above the lower pup's head.
        const float top = groundHeight + pupHeight + 1.1f;
        putBlock(Kind::earth, at - 1.1f, at + 1.1f, top, top - 0.6f);
        putPup(at, groundHeight);
        putPup(at, top);
        level.solution =
            arch(at - 2, at + 2, groundHeight + onGround, top - groundHeight + pupHeight + handRoom * 0.7f);
    }

    // ---- Beside and under something

    void hollow() {
        const float half = crowd / 2 + tenths(any(0.3f, 0.7f)), wide = tenths(any(1.4f, 2.2f));
        // The blocks stand at least 0.7 higher than a pup, so a straight line across them stays
        // off the heads.
        const float top = groundHeight + pupHeight + tenths(any(0.7f, 1.2f));
        hiveLow = 0.6f;  // or the blocks keep the bees off
        putEarth(at - half - wide, at - half, top);
        putEarth(at + half, at + half + wide, top);
        putPups(groundHeight);
        // The glass keeps 0.02 away from the blocks and lies 0.1 below their tops, clear of the
        // line. Its underside is at least 0.2 above the pups.
        if (recipe.place == Place::pane)
            putBlock(Kind::glass, at - half + 0.02f, at + half - 0.02f, top - 0.1f, top - 0.5f);
        // The blocks are at least 1.4 wide, so the ends that lie 1 deep on them don't hang over
        // the far side.
        level.solution = {{at - half - ledge, top + onGround}, {at + half + ledge, top + onGround}};
    }
    void corner() {
        const float wall = at - crowd / 2 - 0.2f, right = at + crowd / 2 + handRoom;
        const float top = groundHeight + pupHeight + tenths(any(0.8f, 1.4f));
        hiveLow = 0.2f;
        putEarth(wall - tenths(any(1.4f, 2.4f)), wall, top);
        putPups(groundHeight);
        // The block closes the left side, so the line rests on its top, goes over the pups and
        // comes down to the ground at the right only.
        level.solution = {{wall - ledge, top + onGround},
                          {right - 0.5f, top + onGround},
                          {right, top - 0.3f},
                          {right + 0.2f, groundHeight + onGround}};
    }
    void roof() {
        // The underside is 2.1 - 0.8 = 1.3 above the heads.
        const float half = crowd / 2 + 1.4f, top = groundHeight + pupHeight + 2.1f;
        putBlock(Kind::earth, at - half, at + half, top, top - 0.8f);
        putPups(groundHeight);
        // The line must fit below the roof: its top is 0.27 + 0.5 = 0.77 above the heads, which
        // leaves about half a unit.
        level.solution = arch(at - half + 0.7f, at + half - 0.7f, groundHeight + onGround, pupHeight + 0.5f);
    }
    void cave() {
        const float wall = at - crowd / 2 - 0.2f, mouth = at + crowd / 2 + 0.3f;
        const float top = groundHeight + pupHeight + tenths(any(1.2f, 1.7f));
        putEarth(wall - tenths(any(1, 2)), wall, top);
        // The roof overlaps the wall by 0.1, so there is no seam for a bee. Its underside is 0.5
        // to 1 above the heads.
        putBlock(Kind::earth, wall - 0.1f, mouth, top, top - 0.7f);
        putPups(groundHeight);
        // Only the mouth is open, so the line lies on the roof, bends over its edge and hangs down
        // to the ground.
        level.solution = {{mouth - 2.3f, top + onGround},
                          {mouth + 0.3f, top + onGround},
                          {mouth + 0.7f, top - 0.3f},
                          {mouth + 0.8f, groundHeight + onGround}};
    }

    // ---- On narrow places

    void pillar() {
        const float top = groundHeight + tenths(any(1.4f, 2.4f));
        putEarth(at - 0.8f, at + 0.8f, top);
        putPups(top);
        // The top of the pillar is too narrow for the line's feet. They begin 0.7 beside it and 1
        // below its top, which is still 0.4 to 1.4 above the ground.
        level.solution = arch(at - 1.5f, at + 1.5f, top - 1, pupHeight + 2.1f);
    }
    void island() {
        const float top = groundHeight + tenths(any(0, 0.8f));
        putPit(at, tenths(any(2.6f, 3.2f)));
        // Not putEarth, which would end 0.3 below the ground's height: this block has to go down
        // through the pit.
        putBlock(Kind::earth, at - 0.8f, at + 0.8f, top, groundHeight - 3);
        putPups(top);
        level.solution =
            arch(at - 1.6f, at + 1.6f, groundHeight - 0.3f, top - groundHeight + pupHeight + 1.4f);
    }
    void towers() {
        const float gap = tenths(any(1, 1.5f)), top = groundHeight + tenths(any(1, 1.8f));
        putPit(at, gap);
        for (float side : {-1.0f, 1.0f}) {
            // The towers are 1.6 wide and begin right at the pit's edges, for 0.8 is half of that.
            const float place = at + side * (gap + 0.8f);
            putEarth(place - 0.8f, place + 0.8f, top);
            putPup(place, top);
        }
        // The gap, a tower's width and 0.8 more, so that the feet stand on the ground outside both
        // towers.
        const float half = gap + 1.6f + 0.8f;
        level.solution =
            arch(at - half, at + half, groundHeight + onGround, top - groundHeight + pupHeight + 0.9f);
    }

    // ---- From balloons

    void falling() {
        const bool pane = recipe.place == Place::ice;
        // The line lies 1 deep on the ground at each side of the pit.
        const float half = pitHalf(), left = at - half - ledge, right = at + half + ledge;
        // With bees the pups hang low, because the line then has to go round them in the air.
        // Without, they may hang up to 3 above the ground.
        const float above = bees ? (pane ? 1.3f : 0.9f) : any(1.8f, 3);
        putPit(at, half);
        putPups(groundHeight + above, true);
        // The glass lies over the pit and 0.5 beyond it on each side. The line starts 0.4 higher
        // to pass over it.
        if (pane)
            putBlock(Kind::glass, at - half - 0.5f, at + half + 0.5f, groundHeight + 0.4f, groundHeight);
        const float from = groundHeight + onGround + (pane ? 0.4f : 0.05f);
        level.solution =
            bees ? loop(left, left, right, from, above + pupHeight + 0.8f) : Way{{left, from}, {right, from}};
    }
    void twins() {
        // `apart` is 0.5 to 0.8 more than `half`, so a strip of 1 to 1.6 stays between the pits.
        const float half = tenths(any(0.9f, 1.2f)), apart = half + tenths(any(0.5f, 0.8f));
        for (float side : {-1.0f, 1.0f}) {
            putPit(at + side * apart, half);
            putPup(at + side * apart, groundHeight + tenths(any(1.6f, 2.8f)), true);
        }
        // One line covers both: with a half of 1 and pits 1.6 from the middle it reaches 1.6 + 1 +
        // 1 = 3.6 to each side.
        const float reach = apart + half + ledge;
        level.solution = {{at - reach, groundHeight + onGround}, {at + reach, groundHeight + onGround}};
    }
    void gorge() {
        const float half = pitHalf(), wide = tenths(any(1.6f, 2.2f));
        // With bees both the blocks and the balloons stay lower, as a loop has to fit over the
        // pups.
        const float top = groundHeight + tenths(any(0.8f, bees ? 1.2f : 2)), above = bees ? 0.8f : 1.4f;
        putPit(at, half);
        putEarth(at - half - wide, at - half, top);
        putEarth(at + half, at + half + wide, top);
        putPups(top + above, true);
        const float left = at - half - ledge, right = at + half + ledge, from = top + onGround;
        level.solution =
            bees ? loop(left, left, right, from, above + pupHeight + 0.8f) : Way{{left, from}, {right, from}};
    }
    // A line can't span it, but lies on embers and thorns.
    void raft() {
        // The pit reaches at least 1.4 further than the line on each side, so the line touches no
        // edge and starts at the height of the ground.
        const float side = crowd / 2 + 0.8f, above = bees ? 0.8f : 1.8f;
        putPit(at, crowd / 2 + any(2.2f, 3));
        putPups(groundHeight + above, true);
        level.solution = bees ? loop(at - side, at - side, at + side, groundHeight, above + pupHeight + 0.8f)
                              : bowl(at, side, groundHeight, 0.7f);
    }
    // On glass that hangs in the air.
    void plate() {
        // The glass is just as wide as the crowd. The line starts 0.9 beyond it on each side and
        // 0.5 below its underside, so it is under the pups when the glass breaks.
        const float side = crowd / 2 + 0.9f, top = groundHeight + tenths(any(1, 1.8f));
        putPit(at, crowd / 2 + any(2.2f, 3));
        putBlock(Kind::glass, at - crowd / 2, at + crowd / 2, top, top - 0.4f);
        putPups(top);
        level.solution = bees ? loop(at - side, at - side, at + side, top - 0.9f, pupHeight + 1.7f)
                              : bowl(at, side, top - 0.9f, 0.7f);
    }
    // One stands beside the pit into which the other falls.
    void brink() {
        // The standing pup is 1.7 from the edge. The loop starts between the two, 0.6 from the
        // edge, and reaches from 1.6 behind the one to 1 beyond the pit.
        const float half = tenths(any(1.1f, 1.5f)), stands = at - half - 1.7f;
        putPit(at, half);
        putPup(at, groundHeight + 0.9f, true);
        putPup(stands, groundHeight);
        level.solution = loop(at - half - 0.6f, stands - 1.6f, at + half + ledge,
                              groundHeight + onGround + 0.05f, pupHeight + 1.7f);
    }

    void slide() {
        constexpr float slope = 31;
        const float half = pitHalf(), length = 3.8f + crowd;
        // Unit vectors along the slope and straight out of it: about (0.86, -0.52) and (0.52,
        // 0.86).
        const Vec2 down{std::cos(radians(slope)), -std::sin(radians(slope))}, up{-down.y, down.x};
        // Makes room at the left for the slope. Before anything is put, since the pit and the line
        // go by `at`.
        at += 2;
        putPit(at, half);
        const Vec2 foot{at - half - 0.6f, groundHeight};
        // The block is 2 thick, so a middle 1 below the surface makes its upper face end at the
        // foot, 0.6 before the pit.
        level.things.push_back(
            {Kind::earth, hundredths(foot - down * (length / 2) - up * 1.0f), {length, 2}, -slope});
        // The first pup starts 2.4 up the slope and the others 1.5 further each, a little off the
        // surface.
        for (int i = 0; i < recipe.pups; i++)
            level.pups.push_back(
                {hundredths(foot - down * (2.4f + pupRoom * float(i)) + up * 0.6f + Vec2(0, 0.3f))});
        // With an end that stops them.
        level.solution = {{at - half - ledge * 0.9f, groundHeight + onGround},
                          {at + half + ledge * 0.9f, groundHeight + onGround},
                          {at + half + ledge * 1.1f, groundHeight + 1.8f}};
    }

    // Beside all that, on both sides if there are two.
    bool putHives() {
        // They start the wrong way round, so the first point of the line sets both.
        float left = widest, right = -widest;
        for (Vec2 point : level.solution) left = std::min(left, point.x), right = std::max(right, point.x);
        for (const Thing& one : level.things) {
            left = std::min(left, one.at.x - one.size.x / 2);
            right = std::max(right, one.at.x + one.size.x / 2);
        }
        for (int i = 0; i < recipe.hives; i++) {
            // Of two hives the second goes to the right. A single one goes to the side with more
            // room, the right if the middle lies left of 0.
            const bool atRight = i == 1 || (recipe.hives == 1 && at < 0);
            // At most 3.5 from the land or line, but 1.4 away from it and from the edge. With a
            // left end at -3 that gives -6.5 to -4.4; at -5.5 it would be -6.5 to -6.9, which is
            // no room, and the draw fails.
            const float from = atRight ? right + hiveRoom : std::max(left - 3.5f, hiveRoom - widest);
            const float to = atRight ? std::min(right + 3.5f, widest - hiveRoom) : left - hiveRoom;
            if (from > to) return false;
            const Vec2 place{tenths(any(from, to)), tenths(any(hiveLow, hiveLow + 1.6f))};
            // The upper corners are kept free for the clock. On both sides, as mirroring may still
            // follow.
            if (std::abs(place.x) > besideClock && place.y > belowClock) return false;
            // From 2 bees every 2.4 seconds at the first level to 5 every 1.5 at the last;
            // halfway, 3.5 bees round to 4.
            level.hives.push_back(
                {place, int(std::lround(mix(2.0f, 5.0f, hard))), tenths(mix(2.4f, 1.5f, hard))});
        }
        return true;
    }

    Level& level;
    const Recipe& recipe;
    // From 0 at the first level to 1 at the last.
    float hard;
    Random& chance;
    float at = 0;     // the middle of it all
    float crowd = 0;  // its width
    bool bees = false;
    float hiveLow = -0.8f;  // none hangs lower
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance) {
    Level level;
    // Number 1 gives a hardness of 0 and number 90 gives 1. A failed draw returns nothing, so a
    // partly filled level never gets out.
    if (!Drawing(level, recipe, float(number - 1) / float(levelCount - 1), chance).draw()) return {};
    return level;
}

}  // namespace physics_drawing::save_my_pet
