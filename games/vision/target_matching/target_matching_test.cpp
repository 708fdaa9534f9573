/*
 * Plays the matching game through its scene: a fixture opens it at a difficulty, taps pictures
 * found by comparing them with the wanted one, and checks score, level and stored history.
 * Progress is static and outlasts a scene, so the fixture resets it before each test, and a test
 * that runs two difficulties resets it again in between. One test calls the scatter function
 * directly, because its limits need many random deals.
 */
#include "games/vision/target_matching/target_matching.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/target_matching/scatter.h"
#include "games/vision/target_matching/test_pictures.h"

namespace vision::target_matching {
namespace {

class TargetMatchingTest : public GameTest {
protected:
    TargetMatchingTest() { MatchingGameManager::progress = {}; }
    Ref<MatchingBoard> board() { return findOne<MatchingBoard>(); }
    void goOn() {
        runSeconds(0.5);
        tapButton("BtnAgain");
        runSeconds(0.4);
    }
};

TEST_F(TargetMatchingTest, TenPicturesKeepTheirRoomAndACrampedAreaDoesNotHang) {
    open("MatchingMaster", 2);
    const Vec2 area = board()->CanvasRect->rectangle()->size();
    const float width = board()->ImageTemplate->object().rectangle()->width();
    for (int deal = 0; deal < 1000; deal++) {
        // The places are random, so one deal proves little. Each must stay 100 from both middle
        // axes and a picture's width from those before it.
        const auto places = GenerateUniqueRandomPositions(10, area, width);
        for (size_t i = 0; i < places.size(); i++) {
            ASSERT_GE(std::min(std::abs(places[i].x), std::abs(places[i].y)), 100);
            for (size_t k = 0; k < i; k++) ASSERT_GE(glm::distance(places[i], places[k]), width);
        }
    }
    // Ten places 200 apart do not fit into 400 by 300, so a search that insisted on the distance
    // would never end.
    EXPECT_EQ(GenerateUniqueRandomPositions(10, {400, 300}, 200).size(), 10u);
}

TEST_F(TargetMatchingTest, WinsCarryLevelAndScoreOn) {
    // Difficulty, number of pictures, and seconds until the grating changes to its second picture.
    for (auto [difficulty, count, step] : {std::tuple{0, 5u, 4.0}, {2, 10u, 2.0}}) {
        MatchingGameManager::progress = {};
        open("MatchingMaster", difficulty);
        EXPECT_TRUE(eyesApart({"Target", "Background"}));
        EXPECT_EQ(findAll<MatchingPicture>().size(), count);
        EXPECT_NE(pictures(true).at(0)->image->color, board()->targetDisplay->color);
        runSeconds(step - 0.1);
        EXPECT_EQ(board()->grating->picture, board()->RasterSkins[0]);
        runSeconds(0.2);
        EXPECT_EQ(board()->grating->picture, board()->RasterSkins[1]);

        int expected = 10;
        for (int level = 1; level <= 60; level++) {
            ASSERT_TRUE(canRead("第" + toText(level) + "关"));
            // A copy is worth one point more than the difficulty's number: at difficulty 2, three
            // copies add 9.
            expected += (difficulty + 1) * clearLevel();
            EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
            goOn();
        }
        EXPECT_EQ(LocalPrefs::GetInt("MatchingMasterHistory"), expected);
    }
}

TEST_F(TargetMatchingTest, FourWrongPicturesLoseWithANegativeScore) {
    // A later level, so that the fall back to the first one can be seen.
    MatchingGameManager::progress._level = 3;
    open("MatchingMaster", 2);
    auto others = pictures(false);
    // The second tap on the same picture costs nothing: three mistakes at 3 points leave 10 - 9 =
    // 1, and the fourth gives -2 and loses.
    for (int i : {0, 0, 1, 2}) tapOn(others.at(i)->object());
    EXPECT_EQ(shell()->score->text, "1");
    tapOn(others.at(3)->object());
    EXPECT_EQ(GameStatic::GameTrainScore, "-2");
    goOn();
    EXPECT_TRUE(canRead("第1关"));
    EXPECT_EQ(shell()->score->text, "10");
}

TEST_F(TargetMatchingTest, WithoutTheHostsLevelTheChoiceHoldsForOneLevel) {
    open("MatchingMaster", 3, true);
    tapButton("开始");
    tapButton("普通");
    // The chosen level pays 2 a copy. The next one finds the stored 3, which selects the last row,
    // at 4 a copy.
    int expected = 10 + 2 * clearLevel();
    goOn();
    expected += 4 * clearLevel();
    EXPECT_EQ(GameStatic::GameTrainScore, toText(expected));
}

}  // namespace
// They are listed by name, so no scene notices a misspelt one.
TEST_F(TargetMatchingTest, AllSilhouettesExist) {
    open("MatchingMaster", 0);
    for (const PictureSet& set : *findOne<MatchingGameManager>()->Skins)
        for (const std::string& name : set.Sprites) EXPECT_TRUE(pictureExists(name)) << name;
}

}  // namespace vision::target_matching
