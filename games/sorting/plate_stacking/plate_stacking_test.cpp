/*
 * Plays the game through its scene, with real taps and simulated time. A test opens a level from
 * the game's data with play, or writes a small one as strings with lay, then moves plates and
 * reads the stacks back with seen. The strings run from the bottom up while Items runs from the
 * top down, so seen turns one round to compare them. The waits are part of the tests: some let a
 * move end, others look while plates are still in the air.
 */
#include "games/sorting/plate_stacking/plate_stacking.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/plate_stacking/effects.h"
#include "games/sorting/plate_stacking/level_maker.h"
#include "games/sorting/sorting_kit/easing.h"

namespace sorting::plate_stacking {
namespace {
const std::string levelsPath = "games/sorting/plate_stacking/levels.data";

class PlateStacking : public GameTest {
protected:
    // The level number has to be stored before the scene opens. The copy of the stack list keeps
    // the indices of a test steady when emptied stacks leave the level's own list.
    void play(int level) {
        LocalPrefs::SetInt("PlateStackedSceneSaved", level);
        open("PlateStacked");
        runSeconds(0.4, 0.05);
        stacks = loop().GetCurrentLevel().CubeGroups;
    }
    // Side by side, each from the bottom up; one that begins with ^ stands on the one before.
    void lay(const std::vector<std::string>& plates) {
        // Builds one level of data. For YY, ^RB, BR the stacks stand at [2, 0, 0], [2, 1, 0] and
        // [4, 0, 0], since a new place is two half cells further on and ^ adds a storey.
        std::string list;
        int x = 0, storey = 0;
        for (const std::string& one : plates) {
            const bool above = one[0] == '^';
            storey = above ? storey + 1 : 0;
            x += above ? 0 : 2;
            list += formatText("{{at: [{}, {}, 0], plates: {}}},", x, storey, one.substr(above));
        }
        // Drops the comma after the last stack.
        list.pop_back();
        laid = addContentSource(std::make_shared<TextSource>(
            std::map<std::string, std::string>{{levelsPath, "- {tallest: 4, stacks: [" + list + "]}"}}));
        forgetContent();
        play(1);
    }
    // Aims at the top plate, so the stack must not be empty.
    void tap(int stack) { tapOn(stacks[stack]->Items[0]->object()); }
    void move(int from, int to, float wait = 4) {
        tap(from);
        tap(to);
        runSeconds(wait);
    }
    // As they stand to the eye, from the bottom up.
    std::string seen(int stack) {
        Plates plates = stacks[stack]->object().getAllBelow<PlateStackedItem>();
        std::ranges::sort(plates, {}, [](auto& plate) { return plate->object().position().y; });
        EXPECT_EQ(Plates(plates.rbegin(), plates.rend()), stacks[stack]->Items);
        std::string signs;
        for (auto& plate : plates) {
            const Vec3 rest(0, -0.675f + tileSize * float(signs.size()), 0);
            // A plate that has landed from a move rests a quarter of its height higher, 0.034,
            // which this tolerance takes in.
            EXPECT_LT(glm::distance(plate->object().localPosition(), rest), 0.04f);
            EXPECT_EQ(plate->Renderers[0]->active(), stacks[stack]->unlocked());
            signs += colorSigns[size_t(plate->ItemColor)];
        }
        return signs;
    }
    static PlateStackedGameLoop& loop() { return *PlateStackedGameLoop::Instance(); }
    // For a move; none when there is no move.
    static Ref<PlateStackedCubeGroup> nextTap() {
        const Stacks playable = loop().playableStacks();
        auto partnerOf = [&](const Ref<PlateStackedCubeGroup>& stack) -> Ref<PlateStackedCubeGroup> {
            for (const Ref<PlateStackedCubeGroup>& other : playable)
                if (stack && other != stack && other->CorrectTopItems(*stack)) return other;
            return {};
        };
        if (Ref<PlateStackedCubeGroup> goal = partnerOf(loop().CurCubeGroup)) return goal;
        for (const Ref<PlateStackedCubeGroup>& stack : playable)
            if (partnerOf(stack)) return stack;
        return {};
    }
    static GameStatus status() { return GameManager::Instance()->status; }

    Stacks stacks;
    std::shared_ptr<void> laid;
};
}  // namespace

// GoogleTest skips names that begin with DISABLED_ unless told otherwise. Run on purpose, it
// overwrites the level data with what levelsFile makes.
TEST_F(PlateStacking, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(PlateEasing, TheElasticCurvesSwingWide) {
    using enum PlateStackedEaseType;
    // The two curves mirror each other: 1 - (-0.227) = 1.227, at 0.9 and at 1 - 0.9.
    EXPECT_NEAR(ApplyEase(EaseInElastic, 0.9f), -0.227f, 0.001f);
    EXPECT_NEAR(ApplyEase(EaseOutElastic, 0.1f), 1.227f, 0.001f);
}

TEST_F(PlateStacking, TwoMovesWinTheFirstLevel) {
    open("PlateStacked");
    runSeconds(3);
    // Three seconds have passed, yet the clock is still full because it waits for the first tap.
    EXPECT_EQ(UIManager::Instance()->TimeText->text, "01:30");
    for (int taps = 0; taps < 4; taps++) {
        runSeconds(2);
        tapOn(nextTap()->Items[0]->object());
    }
    runSeconds(1.5);
    EXPECT_EQ(status(), GameStatus::Win);
    EXPECT_EQ(LocalPrefs::GetInt("PlateStackedgem"), 10);
    EXPECT_EQ(LocalPrefs::GetInt("PlateStackedmaxLevel1.0.0"), levelCount);
    tapButton("下一关");
    runSeconds(0.1);
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第2关");
}

TEST_F(PlateStacking, TheClockLosesTheLevel) {
    play(3);
    // One tap sets the clock going; without it the level would never run out.
    tap(0);
    runSeconds(loop().GetCurrentLevel().Time + 0.5, 0.25);
    EXPECT_EQ(status(), GameStatus::GameOver);
    EXPECT_EQ(UIManager::Instance()->TimeText->text, "00:00");
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(UIManager::Instance()->LevelText->text, "第3关");
    EXPECT_EQ(status(), GameStatus::Playing);
}

TEST_F(PlateStacking, RunsAreLiftedMovedAndClearedByTens) {
    // The two single G stacks always leave a move open, so that no deal disturbs the counts below.
    lay({"BRRR", "BRR", "GRRRRRRR", "G", "G"});
    auto outlined = [&](int plate) { return stacks[0]->Items[plate]->Renderers[0]->material->outline > 0; };
    // An odd number of taps leaves the stack lifted. The three R are outlined, the B beneath them
    // is not.
    for (int i = 0; i < 5; i++) tap(0);
    EXPECT_TRUE(outlined(2) && !outlined(3));
    tap(3);
    EXPECT_TRUE(stacks[3]->selected && !outlined(0));
    tap(3);
    runSeconds(0.3);
    EXPECT_EQ(seen(0), "BRRR");

    // Three plates hop 0.1 seconds apart for 0.15 seconds, so the last lands after 0.35. The label
    // counts the whole run of five, not just the three that came.
    move(0, 1, 0.45f);
    EXPECT_EQ(findOne<PlateStackedInfoText3D>()->text->text, "5");
    EXPECT_EQ(seen(1), "BRRRRR");
    // Seven R and five make twelve; the top ten clear and two stay on the G.
    move(1, 2);
    EXPECT_EQ(seen(2), "GRR");
    move(0, 1);
    EXPECT_FALSE(stacks[0]->object().on());
    EXPECT_EQ(loop().shuffleCount, 0);
}

TEST_F(PlateStacking, ACoverOpensWhenThePlatesAboveHaveCleared) {
    lay({"BBBBB", "^RRRRR", "RRRRR", "BBBBB"});
    tap(0);
    EXPECT_FALSE(stacks[0]->unlocked() || loop().CurCubeGroup == stacks[0]);
    loop().releaseSelection();
    move(2, 1);
    // The cover has to open before the board is checked for a move. Otherwise stack 3 would stand
    // alone and be dealt anew.
    EXPECT_EQ(loop().shuffleCount, 0);
    move(0, 3);
    EXPECT_EQ(status(), GameStatus::Win);
}

TEST_F(PlateStacking, TwoRunsMayLandOnOneStackAtOnce) {
    lay({"RRRRR", "RRRRR", "RRRRRRRR", "BRR", "BBBBBBBBB"});
    move(0, 1, 0.1f);
    tap(2);
    // The top plate of this stack is still flying, so the click goes to the stack itself. Of 5 + 5
    // + 8 plates ten clear once, after the second landing, and eight stay.
    stacks[1]->Click();
    runSeconds(3);
    EXPECT_EQ(seen(1), "RRRRRRRR");
    EXPECT_FALSE(loop().TransferBusy());
}

TEST_F(PlateStacking, ABoardWithoutAMoveIsDealtAnew) {
    struct Case {
        std::vector<std::string> before, after;
    };
    for (const Case& one : std::vector<Case>{
             // The rarest first, and of more than twenty plates only four stacks.
             {{"RRRRRB", "RRRRRG", "BBBY", "GGV", "VVR"}, {"YVBRRR", "GVBRRR", "GVBRR", "GBRRR", ""}},
             // No colour has ten: the lowest locked stack comes in, under what is dealt.
             {{"YY", "^GG", "^RB", "BR"}, {"", "GG", "YYRB", "RB"}},
         }) {
        lay(one.before);
        loop().CheckFail();
        runSeconds(2);
        for (int i = 0; i < int(stacks.size()); i++) EXPECT_EQ(seen(i), one.after[i]) << i;
    }

    lay({"YY", "^RB", "BR"});
    const Vec3 before = stacks[0]->object().position();
    loop().CheckFail();
    runSeconds(2);
    EXPECT_TRUE(stacks[0]->unlocked());
    // The direction is random, so only the distance is compared.
    EXPECT_TRUE(same(glm::abs(stacks[0]->object().position() - before), Vec3(0.5f, 0, 0.5f)));

    lay({"RB", "BR"});
    loop().CheckFail();
    runSeconds(2);
    // Stack 1 goes to the second column of the first row: -2 + 1 across, nothing back.
    EXPECT_TRUE(same(stacks[1]->object().position() - loop().GetCurrentLevel().CenterPoint->position(),
                     Vec3(-1, 0.75f, 2)));
    EXPECT_EQ(seen(0), "BR");
}

TEST_F(PlateStacking, NoDealTakesARunOutOfTheAir) {
    lay({"BRRRRR", "GRRRR"});
    loop().CheckFail();
    // The R have left the first list at once, so its top is B against R and looks like no move.
    // The check ends after 0.1 seconds because the run is still flying.
    move(0, 1, 0.2f);
    EXPECT_EQ(loop().shuffleCount, 0);
}

TEST_F(PlateStacking, TheLastStackIsNoDeadEnd) {
    // After the R have cleared, ten B are left on one stack with no partner. They must clear by
    // themselves after the deal.
    lay({"BBBBBBBBBBRRRRR", "RRRRR"});
    move(1, 0);
    EXPECT_EQ(status(), GameStatus::Win);
}

TEST_F(PlateStacking, TheSecondLevelTeachesTurningAndZooming) {
    auto swipe = [] {
        input.feed(FingerDown{1, {200, 400}});
        runFrame(0.02, false);
        input.feed(FingerMoved{1, {250, 400}});
        runFrame(0.02, false);
        const float turned = loop().GetCurrentLevel().CenterPoint->angles().y;
        input.feed(FingerUp{1, {250, 400}});
        runSeconds(0.6);
        return turned;
    };
    auto spread = [] {
        const float size = mainCamera()->size;
        input.feed(FingerDown{1, {200, 400}}, FingerDown{2, {300, 400}});
        runSeconds(0.04);
        input.feed(FingerMoved{2, {340, 400}});
        runFrame(0.02, false);
        input.feed(FingerUp{1, {200, 400}}, FingerUp{2, {340, 400}});
        runSeconds(0.1);
        return size - mainCamera()->size;
    };
    play(1);
    EXPECT_EQ(swipe(), 0);
    EXPECT_EQ(spread(), 0);

    play(2);
    EXPECT_NEAR(spread(), 0.5f, 0.001f);
    // Zooming does not count as the turn that is asked for, so the first hint is still there.
    EXPECT_TRUE(findObject("Turn"));
    EXPECT_NEAR(swipe(), 5, 0.001f);
    EXPECT_TRUE(findObject("Zoom") && !findObject("Turn"));
    input.feed(WheelTurned{-9});
    runSeconds(0.1);
    EXPECT_EQ(mainCamera()->size, 7.5f);
    EXPECT_FALSE(findObject("Tutorial"));
}

// In the scene itself, since it is the colliders that say what is locked. With time to spare for a child.
TEST_F(PlateStacking, EveryLevelCanBeWon) {
    for (int level = 1; level <= levelCount; level++) {
        play(level);
        int moves = 0;
        ASSERT_TRUE(nextTap()) << "level " << level;
        while (status() == GameStatus::Playing) {
            if (!loop().TransferBusy() && nextTap()) {
                // The first click lifts a run; the second nextTap then gives its goal.
                nextTap()->Click();
                nextTap()->Click();
                moves++;
            }
            runFrame(0.25, false);
        }
        ASSERT_EQ(status(), GameStatus::Win) << "level " << level;
        // More than two seconds must be left over for each move made.
        EXPECT_GT(loop().currentTime, 2 * moves) << "level " << level;
    }
}

TEST_F(PlateStacking, WildTappingLosesNoPlate) {
    for (int level : {9, 40, levelCount}) {
        play(level);
        // 20000 frames are about 333 seconds. A win needs the count of every colour at zero, so a
        // plate that got lost would show here.
        for (int frame = 0; frame < 20000 && status() == GameStatus::Playing; frame++) {
            if (auto stack = pick(loop().playableStacks())) stack->Click();
            runFrame(1.0 / 60, false);
        }
        EXPECT_EQ(status(), GameStatus::Win) << "level " << level;
    }
}

}  // namespace sorting::plate_stacking
