#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/puzzle/pipe_repair/level_maker.h"
#include "games/puzzle/pipe_repair/ui_events.h"

namespace puzzle::pipe_repair {
namespace {
std::string missionPath(int mission) {
    return formatText("games/puzzle/pipe_repair/mission-{}.data", mission + 1);
}
using PipeRepairLevels = GameTest;

class PipeRepair : public GameTest {
protected:
    Ref<RepairExpertGameManager> game() { return findOne<RepairExpertGameManager>(); }
    void playFirstLevel(int hostLevel) {
        open("RepairExpert", hostLevel, true);
        tapButton("开始");
        tapButton("01");
        runSeconds(3.1);
    }
    void win() {
        const std::vector<Cell> taps = solve(game()->board).value();
        for (Cell cell : taps) tapOn(*game()->gridCells[cell]);
        EXPECT_FALSE(isShown("WinPanel"));
        runSeconds(1.1);
        ASSERT_TRUE(isShown("WinPanel"));
    }
};
}  // namespace

TEST_F(PipeRepairLevels, DISABLED_Write) {
    for (int mission = 0; mission < missionCount; mission++)
        writeFile(missionPath(mission), missionFile(mission));
}

TEST_F(PipeRepairLevels, EachIsWonByItsLastTapAndNeedsNoFewerThanTheOneBefore) {
    open("RepairExpert");
    for (auto& mission : findOne<RepairExpertUIEvents>()->Missions) {
        ASSERT_EQ(mission->levelCount(), levelsInMission);
        size_t before = 1;
        for (const RepairExpertLevel& level : *mission->levels) {
            SCOPED_TRACE(testing::PrintToString(level.cells));
            PipeBoard board(level, mission->size());
            const std::vector<Cell> taps = solve(board).value();
            for (Cell cell : taps) {
                ASSERT_TRUE(board.canTurn(cell) && !board.water().complete);
                board.RotatePaths(cell);
            }
            EXPECT_TRUE(board.water().complete);
            EXPECT_GE(taps.size(), std::exchange(before, taps.size()));
            EXPECT_LE(int(taps.size()), mission->starsTimePeriod) << "three stars at a tap a second";
        }
    }
}

TEST(PipeRepairRules, WhereTheWaterGoes) {
    const struct {
        RepairExpertLevel level;
        int wet;
        bool complete;
    } cases[] = {
        {{{"╶─┐", ".╶┘"}, {{0, 4}}}, 5, true},
        {{{"╶──", "─╴."}, {{0, 4}}}, 3, false},  // a row's end does not lead into the next row
        {{{"╶─│", "╶─╴"}, {{0, 2}, {3, 5}}}, 5, false},
        {{{"╶╴.", "..."}, {{0, 0}}}, 2, true},
        {{{"╶..", "..."}, {{0, 0}}}, 0, false},
        {{{"╶─╴", "..."}, {{0, 6}}}, 0, false},
        {{{"╶─╴", "..."}, {}}, 0, false},
    };
    for (auto& [level, wet, complete] : cases) {
        const PipeBoard::Water water = PipeBoard(level, {3, 2}).water();
        EXPECT_EQ(int(water.reaches.findAll(std::identity()).size()), wet) << level.cells[0];
        EXPECT_EQ(water.complete, complete) << level.cells[0];
    }
    EXPECT_EQ(signOf(openingsOf("└").turned()), "┌");
}

TEST_F(PipeRepair, AWinOpensTheNextLevel) {
    open("RepairExpert", 0, true);
    tapButton("开始");
    tapButton("01");
    game()->Pause();
    EXPECT_TRUE(isShown("HintPanel") && !isShown("SettingPanel"));
    runSeconds(3.1);

    for (Cell cell : game()->gridCells.cells())
        if (!game()->board.canTurn(cell)) tapOn(*game()->gridCells[cell]);
    EXPECT_EQ(game()->moves, 0);
    EXPECT_FALSE(LocalPrefs::HasKey("RepairExpert_Mission1_Level1_isLocked"));
    win();
    EXPECT_EQ(textAt("Hud/Score"), "1");
    for (auto [key, value] : std::map<std::string, int>{{"1_isLocked", 0},
                                                        {"2_isLocked", 1},
                                                        {"3_isLocked", -1},
                                                        {"1_Level1_starsNumber", 3},
                                                        {"1_Level2_isLocked", 0},
                                                        {"1_Level3_isLocked", -1}})
        EXPECT_EQ(LocalPrefs::GetInt("RepairExpert_Mission" + key, -1), value) << key;

    GameStatic::IsGameVRPause = true;
    tapButton("下一关");
    EXPECT_FALSE(RepairExpertUIEvents::isStart);
    GameStatic::IsGameVRPause = false;
    tapButton("下一关");
    EXPECT_EQ(textAt("Hud/Level"), "第2关");
    EXPECT_TRUE(game()->isRunning);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(PipeRepair, StarsFallWithTimeAndASlowerWinLowersThem) {
    playFirstLevel(0);  // periods of 25 s
    for (auto [seconds, stars] : {std::pair{29, 3}, {31, 2}, {51, 1}}) {
        runSeconds(seconds);
        win();
        EXPECT_EQ(LocalPrefs::GetInt("RepairExpert_Mission1_Level1_starsNumber"), stars);
        tapButton("BtnRestart");
        runSeconds(3);
    }
}

TEST_F(PipeRepair, ThePauseHoldsTheTimeAndItsEndFails) {
    playFirstLevel(1);
    tapButton("BtnSetting");
    runSeconds(200, 0.1);
    EXPECT_EQ(textAt("Hud/Time"), "140");
    tapOn(*findObject("SettingPanel/Panel/Sound/Toggle"));
    EXPECT_EQ(appVolume(), 0);
    tapButton("继续");
    runSeconds(140, 0.1);
    EXPECT_TRUE(isShown("FailPanel") && !game()->isRunning);
    EXPECT_EQ(textAt("Hud/Time"), "00");
    EXPECT_FALSE(LocalPrefs::HasKey("RepairExpert_Mission2_Level1_starsNumber"));
    tapButton("BtnHome");
    EXPECT_TRUE(isShown("MainPanel"));
}

TEST_F(PipeRepair, TheChildChoosesAMissionAndItsLastLevelLeadsHome) {
    for (int level = 1; level <= levelsInMission; level++) {
        LocalPrefs::SetInt(formatText("RepairExpert_Mission3_Level{}_isLocked", level), 0);
        LocalPrefs::SetInt(formatText("RepairExpert_Mission3_Level{}_starsNumber", level), 1);
    }
    open("RepairExpert", 3, true);
    for (const char* button : {"开始", "简单", "BtnHome", "困难", "90"}) tapButton(button);
    win();
    tapButton("下一关");
    EXPECT_TRUE(isShown("MainPanel"));
}

}  // namespace puzzle::pipe_repair
