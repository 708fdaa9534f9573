#include "games/physics_drawing/line_rescue/level_maker.h"

#include "engine/base/format.h"
#include "games/kit/level_recipes.h"
#include "games/physics_drawing/guarding_way.h"

namespace physics_drawing::line_rescue {
namespace {
constexpr float onGround = 0.27f;  // half a line, and a little
constexpr float handRoom = 1.05f;  // between the hero and a line that a clumsy hand draws
constexpr float ledge = 1;         // what a line lies on beside a gap
constexpr float widest = 7.9f;     // of what is in sight, from the middle
constexpr float rockSize = 1.28f;
constexpr float highestThing = 2.5f, highestRock = 2.3f;  // below the task
const Vec2 homeSize{2.6f, 2.6f};

const Recipe recipes[] = {
    // Won by a line around the hero, among others
    {.from = 1, .until = 5, .danger = Danger::rocks},
    {.from = 2, .until = 12, .place = Place::gap},
    {.from = 4, .until = 14, .danger = Danger::crows},
    {.from = 6, .place = Place::leap},
    {.from = 8, .until = 20, .place = Place::brink},
    {.from = 10, .until = 40, .danger = Danger::bomb},
    {.from = 12, .place = Place::slide},
    {.from = 14, .until = 24, .danger = Danger::hail},
    {.from = 16, .place = Place::gap, .wet = true},
    {.from = 18, .until = 24, .danger = Danger::boulder},
    {.from = 20, .until = 24, .place = Place::chute},
    {.from = 22, .until = 24, .place = Place::cave, .danger = Danger::crows},
    // Not any more
    {.from = 25, .place = Place::hollow, .danger = Danger::bomb},
    {.from = 28, .place = Place::gap, .danger = Danger::rocks, .wet = true},
    {.from = 31, .place = Place::porch, .danger = Danger::boulder, .zone = true},
    {.from = 34, .until = 90, .place = Place::gorge, .wet = true},
    {.from = 37, .place = Place::ferry},
    {.from = 42, .until = 100, .danger = Danger::boulder, .zone = true},
    {.from = 49, .place = Place::gap, .danger = Danger::crows, .wet = true},
    {.from = 54, .place = Place::ramp},
    {.from = 59, .until = 110, .place = Place::mound, .danger = Danger::bomb},
    {.from = 64, .place = Place::gap, .zone = true},
    {.from = 70, .place = Place::gorge, .danger = Danger::rocks, .count = 2, .wet = true},
    {.from = 76, .until = 150, .danger = Danger::thrown, .zone = true},
    {.from = 82, .place = Place::gap, .danger = Danger::divers, .wet = true},
    {.from = 89, .place = Place::hollow, .danger = Danger::bomb, .count = 2},
    {.from = 96, .until = 160, .danger = Danger::bomb, .count = 2},
    {.from = 100, .place = Place::leap, .wet = true},
    {.from = 104, .place = Place::gap, .danger = Danger::hail, .wet = true},
    {.from = 112, .place = Place::gap, .zone = true, .wet = true},
    {.from = 116, .place = Place::slide, .wet = true},
    {.from = 120, .until = 190, .danger = Danger::boulder, .count = 2, .zone = true},
    {.from = 125, .place = Place::chase, .danger = Danger::boulder, .zone = true},
    {.from = 130, .place = Place::gap, .danger = Danger::rocks, .also = Danger::crows, .wet = true},
    {.from = 135, .place = Place::ferry, .wet = true},
    {.from = 140, .until = 210, .place = Place::mound, .danger = Danger::bomb, .count = 2},
    {.from = 150, .place = Place::gorge, .danger = Danger::hail, .wet = true},
    {.from = 160, .danger = Danger::thrown, .count = 2, .zone = true},
    {.from = 165, .place = Place::porch, .danger = Danger::boulder, .zone = true},
    {.from = 170, .place = Place::gap, .danger = Danger::crows, .count = 2, .wet = true},
    {.from = 175, .place = Place::ramp},
    {.from = 180, .place = Place::hollow, .danger = Danger::bomb, .count = 3},
    {.from = 190, .place = Place::chase, .danger = Danger::boulder, .zone = true, .wet = true},
};

class Drawing {
public:
    Drawing(Level& level, const Recipe& recipe, float hard, Random& chance)
        : level(level), recipe(recipe), hard(hard), chance(chance) {}

    bool draw() {
        at = tenths(any(-2.5f, 2.5f));
        level.hero.goat = hard == 0 || randomChance(0.5f, chance);  // the game's sentence speaks of the goat
        lay();
        threaten(recipe.danger);
        threaten(recipe.also);
        if (!clear || !inSight()) return false;
        if (randomChance(0.5f, chance)) mirror();
        if (underClock()) return false;
        for (Vec2& point : level.solution) point = hundredths(point);
        level.question = formatText(task(), level.hero.goat ? "小羊" : "弟弟");
        return true;
    }

private:
    float any(float from, float to) { return randomFloat(from, to, chance); }
    bool threatened() const { return recipe.danger != Danger::none; }
    bool bombs() const { return recipe.danger == Danger::bomb || (recipe.zone && threatened()); }
    Kind rock() const { return bombs() ? Kind::bomb : Kind::rock; }

    void lay() {
        switch (recipe.place) {
            case Place::field:
                return cover(groundHeight);
            case Place::mound:
                return mound();
            case Place::hollow:
                return hollow();
            case Place::gap:
                return gap(groundHeight);
            case Place::gorge:
                return gorge();
            case Place::raft:
                return raft();
            case Place::pillar:
                return pillar();
            case Place::cave:
                return cave();
            case Place::brink:
                return brink();
            case Place::leap:
                return leap();
            case Place::slide:
                return slide();
            case Place::chute:
            case Place::ferry:
                return chute();
            case Place::ramp:
                return ramp();
            case Place::porch:
                return porch();
            case Place::chase:
                return chase();
        }
    }
    void threaten(Danger danger) {
        switch (danger) {
            case Danger::none:
                return;
            case Danger::rocks:
            case Danger::bomb:
                return dropThings();
            case Danger::thrown:
                return throwRocks();
            case Danger::boulder:
                return rollBoulders();
            case Danger::crows:
                return sendCrows(0);
            case Danger::divers:
                return sendCrows(any(28, 36));
            case Danger::hail:
                return hail();
        }
    }
    const char* task() const {
        if (recipe.place == Place::porch) return "别让炸弹追进{0}的家";
        if (recipe.place == Place::chase) return "送{0}回家，别让炸弹追来";
        if (level.zone) return level.zone->home ? "画一条线，送{0}回家" : "别让炸弹靠近{0}";
        if (recipe.place == Place::brink) return "快拦住{0}，前面有刺";
        if (recipe.also != Danger::none) return "危险来了，快护住{0}";
        switch (recipe.danger) {
            case Danger::none:
                return recipe.wet ? "别让{0}掉进水里" : "别让{0}掉进刺里";
            case Danger::rocks:
            case Danger::bomb:
                return "别让石头砸到{0}";
            case Danger::thrown:
                return "石头飞来了，快护住{0}";
            case Danger::boulder:
                return "石头滚来了，快护住{0}";
            case Danger::crows:
            case Danger::divers:
                return "别让乌鸦撞到{0}";
            case Danger::hail:
                return "下冰雹了，快护住{0}";
        }
        return "";
    }

    // At the top right that of the course, at the top left the level's number.
    bool underClock() const {
        return std::ranges::any_of(level.things, [](const Thing& one) {
            return one.kind != Kind::paper && std::abs(one.at.x) > 4.2f && one.at.y > 1.4f;
        });
    }
    bool inSight() const {
        auto seen = [](float x, float room) { return std::abs(x) < widest - room; };
        return seen(level.hero.at.x, 1) &&
               std::ranges::all_of(level.solution, [&](Vec2 point) { return seen(point.x, 0.3f); }) &&
               std::ranges::all_of(
                   level.things,
                   [&](const Thing& one) { return one.kind == Kind::paper || seen(one.at.x, 0.9f); }) &&
               (!level.zone || seen(level.zone->at.x, 1.4f));
    }

    // ---- Pieces

    void putHero(float place, float ground, bool hangs = false) {
        level.hero.at = hundredths({place, ground + heroHeight / 2});
        level.hero.hangs = hangs;
    }
    void putBlock(float left, float right, float top, float bottom = groundHeight - 0.3f) {
        level.things.push_back({Kind::paper, hundredths({(left + right) / 2, (top + bottom) / 2}),
                                hundredths({right - left, top - bottom})});
    }
    void putThing(Kind kind, Vec2 place, Vec2 push = {0, 0}) {
        level.things.push_back({.kind = kind, .at = hundredths(place), .push = hundredths(push)});
    }
    void putPit(float place, float half) {
        const bool bridged =
            recipe.place == Place::leap || recipe.place == Place::slide || recipe.place == Place::ferry;
        const bool wet = recipe.wet || (bridged && hard > 0.1f && randomChance(0.5f, chance));
        level.pits.push_back({tenths(place), tenths(half * 2), wet});
    }
    void putHome(float left, float ground = groundHeight) {
        level.zone = Zone{hundredths({left + homeSize.x / 2, ground + homeSize.y / 2}), homeSize, true};
    }
    // With a wall behind it, or the hero would run through.
    void putHomeAndWall(float left, float ground = groundHeight) {
        putHome(left, ground);
        putBlock(left + homeSize.x, left + homeSize.x + 1.2f, ground + 1.2f);
    }
    void putCamp(float left, float right, float top, float ground = groundHeight) {
        level.zone = Zone{hundredths({(left + right) / 2, (ground + top) / 2}),
                          hundredths({right - left, top - ground})};
    }

    // ---- Where the hero is

    // On ground of that height, under a line that stands beside it.
    void cover(float ground) {
        // What rolls is stopped by any line.
        const float room = !bombs() ? 0 : recipe.danger == Danger::boulder ? 1.5f : 0.9f;
        putHero(at, ground);
        level.solution = arch(at - 0.75f - handRoom - room, at + 0.75f + handRoom + room, ground + onGround,
                              heroHeight + handRoom);
        if (bombs()) putCamp(at - room - 0.8f, at + room + 0.8f, ground + 2.3f, ground);
    }
    void mound() {
        const float top = groundHeight + tenths(any(0.7f, 1.2f)), half = bombs() ? 3.2f : 2.4f;
        putBlock(at - half, at + half, top);
        cover(top);
    }
    void hollow() {
        const float half = tenths(any(1.1f, 1.5f)), wide = tenths(any(1.4f, 2.2f));
        const float top = groundHeight + heroHeight + tenths(any(0.5f, 0.9f)) + (bombs() ? 0.3f : 0);
        if (bombs()) putCamp(at - half, at + half, top);
        putBlock(at - half - wide, at - half, top);
        putBlock(at + half, at + half + wide, top);
        putHero(at, groundHeight);
        level.solution = {{at - half - ledge, top + onGround}, {at + half + ledge, top + onGround}};
    }
    // Hangs there, and falls with the line.
    void gap(float ground) {
        const float half = tenths(any(1.1f, 1.4f) + hard * 0.5f + (recipe.wet ? 0.6f : 0)),
                    above = threatened() ? 0.5f : any(1.6f, 2.6f);
        putPit(at, half);
        putHero(at, ground + above, true);
        const float left = at - half - ledge, right = at + half + ledge, from = ground + onGround + 0.05f;
        level.solution = threatened() ? loop(left, left, right, from, above + heroHeight + 0.8f)
                                      : Way{{left, from}, {right, from}};
        if (!recipe.zone) return;
        level.hero.walk = {tenths(any(1.6f, 2.4f)), 0};
        putHomeAndWall(right + 0.5f);
    }
    void gorge() {
        const float top = groundHeight + tenths(any(0.6f, threatened() ? 0.8f : 1.8f)), wide = 2.2f;
        gap(top);
        const float half = level.pits[0].width / 2;
        putBlock(at - half - wide, at - half, top);
        putBlock(at + half, at + half + wide, top);
    }
    // A bowl, which lies on the thorns.
    void raft() {
        const float side = 1.5f, above = threatened() ? 0.6f : 1.8f, bottom = groundHeight - 0.2f;
        putPit(at, any(3, 3.5f));
        putHero(at, groundHeight + above, true);
        level.solution = threatened() ? loop(at - side, at - side, at + side, bottom, above + heroHeight + 1)
                                      : bowl(at, side, bottom, 0.9f);
    }

    // The line hangs over it.
    void pillar() {
        const float top = groundHeight + tenths(any(0.5f, 0.9f));
        putPit(at, any(2.8f, 3.3f));
        putBlock(at - 0.8f, at + 0.8f, top, groundHeight - 3);
        putHero(at, top);
        level.solution = arch(at - 1.6f, at + 1.6f, top - 0.8f, heroHeight + 1.8f);
    }
    void cave() {
        const float wall = at - 0.9f, mouth = at + 1;
        const float top = groundHeight + heroHeight + tenths(any(1.2f, 1.6f));
        putBlock(wall - tenths(any(1.2f, 2.2f)), wall, top);
        putBlock(wall - 0.1f, mouth, top, top - 0.7f);
        putHero(at, groundHeight);
        openSide = 1;
        level.solution = {{mouth - 2.3f, top + onGround},
                          {mouth + 0.3f, top + onGround},
                          {mouth + 0.7f, top - 0.3f},
                          {mouth + 0.8f, groundHeight + onGround}};
    }
    // The line stands in its way.
    void brink() {
        at = tenths(any(0, 2));
        putPit(at + 2.5f, 2.5f);
        putHero(at - any(4.6f, 5.4f), groundHeight);
        level.hero.walk = {tenths(any(1.8f, 2.6f)), 0};
        level.solution = arch(at - 2.6f, at - 0.6f, groundHeight + onGround, 1.8f);
    }

    // ---- Ways home

    // Off a step, over a pit.
    void leap() {
        const float half = tenths(any(1.1f, 1.5f) + hard * 0.4f), top = groundHeight + 1;
        at = tenths(any(-1.5f, 0.5f));
        const float step = at - half - 1.3f;
        putPit(at, half);
        putBlock(-widest - 3, step, top);
        putHero(step - any(1, 1.6f), top);
        level.hero.walk = {tenths(any(3, 3.6f)), 0};
        level.solution = {{step + 0.35f, groundHeight + onGround},
                          {at + half + ledge, groundHeight + onGround}};
        putHomeAndWall(at + half + ledge + 0.7f);
    }
    void slide() {
        constexpr float slope = 27, length = 5;
        const Vec2 down{std::cos(radians(slope)), -std::sin(radians(slope))}, up{-down.y, down.x};
        const float half = tenths(any(1.1f, 1.4f) + hard * 0.4f);
        at = tenths(any(-0.8f, 0.2f));
        putPit(at, half);
        const Vec2 foot{at - half - 0.9f, groundHeight + 0.8f};
        level.things.push_back(
            {Kind::paper, hundredths(foot - down * (length / 2) - up * 1.0f), {length, 2}, -slope});
        level.hero.at = hundredths(foot - down * any(2.4f, 3) + up * 0.6f + Vec2(0, 0.3f));
        level.hero.walk = {0.01f, 0};
        level.solution = {{at - half - 0.7f, groundHeight + onGround},
                          {at + half + ledge, groundHeight + onGround}};
        putHomeAndWall(at + half + ledge + 0.5f);
    }
    // Down a line that leans on a block.
    void chute() {
        const bool ferry = recipe.place == Place::ferry;
        const float top = groundHeight + tenths(any(2, 2.6f));
        at = tenths(any(-2.6f, -1.2f));
        const float foot = at + tenths(any(4.2f, 4.8f));
        putBlock(at - 2.4f, at, top);
        if (ferry) putPit((at + 0.6f + foot - 1.2f) / 2, (foot - 1.2f - at - 0.6f) / 2);
        putHero(at + any(0.9f, 1.5f), top + any(0.4f, 0.9f), true);
        level.hero.walk = {0.01f, 0};
        level.solution = {
            {at - 1.1f, top + onGround}, {at - 0.1f, top + onGround}, {foot, groundHeight + onGround}};
        putHomeAndWall(foot + 0.5f);
    }

    // Down a slope, and up the line.
    void ramp() {
        constexpr float slope = 27, length = 5;
        const Vec2 down{std::cos(radians(slope)), -std::sin(radians(slope))}, up{-down.y, down.x};
        at = tenths(any(-1.6f, -0.6f));
        const float top = groundHeight + tenths(any(0.5f, 0.7f)), step = at + tenths(any(3, 3.6f));
        const Vec2 foot{at, groundHeight + 0.8f};
        level.things.push_back(
            {Kind::paper, hundredths(foot - down * (length / 2) - up * 1.0f), {length, 2}, -slope});
        level.hero.at = hundredths(foot - down * any(3.6f, 4.2f) + up * 0.6f + Vec2(0, 0.3f));
        level.hero.walk = {0.01f, 0};
        putBlock(step, widest + 3, top);
        level.solution = {{at + 0.3f, groundHeight + onGround},
                          {step - 0.15f, top + onGround + 0.05f},
                          {step + 0.9f, top + onGround}};
        putHomeAndWall(step + 1.3f, top);
    }
    // The hero gets there first.
    void porch() {
        at = tenths(any(-3.4f, -2.6f));
        const float left = at + any(1.4f, 1.8f), behind = left + homeSize.x + 0.4f;
        putHero(at - 0.6f, groundHeight);
        level.hero.walk = {tenths(any(2.6f, 3.2f)), 0};
        putHome(left);
        level.solution = arch(behind, behind + 1.7f, groundHeight + onGround, 1.8f);
        openSide = 1;
    }
    // The line is the way home, and its end stands up behind it.
    void chase() {
        at = tenths(any(-4, -3.4f));
        const float half = tenths(any(1.1f, 1.3f) + hard * 0.3f), from = groundHeight + onGround + 0.05f;
        const float left = at + half + 0.9f, behind = left + homeSize.x + 0.5f;
        putPit(at, half);
        putHero(at, groundHeight + any(1, 1.6f), true);
        level.hero.walk = {tenths(any(2.2f, 2.8f)), 0};
        putHome(left);
        level.solution = {{at - half - ledge, from}, {behind, from}, {behind + 0.2f, from + 1.5f}};
        openSide = 1;
    }

    // ---- What threatens

    float highest() const {
        float most = groundHeight;
        for (Vec2 point : level.solution) most = std::max(most, point.y);
        return most;
    }
    float outermost(float side) const {
        float most = level.hero.at.x;
        for (Vec2 point : level.solution) most = side * std::max(side * most, side * point.x);
        return most;
    }

    void dropThings() {
        const float low = std::max(highest() + 1, 1.0f);
        if (low > highestRock) clear = false;
        for (int i = 0; i < recipe.count; i++) {
            const float aside = (float(i) - float(recipe.count - 1) / 2) * (rockSize + 0.5f);
            putThing(rock(), {at + aside + any(-0.25f, 0.25f), std::min(low + any(0, 0.8f), highestRock)});
        }
    }
    // In a curve, from both sides if there are two.
    void throwRocks() {
        for (int i = 0; i < recipe.count; i++) {
            const float side = i == 0 ? -1 : 1, from = outermost(side) + side * any(1.6f, 2.4f);
            const float height = any(-0.6f, 0.4f), flight = any(0.8f, 1);
            const Vec2 way = level.hero.at - Vec2(from, height);
            constexpr float mass = 2, step = 0.02f;
            const Vec2 speed{way.x / flight, way.y / flight + 9.81f * flight / 2};
            putThing(rock(), {from, height}, speed * mass / step);
        }
    }
    void rollBoulders() {
        for (int i = 0; i < recipe.count; i++) {
            constexpr float slope = 24, length = 4.4f;
            const float side = i == 0 ? openSide : -openSide, foot = outermost(side) + side * 0.5f;
            const Vec2 along{side * std::cos(radians(slope)), std::sin(radians(slope))},
                up{-side * along.y, side * along.x};
            const Vec2 corner{foot, groundHeight};
            level.things.push_back({Kind::paper,
                                    hundredths(corner + along * (length / 2) - up * 1.0f),
                                    {length, 2},
                                    side * slope});
            putThing(rock(), corner + along * any(2.6f, 3.2f) + up * (rockSize / 2 + 0.05f));
        }
    }
    void sendCrows(float steep) {
        for (int i = 0; i < recipe.count; i++) {
            const float side = i == 0 ? openSide : -openSide, away = outermost(side) + side * any(1.6f, 3);
            const Vec2 way{-side * std::cos(radians(steep)), -std::sin(radians(steep))};
            const float height = std::abs(away - level.hero.at.x) * std::tan(radians(steep));
            const Vec2 from{away, level.hero.at.y + any(0, 0.3f) + height};
            if (from.y > highestThing) clear = false;
            putThing(Kind::crow, from, way * mix(2.2f, 3.4f, hard));
            level.things.back().turn = side * std::round(steep);
        }
    }
    void hail() {
        const float height = std::max(highest() + 1.3f, 2.0f);
        if (height > highestThing) clear = false;
        putThing(Kind::cloud, {at + any(-0.4f, 0.4f), height});
    }

    void mirror() {
        level.hero.at.x *= -1, level.hero.walk.x *= -1;
        for (Pit& one : level.pits) one.at *= -1;
        for (Thing& one : level.things) one.at.x *= -1, one.turn *= -1, one.push.x *= -1;
        if (level.zone) level.zone->at.x *= -1;
        for (Vec2& point : level.solution) point.x *= -1;
        std::ranges::reverse(level.pits);
    }

    Level& level;
    const Recipe& recipe;
    float hard;
    Random& chance;
    float at = 0;         // the middle of it all
    float openSide = -1;  // from which the first danger comes
    bool clear = true;    // nothing is hidden behind the task
};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return recipeFor(number, recipes, last, chance);
}

std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance) {
    Level level;
    if (!Drawing(level, recipe, float(number - 1) / float(levelCount - 1), chance).draw()) return {};
    return level;
}

}  // namespace physics_drawing::line_rescue
