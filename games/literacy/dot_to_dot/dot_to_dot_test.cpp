#include "games/literacy/dot_to_dot/dot_to_dot.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/dot_to_dot/level_maker.h"

namespace literacy::dot_to_dot {
namespace {
constexpr char unlockedKey[] = "SmartConnectionUnLockedLevel";

class DotLevels : public GameTest {
protected:
    void openLevelPage(int unlocked) {
        LocalPrefs::SetInt(unlockedKey, unlocked);
        open("SmartConnection");  // the host's flag doesn't start it
        tapButton("开始");
    }
    SmartGameManager& game() { return *findOne<SmartGameManager>(); }
    void tapDot(int number) { tapOn(*game().SpawnPos->find(std::to_string(number))); }
    int drawn() { return int(game().LineDrawer->lineRenderer->points.size()); }
    std::string firstTile() { return findOne<LevelGrid>()->tiles->child(0).get<LevelTile>()->number->text; }
};

TEST_F(DotLevels, DISABLED_Write) { writeFile("games/literacy/dot_to_dot/levels.data", levelsFile()); }

TEST_F(DotLevels, NoDotCoversAnotherOrLeavesTheSheet) {
    openLevelPage(0);
    EXPECT_EQ(game().Picture->object().localScale().x, pictureScale);
    for (const SmartLevelData& level : *game().LevelData)
        for (const Vec2& dot : level.spawnPoints) {
            EXPECT_LT(std::max(std::abs(dot.x), std::abs(dot.y)), 451) << level.Picture;
            for (const Vec2& other : level.spawnPoints)
                EXPECT_TRUE(&dot == &other || glm::distance(dot, other) >= dotGap) << level.Picture;
        }
}

TEST_F(DotLevels, AFingerWinsThemAllAndComesBackToTheFirst) {
    openLevelPage(0);
    tapButton("1");
    const int levels = int(game().LevelData->size());
    for (int level = 1; level <= levels; level++) {
        ASSERT_EQ(game().LevelText->text, "第" + std::to_string(level) + "关");
        const int dots = game().SpawnPos->childCount();
        runSeconds(0.4);
        for (int number = 1; number <= dots; number++) tapDot(number);
        EXPECT_EQ(shell()->overPage->shown(), level > 6);
        if (level <= 6) runSeconds(0.8);
        EXPECT_EQ(drawn(), level <= 6 ? dots + 1 : dots);
        EXPECT_EQ(LocalPrefs::GetInt(unlockedKey), std::min(level, levels - 1));
        tapButton("下一关");
    }
    EXPECT_EQ(game().LevelText->text, "第1关");
    EXPECT_EQ(LocalPrefs::GetInt(unlockedKey), levels - 1);
}

TEST_F(DotLevels, WrongDotsCountNothingAndNoneCountsAfterTheTime) {
    openLevelPage(5);
    tapButton("2");
    for (int number : {2, 1, 1, 3, 2, 3}) tapDot(number);
    EXPECT_EQ(drawn(), 3);
    runSeconds(game().clock.left + 0.1);
    game().OnItemClicked(*game().SpawnPos->find("4"));
    runSeconds(1);
    EXPECT_TRUE(shell()->lostSign->shown() && !game().nextButton->shown() && drawn() == 3);

    tapButton("再玩一次");
    EXPECT_EQ(game().LevelText->text, "第2关");
    for (int number = 1; number <= 4; number++) tapDot(number);
    runSeconds(0.8);
    GameStatic::IsGameVRPause = true;  // a rest holds the next level back
    tapButton("下一关");
    GameStatic::IsGameVRPause = false;
    tapButton("下一关");
    EXPECT_EQ(game().LevelText->text, "第3关");
    EXPECT_EQ(LocalPrefs::GetInt(unlockedKey), 5);
}

TEST_F(DotLevels, ThePagesWrapAndOpenAtTheFirst) {
    openLevelPage(12);
    EXPECT_EQ(firstTile(), "1");
    tapButton("BtnBefore");
    EXPECT_EQ(firstTile(), "61");
    tapButton("BtnHome");
    tapButton("开始");
    tapButton("BtnAfter");
    EXPECT_EQ(firstTile(), "13");
    Object& tiles = *findOne<LevelGrid>()->tiles;
    tapOn(tiles.child(1));
    EXPECT_FALSE(game().running());
    tapOn(tiles.child(0));
    EXPECT_EQ(game().LevelText->text, "第13关");
}

}  // namespace
}  // namespace literacy::dot_to_dot
