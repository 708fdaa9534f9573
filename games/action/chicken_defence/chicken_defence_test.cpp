/*
 * Checks the chicken game from single sums up to whole games played by taps. The first test needs
 * no scene: it makes bare stages and compares their numbers. The others share a fixture whose
 * helpers open a scene, tap and swipe at points on the screen, let game time pass and read the
 * running game through game(). The chosen stage is a static, so start sets it before the scene
 * opens. Progress goes through LocalPrefs, where a test can store a win that the menu then reads.
 */
#include "games/action/chicken_defence/bullets.h"
#include "games/action/chicken_defence/map.h"
#include "games/action/chicken_defence/menu.h"
#include "games/action/chicken_defence/towers.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::chicken_defence {
namespace {

TEST(ChickenDefenceStages, StrengthGrowsWithTheLevelAndWithWhatCanBeBuilt) {
    const auto stage = [](int level, std::vector<int> towers) {
        return PeotectChickenStage{.mLevelID = level, .mTowerIDList = std::move(towers)};
    };
    EXPECT_EQ(stage(1, {1, 2}).monsterHP(1), 89);
    EXPECT_EQ(stage(1, {1, 2}).monsterHP(6), 537);
    EXPECT_EQ(stage(5, {1, 2, 3}).monsterHP(3), 382);
    EXPECT_EQ(stage(20, {1, 2, 5}).monsterHP(6), 1976);

    // The list of towers counts as well as the level: a third tower at level 1 lifts the same item
    // from 936 to 2292.
    EXPECT_EQ(stage(1, {1, 2}).itemHP(1), 936);
    EXPECT_EQ(stage(1, {1, 2, 3}).itemHP(1), 2292);
    EXPECT_EQ(stage(10, {1, 2, 3, 4}).itemHP(5), 4206);

    EXPECT_EQ(stage(1, {}).itemPrize(1), 387);
    EXPECT_EQ(stage(9, {}).itemPrize(10), 230);
    EXPECT_EQ(stage(10, {}).itemPrize(1), 720);
    EXPECT_EQ(stage(20, {}).itemPrize(13), 200);
    EXPECT_EQ(stage(1, {}).itemPrize(13), 107);
}

class ChickenDefenceTest : public GameTest {
protected:
    static constexpr double changeTime = 5;  // from one screen to another, through the dark

    // Twice, as some children do.
    static void press(const std::string& button) {
        // The second tap goes to the same spot on the screen, not to the button, so after 0.15
        // seconds it may hit whatever has come up there. The screens have to take the pair as one
        // tap.
        tapButton(button);
        runSeconds(0.15);
        tapAt(input.real().pointer.position);
        runSeconds(changeTime);
    }
    void start(int level = 1) {
        // Levels count from 1 here and in mLevelID, but from 0 in currentStage: start(4) sets 3.
        PeotectChickenGameController::currentStage = level - 1;
        open("ProtectChickenNormalMordelScene");
        waitForPlay();
        runSeconds(0.5);
    }
    static PeotectChickenGridPoint& cell(int x, int y) { return game().mapMaker->cell(x, y); }
    static void tapThing(const Object& thing) { tapAt(pointOnScreen(thing.position())); }
    static void tapCell(int x, int y) { tapThing(cell(x, y).object()); }
    static void tapChoice(const std::string& path) { tapThing(*findObject(path)); }
    // The number is a place in the list, from 0, while tower IDs begin at 1.
    static void tapBuild(int number) { tapThing(game().towerListGo->child(number)); }
    // How much of the road a new tower reaches from there.
    static float roadWithin(Vec2 place) {
        // Walks the road in steps of 0.1 and adds a step for each point closer than 1.4. A
        // straight road that passes 1 away is within reach for 2 * sqrt(1.96 - 1), so the sum is
        // about 1.96.
        constexpr float step = 0.1f, reach = 1.4f;
        float length = 0;
        for (Vec2 at : evenly(game().mapMaker->monsterPathPos, step))
            if (glm::distance(at, place) < reach) length += step;
        return length;
    }
    // Some of each kind at first, and then it raises them.
    static void buildWhatIsPaid() {
        const int kinds = int(game().stage().mTowerIDList.size());
        int towers = 0;
        Ref<PeotectChickenGridPoint> best;
        float most = 0;
        for (int x = 0; x < xColumn; x++)
            for (int y = 0; y < yRow; y++) {
                towers += bool(cell(x, y).tower);
                const float length =
                    cell(x, y).isFree() ? roadWithin(flat(cell(x, y).object().position())) : 0;
                // Lengths differ by whole steps of 0.1, so half a step as margin keeps rounding
                // from deciding. Among equal cells the first one wins, and a cell that reaches no
                // road is never taken.
                if (length > most + 0.05f) best = cell(x, y), most = length;
            }
        if (best && towers < 7) {
            game().HandleGrid(*best);
            // The number of towers picks the kind: with two kinds the list is used 0, 1, 0, 1 and
            // so on, and kinds must not be 0. If the coins don't suffice, the count stays and the
            // next call tries the same kind again.
            game().towerListGo->child(towers % kinds).get<PeotectChickenButtonTower>()->BuildTower();
            return game().deselect();
        }
        for (int x = 0; x < xColumn; x++)
            for (int y = 0; y < yRow; y++) {
                if (!cell(x, y).tower) continue;
                // Handling a cell that is still selected would take the choice back, so each turn
                // ends with deselect.
                game().HandleGrid(cell(x, y));
                findOne<PeotectChickenButtonUpLevel>()->UpLevel();
                game().deselect();
            }
    }
    bool waitForEnd(double seconds) {
        // Looks every half second and stops early when the game ends. The result is true too when
        // it had ended before the call.
        for (double at = 0; at < seconds && shell()->running(); at += 0.5) runSeconds(0.5);
        return !shell()->running();
    }
};

TEST_F(ChickenDefenceTest, EachLevelIsWonByASimpleBuilder) {
    for (int level = 1; level <= levelCount; level++) {
        start(level);
        // This loop ends with a loss as well as with a win, so only the points left in the nest
        // tell them apart.
        while (shell()->running()) {
            buildWhatIsPaid();
            runSeconds(1);
        }
        EXPECT_GT(game().carrotHp, 0) << level;
    }
}

TEST_F(ChickenDefenceTest, ProgressIsKeptAndTheBetterRating) {
    PeotectChickenPlayerManager progress;
    progress.ReadData();
    // The first number is the level, from 0. Wins at 0 and 1 open levels 0 to 2, hence 1|1|1|0|.
    // The later win with 1 leaves the 2 in place, and the win with 4 is kept as 1, so what is
    // stored is a rating and not the number passed in.
    progress.won(0, 2);
    progress.won(0, 1);
    progress.won(1, 4);
    EXPECT_EQ(LocalPrefs::GetString("ProtectChickenunLocked").substr(0, 8), "1|1|1|0|");
    EXPECT_EQ(LocalPrefs::GetString("ProtectChickencarrotState").substr(0, 6), "2|1|0|");
    EXPECT_EQ(LocalPrefs::GetInt("ProtectChickenadventrueModelNum"), 3);

    PeotectChickenPlayerManager::initPlayerManager = true;  // until the next win
    progress.ReadData();
    EXPECT_FALSE(progress.levels[1].unLocked);
    // This win starts from empty progress and replaces the old one: level 2, open before, is
    // closed afterwards.
    progress.won(0, 10);
    progress.ReadData();
    EXPECT_TRUE(progress.levels[1].unLocked);
    EXPECT_FALSE(progress.levels[2].unLocked);

    // Neither a letter nor an empty field may open a level or close the first one.
    LocalPrefs::SetString("ProtectChickenunLocked", "x||");  // damaged
    progress.ReadData();
    EXPECT_TRUE(progress.levels[0].unLocked);
    EXPECT_FALSE(progress.levels[1].unLocked);
}

TEST_F(ChickenDefenceTest, TheChoiceBeginsAtTheFirstLevelEachTime) {
    PeotectChickenPlayerManager progress;
    progress.ReadData();
    progress.won(0, 10);
    open("ProtectChicken", 3, true);
    runSeconds(2.2);
    EXPECT_EQ(textAt("Menu/StartLoadPanel/Text"), "Loading...  100%");
    runSeconds(changeTime);
    press("开始");
    press("桃花园");
    runSeconds(1);
    const auto drag = [](float way) {
        swipeFrom({960, 700}, {way, 0});
        runSeconds(1);
    };
    // Each short swipe turns one card: first to level 2, which the stored win has opened, then to
    // the closed level 3, and back.
    drag(-20);
    EXPECT_EQ(textAt("GameNormalLevelPanel/Waves"), "共<color=\"yellow\">5</color>波");
    drag(-20);
    EXPECT_TRUE(isShown("GameNormalLevelPanel/Img_LockBtn"));
    drag(20);
    press("开始");
    waitForPlay();
    EXPECT_EQ(game().stage().mLevelID, 2);

    tapButton("BtnSetting");
    press("BtnHome");
    press("桃花园");
    // Level 2 was played last, yet the first card is in the middle, since the panel sets it
    // whenever it is enabled.
    EXPECT_EQ(findOne<Carousel>()->chosen, 0);

    // The way back over all pages.
    press("BtnBack");
    // Two quick taps fell on the back button, and they may lead only one page back, not on to the
    // title.
    EXPECT_TRUE(isShown("GameNormalBigLevelPanel"));
    press("BtnBack");
    EXPECT_TRUE(isShown("MainPanel"));
}

TEST_F(ChickenDefenceTest, AWonLevelLeadsToTheNextAndTheLastToAll) {
    start(4);
    game().end(0, true);
    runSeconds(3);
    press("下一关");
    waitForPlay();
    EXPECT_EQ(game().stage().mLevelID, 5);
    start(levelCount);
    game().end(0, true);
    runSeconds(3);
    press("选关卡");
    EXPECT_TRUE(isShown("GameNormalBigLevelPanel"));
}

TEST_F(ChickenDefenceTest, TheNestIsLostWhenNobodyGuardsIt) {
    start();
    runSeconds(20);
    // After 20 seconds no weasel has reached the nest yet; the loss comes from those that arrive
    // later.
    EXPECT_EQ(game().carrotHp, 10);
    EXPECT_TRUE(waitForEnd(600));
    EXPECT_EQ(game().carrotHp, 0);
    EXPECT_TRUE(waitForEnd(10));
}

TEST_F(ChickenDefenceTest, TowersAreBuiltRaisedAndSold) {
    start();
    game().coin = 100;  // not enough: one must be left
    tapCell(5, 4);
    tapCell(5, 4);
    EXPECT_FALSE(game().selectGrid) << "the second tap takes it back";
    tapCell(5, 4);
    tapBuild(0);
    EXPECT_FALSE(cell(5, 4).tower);
    game().coin = 251;
    // The list is still open after the refused try. The tower costs 100, so 151 are left; raising
    // it costs 150 and leaves the 1 that must remain.
    tapBuild(0);
    ASSERT_TRUE(cell(5, 4).tower);
    EXPECT_EQ(game().coin, 151);
    tapCell(5, 4);
    tapChoice("handleTowerCanvas/Btn_UpLevel");
    EXPECT_EQ(cell(5, 4).tower->towerLevel, 2);
    EXPECT_EQ(game().coin, 1);
    tapCell(5, 4);
    tapChoice("handleTowerCanvas/Btn_SellTower");
    EXPECT_FALSE(cell(5, 4).tower);
    // Selling gives back 75 of the 250 spent: 1 + 75.
    EXPECT_EQ(game().coin, 76);
}

}  // namespace
}  // namespace action::chicken_defence
