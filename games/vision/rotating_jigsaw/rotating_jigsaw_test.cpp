/*
 * Solves the puzzle by dragging and tapping in the real scene, and checks which slots accept a
 * fragment and when the points come. The helpers read the fragments' numbers and turns from the
 * game to know where to drag and how often to tap.
 */
#include "games/vision/rotating_jigsaw/rotating_jigsaw.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::rotating_jigsaw {
namespace {

class RotatingJigsawTest : public GameTest {
protected:
    using Fragment = JigsawPuzzleFargmentMove;
    RotatingJigsawTest() {
        open("JigsawPuzzle");
        tapButton("开始");
    }
    Ref<JigsawPuzzleManager> game() { return findOne<JigsawPuzzleManager>(); }
    Fragment& fragment(int number) { return *game()->MapFragments[number]; }
    Vec2 slot(int number) { return placeOnScreen(*game()->slots[number]); }
    // They may lie on each other: a child takes the upper one first.
    Fragment& topmost() { return *game()->table->children().back()->get<Fragment>(); }
    void carry(Fragment& one, Vec2 to) {
        dragOver(one.object(), {placeOnScreen(one.object()) + Vec2(30, 0), to});
    }
    void placeAll() {
        // A fragment that settles goes to the bottom, so the topmost is a loose one until all nine
        // are placed. The drop is 40 off in both directions, and the slot has to draw it in.
        for (int i = 0; i < 9; i++) carry(topmost(), slot(topmost().FargmentNumber) + Vec2(40, -40));
    }
    void pauseWhileCarrying(Fragment& one) {
        const Vec2 from = placeOnScreen(one.object());
        input.feed(FingerDown{1, from});
        runSeconds(0.1);
        input.feed(FingerMoved{1, from - Vec2(0, 200)});
        runSeconds(0.1);
        shell()->openSettings();
        runSeconds(0.1);
        // The finger lifts only after the settings have broken off the drag, so this must not
        // count as a drop.
        input.feed(FingerUp{1, from});
        tapButton("继续");
    }
    void turnUpright(Fragment& one) {
        // One turn needs three taps, none needs none. The number is fixed beforehand, because the
        // tap that finishes the picture deals new turns.
        for (int taps = (4 - one.quarterTurns) % 4; taps > 0; taps--) tapOn(one.object());
    }
};

TEST_F(RotatingJigsawTest, PicturesFollowEachOtherUntilTimeIsUp) {
    for (const Map& map : *game()->Maps)
        for (auto& thing : map.things) EXPECT_TRUE(pictureExists(thing)) << thing;
    for (int done = 1; done <= 3; done++) {
        placeAll();
        // Stops at the score, since the fragments then already belong to the next picture.
        for (int i = 0; i < 9 && game()->Score() < 25 * done; i++) turnUpright(fragment(i));
        EXPECT_EQ(game()->Score(), 25 * done);
        for (auto& one : game()->MapFragments) EXPECT_FALSE(one->slot);
        // Outlasts the second of admiring and the 0.4 of flight.
        runSeconds(1.5);
    }
    runSeconds(250);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：75");
}

TEST_F(RotatingJigsawTest, ASlotHoldsOneFragmentAndARightOneCanBeSpoiled) {
    fragment(0).object().setPosition(game()->slots[0]->position());
    fragment(0).object().setLast();
    pauseWhileCarrying(fragment(0));
    EXPECT_FALSE(fragment(0).slot);  // it lies loose above it, as before

    // Keeps the picture unfinished, however the other turns were dealt.
    fragment(8).quarterTurns = 1;
    placeAll();
    for (int i = 0; i < 8; i++) turnUpright(fragment(i));

    pauseWhileCarrying(fragment(0));
    EXPECT_TRUE(fragment(0).IsRight());

    const Vec2 beside = slot(1) + Vec2(50, 0);
    carry(fragment(0), beside);  // taken
    EXPECT_LT(glm::distance(placeOnScreen(fragment(0).object()), beside), 1);
    // All the others are right now, but fragment 0 was taken out of its slot, so no points come.
    turnUpright(fragment(8));
    EXPECT_EQ(game()->Score(), 0);

    carry(fragment(8), slot(0) + Vec2(20, 20));  // free, but another's
    EXPECT_LT(glm::distance(placeOnScreen(fragment(8).object()), slot(0)), 1);
    EXPECT_FALSE(fragment(8).IsRight());
    carry(fragment(8), slot(8));
    carry(fragment(0), slot(0));
    EXPECT_EQ(game()->Score(), 25);
}

}  // namespace
}  // namespace vision::rotating_jigsaw
