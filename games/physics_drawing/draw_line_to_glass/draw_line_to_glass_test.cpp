/*
 * Checks the game from the outside, with taps, drawn lines and saved progress, and also holds the
 * generator of its levels. The fixture adds the measures the generator needs: whether a plain
 * straight line wins, how many inexact copies of the solution win, and where the water falls when
 * no toad is there. WriteLevels chains them: a draft is drawn, streamOf lets its water run,
 * withToad finishes the level, and isFair keeps or refuses it. EveryLevelIsWonByItsLine then plays
 * the saved file, level by level.
 */
#include "engine/physics/body.h"
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/kit/test_play.h"
#include "games/physics_drawing/draw_line_to_glass/glass_test.h"
#include "games/physics_drawing/draw_line_to_glass/level_maker.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
class DrawLineToGlass : public GlassTest {
protected:
    // The first that comes to mind: from under the tap to the glass.
    bool wonByAStraightLine(const Level& level) {
        // The line runs towards the toad, so side tells which way is forward; the start lies 0.7
        // behind the tap and the end 0.8 before the middle of the glass.
        const float side = level.toad.x > level.spout.x ? 1 : -1;
        const Vec2 rim = level.toad + Vec2(-side * 0.8f, toadHeight + 0.3f);
        return std::ranges::any_of(std::vector{1.5f, 2.3f, 3.1f}, [&](float below) {
            // The start is kept at least 0.3 above the end, so that the line slopes down even
            // where the glass stands high.
            const Vec2 from{level.spout.x - side * 0.7f, std::max(level.spout.y - below, rim.y + 0.3f)};
            return proofOf(level, {from, rim}, {{"straight"}}).won() > 0;
        });
    }
    // Children who have the idea draw the line only somewhere near. Answers how many of them win, or none
    // when it is fewer than that.
    int wonLoosely(const Level& level, int atLeast, Random& chance) {
        constexpr int children = 8;
        const Vec2 middle = pointAlong(level.solution, lengthOf(level.solution) / 2);
        int won = 0;
        // Stops as soon as the children left can't reach atLeast any more: when six of eight must
        // win, the third loss ends it.
        for (int i = 0; i < children && won + children - i >= atLeast; i++) {
            const Vec2 shift = randomInCircle(chance) * 0.35f;
            const float turn = radians(randomFloat(-7, 7, chance)), size = randomFloat(0.85f, 1.25f, chance);
            // along is the turned and stretched x axis, and (-along.y, along.x) the y axis that
            // goes with it, so the sum below turns and scales the line about its middle.
            const Vec2 along{std::cos(turn) * size, std::sin(turn) * size};
            std::vector<Vec2> way;
            for (Vec2 point : level.solution) {
                const Vec2 from = point - middle;
                way.push_back(middle + shift + along * from.x + Vec2(-along.y, along.x) * from.y);
            }
            won += proofOf(level, way, {{"loose", 0.1f, 15}}).won() > 0;
        }
        return won >= atLeast ? won : 0;
    }
    // Without the toad, where would the water go?
    Stream streamOf(Level level) {
        // Level width is 16, so at 40 the toad stands far outside and catches nothing.
        level.toad = {40, trayHeight};
        openLevel(level);
        Stream stream(rimHeights);
        std::map<const Object*, float> heights;
        PlayingHand hand({"exact"}, [] { return true; });
        // Tasks whose line depends on the toad have no solution yet at this stage; a tap lets the
        // water out without a line.
        if (level.solution.empty()) hand.wait(1), hand.tap(pointOnScreen(Vec2(0, 4.5f)));
        else hand.draw(level.solution);
        for (int frame = 0; frame < 300; frame++) {
            runFrame(PlayingHand::frame, false);
            for (Ref<Object>& drop : game().stage->tap->t->children()) {
                if (!nameHas(*drop, "Water")) continue;
                const Vec2 place = flat(drop->position());
                // A drop seen for the first time enters with its present height, so it can't count
                // as having crossed anything in that frame.
                const auto [before, isNew] = heights.emplace(&*drop, place.y);
                // A drop counts for a height when it was at or above it a frame ago and is below
                // it now: from 1.0 to 0.8 it passes 0.9, and its x is noted there. One fast drop
                // may pass several heights in one frame.
                for (int i = 0; i < rimHeights; i++)
                    if (before->second >= rimHeight(i) && place.y < rimHeight(i))
                        stream[size_t(i)].push_back(place.x);
                before->second = place.y;
            }
        }
        return stream;
    }
};

// One entry of the level file. A turn of 0 and hangs: false are left out, as they equal the
// defaults in Thing and Level.
std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    auto thing = [&](const Thing& one) {
        return "{kind: " + std::string(enumNames<Kind>[size_t(one.kind)]) + ", at: " + point(one.at) +
               ", size: " + point(one.size) + (one.turn != 0 ? ", turn: " + toText(one.turn) : "") + "}";
    };
    return "- {spout: " + point(level.spout) + ", toad: " + point(level.toad) +
           (level.hangs ? ", hangs: true" : "") + ", things: " + listText(level.things, thing) +
           ", solution: " + listText(level.solution, point) + "}\n";
}
}  // namespace

TEST_F(DrawLineToGlass, EveryLevelIsWonByItsLine) {
    const auto levels = loadData<std::vector<Level>>("draw_line_to_glass/levels.data");
    ASSERT_EQ(int(levels->size()), maxLevel);
    for (int number = 1; const Level& level : *levels) {
        const LevelProof proof = proofOf(level, level.solution, {{"exact"}, {"trembling", 0.15f, 25}});
        EXPECT_GT(proof.won(), 0) << "level " << number << "\n" << proof;
        number++;
    }
}

TEST_F(DrawLineToGlass, FromTheFirstLevelToTheNext) {
    open("DrawLineToGlass", 3, true);
    EXPECT_EQ(LocalPrefs::GetInt(starKey(200)), -1);
    EXPECT_FALSE(LocalPrefs::HasKey(starKey(1)));
    tapButton("选择关卡");
    EXPECT_EQ(openTiles(), 1);
    tapButton("BtnHome");
    const Vec2 start = middleOnScreen(*findObject("Game/Start/BtnStart"));
    // The second tap comes when the round already runs, and must not be taken for the tap that
    // lets the water out.
    for (int taps = 0; taps < 2; taps++) tapAt(start), runSeconds(0.1);
    EXPECT_TRUE(game().running() && game().canDraw) << "the second tap on the button is no line";
    runSeconds(1);

    PlayingHand hand({}, [] { return game().running(); });
    hand.draw((*game().Golist)[0].solution);
    EXPECT_FALSE(game().canDraw);
    EXPECT_EQ(findObject("Line(Clone)")->get<Body>()->mass, 300);
    tapAt(pointOnScreen(Vec2(3, 3)));  // there is one line only
    EXPECT_FALSE(findOne<GlassPen>()->stroke);
    hand.wait(10);
    EXPECT_TRUE(game().IsWin);
    EXPECT_EQ(LocalPrefs::GetInt(starKey(1)), 3);
    EXPECT_EQ(LocalPrefs::GetInt(starKey(2)), 0);
    // Long enough for showStars to reach the third star.
    runSeconds(4);
    EXPECT_TRUE(game().WinStar[2]->on());
    EXPECT_EQ(game().WinStar[2]->get<Image>()->picture, findPicture("emoji/star")) << "not a missing one";
    EXPECT_FALSE(isShown("Game/Over/Ways/BtnAgain"));
    goOn("下一关");
    EXPECT_EQ(textAt("Game/Play/Page/Score"), "关 卡 2");

    // Home leads to the list of levels; the next day begins where this one ended.
    tapButton("BtnSetting");
    tapButton("BtnHome");
    runSeconds(0.5);
    EXPECT_EQ(openTiles(), 2);
    // currLevel is static and would survive the reopening. Set back to 1, it shows that StartGame
    // finds level 2 from the saved progress alone.
    HCDL_GameManager::currLevel = 1;
    open("DrawLineToGlass", 3, true);
    EXPECT_FALSE(isShown("Game/LevelPage"));
    tapButton("开始");
    EXPECT_EQ(HCDL_GameManager::currLevel, 2);
}

TEST_F(DrawLineToGlass, InkCostsStars) {
    struct Line {
        std::vector<float> pieces;
        int stars;
        float ink;
    };
    // Ink is 1 - length / 20. A line of 5 leaves 0.75, exactly the bound of the third star, which
    // still counts; 5.1 leaves 0.745 and loses it. The last case draws 23 and stops at 0, and has
    // to stay last, because the checks after the loop go on from its empty ink.
    for (const auto& [pieces, stars, ink] : {Line{{5}, 3, 0.75f},
                                             {{5.1f}, 2, 0.745f},
                                             {{8, 8}, 0, 0.2f},
                                             {{10.1f}, 1, 0.495f},
                                             {{19, 4}, 0, 0}}) {
        openLevel(1);
        for (float piece : pieces) game().spend(piece);
        EXPECT_EQ(game().starCount, stars) << ink;
        EXPECT_NEAR(game().ink, ink, 1e-5f);
    }
    EXPECT_EQ(game().PercentText->text, "0%");

    // Without any star it is won all the same, and the latest result counts.
    LocalPrefs::SetInt(starKey(1), 3);
    game().Win();
    EXPECT_EQ(LocalPrefs::GetInt(starKey(1)), 0);
    EXPECT_EQ(LocalPrefs::GetInt(starKey(2)), 0);

    // Makes 16 the last open level, so the list should turn to the page that begins with it.
    for (int number = 3; number <= 16; number++) LocalPrefs::SetInt(starKey(number), 0);
    open("DrawLineToGlass", 3, true);
    tapButton("选择关卡");
    EXPECT_EQ(findAll<LevelTile>()[0]->number->text, "16") << "the list opens where the child is";
}

TEST_F(DrawLineToGlass, ATapLetsTheWaterOut) {
    openLevel(Level{.spout = {-3, 2}, .toad = {3, trayHeight}, .solution = {{-3, 0}, {2, -1}}});
    // The countdown begins in StopDraw, so waiting before the line is drawn ends nothing.
    runSeconds(20);
    EXPECT_TRUE(game().canDraw) << "nothing hurries the child";
    EXPECT_FALSE(game().hint->on()) << "only its button shows the way";
    // Seven units long, which leaves 0.65 of the ink and so two stars.
    traceInWorld({{-6, 0}, {1, 0}}, 0.05f);
    EXPECT_EQ(game().starCount, 2);
    input.releaseAll();
    runSeconds(0.1);
    EXPECT_EQ(game().starCount, 3) << "a line that is taken away costs nothing";
    EXPECT_EQ(game().ink, 1);
    tapAt(pointOnScreen(Vec2(0, 0)));
    EXPECT_FALSE(game().canDraw);
    // Between the 6 seconds for filling and the 7 at which the round is lost, so it still runs.
    runSeconds(6.5);
    // Three of the children are not water.
    EXPECT_EQ(game().stage->tap->t->childCount() - 3, game().stage->tap->maxWater);
    EXPECT_TRUE(game().running());

    // Water that fills the glass in the last second still wins.
    game().Win();
    runSeconds(3);
    EXPECT_TRUE(isShown("Game/Over/Ways/BtnNext"));
    EXPECT_FALSE(isShown("Game/Over/Lost"));

    openLevel(Level{.spout = {-3, 2}, .toad = {3, trayHeight}});
    runSeconds(1);
    tapAt(pointOnScreen(Vec2(0, 0)));
    // Outlasts the 6 and 1 seconds of Restart, so this round is lost.
    runSeconds(9);
    EXPECT_TRUE(isShown("Game/Over/Ways/BtnAgain"));
    EXPECT_FALSE(isShown("Game/Over/Ways/BtnNext"));
    EXPECT_EQ(HCDL_GameManager::currLevel, 1);
    goOn("再玩一次");
    EXPECT_TRUE(game().canDraw);
}

TEST_F(DrawLineToGlass, ALineStopsAtThings) {
    // The wood covers x from -0.5 to 0.5 at the height of the line.
    openLevel(Level{.spout = {-3, 2}, .toad = {5, trayHeight}, .things = {{Kind::wood, {0, 0}, {1, 4}}}});
    std::vector<Vec2> way;
    // The points 0 and 0.3 lie in the wood and can't begin a line. From 2, the points at -2 and
    // -1.5 could only be reached through it, so they are passed over until 2.5 is free again.
    for (float x : {0.0f, 0.3f, 1.0f, 1.5f, 2.0f, -2.0f, -1.5f, 2.5f})
        way.push_back(pointOnScreen(Vec2(x, 0)));
    trace(way);
    std::vector<float> kept;
    for (Vec2 point : findOne<GlassPen>()->stroke->points) kept.push_back(rounded(point.x, 1));
    EXPECT_EQ(kept, (std::vector<float>{1, 1.5f, 2, 2.5f}));
    letGo();
}

TEST_F(DrawLineToGlass, HotThingsTurnWaterToSteam) {
    openLevel(Level{.spout = {0, 2}, .toad = {5, trayHeight}, .things = {{Kind::coals, {0, -2}, {6, 0.6f}}}});
    runSeconds(1);
    tapAt(pointOnScreen(Vec2(-5, 0)));
    Ref<Object> drop;
    waitUntil([&] { return bool(drop = findObject("Water(Clone)")); });
    // Steam rises, which shows as a gravity below zero.
    waitUntil([&] { return drop->get<Body>()->gravity < 0; });
    runSeconds(0.5);
    // Half its size after half a second; a little over a second after it turned, the drop is gone.
    EXPECT_NEAR(drop->localScale().x, 0.5f, 0.05f);
    runSeconds(0.6);
    EXPECT_FALSE(drop);
}

TEST_F(DrawLineToGlass, AfterTheLastLevelComesTheirList) {
    openLevel(maxLevel);
    game().Win();
    EXPECT_EQ(HCDL_GameManager::currLevel, -1);
    runSeconds(3);
    goOn("下一关");
    EXPECT_TRUE(isShown("Game/LevelPage"));
    // begin turns the -1 back into the last level.
    game().begin(0);
    EXPECT_EQ(HCDL_GameManager::currLevel, maxLevel);
}

// Writes the level file rather than checking anything; googletest skips names that start with
// DISABLED_ unless told to run them. The seed is fixed, and every draw and trial below takes from
// this one source, so a change in their order changes the levels that follow.
TEST_F(DrawLineToGlass, DISABLED_WriteLevels) {
    struct Made {
        const Recipe* recipe;
        Level level;
        float effort;
    };
    constexpr int thoughtFrom = 80;  // no straight line is enough
    std::vector<Made> made;
    // recipeAfter takes the number of the next level from the length of this list, so exactly one
    // recipe is added per level.
    std::vector<const Recipe*> before;
    Random chance(1);
    for (int number = 1; number <= maxLevel; number++) {
        const Recipe& recipe = recipeAfter(before, chance);
        before.push_back(&recipe);
        // From 0 at the first level to 1 at the last; level 100 gets 99 / 199, about 0.5.
        const float hard = float(number - 1) / float(maxLevel - 1);
        float effort = 0;
        std::cout << number << " " << enumNames<Task>[size_t(recipe.task)] << ": ";
        auto draw = [&](int) -> std::optional<Level> {
            const std::optional<Level> draft = draftLevel(recipe, hard, chance);
            if (!draft) return {};
            return withToad(*draft, recipe, streamOf(*draft), chance);
        };
        auto isFair = [&](const Level& level) {
            const LevelProof proof = proofOf(level, level.solution, {{"exact"}, {"clumsy", 0.5f, 40}}, 0);
            // Refuses a level that its own line doesn't win, whose first game keeps fewer than
            // three stars, or that a mere tap wins. The chain stops at the first reason, which
            // saves playing the later proofs.
            if (proof.won() < 1 || proof.games.front().stars < 3 || wonByATap(level) ||
                (number >= thoughtFrom && wonByAStraightLine(level)))
                return false;
            const int won = wonLoosely(level, number < 40 ? 6 : 4, chance);
            // Each loose line that wins takes ten off, so forgiving levels count as easier. The
            // value leaves through the outer variable, for the level judged last.
            effort = proof.effort() - float(won) * 10;
            return won > 0;
        };
        const Level level = drawnLevel(draw, isFair);
        // The recipe is kept beside the level so that the sorting below swaps only within one
        // recipe: efforts of 50 and 30 become 30 and 50, while the order of recipes stays.
        made.push_back({&recipe, level, effort});
    }
    // The easiest of each kind comes first.
    for (auto one = made.begin(); one != made.end(); ++one)
        for (auto later = one + 1; later != made.end(); ++later)
            if (later->recipe == one->recipe && later->effort < one->effort)
                std::swap(one->level, later->level), std::swap(one->effort, later->effort);
    std::string file = "# Made by level_maker.cpp.\n";
    for (int number = 1; Made & one : made) {
        file += textOf(one.level);
        std::cout << formatText("{0} {1} {2}\n", number++, enumNames<Task>[size_t(one.recipe->task)],
                                one.effort);
    }
    writeFile("games/physics_drawing/draw_line_to_glass/levels.data", file);
}

}  // namespace physics_drawing::draw_line_to_glass
