/*
 * Plays bottle tap in the real scenes and checks its rules: the stored levels can be won, progress
 * survives the way through the menus, the last cap has its time, and an emptied bottle clears the
 * way. The disabled last test isn't a check but the tool that draws the levels and writes
 * levels.data, using textOf for the format.
 */
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/bottle_tap/bottle_test.h"
#include "games/physics_drawing/bottle_tap/level_maker.h"

namespace physics_drawing::bottle_tap {
namespace {
class BottleTap : public BottleTest {};

// Writes a level as one list entry. Turn, can, boards and whirls are left out where they hold
// nothing special, which keeps the file short.
std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    auto bottle = [&](const Bottle& one) {
        return "{at: " + point(one.at) + (one.turn != 0 ? ", turn: " + toText(one.turn) : "") +
               (one.can ? ", can: true}" : "}");
    };
    std::string text =
        "bottles: " + listText(level.bottles, bottle) + ", stars: " + listText(level.stars, point);
    if (!level.boards.empty())
        text += ", boards: " + listText(level.boards, [&](const Board& one) {
                    return "{at: " + point(one.at) + ", size: " + point(one.size) + "}";
                });
    if (!level.whirls.empty())
        text += ", whirls: " + listText(level.whirls, [&](const Whirl& one) {
                    return "{from: " + point(one.from) + ", to: " + point(one.to) + "}";
                });
    return "- {" + text + ", solution: " + listText(level.solution, [](int one) { return toText(one); }) +
           "}\n";
}
}  // namespace

TEST_F(BottleTap, EveryLevelIsWonByItsSolution) {
    const auto levels = loadData<std::vector<Level>>("bottle_tap/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    for (int number = 1; const Level& level : *levels) {
        // Each solution must hold both for an exact hand and for one that trembles.
        const LevelProof proof = proofOf(level, {{"exact"}, {"trembling", 0.15f, 25}});
        EXPECT_EQ(proof.won(), 1) << "level " << number << "\n" << proof;
        number++;
    }
}

TEST_F(BottleTap, FromTheMenuThroughTheLevelsAndBack) {
    auto win = [&] {
        PlayingHand hand({}, [&] { return game().running(); });
        solve(hand, (*game().levels)[game().levelNo - 1]);
        hand.waitFor([] { return false; });
        // Long enough for the result page, which comes 1.5 seconds after a win.
        runSeconds(2);
    };
    open("BottleTap", 3, true);
    tapButton("开始");
    EXPECT_EQ(game().levelNo, 1);
    EXPECT_EQ(LocalPrefs::GetInt("BTLevel1"), 1);
    win();
    tapButton("下一关");
    EXPECT_EQ(game().TextTitle[0]->text, "第2关");
    win();
    EXPECT_EQ(LocalPrefs::GetInt("BTLevel2"), 2);
    EXPECT_EQ(LocalPrefs::GetInt("BTLevel3"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("LevelCount"), 3);
    // The win stored level 3, so playing level 2 again shows that Retry puts the number back.
    tapButton("BtnOnceMore");
    EXPECT_EQ(game().levelNo, 2);

    // The next day.
    open("BottleTap", 3, true);
    tapButton("选择关卡");
    EXPECT_EQ(openTiles(), 15);
    tapButton("1");
    win();
    // Winning level 1 again marks level 2 as reached, which must not lower its 2 to 1.
    EXPECT_EQ(LocalPrefs::GetInt("BTLevel2"), 2) << "won once is won for ever";

    // Far more than there are levels, so the number must be cut down to the last one.
    openLevel(400);
    EXPECT_EQ(game().levelNo, levelCount);
    win();
    tapButton("下一关");
    EXPECT_EQ(sceneName(), "BottleTap");
}

TEST_F(BottleTap, TheLastCapHasThreeAndAHalfSeconds) {
    // Neither reaches the star by itself.
    const Level level{.bottles = {{{-4, -3.85f}}, {{4, -4.01f}, -45, true}}, .stars = {{-8, 2}}};
    // The limit is 3.5 seconds: after 2 the round still runs, after 4 it is lost.
    for (auto [seconds, won] : {std::pair(2.0, true), {4.0, false}}) {
        openLevel(level);
        tapOn(bottle(0)->object());
        // Longer than the limit, yet the round goes on, because the time only starts with the last
        // bottle.
        runSeconds(5);
        EXPECT_TRUE(game().running());
        tapOn(bottle(1)->object());
        runSeconds(seconds);
        EXPECT_EQ(game().running(), won);
        // Hands over the star directly. In a lost round it must change nothing, so the progress
        // stays at 1.
        game().starTaken();
        runSeconds(2);
        EXPECT_EQ(LocalPrefs::GetInt("BTLevel1"), won ? 2 : 1);
        EXPECT_EQ(isShown("Game/Over/Ways/BtnNext"), won);
        // Progress never falls by itself, so the 2 of the first round would hide the 1 expected in
        // the second.
        LocalPrefs::SetInt("BTLevel1", 0);
    }
}

TEST_F(BottleTap, TheThirdTapClearsTheWayForTheOthers) {
    // One lies over the other, whose cap must get through.
    const Level level{.bottles = {{{0, 0}, 90}, {{0, -3.85f}}}, .stars = {{0, 1.5f}, {8, -4}}};
    openLevel(level);
    // Taken now, as the bottle is gone after the third tap and can't be asked for its cap any
    // more.
    Ref<BTBottleCap> cap = bottle(0)->bottleCap;
    for (int taps = 1; taps <= 3; taps++) {
        EXPECT_TRUE(bottle(0));
        tapOn(bottle(0)->object());
    }
    EXPECT_FALSE(bottle(0));
    EXPECT_TRUE(cap) << "it flies on";
    tapOn(bottle(1)->object());
    runSeconds(1);
    // The far star at x = 8 keeps this from being a win, so the count can be read in a running
    // round.
    EXPECT_EQ(game().starsCollect, 1);

    // The counterpart: with the upper bottle left in place, the same cap doesn't get to the star.
    openLevel(level);
    tapOn(bottle(1)->object());
    runSeconds(1);
    EXPECT_EQ(game().starsCollect, 0);
    EXPECT_FALSE(bottle(1)->bottleCap);
}

TEST_F(BottleTap, DISABLED_WriteLevels) {
    // A fixed seed, so that the same code draws the same levels again.
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    const Recipe* recipe = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        recipe = &recipeAfter(recipe, number, chance);
        // How much luck a level may need falls towards 0.1 at the last level. Each failed draw
        // loosens it a little: with before at 999 the limit is 1000 / 20000 = 0.05 higher, so the
        // search doesn't stay stuck on a strict limit.
        const float mostLuck = mix(0.6f, 0.1f, float(number) / levelCount);
        auto draw = [&](int before) {
            return drawLevel(number, *recipe, mostLuck + float(before + 1) / 20000, chance);
        };
        file += textOf(drawnLevel(draw, [&](const Level& level) { return proofOf(level).won() >= 0.8f; }));
    }
    // Written in one go at the end, so the old file stays until each level has been drawn.
    writeFile("games/physics_drawing/bottle_tap/levels.data", file);
}

}  // namespace physics_drawing::bottle_tap
