#include "games/math/loading_boats/loading_boats.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::loading_boats {
namespace {

class LoadingBoatsTest : public GameTest {
protected:
    void SetUp() override {
        open("Maritime");
        tapButton("开始");
    }
    Ref<MaritimeGameManager> game() { return findOne<MaritimeGameManager>(); }
    Object& card(bool right) { return game()->cards[(game()->_answerNum - right) % 9]->object(); }
    bool put(Object& card) {
        layOutNow(card.root());
        dragOver(card, {Vec2(960, 600), placeOnScreen(*game()->TargetImage)});
        return card.isBelow(*game()->TargetImage);
    }
    void answer(bool right) {
        ASSERT_TRUE(put(card(right)));
        tapOn(game()->ButtonOK->object());
    }
};

TEST_F(LoadingBoatsTest, MistakesCostPointsAndEndTheGameAtNone) {
    EXPECT_FALSE(put(card(true)));  // the boat is on its way
    runSeconds(2);
    EXPECT_FALSE(game()->ButtonOK->usable);
    EXPECT_TRUE(put(card(false)));
    answer(true);
    EXPECT_FALSE(card(false).isBelow(*game()->TargetImage));
    tapButton("BtnSetting");
    tapButton("继续");
    runSeconds(4);
    EXPECT_FALSE(game()->asking());
    runSeconds(1);
    EXPECT_EQ(game()->score(), 3);

    EXPECT_TRUE(put(card(true)));
    dragOver(card(true), {Vec2(960, 600), Vec2(960, 800)});
    EXPECT_FALSE(game()->ButtonOK->usable);
    answer(false);
    runSeconds(1.6);
    EXPECT_TRUE(game()->asking() && game()->score() == 0);
    answer(false);
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->shown());
    tapButton("再玩一次");
    runSeconds(2.5);
    EXPECT_TRUE(game()->asking());
}

TEST_F(LoadingBoatsTest, CratesShowTheAnswerAndNothingScoresAfterTheEnd) {
    runSeconds(2.1);
    for (int boats = 0; boats < 15; boats++) {
        const int lower = game()->Boat->GoodsList1->childCount(),
                  all = lower + game()->Boat->GoodsList2->childCount();
        EXPECT_EQ(lower, std::min(all, 5));
        EXPECT_EQ(all * std::stoi(game()->CurNumText->text), std::stoi(game()->ResultText->text));
        answer(true);
        runSeconds(5.7);
    }
    runSeconds(game()->clock.left - 1);
    answer(true);
    runSeconds(6);
    EXPECT_EQ(game()->score(), 45);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "45 历史最佳：45");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

}  // namespace
}  // namespace math::loading_boats
