#include "games/physics_drawing/save_my_pet/level_maker.h"

#include "games/kit/level_recipes.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr float pupRoom = 1.5f;       // from one pup to the next
constexpr float aboveGround = 0.27f;  // half a line, and a little
constexpr float handRoom = 1;         // between pups and a line that a clumsy hand draws
constexpr float widest = 7.9f;        // of what is in sight, from the middle

const Recipe recipes[] = {
    {.from = 1, .until = 4, .place = Place::meadow},
    {.from = 3, .until = 20, .place = Place::falling, .hives = 0},
    {.from = 5, .until = 24, .place = Place::mound},
    {.from = 7, .until = 30, .place = Place::meadow, .pups = 2},
    {.from = 9, .until = 28, .place = Place::hollow},
    {.from = 11, .until = 30, .place = Place::falling, .hives = 0, .pit = Kind::thorns},
    {.from = 13, .until = 36, .place = Place::corner},
    {.from = 15, .until = 40, .place = Place::meadow, .hives = 2},
    {.from = 18, .until = 44, .place = Place::pane},
    {.from = 21, .until = 50, .place = Place::slide, .hives = 0},
    {.from = 24, .until = 56, .place = Place::raft, .hives = 0, .pit = Kind::embers},
    {.from = 27, .until = 60, .place = Place::mound, .pups = 2, .hives = 2},
    {.from = 30, .place = Place::falling, .hives = 1},
    {.from = 34, .place = Place::pillar},
    {.from = 36, .until = 70, .place = Place::gorge, .hives = 0},
    {.from = 39, .place = Place::roof, .hives = 2},
    {.from = 44, .place = Place::steps},
    {.from = 42, .until = 80, .place = Place::ice, .hives = 0, .pit = Kind::thorns},
    {.from = 46, .place = Place::hollow, .pups = 2, .hives = 2},
    {.from = 49, .place = Place::cave},
    {.from = 52, .place = Place::corner, .pups = 2, .hives = 2},
    {.from = 55, .place = Place::raft, .pups = 2, .hives = 0, .pit = Kind::thorns},
    {.from = 58, .place = Place::falling, .pups = 2, .hives = 1, .pit = Kind::embers},
    {.from = 62, .place = Place::meadow, .pups = 3, .hives = 2},
    {.from = 64, .place = Place::brink},
    {.from = 66, .place = Place::pillar, .hives = 2, .pit = Kind::water},
    {.from = 70, .place = Place::slide, .pups = 2, .hives = 0, .pit = Kind::embers},
    {.from = 74, .place = Place::raft, .hives = 1, .pit = Kind::embers},
    {.from = 78, .place = Place::pane, .pups = 2, .hives = 2},
    {.from = 82, .place = Place::gorge, .pups = 2, .hives = 0, .pit = Kind::thorns},
    {.from = 84, .place = Place::brink, .hives = 2, .pit = Kind::embers},
    {.from = 86, .place = Place::cave, .pups = 2, .hives = 2},
};

float tenths(float value) { return rounded(value, 1); }

// Over what stands on a ground, from one side to the other.
std::vector<Vec2> arch(float at, float ground, float halfWidth, float height) {
    constexpr int pieces = 10;
    constexpr float squareness = 0.7f;  // 1: half an ellipse
    std::vector<Vec2> way;
    for (int i = 0; i <= pieces; i++) {
        const float angle = radians(180 - 180 * float(i) / pieces);
        const float x = std::cos(angle), y = std::max(std::sin(angle), 0.0f);
        way.push_back({at + halfWidth * std::copysign(std::pow(std::abs(x), squareness), x),
                       ground + aboveGround + height * std::pow(y, squareness)});
    }
    return way;
}

class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    bool draw() {
        at = tenths(any(-3, 3));
        crowd = pupRoom * float(recipe.pups);
        lay();
        if (!putHives()) return false;
        if (randomChance(0.5f, chance)) mirror();
        for (Vec2& point : level.solution) point = {rounded(point.x, 2), rounded(point.y, 2)};
        return true;
    }

private:
    float any(float from, float to) { return randomFloat(from, to, chance); }

    void lay() {
        switch (recipe.place) {
            case Place::meadow:
                return meadow();
            case Place::mound:
                return mound();
            case Place::steps:
                return steps();
            case Place::hollow:
                return hollow(false);
            case Place::pane:
                return hollow(true);
            case Place::corner:
                return corner();
            case Place::roof:
                return roof();
            case Place::cave:
                return cave();
            case Place::pillar:
                return pillar();
            case Place::falling:
                return falling(false);
            case Place::ice:
                return falling(true);
            case Place::raft:
                return raft();
            case Place::gorge:
                return gorge();
            case Place::brink:
                return brink();
            case Place::slide:
                return slide();
        }
    }

    void putPup(float place, float ground, bool hangs = false) {
        level.pups.push_back({{rounded(place, 2), rounded(ground + pupHeight / 2, 2)}, hangs});
    }
    void putPups(float ground, bool hang = false) {
        for (int i = 0; i < recipe.pups; i++)
            putPup(at + (float(i) - float(recipe.pups - 1) / 2) * pupRoom, ground, hang);
    }
    void putEarth(float left, float right, float top, float bottom = groundHeight - 0.3f) {
        level.things.push_back({Kind::earth,
                                {rounded((left + right) / 2, 2), rounded((top + bottom) / 2, 2)},
                                {rounded(right - left, 2), rounded(top - bottom, 2)}});
    }
    // A line that lies on both sides of a gap.
    void span(float halfWidth, float height) {
        level.solution = {{at - halfWidth, height + aboveGround}, {at + halfWidth, height + aboveGround}};
    }

    void meadow() {
        putPups(groundHeight);
        level.solution = arch(at, groundHeight, crowd / 2 + handRoom, pupHeight + handRoom);
    }
    void mound() {
        const float top = groundHeight + tenths(any(0.8f, 2)), half = crowd / 2 + handRoom + 0.6f;
        putEarth(at - half, at + half, top);
        putPups(top);
        level.solution = arch(at, top, half - 0.4f, pupHeight + handRoom);
    }
    void steps() {
        const float top = groundHeight + tenths(any(0.9f, 1.5f));
        putEarth(at, at + pupRoom + 1, top);
        putPup(at + 0.9f, top);
        putPup(at - 0.8f, groundHeight);
        level.solution = arch(at + 0.5f, groundHeight, 2.9f, top - groundHeight + pupHeight + handRoom);
    }
    void hollow(bool pane) {
        const float half = crowd / 2 + tenths(any(0.3f, 0.7f)), wide = tenths(any(1.4f, 2.2f));
        const float top = groundHeight + pupHeight + tenths(any(0.7f, 1.2f));
        putEarth(at - half - wide, at - half, top);
        putEarth(at + half, at + half + wide, top);
        putPups(groundHeight);
        if (pane) level.things.push_back({Kind::glass, {at, top - 0.3f}, {half * 2 - 0.04f, 0.4f}});
        span(half + wide * 0.7f, top);
    }
    void corner() {
        const float wall = at - crowd / 2 - 0.2f, right = at + crowd / 2 + handRoom;
        const float top = groundHeight + pupHeight + tenths(any(0.8f, 1.4f));
        putEarth(wall - tenths(any(1.4f, 2.4f)), wall, top);
        putPups(groundHeight);
        level.solution = {{wall - 1, top + aboveGround},
                          {right - 0.5f, top + aboveGround},
                          {right, top - 0.3f},
                          {right + 0.2f, groundHeight + aboveGround}};
    }
    void roof() {
        const float half = crowd / 2 + 1.4f, top = groundHeight + pupHeight + 2.1f;
        putEarth(at - half, at + half, top, top - 0.8f);
        putPups(groundHeight);
        level.solution = arch(at, groundHeight, crowd / 2 + 0.7f, pupHeight + 0.5f);
    }
    void cave() {
        const float wall = at - crowd / 2 - 0.2f, mouth = at + crowd / 2 + 0.3f;
        const float top = groundHeight + pupHeight + tenths(any(1.2f, 1.7f));
        putEarth(wall - tenths(any(1, 2)), wall, top);
        putEarth(wall - 0.1f, mouth, top, top - 0.7f);
        putPups(groundHeight);
        level.solution = {{mouth - 2.3f, top + aboveGround},
                          {mouth + 0.3f, top + aboveGround},
                          {mouth + 0.7f, top - 0.3f},
                          {mouth + 0.8f, groundHeight + aboveGround}};
    }
    void pillar() {
        const float top = groundHeight + tenths(any(1.4f, 2.4f)), half = 0.8f;
        putEarth(at - half, at + half, top);
        putPups(top);
        level.solution = arch(at, top - 1.3f, half + 0.7f, pupHeight + 2.1f);
    }
    void falling(bool pane) {
        const float half = tenths(crowd / 2 + any(0.4f, 0.9f));
        level.pits.push_back({recipe.pit, at, half * 2});
        const float above = pane ? 1.6f : recipe.hives > 0 ? 1 : tenths(any(1.8f, 3));
        putPups(groundHeight + above, true);
        if (pane) level.things.push_back({Kind::glass, {at, groundHeight + 0.2f}, {half * 2 + 1, 0.4f}});
        span(half + 1.1f, groundHeight + (pane ? 0.5f : 0.1f));
        if (recipe.hives == 0) return;
        // Along below them, and back over their heads.
        std::vector<Vec2> over = arch(at, groundHeight + 0.1f, half + 1.1f, pupHeight + above + 0.8f);
        level.solution.insert(level.solution.end(), over.rbegin() + 1, over.rend());
    }
    void gorge() {
        const float half = tenths(crowd / 2 + any(0.6f, 1)), wide = tenths(any(1.4f, 2.2f));
        const float top = groundHeight + tenths(any(1, 2));
        level.pits.push_back({recipe.pit, at, half * 2});
        putEarth(at - half - wide, at - half, top);
        putEarth(at + half, at + half + wide, top);
        putPups(top + 1.4f, true);
        span(half + wide * 0.7f, top);
    }
    void raft() {
        const float half = tenths(crowd / 2 + any(2.2f, 3));
        level.pits.push_back({recipe.pit, at, half * 2});
        putPups(groundHeight + (recipe.hives == 0 ? 1.8f : 0.8f), true);
        const float side = crowd / 2 + 0.8f;
        if (recipe.hives == 0) {  // a bowl
            level.solution = {{at - side - 0.3f, groundHeight + 0.6f},
                              {at - side, groundHeight - 0.1f},
                              {at + side, groundHeight - 0.1f},
                              {at + side + 0.3f, groundHeight + 0.6f}};
            return;
        }
        level.solution = {{at - side, groundHeight}, {at + side, groundHeight}};
        std::vector<Vec2> over = arch(at, groundHeight - 0.2f, side, pupHeight + 1.9f);
        level.solution.insert(level.solution.end(), over.rbegin() + 1, over.rend());
    }
    void brink() {
        const float half = tenths(any(1.1f, 1.5f)), stands = at - half - 1.7f;
        level.pits.push_back({recipe.pit, at, half * 2});
        putPup(at, groundHeight + 1, true);
        putPup(stands, groundHeight);
        const float left = stands - 1.6f, right = at + half + 1.2f;
        level.solution = {{at - half - 0.5f, groundHeight + 0.4f}, {right, groundHeight + 0.4f}};
        std::vector<Vec2> over = arch((left + right) / 2, groundHeight, (right - left) / 2, pupHeight + 2);
        level.solution.insert(level.solution.end(), over.rbegin() + 1, over.rend());
    }
    void slide() {
        const float half = tenths(any(0.9f, 1.3f)) + 0.3f * float(recipe.pups), slope = 31,
                    length = 3.8f + crowd;
        const Vec2 down{std::cos(radians(slope)), -std::sin(radians(slope))}, up{-down.y, down.x};
        at += 2;
        level.pits.push_back({recipe.pit, at, half * 2});
        const Vec2 foot{at - half - 0.6f, groundHeight};  // of the surface
        const Vec2 middle = foot - down * (length / 2) - up * 1.0f;
        level.things.push_back(
            {Kind::earth, {rounded(middle.x, 2), rounded(middle.y, 2)}, {length, 2}, -slope});
        for (int i = 0; i < recipe.pups; i++) {
            const Vec2 stands = foot - down * (2.4f + pupRoom * float(i)) + up * 0.6f + Vec2(0, 0.3f);
            level.pups.push_back({{rounded(stands.x, 2), rounded(stands.y, 2)}});
        }
        span(half + 0.9f, groundHeight);
        level.solution.push_back({at + half + 1.1f, groundHeight + 1.8f});
    }

    // Beside all that, on both sides if there are two.
    bool putHives() {
        float left = widest, right = -widest;
        for (Vec2 point : level.solution) left = std::min(left, point.x), right = std::max(right, point.x);
        for (const Thing& one : level.things) {
            left = std::min(left, one.at.x - one.size.x / 2);
            right = std::max(right, one.at.x + one.size.x / 2);
        }
        for (int i = 0; i < recipe.hives; i++) {
            const bool atRight = i == 1 || (recipe.hives == 1 && at < 0);
            const float from = atRight ? right + 1.6f : -widest + 0.9f,
                        to = atRight ? widest - 0.9f : left - 1.6f;
            if (from > to) return false;
            level.hives.push_back({{tenths(any(from, to)), tenths(any(-0.8f, 1.2f))},
                                   int(std::lround(mix(2.0f, 5.0f, hard))),
                                   tenths(mix(2.4f, 1.5f, hard))});
        }
        return true;
    }

    void mirror() {
        for (Pup& one : level.pups) one.at.x *= -1;
        for (Hive& one : level.hives) one.at.x *= -1;
        for (Pit& one : level.pits) one.at *= -1;
        for (Thing& one : level.things) one.at.x *= -1, one.turn *= -1;
        for (Vec2& point : level.solution) point.x *= -1;
        std::ranges::reverse(level.pits);
    }

    Level& level;
    const Recipe& recipe;
    float hard;
    Random& chance;
    float at = 0;     // the middle of it all
    float crowd = 0;  // its width
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance) {
    Level level;
    if (!Drawing(level, recipe, float(number - 1) / float(levelCount - 1), chance).draw()) return {};
    level.shown = recipe.from == number;
    return level;
}

}  // namespace physics_drawing::save_my_pet
