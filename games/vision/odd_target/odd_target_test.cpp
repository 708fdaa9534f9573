#include "games/vision/odd_target/odd_target.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::odd_target {
namespace {

class OddTargetTest : public GameTest {
protected:
    OddTargetTest() {
        open("OddTarget");
        tapButton("开始");
        runSeconds(1);
    }
    Ref<CDQGameManager> game() { return findOne<CDQGameManager>(); }
    // As the child finds them: by how often their picture shows.
    std::vector<Ref<Object>> shown(int times) {
        std::vector<Ref<Object>> found;
        for (auto& item : game()->TargetItems) {
            auto isTwin = [&](auto& other) { return other->Image->picture == item->Image->picture; };
            if (std::ranges::count_if(game()->TargetItems, isTwin) == times) found.push_back(item->object());
        }
        return found;
    }
};

TEST_F(OddTargetTest, EveryTurnHasOneOddPictureAndTakesOneTap) {
    EXPECT_TRUE(eyesApart());
    int score = 0;
    for (int turn = 0; game()->RemainingTime() > 1; turn++) {
        ASSERT_EQ(shown(1).size(), 1);
        ASSERT_EQ(shown(2).size(), 4);
        const bool right = turn % 4 != 3;
        tapOn(*shown(right ? 1 : 2)[0]);
        tapOn(*shown(1)[0]);
        EXPECT_EQ(game()->Score(), score += right ? 3 : -1);
        EXPECT_EQ(game()->AddScoreText->text, right ? "+3" : "-1");
        runSeconds(2.2);
        EXPECT_FALSE(game()->AddScoreText->object().on());
        tapOn(*shown(1)[0]);  // it is still rising
        runSeconds(0.4);
    }
    runSeconds(1.1);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, toText(score));

    auto strips = findAll<CDQGroundMove>();
    const float apart = strips[0]->object().localPosition().x - strips[1]->object().localPosition().x;
    EXPECT_NEAR(std::abs(apart), 1640, 2);
}

TEST_F(OddTargetTest, AWrongFirstTapEndsIt) {
    tapOn(*shown(2)[0]);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overScore->text, "0");
    tapButton("再玩一次");
    EXPECT_TRUE(shell()->running());
}

}  // namespace
}  // namespace vision::odd_target
