#include "games/math/number_order/number_order.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::number_order {
namespace {

class NumberOrderTest : public GameTest {
protected:
    Ref<CompareSizeController> game() { return findOne<CompareSizeController>(); }
    Object& tile(int rank) {
        return *findObject("CompareSizeItem_" + std::to_string(game()->TargetOrder[rank]));
    }
    Object& slot(int i) { return game()->Slots[i]->object(); }
    void put(Object& piece, Object& place) {
        layOutNow(piece.root());
        dragOver(piece, {Vec2(960, 400), placeOnScreen(place)});
    }
};

TEST_F(NumberOrderTest, TasksGrowAndHurryUntilTheTimeRunsOut) {
    open("CompareSizes", 3, true);
    tapButton("开始");
    for (int task = 1; task <= 45; task++) {
        const int count = std::min(2 + task / 5, 6);
        ASSERT_EQ(int(game()->Slots.size()), count);
        EXPECT_EQ(game()->clock.full, std::max(30 - 2 * (task / 5), 15));
        for (int i = 0; i < count; i++) put(tile(i), slot(i));
        ASSERT_TRUE(game()->busy());
        EXPECT_EQ(game()->score(), 2 * (task - 1));
        put(tile(0), slot(1));  // locked
        EXPECT_TRUE(tile(0).isBelow(slot(0)));
        runSeconds(2.5);
    }
    runSeconds(15);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "90 历史最佳：90");
    EXPECT_EQ(LocalPrefs::GetInt("CompareSizesScore"), 90);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(NumberOrderTest, TilesChangePlacesAndTheSettingsEndADrag) {
    open("CompareSizes");
    runSeconds(0.5);
    Object &large = tile(0), &small = tile(1), &row = *game()->ChoiceGroup;
    put(large, slot(0));
    put(large, slot(1));
    EXPECT_TRUE(game()->Slots[0]->IsEmpty());
    put(small, slot(1));  // from the row onto a full slot
    EXPECT_TRUE(large.isBelow(row) && small.isBelow(slot(1)));
    put(small, large);  // from a slot onto a tile in the row
    EXPECT_TRUE(small.isBelow(row) && large.isBelow(slot(1)));
    put(small, slot(0));
    EXPECT_TRUE(game()->asking());

    input.feed(FingerDown{1, placeOnScreen(small)});
    runSeconds(0.1);
    input.feed(FingerMoved{1, placeOnScreen(slot(1))});
    runSeconds(0.1);
    shell()->openSettings();
    input.feed(FingerUp{1, placeOnScreen(slot(1))});
    tapButton("继续");
    runSeconds(0.5);
    EXPECT_TRUE(small.isBelow(slot(0)));

    put(small, large);
    runSeconds(2.5);
    EXPECT_EQ(game()->score(), 2);
}

}  // namespace
}  // namespace math::number_order
