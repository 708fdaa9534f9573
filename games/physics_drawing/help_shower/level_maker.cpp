#include "games/physics_drawing/help_shower/level_maker.h"

#include <numeric>

#include "games/kit/level_recipes.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float thickness = 1.2f;  // of ground that hangs in the air
constexpr float wallWidth = 1.2f, wallHeight = 3.6f, lastWallHeight = 5;
constexpr float duckHeight = 1.2f, duckRoom = 1.9f, tubHeight = 1.35f, tubWidth = 4.6f;
constexpr float closest = 7, farthest = 10.5f;     // views
constexpr float seenAside = 1.24f;                 // of a view, so that the shower works between the buttons
constexpr float showerRoom = 5.4f, lowest = 2.2f;  // free above, ground below

Bounds2D boundsOf(const Piece& one) {
    const float angle = radians(one.turn);
    const Vec2 half = one.size / 2.0f, c{std::abs(std::cos(angle)), std::abs(std::sin(angle))};
    return Bounds2D::around(one.at, 2.0f * Vec2(half.x * c.x + half.y * c.y, half.x * c.y + half.y * c.x));
}

// Built from the left to the right; what runs the other way is mirrored.
class Road {
public:
    explicit Road(Random& chance) : chance(chance) {}

    bool build(const std::vector<Part>& parts) {
        put({Kind::ledge,
             {at(-wallWidth / 2), (wallHeight - thickness) / 2},
             {wallWidth, wallHeight + thickness}});
        ground(4.6f);
        put({Kind::duck, {at(x - duckRoom), y + duckHeight}});
        level.way.push_back({at(x - duckRoom), y + duckHeight});
        for (Part part : parts) add(part);
        ground(tubWidth + draw(0.2f, 1.2f));
        put({Kind::tub, {at(x - tubWidth / 2), y + tubHeight}});
        level.way.push_back({at(x - tubWidth / 2), y + duckHeight});
        finishGround();
        put({Kind::ledge,
             {at(x + wallWidth / 2), y + (lastWallHeight - thickness) / 2},
             {wallWidth, lastWallHeight + thickness}});
        return fit();
    }
    Level level;

private:
    float draw(float from, float to) { return tenths(chance.number(from, to)); }
    float at(float place) const { return direction * place; }
    void put(const Piece& piece) { level.pieces.push_back(piece); }
    void mark() { level.way.push_back({at(x), y + duckHeight}); }

    // Ground of one height is one piece.
    void ground(float length) {
        if (groundLength == 0) groundFrom = x;
        groundLength += length;
        x += length;
    }
    void finishGround() {
        if (groundLength > 0) slab(groundFrom, x, y);
        groundLength = 0;
    }
    void slab(float from, float to, float top) {
        put({Kind::ledge, {at((from + to) / 2), top - thickness / 2}, {to - from, thickness}});
    }

    void add(Part part) {
        if (part == Part::flat) return ground(draw(1.5f, 5));
        finishGround();
        mark();
        switch (part) {
            case Part::flat:
                break;
            case Part::slope:
                incline(-draw(10, 20), draw(4.5f, 7.5f));
                break;
            case Part::rise:
                incline(draw(5, 10), draw(4.5f, 7.5f));
                break;
            case Part::step:
                y -= draw(2, 3.6f);
                x -= 0.2f;
                ground(3);
                break;
            case Part::turn:
                turn();
                break;
            case Part::pit:
                pit(draw(4.4f, 6.5f), draw(1.8f, 3.2f), false);
                break;
            case Part::pond:
                pit(draw(6, 10), draw(2, 3), true);
                break;
            case Part::belt:
                belt(draw(1, 1.6f));
                break;
            case Part::against:
                belt(-draw(0.4f, 0.9f));
                break;
            case Part::seesaw:
                seesaw();
                break;
            case Part::wind:
                wind();
                break;
            case Part::hole:
                hole();
                break;
        }
        mark();
    }

    void incline(float angle, float length) {
        const Vec2 along = turned({length, 0}, angle), down = turned({0, -thickness / 2}, angle);
        const Vec2 middle = Vec2(x, y) + along * 0.5f + down;
        put({Kind::ledge, {at(middle.x), middle.y}, {length + 0.5f, thickness}, direction * angle});
        x += along.x;
        y += along.y;
    }
    void turn() {
        const float gap = draw(3.8f, 4.6f), from = y;
        y -= draw(5.8f, 6.8f);
        x += gap;
        const float top = from + 2.4f, bottom = y - 2 * thickness;
        put({Kind::ledge, {at(x + wallWidth / 2), (top + bottom) / 2}, {wallWidth, top - bottom}});
        direction = -direction;
        x = -x;
        incline(-draw(15, 20), gap + 1);  // so that it sets off again
    }
    void pit(float width, float deep, bool full) {
        slab(x, x + width, y - deep);
        for (float side : {x - 0.4f, x + width + 0.4f})
            put({Kind::ledge, {at(side), y - (deep + thickness) / 2}, {0.8f, deep + thickness}});
        const float low = 0.3f;
        if (full) put({Kind::pond, {at(x + width / 2), y - (deep + low) / 2}, {width, deep - low}});
        x += width;
        mark();
        ground(2);
    }
    void belt(float power) {
        const float length = draw(5, 8);
        put({Kind::belt, {at(x + length / 2), y - 0.5f}, {length, 1}, 0, direction * power});
        x += length;
    }
    void seesaw() {
        const float length = draw(6.5f, 8.5f);
        put({Kind::seesaw, {at(x + length / 2 + 0.2f), y - 0.3f}, {length, 0.55f}});
        x += length + 0.4f;
        y -= draw(1.4f, 2.2f);
    }
    void wind() {
        const float width = 3.6f, higher = draw(2.5f, 4.5f);
        put({Kind::fan, {at(x + width / 2 + 0.1f), y - 0.2f}, {width, higher + 4}, -direction * 8, 20});
        x += width + 0.4f;
        y += higher;
    }
    void hole() {
        const float width = 3.4f;
        put({Kind::portal, {at(x + width / 2), y - 0.9f}, {1, 1}});
        slab(x, x + width, y - 1.2f);
        x += width;
        put({Kind::ledge, {at(x + wallWidth / 2), y + 1.4f}, {wallWidth, 2.8f + 2 * thickness}});
        x += wallWidth;
        put({Kind::portal, {at(x + 0.5f), y + 2.4f}, {1, 1}, -direction * 100});
        y -= draw(0, 2.5f);
        ground(3.5f);
    }

    // In the middle of the screen, as large as may be, and solid down to its lower edge.
    bool fit() {
        Bounds2D all{{1e6f, 1e6f}, {-1e6f, -1e6f}};
        for (const Piece& one : level.pieces) {
            const Bounds2D bounds = one.kind == Kind::fan ? Bounds2D::around(one.at, Vec2(2)) : boundsOf(one);
            all.min = glm::min(all.min, bounds.min);
            all.max = glm::max(all.max, bounds.max);
        }
        const Vec2 size = all.size();
        level.view = rounded(
            std::max({closest, size.x / (2 * seenAside), (size.y + showerRoom + lowest - thickness) / 2}), 1);
        if (level.view > farthest) return false;
        const Vec2 shift{-all.center().x, -level.view + lowest - thickness - all.min.y};
        for (Piece& one : level.pieces) one.at += shift;
        for (Vec2& point : level.way) point = hundredths(point + shift);

        for (Piece& one : level.pieces) {
            if (one.kind != Kind::ledge || one.turn != 0) continue;
            const Bounds2D bounds = boundsOf(one);
            const bool free = std::ranges::none_of(level.pieces, [&](const Piece& other) {
                const Bounds2D its = boundsOf(other);
                return its.center().y < bounds.min.y - 0.5f && its.min.x < bounds.max.x - 0.1f &&
                       its.max.x > bounds.min.x + 0.1f;
            });
            if (!free) continue;
            const float bottom = -1.4f * level.view;
            one.at.y = (bounds.max.y + bottom) / 2;
            one.size.y = bounds.max.y - bottom;
        }
        for (Piece& one : level.pieces) one.at = hundredths(one.at), one.size = hundredths(one.size);
        return hasRoom(Kind::duck, {duckRoom + 1, duckHeight + 2}) &&
               hasRoom(Kind::tub, {tubWidth - 0.4f, tubHeight + 2.5f});
    }
    // Nothing else lies where it stands, or close above, and no seesaw's post comes down on it.
    bool hasRoom(Kind kind, Vec2 size) const {
        const Piece& one = *std::ranges::find(level.pieces, kind, &Piece::kind);
        const Bounds2D room = Bounds2D::around(one.at + Vec2(0, size.y / 2 - 1), size);
        return std::ranges::none_of(level.pieces, [&](const Piece& other) {
            const bool post = other.kind == Kind::seesaw && other.at.y > one.at.y &&
                              std::abs(other.at.x - one.at.x) < size.x / 2 + 0.5f;
            return &other != &one && other.size != Vec2(0) && (post || boundsOf(other).overlaps(room));
        });
    }

    Random& chance;
    float x = 0, y = 0, direction = 1;
    float groundFrom = 0, groundLength = 0;
};

// What each chapter brings.
const std::vector<Part> news[] = {{Part::flat, Part::slope, Part::step, Part::turn},
                                  {Part::pit},
                                  {Part::pond},
                                  {Part::seesaw},
                                  {Part::belt, Part::against},
                                  {Part::wind},
                                  {Part::hole}};
}  // namespace

bool bringsNews(int number) {
    return size_t((number - 1) % levelsInChapter) < news[(number - 1) / levelsInChapter].size();
}

std::vector<Part> roadFor(int number, Random& chance) {
    const int chapter = (number - 1) / levelsInChapter, place = (number - 1) % levelsInChapter;
    if (bringsNews(number)) return {news[chapter][place]};
    std::vector<Part> known{Part::slope, Part::rise, Part::step, Part::turn};
    for (int i = 1; i < chapter; i++) known.insert(known.end(), news[i].begin(), news[i].end());
    std::vector<Part> road{pick(news[chapter], chance)};
    for (int more = 1 + place / 4; more > 0; more--) road.push_back(pick(known, chance));
    return shuffled(road, chance);
}

std::optional<Level> drawLevel(const std::vector<Part>& road, Random& chance) {
    Road made(chance);
    if (!made.build(road)) return {};
    if (randomChance(0.5f, chance)) {
        for (Piece& piece : made.level.pieces) {
            piece.at.x *= -1;
            piece.turn *= -1;
            piece.power *= piece.kind == Kind::belt ? -1 : 1;
        }
        for (Vec2& point : made.level.way) point.x *= -1;
    }
    return made.level;
}

}  // namespace physics_drawing::help_shower
