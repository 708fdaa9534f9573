#include "games/kit/list_text.h"
#include "games/puzzle/hole_rolling/maze_test.h"

namespace puzzle::hole_rolling {
namespace {
constexpr float threeStarsWithin = 21;  // seconds
constexpr float keptWithin = 18;        // leaves a child time to think
constexpr float timeToLook = 12;        // in which nothing may happen to a ball that is left alone
constexpr int drawnForEachKept = 2;

class MazeLevels : public MazeTest, public testing::WithParamInterface<std::string> {
protected:
    void openWith(const MazeLevel& level) {
        openLevel(GetParam(), 10);
        menus()->play(level);
    }
    bool waitsForTheChild(const MazeLevel& level) {
        openWith(level);
        runSeconds(timeToLook, PlayingHand::frame);
        return !stars();
    }
    LevelProof proofOf(const MazeLevel& level, float atMost, std::vector<HandKind> hands = severalHands) {
        return prove({.open = [&] { openWith(level); },
                      .play = [&](PlayingHand& hand) { steer(hand, level); },
                      .stars = [&] { return stars(); },
                      .atMost = atMost,
                      .hands = std::move(hands),
                      .mayLose = 1});
    }
    // Evenly from the easiest to the hardest of those that were drawn.
    std::vector<MazeLevel> makeStage(MazeShape shape, const Stage& stage, Random& chance) {
        std::multimap<float, MazeLevel> byEffort;
        std::set<std::string> seen;
        for (int draw = 0; draw < 200000 && int(byEffort.size()) < stage.levels * drawnForEachKept; draw++) {
            const std::optional<MazeLevel> level = drawMaze(shape, stage, chance);
            if (!level || !seen.insert(level->walls).second || !waitsForTheChild(*level)) continue;
            const LevelProof proof = proofOf(*level, keptWithin);
            if (proof.won() >= 0.8f) byEffort.emplace(proof.effort(), *level);
        }
        EXPECT_GE(int(byEffort.size()), stage.levels) << "size " << stage.size;
        std::vector<MazeLevel> kept;
        for (int i = 0; i < stage.levels && !byEffort.empty(); i++)
            kept.push_back(std::next(byEffort.begin(), i * int(byEffort.size()) / stage.levels)->second);
        return kept;
    }
};

std::string lineOf(const MazeLevel& level) {
    const std::string obstacles = listText(level.obstacles, [](int room) { return toText(room); });
    return formatText("  - {{size: {}, start: {}, hole: {}, obstacles: {}, walls: \"{}\"}}\n", level.size,
                      level.start, level.hole, obstacles, level.walls);
}
}  // namespace

TEST_P(MazeLevels, DISABLED_Write) {
    const std::string path = "games/puzzle/hole_rolling/" + GetParam() + ".data";
    const MazeShape shape = loadData<HoleSet>(path)->shape;
    std::string text = readText(path);
    text = text.substr(0, text.find("levels:")) + "levels:\n";
    Random chance(1);
    for (const Stage& stage : stagesOf(shape))
        for (const MazeLevel& level : makeStage(shape, stage, chance)) text += lineOf(level);
    writeFile(path, text);
}

TEST_P(MazeLevels, EachGivesThreeStarsByTurningAlone) {
    openLevel(GetParam(), 1);
    const Data<HoleSet> set = menus()->set;
    ASSERT_EQ(set->levels.size(), 60u);
    for (int number = 1; const MazeLevel& level : set->levels) {
        auto wins = [&](const HandKind& hand) { return proofOf(level, threeStarsWithin, {hand}).won() > 0; };
        EXPECT_TRUE(std::ranges::any_of(severalHands, wins)) << "level " << number;
        EXPECT_TRUE(waitsForTheChild(level)) << "level " << number;
        number++;
    }
}

// With all walls standing, the ball must end in the room in which it began.
TEST_P(MazeLevels, NoWildTurnThrowsTheBallThroughAWall) {
    openLevel(GetParam(), 60);
    const MazeShape shape = menus()->set->shape;
    MazeLevel shut{.size = stagesOf(shape).back().size};
    const MazePlan plan(shape, shut.size);
    shut.walls.assign(plan.walls.size(), '#');
    for (int fromLast : {1, 3, 9, 20}) {
        shut.start = int(plan.rooms.size()) - fromLast;
        openWith(shut);
        input.feed(FingerDown{1, fingerAt(0)});
        for (int jerk = 0; jerk < 100 && menus()->outcome == Outcome::open; jerk++) {
            runSeconds(randomFloat(0.02f, 0.3f), PlayingHand::frame);
            input.feed(FingerMoved{1, fingerAt(randomFloat(0, 360))});
        }
        input.feed(FingerUp{1, fingerAt(0)});
        runSeconds(1);
        ASSERT_EQ(menus()->outcome, Outcome::open);
        EXPECT_EQ(plan.roomAt(ballInMaze()), shut.start);
    }
}

INSTANTIATE_TEST_SUITE_P(Sets, MazeLevels, testing::Values("FindHole", "CrossingHole", "RotateHole"),
                         [](const auto& set) { return set.param; });

}  // namespace puzzle::hole_rolling
