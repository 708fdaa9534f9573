/*
 * Plays the game through its real scenes, with simulated hands and simulated time. Most cases lay
 * a small level of their own through TouchTest, shoot, let seconds pass and then read the
 * manager's counters and what is on the screen. The waits are chosen around the delays in the game
 * code, just short of them or just past them. A disabled test at the end draws the levels and
 * writes the data file that the first test reads, using textOf for each entry.
 */
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/touch_ball/level_maker.h"
#include "games/physics_drawing/touch_ball/touch_test.h"

namespace physics_drawing::touch_ball {
namespace {
class TouchBall : public TouchTest {};

std::string textOf(const Level& level) {
    // These three lists are indexed by the enum values, so their order must be that of Hold, Kind
    // and Switch. A wrong order would write valid names with another meaning.
    constexpr const char* holds[] = {"none", "hook", "chain", "jumping"};
    constexpr const char* kinds[] = {"board",   "crate",  "bomb",   "bumper", "bubble",  "button",
                                     "cannon",  "laser",  "magnet", "portal", "flipper", "fan",
                                     "spinner", "slider", "gate",   "hatch"};
    constexpr const char* switches[] = {"animStart", "objDisappear", "animStop", "cannonStart",
                                        "fanStart",  "fanStop",      "objAppear"};
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto pin = [&](const Pin& it) {
        // Fields that hold their default are left out, here and for things: a pin without a hold,
        // a helper or a second point is written with its place alone.
        return "{at: " + point(it.at) +
               (it.hold != Hold::none ? std::string(", hold: ") + holds[int(it.hold)] : "") +
               (it.to != Vec2(0) ? ", to: " + point(it.to) : "") +
               (it.helper >= 0 ? ", helper: " + toText(it.helper) : "") + "}";
    };
    auto thing = [&](const Thing& it) {
        return "{" + (it.kind != Kind::board ? std::string("kind: ") + kinds[int(it.kind)] + ", " : "") +
               "at: " + point(it.at) + (it.size != Vec2(0) ? ", size: " + point(it.size) : "") +
               (it.turn != 0 ? ", turn: " + toText(it.turn) : "") +
               (it.to != Vec2(0) ? ", to: " + point(it.to) : "") +
               (it.target >= 0 ? formatText(", target: {0}, does: ", it.target) + switches[int(it.does)]
                               : "") +
               "}";
    };
    std::string text = "- {pins: " + listText(level.pins, pin);
    if (!level.things.empty()) text += ", things: " + listText(level.things, thing);
    return text + ", balls: " + toText(level.balls) + "}\n";
}
}  // namespace

TEST_F(TouchBall, LevelsAreWonByHandsThatTrembleAndNotByThemselves) {
    const auto levels = loadData<std::vector<Level>>("touch_ball/levels.data");
    ASSERT_EQ(int(levels->size()), levelCount);
    // Every twelfth level stands for the rest, 1, 13, 25 and so on, since each proof plays a level
    // many times.
    for (int number = 1; number <= levelCount; number += 12) {
        const LevelProof proof = proofOf((*levels)[number - 1]);
        EXPECT_GE(proof.won(), 0.8f) << "level " << number << "\n" << proof;
        EXPECT_TRUE(standsByItself((*levels)[number - 1])) << "level " << number;
    }
}

TEST_F(TouchBall, FromTheMenuThroughTheFirstLevelsAndBack) {
    // The hand plays until stop is set, which is when the last pin has fallen and not yet when the
    // win takes effect.
    auto win = [&] {
        PlayingHand hand({}, [] { return !game().stop; });
        solve(hand);
    };
    open("TouchBall", 3, true);
    tapButton("选择关卡");
    EXPECT_EQ(openTiles(), 5);
    tapButton("5");
    win();
    EXPECT_EQ(LocalPrefs::GetInt("Stars"), game().noOfBalls);
    // The win takes effect popupDelay, 2 seconds, after the last pin: at 1.9 the next level is
    // still closed, at 2.1 it is open.
    runSeconds(1.9);
    EXPECT_EQ(LocalPrefs::GetInt("TouchBall6"), 0);
    runSeconds(0.2);
    EXPECT_EQ(LocalPrefs::GetInt("TouchBall6"), 1);
    EXPECT_TRUE(isShown("Game/Over"));
    // Longer than the 3 seconds after which the page of the win gives way to the next level by
    // itself.
    runSeconds(3.1);
    EXPECT_EQ(game().levelText[0]->text, "第6关");

    tapButton("BtnSetting");
    tapButton("BtnHome");
    EXPECT_TRUE(isShown("Canvas/LevelPanel")) << "at the level that was played";
    EXPECT_EQ(LocalPrefs::GetInt("LevelNumber"), 0);
    EXPECT_EQ(openTiles(), 6);

    // The next day.
    TBLevelManager::levelnumber = 0;
    // With the static back at 0 the level has to come from the stored keys, of which TouchBall6 is
    // the highest.
    open("TouchBall", 3, true);
    tapButton("开始");
    EXPECT_EQ(game().levelText[0]->text, "第6关");
    win();
    runSeconds(2.2);
    tapButton("BtnHome");
    findOne<TBLevelSelctionCanvas>()->play();
    runSeconds(0.1);
    EXPECT_EQ(game().levelText[0]->text, "第7关");

    openLevel(levelCount);
    // Stands in for a win: the check starts after 1 second and the win follows 2 seconds later, so
    // 3.2 is enough.
    game().noOfPins = 0;
    runSeconds(3.2);
    EXPECT_EQ(sceneName(), "TouchBall");
    EXPECT_EQ(LocalPrefs::GetInt("TouchBall251"), 0);
}

TEST_F(TouchBall, ALevelIsLostWithTheLastBallUnlessTheLastPinStillFalls) {
    const Level level{.pins = {{{5, 0}, Hold::chain}}, .balls = 1};
    // The loss has to come first. A win leaves TouchBall2 set, and the loss is checked by that key
    // still being 0.
    for (bool falls : {false, true}) {
        openLevel(level);
        runSeconds(1);
        PlayingHand hand({}, [] { return true; });
        shoot(hand, {-2, 0});
        runSeconds(1.6);
        EXPECT_EQ(game().noOfBalls, 0);
        EXPECT_TRUE(game().losePanel->on());
        // The pin counts as fallen while the loss is already announced but still waiting, which
        // must cancel it and hide the panel.
        if (falls) game().stage->pins[0]->ColorChange();
        runSeconds(0.1);
        EXPECT_EQ(game().losePanel->on(), !falls);
        runSeconds(2.1);
        EXPECT_EQ(isShown("Game/Over"), falls);
        EXPECT_EQ(LocalPrefs::GetInt("TouchBall2"), falls);
    }

    openLevel({.pins = {{{5, 0}, Hold::chain}}, .things = {{Kind::bomb, {-3, -1.8f}}}});
    runSeconds(1);
    game().stage->pins[0]->ColorChange();
    PlayingHand hand({}, [] { return true; });
    runSeconds(0.1);
    EXPECT_TRUE(game().stop);
    // Sets by hand what a bomb would, after the win was announced and before it takes effect.
    // OnWin then returns early and the loss goes its way.
    game().gameOver = true;
    game().CheckStatus();
    runSeconds(2.2);
    EXPECT_FALSE(isShown("Game/Over")) << "a bomb after the last pin still loses";
}

TEST_F(TouchBall, TheSlingLaunchesByThePull) {
    const Level level{.pins = {{{9, 3}, Hold::chain}}, .balls = 3};
    // Each call opens the level afresh, so no shot is influenced by the one before. The ball flies
    // against the pull, hence a positive speed for a negative x.
    auto speedAfter = [&](Vec2 pull) {
        openLevel(level);
        runSeconds(1);
        PlayingHand hand({}, [] { return true; });
        shoot(hand, pull);
        return ball()->get<Body>()->velocity.x;
    };
    // A pull this weak does not count as a shot: the ball is back in the sling later and none is
    // spent.
    EXPECT_LT(speedAfter({-0.65f, 0}), 3);
    runSeconds(3);
    EXPECT_TRUE(ball()->waits());
    EXPECT_EQ(game().noOfBalls, 3);
    // About 6 units of speed for each unit of pull, so 2 gives 12 and 3 gives 18. Beyond 3 the
    // speed no longer grows, which the pull of 3.9 shows.
    EXPECT_NEAR(speedAfter({-2, 0}), 12, 0.6f);
    const float most = speedAfter({-3, 0});
    EXPECT_NEAR(most, 18, 0.9f);
    EXPECT_NEAR(speedAfter({-3.9f, 0}), most, 0.1f);

    // Straight up, it falls back into the pouch and costs nothing.
    speedAfter({0, -1.5f});
    runSeconds(2.2);
    EXPECT_TRUE(ball()->waits());
    EXPECT_EQ(game().noOfBalls, 3);
}

TEST_F(TouchBall, ABallIsSpentOnceWhateverEndsIt) {
    const std::vector<Thing> ends[] = {
        {},  // the milk
        {{Kind::laser, {-2, -4}, {0.5f, 6}}},
        {{Kind::board, {-1, -4}, {6, 0.5f}},
         {Kind::board, {2, -2}, {0.5f, 4}},
         {Kind::board, {-4, -3}, {0.5f, 2}}},
    };
    // One shot from three balls must leave exactly two. A ball that was counted by two of its ends
    // would leave one.
    for (const std::vector<Thing>& things : ends) {
        openLevel({.pins = {{{9, 3}, Hold::chain}}, .things = things, .balls = 3});
        runSeconds(1);
        PlayingHand hand({}, [] { return true; });
        shoot(hand, {-1.5f, -0.3f});
        runSeconds(8);
        EXPECT_EQ(game().noOfBalls, 2) << things.size();
        EXPECT_TRUE(ball()->waits());
    }
}

TEST_F(TouchBall, HooksBreakAtAHardKnock) {
    // The crate flies without gravity, so it meets the pin at about the speed given here. The
    // hook's limit lies between 1.4 and 1.7.
    for (auto [speed, breaks] : {std::pair(1.4f, false), {1.7f, true}}) {
        openLevel({.pins = {{{2, 0}, Hold::hook}}, .things = {{Kind::crate, {0.7f, 1.4f}}}});
        Body& crate = *game().stage->things[0]->get<Body>();
        crate.gravity = 0;
        crate.velocity = {speed, 0};
        runSeconds(1);
        EXPECT_EQ(game().noOfPins == 0, breaks) << speed;
    }
}

TEST_F(TouchBall, ABubbleCarriesTheBallUntilItIsTapped) {
    openLevel(
        {.pins = {{{9, 3}, Hold::chain}},
         .things = {{Kind::bubble, {-2, -1.6f}},  // in a cage that the ball gets into, and it not out of
                    {Kind::board, {-1.8f, 3}, {4, 0.5f}},
                    {Kind::board, {0, -0.5f}, {0.5f, 7}},
                    {Kind::board, {-3.6f, 1.15f}, {0.5f, 3.7f}},
                    {Kind::board, {-3.6f, -3.6f}, {0.5f, 2}}}});
    runSeconds(1);
    PlayingHand hand({}, [] { return true; });
    shoot(hand, {-2, 0});
    runSeconds(14);
    ASSERT_TRUE(ball()->inBubble);
    // A ball in a bubble is still in play, so none is spent until the tap lets it fall.
    EXPECT_EQ(game().noOfBalls, 3);
    tapAt(placeOnScreen(ball()->object()));
    EXPECT_FALSE(ball()->inBubble);
    runSeconds(3);
    EXPECT_EQ(game().noOfBalls, 2);
}

// Of some fair levels each place gets the one that is about as hard as it should be there.
TEST_F(TouchBall, DISABLED_WriteLevels) {
    constexpr int choice = 3;
    // The fixed seed makes the draws repeatable from one run to the next.
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    const Ingredient* main = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        main = &ingredientFor(number, main, chance);
        // The effort aimed at rises evenly with the number, from near 2.3 at the start to 18 at
        // the last level; halfway it is 10.15.
        const float wanted = mix(2.3f, 18.0f, float(number) / levelCount);
        std::optional<Level> best;
        float leastOff = 1000;
        for (int i = 0; i < choice; i++) {
            float effort = 0;
            auto isFair = [&](const Level& level) {
                // Leaves the effort of the level tested last in the variable outside. The
                // comparison below relies on that being the level drawnLevel returns.
                const LevelProof proof = proofOf(level, severalHands, 1);
                effort = proof.effort();
                // Below level 100 each hand has to win, from there on 80 percent are enough. The
                // slow wait for falling pins is skipped when the hands have already failed.
                return proof.won() >= (number < 100 ? 1 : 0.8f) && standsByItself(level);
            };
            Level level = drawnLevel([&](int) { return drawLevel(number, *main, chance); }, isFair);
            // Of the three candidates the one closest to the wanted effort stays; on a tie the
            // earlier one is kept.
            if (std::abs(effort - wanted) >= leastOff) continue;
            leastOff = std::abs(effort - wanted);
            best = level;
        }
        std::cout << formatText("level {0}: off by {1}\n", number, leastOff);
        file += textOf(*best);
    }
    writeFile("games/physics_drawing/touch_ball/levels.data", file);
}

}  // namespace physics_drawing::touch_ball
