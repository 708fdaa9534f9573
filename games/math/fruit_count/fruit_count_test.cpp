/*
 * Plays with real drags from the baskets to the plate. The fixture starts a game for each test and
 * can fill the monkey's wish exactly, which the first test repeats for twelve plates before it
 * spoils one and lets the time run out. The second follows single fruits and a drag that outlasts
 * its round.
 */
#include "games/math/fruit_count/fruit_count.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::fruit_count {
namespace {

class FruitCountTest : public GameTest {
protected:
    void SetUp() override {
        open("LookPicTakeObj");
        tapButton("开始");
        runSeconds(0.5);
    }
    Ref<LookPicTakeObj> game() { return findOne<LookPicTakeObj>(); }
    Object& plate() { return *game()->plateObj; }
    void take(int basket) { dragOver(game()->ObjRenderLst[basket]->object(), {placeOnScreen(plate())}); }
    void serveWish() {
        const int kinds = game()->_typeSingleNum;
        // The baskets stand in the opposite order to the icons.
        for (int i = 0; i < kinds; i++)
            for (int n = 0; n < game()->FruitIcons[i]->wanted; n++) take(kinds - 1 - i);
    }
};

TEST_F(FruitCountTest, OnlyTheExactPlateScoresUntilTheTimeIsUp) {
    for (int plates = 1; plates <= 12; plates++) {
        // Unless BtnClear removes this fruit and its count, the wish that follows has one too
        // many.
        take(0);
        tapButton("BtnClear");
        serveWish();
        tapButton("FinishBtn");
        EXPECT_EQ(game()->score(), 10 * plates);
        runSeconds(2.1);
        EXPECT_EQ(plate().childCount(), 0);
    }
    serveWish();
    // Basket 0 belongs to the last icon, which now has one more than it asked for.
    take(0);
    tapButton("FinishBtn");
    EXPECT_TRUE(game()->FruitIcons[game()->_typeSingleNum - 1]->mark->wrong->shown());
    runSeconds(game()->clock.left + 1);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "120 历史最佳：120");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_EQ(shell()->time->text + " " + shell()->score->text, "100 0");
    take(0);
    EXPECT_EQ(plate().childCount(), 1);
}

TEST_F(FruitCountTest, FruitStaysOnThePlateAndANewRoundEndsADrag) {
    // beside is off the plate, aside is still on it.
    const Vec2 beside{1700, 600}, middle = placeOnScreen(plate()), aside = middle + Vec2(200, 0);
    dragOver(game()->ObjRenderLst[0]->object(), {beside});
    take(0);
    ASSERT_EQ(plate().childCount(), 1);
    dragOver(plate().child(0), {aside});
    dragOver(plate().child(0), {beside});
    // Time for the fruit to return to aside, where it was last put down.
    runSeconds(0.5);
    EXPECT_LT(glm::distance(placeOnScreen(plate().child(0)), aside), 1);
    EXPECT_EQ(game()->FruitIcons[game()->_typeSingleNum - 1]->dropped, 1);

    tapButton("FinishBtn");
    // The finger lifts a fruit while the result shows and holds it until the next round has begun.
    // Letting go over the plate must then add nothing.
    input.feed(FingerDown{1, placeOnScreen(game()->ObjRenderLst[0]->object())});
    runSeconds(0.1);
    input.feed(FingerMoved{1, middle});
    EXPECT_TRUE(game()->ObjRenderLst[0]->held->object().shown());
    runSeconds(2.1);
    input.feed(FingerUp{1, middle});
    runSeconds(0.1);
    EXPECT_EQ(plate().childCount(), 0);
    EXPECT_FALSE(game()->ObjRenderLst[0]->held->object().shown());
}

}  // namespace
}  // namespace math::fruit_count
