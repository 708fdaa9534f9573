// Makes levels.data and proves that each of its levels can be won. To write it anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=DrawLineHomeLevels.DISABLED_Write
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/draw_line_home/test_home.h"

namespace physics_drawing::draw_line_home {
namespace {

// Each new thing comes alone.
struct Recipe {
    // The first and last level number that the recipe is meant for.
    int from, until = 0;
    // The first road gets exactly this many bends; the later ones draw between 0 and one more than
    // this.
    int roads = 1, bends = 0;
    // Counted over all pairs of roads together. With both left at 0, no road may cross another.
    int leastCrossings = 0, mostCrossings = 0;
    int boosters = 0, squares = 0;
    bool brothers = false;  // the last two roads begin at the same place
    bool snowedIn = false;
};
constexpr Recipe recipes[] = {
    {.from = 1, .until = 1},
    {.from = 2, .until = 2, .bends = 1},
    {.from = 3, .until = 5, .bends = 3},
    {.from = 4, .until = 9, .roads = 2, .bends = 1},
    {.from = 6, .until = 14, .roads = 2, .bends = 1, .leastCrossings = 1, .mostCrossings = 1},
    {.from = 9, .until = 20, .roads = 3, .bends = 1},
    {.from = 12, .until = 26, .roads = 2, .bends = 3, .boosters = 1},
    {.from = 15, .until = 40, .roads = 3, .bends = 2, .leastCrossings = 1, .mostCrossings = 3},
    {.from = 19, .until = 50, .roads = 2, .bends = 2, .brothers = true},
    {.from = 24, .until = 70, .roads = 2, .bends = 3, .leastCrossings = 2, .mostCrossings = 4},
    {.from = 29, .until = 90, .roads = 2, .bends = 2, .mostCrossings = 1, .squares = 1},
    {.from = 35, .until = 120, .roads = 4, .bends = 1, .leastCrossings = 1, .mostCrossings = 4},
    {.from = 42, .roads = 3, .bends = 3, .leastCrossings = 2, .mostCrossings = 6, .boosters = 1},
    {.from = 50, .roads = 4, .bends = 2, .leastCrossings = 2, .mostCrossings = 5, .brothers = true},
    {.from = 60, .roads = 3, .bends = 3, .leastCrossings = 2, .mostCrossings = 8, .squares = 1},
    {.from = 72, .roads = 5, .bends = 1, .leastCrossings = 2, .mostCrossings = 8},
    {.from = 86, .roads = 4, .bends = 3, .leastCrossings = 3, .mostCrossings = 10, .boosters = 1},
    {.from = 102, .roads = 5, .bends = 2, .leastCrossings = 3, .mostCrossings = 10, .brothers = true},
    {.from = 118, .roads = 3, .bends = 2, .leastCrossings = 2, .mostCrossings = 8, .snowedIn = true},
    {.from = 134, .roads = 4, .bends = 3, .leastCrossings = 2, .mostCrossings = 10, .squares = 1},
    {.from = 150, .roads = 2, .bends = 4, .leastCrossings = 1, .mostCrossings = 8, .boosters = 1},
    {.from = 170, .roads = 5, .bends = 2, .leastCrossings = 2, .mostCrossings = 10, .snowedIn = true},
};
constexpr int levelCount = 240, toTheRight = 3, narrowestFrom = 200;
constexpr float widest = 0.85f, narrowest = 0.45f;

constexpr float step = 0.25f;        // between the points that are compared
constexpr float roomAtEnds = 1.05f;  // around an animal or a home
// A bend of radius 0.85 turns by 0.25 / 0.85 = 0.29 radians, about 17 degrees, between two
// compared points. A sharper turn is refused.
constexpr float leastWay = 5, tightestBend = 0.85f, gapBetween = 0.55f;
constexpr float squareSize = 1, squareAside = 0.65f;
// Roads that cross at less than 60 degrees have directions whose dot product is above this 0.5.
const float steepest = std::cos(radians(60));

// What the buttons and the course's clock leave free.
bool isFree(Vec2 place, float room) {
    // Tests a square reaching room to each side, first against the view, then against the upper
    // right and lower left corners. With room 1.05, (5, 2) reaches (6.05, 3.05): inside the view,
    // but refused for the upper right corner.
    const Vec2 low = place - room, high = place + room;
    const bool inView = low.x > -6.9f && high.x < 8.8f && low.y > -4.9f && high.y < 3.45f;
    return inView && !(high.x > 5.5f && high.y > 2.3f) && !(low.x < -6 && low.y < -2.2f);
}

// A quarter turn to the left that keeps the length: (1, 0) becomes (0, 1).
Vec2 sideways(Vec2 way) { return {-way.y, way.x}; }

struct Way {
    std::vector<Vec2> points, fine;  // as they are stored, and as they are seen
};
// The last point has no successor and takes the direction of the stretch before it. The way needs
// at least two fine points, or size() - 2 wraps around.
Vec2 directionAt(const Way& way, size_t i) {
    const size_t from = std::min(i, way.fine.size() - 2);
    return glm::normalize(way.fine[from + 1] - way.fine[from]);
}
float distanceTo(const Way& way, Vec2 place) {
    float least = 1e6f;
    for (Vec2 point : way.fine) least = std::min(least, glm::distance(point, place));
    return least;
}

// Draws one road by chance, or nothing when it breaks a rule; the caller then tries again with new
// numbers.
std::optional<Way> drawWay(Vec2 from, int bends, float width, Random& chance) {
    const Vec2 to(chance.number(-6, 8), chance.number(-4, 2.5f));
    const float length = glm::distance(from, to);
    // More bends need a longer road: three of them ask for 8 units between the ends.
    if (length < leastWay + float(bends) || !isFree(to, roomAtEnds)) return {};
    const Vec2 aside = sideways(to - from) / length;
    // The swing shrinks as bends share the length: 10 units give 2.83 with two bends, while one
    // bend would give 4.25 and is held at 3.
    const float swing = std::min(0.85f * length / float(bends + 1), 3.0f);
    Way way{{from}, {}};
    float side = chance.number(0, 1) < 0.5f ? 1.0f : -1.0f;
    // The sides alternate, so the road winds. A shift of at most 0.2 of a share keeps the bends in
    // order along the way.
    for (int i = 1; i <= bends; i++, side = -side)
        way.points.push_back(mix(from, to, (float(i) + chance.number(-0.2f, 0.2f)) / float(bends + 1)) +
                             aside * side * swing * chance.number(0.3f, 1));
    way.points.push_back(to);
    for (Vec2& point : way.points) {
        // Rounded before the checks, because the file stores two decimals: the road that is tested
        // is then the road that is played.
        point = glm::round(point * 100.0f) / 100.0f;
        if (!isFree(point, width / 2)) return {};
    }
    way.fine = evenly(smoothWay(way.points), step);

    // Twelve points, or 3 units along the road. Points closer than that on the same road are near
    // each other by nature and say nothing about a loop.
    const size_t apart = size_t(3 / step);
    for (size_t i = 0; i < way.fine.size(); i++) {
        if (!isFree(way.fine[i], width / 2)) return {};
        if (i > 0 && i + 1 < way.fine.size() &&
            glm::dot(directionAt(way, i - 1), directionAt(way, i)) < std::cos(step / tightestBend))
            return {};
        for (size_t j = i + apart; j < way.fine.size(); j++)
            if (glm::distance(way.fine[i], way.fine[j]) < width + gapBetween + 0.3f) return {};
    }
    // The middle of the road must not come back to its own animal or home; the first and last 3
    // units are left out, as they have to be near.
    for (size_t i = apart; i + apart < way.fine.size(); i++)
        for (Vec2 end : {from, to})
            if (glm::distance(way.fine[i], end) < roomAtEnds + width) return {};
    return way;
}

// Where they cross; none when they come too near to each other in any other way.
std::optional<std::vector<Vec2>> crossings(const Way& a, const Way& b, float width) {
    // An empty optional means that the pair is refused, an empty list that the roads are fine and
    // do not cross.
    const bool brothers = a.points.front() == b.points.front();
    // Brothers must have parted by the fourth point, 0.75 units out: directions less than about 73
    // degrees apart are refused.
    if (brothers && glm::dot(directionAt(a, 3), directionAt(b, 3)) > 0.3f) return {};
    // Both orders are needed, since each road's ends are measured against the other road.
    for (const auto& [one, other] : {std::pair(&a, &b), std::pair(&b, &a)})
        for (Vec2 end : {one->fine.front(), one->fine.back()}) {
            if (brothers && end == a.points.front()) continue;
            if (distanceTo(*other, end) < roomAtEnds + width / 2 + 0.1f) return {};
            for (Vec2 otherEnd : {other->fine.front(), other->fine.back()})
                if (glm::distance(end, otherEnd) < 2 * roomAtEnds) return {};
        }
    std::vector<Vec2> found;
    for (size_t i = 0; i + 1 < a.fine.size(); i++)
        for (size_t j = 0; j + 1 < b.fine.size(); j++) {
            // Solves p + r * t = q + s * u for each pair of stretches. For p (0, 0), r (1, 0), q
            // (0.5, -0.5), s (0, 1) the area is 1 and t and u are both 0.5, so they cross at (0.5,
            // 0).
            const Vec2 p = a.fine[i], r = a.fine[i + 1] - p, q = b.fine[j], s = b.fine[j + 1] - q;
            const float area = r.x * s.y - r.y * s.x;
            // Parallel stretches have no single crossing, and dividing by their area would blow
            // up. Roads that run side by side are caught by the distances below.
            if (std::abs(area) < 1e-6f) continue;
            const Vec2 d = q - p;
            const float t = (d.x * s.y - d.y * s.x) / area, u = (d.x * r.y - d.y * r.x) / area;
            // Leaving out 1 keeps a crossing that falls on a joint from counting for both
            // stretches. The shared start of brothers is no crossing.
            if (t < 0 || t >= 1 || u < 0 || u >= 1 || (brothers && i == 0 && j == 0)) continue;
            // The sign is dropped because it does not matter which way either road runs.
            if (std::abs(glm::dot(directionAt(a, i), directionAt(b, j))) > steepest) return {};
            const Vec2 place = p + r * t;
            for (Vec2 other : found)
                if (glm::distance(place, other) < 1.9f + width) return {};
            found.push_back(place);
        }
    // Wherever the roads come near each other there must be a crossing close by, or the shared
    // start. This refuses roads that touch or run alongside without crossing.
    for (Vec2 one : a.fine)
        for (Vec2 other : b.fine) {
            const float gap = width + gapBetween;
            if (glm::distance(one, other) > gap) continue;
            if (brothers && glm::distance(one, a.points.front()) < 2.2f) continue;
            if (std::ranges::none_of(found,
                                     [&](Vec2 place) { return glm::distance(one, place) < 1.4f * gap; }))
                return {};
        }
    return found;
}

// Lays the roads first, then clocks and squares beside them, and last reckons the time from their
// length. Gives nothing when any part finds no place.
std::optional<Level> drawLevel(const Recipe& recipe, int number, Random& chance) {
    Level level;
    level.width = rounded(std::lerp(widest, narrowest, std::min(float(number - 1) / narrowestFrom, 1.0f)), 2);
    level.snowedIn = recipe.snowedIn;
    std::vector<Way> ways;
    std::vector<Vec2> crossed;
    auto putRoad = [&] {
        // The last road borrows the start of the one before it, so a recipe with brothers needs at
        // least two roads.
        const bool brother = recipe.brothers && int(ways.size()) == recipe.roads - 1;
        const Vec2 from = brother
                              ? ways.back().points.front()
                              : Vec2(rounded(chance.number(-6, 8), 2), rounded(chance.number(-4, 2.5f), 2));
        if (!isFree(from, roomAtEnds)) return false;
        const auto way = drawWay(from, ways.empty() ? recipe.bends : chance.wholeNumber(0, recipe.bends + 1),
                                 level.width, chance);
        if (!way || (number <= toTheRight && way->points.back().x < from.x)) return false;
        // Works on a copy, so that a road refused halfway leaves no crossings behind.
        std::vector<Vec2> places = crossed;
        for (const Way& other : ways) {
            const auto found = crossings(*way, other, level.width);
            if (!found) return false;
            for (Vec2 place : *found) {
                // Crossings of different pairs need room between them too, or the finger would
                // meet two at once.
                for (Vec2 before : places)
                    if (glm::distance(place, before) < 1.2f + level.width) return false;
                places.push_back(place);
            }
        }
        if (int(places.size()) > recipe.mostCrossings) return false;
        crossed = places;
        ways.push_back(*way);
        return true;
    };
    for (int i = 0; i < recipe.roads; i++) {
        // Counted anew for each road; the 1500th failure gives up the whole level.
        int tries = 0;
        while (!putRoad())
            if (++tries == 1500) return {};
    }
    // Can only be judged once all roads lie, while too many crossings are refused road by road.
    if (int(crossed.size()) < recipe.leastCrossings) return {};

    // Away from the ends and from other roads.
    auto putBeside = [&](float aside, float size, std::vector<Vec2>& list) {
        const Way& way = pick(ways, chance);
        // Keeps to the middle: with 40 points, somewhere from 12 to 28.
        const size_t i = size_t(float(way.fine.size()) * chance.number(0.3f, 0.7f));
        const Vec2 place = way.fine[i] + sideways(directionAt(way, i)) * aside;
        if (!isFree(place, size)) return false;
        for (const Way& other : ways) {
            for (Vec2 end : {other.fine.front(), other.fine.back()})
                if (glm::distance(end, place) < size + roomAtEnds) return false;
            // On its own road the points up to 2 units along are skipped, since the thing belongs
            // beside them. All others must leave it room.
            for (size_t j = 0; j < other.fine.size(); j++)
                if ((other.points != way.points || std::abs(float(j) - float(i)) * step > 2.2f) &&
                    glm::distance(other.fine[j], place) < size + level.width / 2 + 0.15f)
                    return false;
        }
        list.push_back(glm::round(place * 100.0f) / 100.0f);
        return true;
    };
    // From the middle of the road past its edge; the minus sign below chooses the other side.
    const float aside = level.width / 2 + squareAside;
    if (!putAll(recipe.boosters, [&] { return putBeside(0, 0.5f, level.boosters); })) return {};
    if (!putAll(recipe.squares, [&] {
            return putBeside(chance.number(0, 1) < 0.5f ? aside : -aside, squareSize, level.squares);
        }))
        return {};
    // Each square gets a clock at its middle. Done after both have been placed, so that the
    // squares themselves stay listed apart.
    level.boosters.insert(level.boosters.end(), level.squares.begin(), level.squares.end());

    // Two roads of 20 units together give int(12.5 + 5) + 2 = 19 seconds; a single short one is
    // raised to 10.
    float length = 0;
    for (const Way& way : ways) {
        level.roads.push_back(way.points);
        length += lengthOf(way.fine);
    }
    // At half the pace of a quick hand, with a moment to look at each road.
    level.starsTimePeriod = std::max(10, int(length / 1.6f + 2.5f * float(ways.size())) + 2);
    return level;
}

std::string placesText(const std::vector<Vec2>& places) {
    return listText(places, [](Vec2 place) {
        return listText(std::vector{place.x, place.y}, [](float one) { return toText(rounded(one, 2)); });
    });
}
// One level as one line of the list. Snow, clocks and squares are left out when there are none.
std::string lineOf(const Level& level) {
    std::string text = "- {starsTimePeriod: " + toText(level.starsTimePeriod) +
                       ", width: " + toText(rounded(level.width, 2)) +
                       ", roads: " + listText(level.roads, placesText);
    if (level.snowedIn) text += ", snowedIn: true";
    if (!level.boosters.empty()) text += ", boosters: " + placesText(level.boosters);
    if (!level.squares.empty()) text += ", squares: " + placesText(level.squares);
    return text + "}\n";
}

class DrawLineHomeLevels : public HomeTest {
protected:
    // Every hand gets them home, and a steady one earns three stars.
    bool isFair(const Level& level) {
        const LevelProof proof = proofOf(level);
        return proof.won() == 1 && proof.games.front().stars == 3;
    }
};
}  // namespace

TEST_F(DrawLineHomeLevels, DISABLED_Write) {
    std::string text = "# Made by levels_test.cpp, which tells how.\n";
    // One seeded stream runs through all levels, so a change in how one level draws its numbers
    // can alter those after it.
    Random chance(7);
    // Handed back to recipeFor with each number, so that it knows the recipe used last.
    const Recipe* recipe = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeFor(number, recipes, recipe, chance);
        text += lineOf(drawnLevel([&](int) { return drawLevel(*recipe, number, chance); },
                                  [&](const Level& level) { return isFair(level); }));
    }
    writeFile("games/physics_drawing/draw_line_home/levels.data", text);
}

TEST_F(DrawLineHomeLevels, EveryHandLeadsAllHome) {
    const auto levels = loadData<std::vector<Level>>("games/physics_drawing/draw_line_home/levels.data");
    EXPECT_GE(levels->size(), 60u);
    // Plays every twentieth level to save time: 12 of 240.
    for (size_t i = 0; i < levels->size(); i += 20) {
        const LevelProof proof = proofOf((*levels)[i]);
        EXPECT_EQ(proof.won(), 1) << "level " << i + 1 << "\n" << proof;
    }
}

}  // namespace physics_drawing::draw_line_home
