/*
 * Plays the game with simulated fingers and a running clock, and checks what the player gets:
 * time, score, the sign of winning and where a sweet ends up. The fixture reads the game's board
 * to choose a swap, tries it on a copy and then carries it out as a swipe on the screen, so that
 * board, touch and timing are tested together. Before a swap the tests let the opened scene run
 * for some seconds, because the board has to fill and settle first.
 */
#include "games/match/match_three/match_three.h"

#include "core/media/asset_bundle.h"
#include "core/web/https_config.h"
#include "engine/base/bundle.h"
#include "engine/base/clock.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace match::match_three {

class MatchThreeTest : public GameTest {
protected:
    Ref<Pop_GameManager> game() { return findOne<Pop_GameManager>(); }
    // Plays the first swap that there is, or one that matches nothing.
    void swap(bool good) {
        PopBoard& board = game()->board;
        for (int y = 0; y < board.rows(); y++)
            for (int x = 0; x < board.columns(); x++)
                for (Cell other : {Cell{x + 1, y}, Cell{x, y + 1}}) {
                    if (other.x == board.columns() || other.y == board.rows()) continue;
                    PopBoard trial = board;
                    // The copy takes the trial's changes, so the game's own board stays as it is
                    // until the swipe.
                    if ((trial.ExChangeSweets({x, y}, other) == PopBoard::Swap::stands) != good) continue;
                    // A stone or an empty cell doesn't give stands either, so a bad swap needs
                    // this check to be one that the game really tries.
                    if (!board.at({x, y}).CanMove() || !board.at(other).CanMove()) continue;
                    // Rows count downwards but screen pixels upwards, hence y - other.y. 60 pixels
                    // are more than the default SlidingDistance of 40.
                    swipe({x, y}, Vec2(other.x - x, y - other.y) * 60.0f);
                    runSeconds(0.3);
                    return;
                }
    }
    void swipe(Cell cell, Vec2 pixels) {
        const Vec2 from = pointOnScreen(game()->CorrectPositon(cell));
        carry(from, {from + pixels});
        runSeconds(0.08);  // the game looks at the finger only now and then
        letGo(0);
    }
};

TEST_F(MatchThreeTest, IsLostByWrongSwapsAndWonByTime) {
    for (int level : {0, 1, 2}) {
        LocalPrefs::SetInt("PopDiffent", level);
        open("FoodPop");
        EXPECT_EQ(shell()->time->text, std::to_string(60 * (3 - level)));
        runSeconds(5);
        int swaps = 0;
        for (; game()->running() && swaps < 20; swaps++) swap(false);
        // Ten divided by level + 1 and rounded up: 10, 5 and 4 wrong swaps end the game on levels
        // 0, 1 and 2.
        EXPECT_EQ(swaps, (10 + level) / (level + 1));
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
        EXPECT_FALSE(shell()->wonSign->on());
    }
    // The loop has left level 2 set, whose 60 seconds are over after 61.
    open("FoodPop");
    runSeconds(61);
    EXPECT_TRUE(shell()->wonSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "10");
    EXPECT_EQ(LocalPrefs::GetInt("PopHistory"), 10);

    open("FoodPop");
    runSeconds(5);
    swap(true);
    EXPECT_GE(std::stoi(shell()->score->text), 10 + 3 * 3);
}

TEST_F(MatchThreeTest, SwipesGoTheirWay) {
    const std::pair<Vec2, Cell> cases[] = {
        {{-50, 0}, {1, 2}},  {{50, 0}, {3, 2}},   {{0, 50}, {2, 1}}, {{0, -50}, {2, 3}},
        {{-10, 40}, {1, 2}}, {{-30, 70}, {2, 2}}, {{30, 0}, {2, 2}},
    };
    for (auto [pixels, goal] : cases) {
        int sweet = 0;
        while (!sweet) {  // one that no swap clears, so that it can be followed
            open("FoodPop");
            runSeconds(6);
            PopBoard& board = game()->board;
            bool stays = true;
            for (Cell other : {Cell{1, 2}, {3, 2}, {2, 1}, {2, 3}}) {
                PopBoard trial = board;
                // Each direction needs a fresh copy, since a rejected swap leaves its board
                // swapped.
                stays &= trial.ExChangeSweets({2, 2}, other) == PopBoard::Swap::rejected;
            }
            if (stays) sweet = board.at({2, 2}).id;
        }
        feed(FingerDown{1, pointOnScreen(game()->CorrectPositon({2, 2}))});
        const Vec2 elsewhere = pointOnScreen(game()->CorrectPositon({4, 4}));
        // A second finger taps elsewhere while the first rests on the middle sweet; the swipe must
        // still move the middle one.
        feed(FingerDown{2, elsewhere});
        feed(FingerUp{2, elsewhere});
        swipe({2, 2}, pixels);
        EXPECT_EQ(game()->board.find(sweet), goal) << pixels.x << "," << pixels.y;
        // Time for the swap and its way back, 0.15 seconds each by default.
        runSeconds(0.3);
        EXPECT_EQ(game()->board.find(sweet), (Cell{2, 2}));
    }
}

TEST_F(MatchThreeTest, PlaysOnlyWithTheSkinsPictures) {
    std::string server = dataFolder() + "/server",
                before = std::exchange(HttpsConfig::ResourceUrl, "file://" + server);
    useVirtualClock(0);
    AssetBundleManager::GetInstance().UnloadAssetBundle();
    open("Pop");
    runSeconds(1);
    EXPECT_TRUE(shell()->startPage->on());  // another skin may be chosen

    std::vector<BundleFile> pictures;
    for (int i = 0; i < 8; i++) pictures.push_back({std::to_string(i) + ".png", encodePng(Pixels(2, 2))});
    writeFile(server + "/AssetBundle/Common/Android/animals", packBundle(pictures));
    shell()->choose(1);
    runSeconds(3);
    EXPECT_TRUE(game()->running());
    std::set<std::string> seen;
    for (auto& sweet : findAll<Pop_GameSweet>()) seen.insert(sweet->sprite->picture.name());
    // The bundle holds eight pictures, but only as many show up as there are colours, five by
    // default.
    EXPECT_EQ(seen.size(), 5u);
    AssetBundleManager::GetInstance().UnloadAssetBundle();
    HttpsConfig::ResourceUrl = before;
}

TEST_F(MatchThreeTest, KeepsTheEyesApart) {
    for (const char* scene : {"FoodPop", "MagicPop"}) {
        open(scene, 0);
        runSeconds(3);
        EXPECT_TRUE(eyesApart()) << scene;
    }
}

}  // namespace match::match_three
