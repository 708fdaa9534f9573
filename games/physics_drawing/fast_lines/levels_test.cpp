// Makes levels.data and proves that each of its levels can be won. To write it anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=FastLinesLevels.DISABLED_Write
#include "games/kit/list_text.h"
#include "games/physics_drawing/fast_lines/test_lines.h"

namespace physics_drawing::fast_lines {
namespace {

// ---- What a level can be about. `hard` grows from 0 to 1.

constexpr float floorY = -3.1f;                           // the lowest ledge
constexpr float thick = 0.6f;                             // of ledges
constexpr float footOfGoal = 0.95f, footOfTruck = 0.85f;  // below their middles
// Thorns are placed by their feet, so their tips are this much higher.
constexpr float thornHeight = 0.95f;

Vec4 ledge(float left, float right, float top) {
    return {(left + right) / 2, top - thick / 2, right - left, thick};
}
// The same for something upright, given by its middle and both ends: from -6 to -1 gives a middle
// of -3.5 and a height of 5.
Vec4 column(float x, float width, float bottom, float top) {
    return {x, (bottom + top) / 2, width, top - bottom};
}

// From above left to below right; mirrored() makes the others.
Level hanging(float hard, Random& chance) {
    Level level;
    level.rider = {-6.2f + chance.number(0, 1), 0.9f + chance.number(0, 0.5f)};
    // The distance grows from 7.5 to 12, with up to 1 more by chance, but the goal stays at 6.2 or
    // left of it. Values in braces are worked out from left to right, so chance is asked in a
    // fixed order.
    level.goal = {std::min(level.rider.x + std::lerp(7.5f, 12.0f, hard) + chance.number(0, 1), 6.2f),
                  floorY + footOfGoal + chance.number(0, std::lerp(0.3f, 1.3f, hard))};
    level.ledges.push_back(ledge(level.goal.x - 1.4f, level.goal.x + 1.4f, level.goal.y - footOfGoal));
    return level;
}
// The stroke begins a little behind and below the ball, so that the ball comes down on it and
// rolls off.
Vec2 behindBall(const Level& level) { return level.rider + Vec2(-1.3f, -0.5f); }
Vec2 beforeGoal(const Level& level) { return level.goal + Vec2(-1.3f, -0.5f); }

Level slope(float hard, Random& chance) {
    Level level = hanging(hard, chance);
    level.ways = {{behindBall(level), beforeGoal(level)}};
    return level;
}

// Over something that stands in the way, with thorns on it or without.
Level over(float hard, Random& chance, bool thorns) {
    Level level = hanging(hard, chance);
    const float x = std::lerp(level.rider.x, level.goal.x, chance.number(0.4f, 0.6f));
    // The harder, the closer the top comes to the ball's height: with the rider at 1, it lies
    // between -2.1 and -0.9 at first and between -1.2 and -0.9 at the hardest.
    const float top = level.rider.y - 1.9f - chance.number(0, std::lerp(1.2f, 0.3f, hard));
    // With thorns the column is lower by their height, so that their tips end at `top` and the
    // same way clears both kinds.
    level.ledges.push_back(column(x, thorns ? 1.2f : 0.9f, -6, thorns ? top - thornHeight : top));
    if (thorns) level.thorns.push_back({x, top - thornHeight});
    level.ways = {{behindBall(level), {x - 0.6f, top + 0.5f}, {x + 0.6f, top + 0.3f}, beforeGoal(level)}};
    return level;
}
Level wall(float hard, Random& chance) { return over(hard, chance, false); }
Level thornyWall(float hard, Random& chance) { return over(hard, chance, true); }

// Under something that hangs from above.
Level roof(float hard, Random& chance) {
    Level level = hanging(hard, chance);
    level.goal.y = floorY + footOfGoal;
    // Replaces the ledge that hanging() made, which fitted the goal's old height.
    level.ledges = {ledge(level.goal.x - 1.4f, level.goal.x + 1.4f, floorY)};
    const float x = std::lerp(level.rider.x, level.goal.x, chance.number(0.45f, 0.6f));
    const float bottom = std::lerp(0.5f, 0.1f, hard);
    level.ledges.push_back(column(x, 0.9f, bottom, 7));
    // The stroke's lowest bend is 1.9 under the roof's end, which leaves room for the ball between
    // them.
    level.ways = {{behindBall(level), {x - 1.5f, bottom - 1.9f}, beforeGoal(level)}};
    return level;
}

// Through the hole between the two.
Level gate(float hard, Random& chance) {
    Level level = wall(hard, chance);
    // Counts on wall() adding its column last. It is a copy, because push_back() may move the
    // ledges in memory.
    const Vec4 below = level.ledges.back();
    // The upper column begins above the lower one's top: with that at -1, the hole reaches up to
    // 2.4 at first and to 1.7 at the hardest.
    level.ledges.push_back(column(below.x, below.z, below.y + below.w / 2 + std::lerp(3.4f, 2.7f, hard), 7));
    return level;
}

// Two things on one way: a wall, and a lower one or a roof behind it.
Level wallAnd(bool roof, float hard, Random& chance) {
    // Never easier than the middle, so that the goal is far enough off for two things: 9.75 at
    // least, unless its limit on the right cuts that short.
    Level level = hanging(0.5f + hard / 2, chance);
    const auto between = [&](float part) { return std::lerp(level.rider.x, level.goal.x, part); };
    const float first = between(0.36f), second = between(0.68f),
                top = level.rider.y - 2 - chance.number(0, 0.3f);
    level.ledges.push_back(column(first, 0.9f, -6, top));
    // The height of the way at the second thing, 65 hundredths down from the wall's top to the
    // goal: from -1 to -2 it is -1.65. A roof ends above it, a wall 0.5 below it.
    const float low = std::lerp(top, level.goal.y, 0.65f);
    if (roof) level.ledges.push_back(column(second, 0.9f, low + std::lerp(2.5f, 2.1f, hard), 7));
    else level.ledges.push_back(column(second, 0.9f, -6, low - 0.5f));
    level.ways = {{behindBall(level),
                   {first - 0.5f, top + 0.5f},
                   {first + 0.5f, top + 0.35f},
                   {second, low},
                   beforeGoal(level)}};
    return level;
}
Level twoWalls(float hard, Random& chance) { return wallAnd(false, hard, chance); }
Level wallAndRoof(float hard, Random& chance) { return wallAnd(true, hard, chance); }

// The goal has a roof, so the ball must go past it and come back below: two strokes.
Level backAndForth(float hard, Random& chance) {
    Level level;
    level.rider = {-5.8f + chance.number(0, 0.8f), 1.4f};
    level.goal = {level.rider.x + chance.number(0, 0.6f), floorY + footOfGoal};
    const float x = level.goal.x, roofEnd = x + std::lerp(1.7f, 2.3f, hard);
    // Here column() makes a flat plate from x = -9 to roofEnd: with roofEnd at 1, its middle is -4
    // and its width 10.
    level.ledges = {ledge(x - 1.4f, x + 1.4f, floorY), column((roofEnd - 9) / 2, roofEnd + 9, -0.7f, -0.3f)};
    // The first stroke carries the ball past the roof's end. The second begins far to the right,
    // catches it and leads it back to the left under the roof.
    level.ways = {{behindBall(level), {roofEnd + 1.4f, 0.05f}},
                  {{x + 8.6f, 0.3f}, {x + 8.2f, -1}, {x + 7, -1.5f}, {x + 1.3f, level.goal.y - 0.5f}}};
    return level;
}

// ---- A road on which the vehicle has ten seconds before anything comes

constexpr float roadTop = -1.4f, firstAt = 14;

Level road(float end) {
    Level level;
    level.truck = true;
    level.rider = {0, roadTop + footOfTruck};
    level.ledges = {ledge(-5, end, roadTop)};
    return level;
}
// Road goes on for 3 units behind the goal: from 18 with the usual 6, the ledge ends at 27 and the
// goal is at 24.
void arrive(Level& level, float from, float top, float after = 6) {
    level.ledges.push_back(ledge(from, from + after + 3, top));
    level.goal = {from + after, top + footOfGoal};
}
std::vector<Vec2> bridge(float from, float low, float to, float high) {
    // A gap on one level or downwards needs 0.9 of overlap. A rise of 2 makes it 0.9 + 3.2 = 4.1,
    // which keeps the slope gentle enough for wheels.
    const float run = 0.9f + std::max(high - low, 0.0f) * 1.6f;  // a rise begins early
    // Both ends lie 0.1 below the road's top, so that the wheels meet no step.
    return {{from - run, low - 0.1f}, {to + 0.9f, high - 0.1f}};
}

Level gapTo(float width, float top) {
    Level level = road(firstAt);
    arrive(level, firstAt + width, top);
    level.ways = {bridge(firstAt, roadTop, firstAt + width, top)};
    return level;
}
Level gap(float hard, Random& chance) {
    return gapTo(std::lerp(2.5f, 6.5f, hard) + chance.number(0, 0.5f), roadTop);
}
Level up(float hard, Random& chance) {
    return gapTo(std::lerp(3, 5, hard) + chance.number(0, 0.5f), roadTop + std::lerp(0.7f, 2, hard));
}
Level down(float hard, Random& chance) {
    return gapTo(std::lerp(3, 6, hard) + chance.number(0, 0.5f), roadTop - std::lerp(0.5f, 1.4f, hard));
}

// A ramp up, a flat top that reaches 0.3 beyond both sides, and a ramp down. Ramps are 2.4 long
// for each unit of height, so a height of 1.4 begins 3.36 before `from`.
std::vector<Vec2> hump(float from, float to, float height) {
    return {{from - 2.4f * height, roadTop - 0.1f},
            {from - 0.3f, roadTop + height},
            {to + 0.3f, roadTop + height},
            {to + 2.4f * height, roadTop - 0.1f}};
}
constexpr float overThorns = thornHeight + 0.45f;
Level roadThorns(float hard, Random& chance) {
    Level level = road(firstAt + 4);
    // One thorn below 0.4, two from there, three from 0.8. Nothing is left to chance here, so
    // equal `hard` gives an equal level.
    const int count = 1 + int(hard * 2.5f);
    for (int i = 0; i < count; i++) level.thorns.push_back({firstAt + float(i), roadTop});
    arrive(level, firstAt + 4, roadTop);
    level.ways = {hump(firstAt - 0.5f, firstAt + float(count) - 0.5f, overThorns)};
    return level;
}
Level block(float hard, Random& chance) {
    Level level = road(firstAt + 4);
    const float height = std::lerp(1.3f, 1.9f, hard), width = 1 + chance.number(0, 1);
    level.ledges.push_back(column(firstAt + width / 2, width, roadTop, roadTop + height));
    // Begins just where the road ends, at 18, so there is no gap to bridge.
    arrive(level, firstAt + 4, roadTop);
    level.ways = {hump(firstAt, firstAt + width, height + 0.1f)};
    return level;
}
Level island(float hard, Random& chance) {
    Level level = road(firstAt);
    const float first = std::lerp(2, 4, hard) + chance.number(0, 0.5f),
                second = std::lerp(2, 4, hard) + chance.number(0, 0.5f);
    const float from = firstAt + first, to = from + std::lerp(5, 3.5f, hard);
    // Up or down with even chances, by 0.8 at most; at `hard` 0 the island is level with the road.
    const float height = roadTop + (chance.number(0, 1) < 0.5f ? -1.0f : 1.0f) * hard * 0.8f;
    level.ledges.push_back(ledge(from, to, height));
    arrive(level, to + second, roadTop);
    level.ways = {bridge(firstAt, roadTop, from, height), bridge(to, height, to + second, roadTop)};
    return level;
}

Level gapAndThorns(float hard, Random& chance) {
    Level level = road(firstAt);
    const float from = firstAt + std::lerp(2, 4, hard) + chance.number(0, 0.5f), thorns = from + 6;
    // The goal is 13 on, 7 behind the thorns. The hump begins 3.86 before the thorns, which is
    // 2.14 after the gap, while the bridge ends at 0.9, so the strokes stay apart.
    arrive(level, from, roadTop, 13);
    level.thorns = {{thorns, roadTop}};
    level.ways = {bridge(firstAt, roadTop, from, roadTop), hump(thorns - 0.5f, thorns + 0.5f, overThorns)};
    return level;
}

Level blockAndGap(float hard, Random& chance) {
    // The road ends at 22. The hump comes down by 19.52 at the latest and the bridge begins at
    // 21.1, so they don't meet.
    const float height = std::lerp(1.3f, 1.7f, hard), end = firstAt + 8;
    Level level = road(end);
    level.ledges.push_back(column(firstAt + 0.6f, 1.2f, roadTop, roadTop + height));
    const float to = end + std::lerp(2, 4, hard) + chance.number(0, 0.5f);
    arrive(level, to, roadTop);
    level.ways = {hump(firstAt, firstAt + 1.2f, height + 0.1f), bridge(end, roadTop, to, roadTop)};
    return level;
}

// ---- All levels

using Idea = Level (*)(float hard, Random& chance);
struct Lesson {
    Idea idea;
    int levels;
};
// Each new thing comes alone; then they take turns.
const std::vector<Lesson> lessons{
    {slope, 4}, {wall, 3},       {gap, 3},          {thornyWall, 2}, {block, 2}, {roof, 2},        {up, 2},
    {down, 1},  {roadThorns, 2}, {backAndForth, 2}, {island, 2},     {gate, 2},  {gapAndThorns, 2}};
// Each round has 14 levels, so 224 follow the 29 of the lessons: 253 in all.
constexpr int rounds = 16;
constexpr float hardAtFirst = 0.25f;  // the last level of a lesson

// Works on its own copy. Only x changes sign; since ledges are kept by their middles, widths stay
// right.
Level mirrored(Level level) {
    auto turn = [](auto& place) { place.x = -place.x; };
    turn(level.rider), turn(level.goal);
    for (auto& one : level.ledges) turn(one);
    for (auto& one : level.thorns) turn(one);
    for (auto& way : level.ways)
        for (auto& point : way) turn(point);
    return level;
}

// Rounds to two places, after make() has proved the level with its full numbers. The test that
// loads the file proves what was really written.
std::string numbers(std::initializer_list<float> all) {
    return listText(std::vector<float>(all), [](float one) { return toText(rounded(one, 2)); });
}
std::string placeText(Vec2 place) { return numbers({place.x, place.y}); }
// A ball and a level without thorns go unmentioned, as the defaults of Level say the same.
std::string lineOf(const Level& level) {
    std::string text = "- {" + std::string(level.truck ? "truck: true, " : "");
    text += "rider: " + placeText(level.rider) + ", goal: " + placeText(level.goal);
    text += ", ledges: " + listText(level.ledges, [](Vec4 one) {
                return numbers({one.x, one.y, one.z, one.w});
            });
    if (!level.thorns.empty()) text += ", thorns: " + listText(level.thorns, placeText);
    text += ", ways: " +
            listText(level.ways, [](const std::vector<Vec2>& way) { return listText(way, placeText); });
    return text + "}\n";
}

class FastLinesLevels : public LinesTest {
protected:
    // Good enough to be kept: most hands win, and nobody does without a stroke.
    Level make(Idea idea, float hard, bool turned, Random& chance) {
        std::string refused;
        for (int tries = 0; tries < 40; tries++) {
            Level level = idea(hard, chance);
            // A vehicle always drives to the right, so its levels are never turned.
            if (turned && !level.truck) level = mirrored(level);
            const LevelProof proof = proofOf(level);
            if (proof.won() >= 0.8f && !winsWithoutStroke(level)) return level;
            // Only the last refused level is kept, to show in the failure what was wrong with it.
            refused = lineOf(level) + formatText("hard {}\n", hard) + testing::PrintToString(proof);
        }
        ADD_FAILURE() << "no such level can be won, at " << hard << "\n" << refused;
        return {};
    }
};
}  // namespace

TEST_F(FastLinesLevels, DISABLED_Write) {
    std::string text = "# Made by levels_test.cpp, which tells how.\n";
    // A fixed seed, so that writing again gives the same levels as long as the ideas and the proof
    // stay the same.
    Random chance(1);
    bool turned = false;
    auto add = [&](Idea idea, float hard) {
        const Level level = make(idea, hard, turned, chance);
        // Turns only after a ball's level, so those change sides one by one, however many roads
        // lie between.
        if (!level.truck) turned = !turned;
        text += lineOf(level);
    };
    // Four levels get 0, 0.083, 0.167 and 0.25. The max() keeps a lesson of one level from
    // dividing by zero; it gets 0.
    for (const Lesson& lesson : lessons)
        for (int i = 0; i < lesson.levels; i++)
            add(lesson.idea, hardAtFirst * float(i) / float(std::max(lesson.levels - 1, 1)));
    // The first round is as hard as the lessons' end, the last one has 1. The fourteenth idea
    // changes from round to round.
    for (int round = 0; round < rounds; round++) {
        for (Idea idea : {Idea(wall), Idea(gap), Idea(roof), Idea(up), Idea(thornyWall), Idea(roadThorns),
                          Idea(twoWalls), Idea(block), Idea(gate), Idea(island), Idea(wallAndRoof),
                          Idea(down), Idea(backAndForth), round % 2 ? Idea(blockAndGap) : Idea(gapAndThorns)})
            add(idea, std::lerp(hardAtFirst, 1.0f, float(round) / float(rounds - 1)));
    }
    writeFile("games/physics_drawing/fast_lines/levels.data", text);
}

TEST_F(FastLinesLevels, SeveralHandsWinEachAndNoneWithoutAStroke) {
    const auto levels = loadData<std::vector<Level>>("games/physics_drawing/fast_lines/levels.data");
    EXPECT_GE(levels->size(), 240u);
    // A sample, as each proof takes many plays. 23 and the 14 levels of a round share no factor,
    // so the steps through the rounds fall on different places in them.
    for (size_t i = 0; i < levels->size(); i += 23) {
        const LevelProof proof = proofOf((*levels)[i]);
        EXPECT_GE(proof.won(), 0.8f) << "level " << i + 1 << "\n" << proof;
        EXPECT_FALSE(winsWithoutStroke((*levels)[i])) << "level " << i + 1;
    }
}

}  // namespace physics_drawing::fast_lines
