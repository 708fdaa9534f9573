/*
 * Plays the game with simulated taps and checks rounds, clock and camera; the grid is tested
 * without a scene. The fixture finds the wanted things by their picture and taps them or the bare
 * mat. Waits are set around the game's own delays: 0.1 seconds until a find counts, 3 until old
 * things are gone, 4 until the next round.
 */
#include "games/vision/hidden_objects/hidden_objects.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"

namespace vision::hidden_objects {
namespace {

class HiddenObjectsTest : public GameTest {
protected:
    HiddenObjectsTest() { resizeWindow(1920, 1080); }
    // One test changes the window, so the usual size is put back for those after it.
    ~HiddenObjectsTest() override { resizeWindow(1920, 1080); }
    Ref<HOGGameController> game() { return findOne<HOGGameController>(); }

    // As the child finds them: by the picture on the sign.
    std::vector<Ref<Object>> wanted() {
        // A found thing leaves edgeTop, so this list shrinks at once with each find.
        std::vector<Ref<Object>> things = game()->edgeTop->children();
        const Picture icon = game()->Image_Icon->picture;
        std::erase_if(things,
                      [&](auto& thing) { return thing->child(0).template get<Sprite>()->picture != icon; });
        return things;
    }
    // Somewhere on the mat.
    void miss() {
        // Goes right from the left edge until at most one collider, the mat's own, is near.
        Vec3 place = game()->edgeLeft->position();
        while (collidersInCircle(flat(place), 0.1f).size() > 1) place.x += 0.1f;
        tapInNoTime(pointOnScreen(place));
    }
    void winRound() {
        // Things stand at scale 0 for up to 0.1 seconds before they enter.
        runSeconds(0.3);
        for (int tries = 0; !wanted().empty() && tries < 20; tries++) {  // one may lie on another
            tapInNoTime(placeOnScreen(*wanted()[0]));
            runSeconds(0.15);
        }
    }
    void openWithHidden(int count) {
        open("WeFindFault", 0, true);
        // Has to come before play, as the first round picks its number from the range.
        game()->hiddenObjectsRange = float(count);
        shell()->play();
        runSeconds(0.3);
    }
};

TEST(HiddenObjectsGrid, IsCentredAndReachesBothEdges) {
    EXPECT_THAT(decoyPlaces({3.5f, 2}, 1.5f),
                testing::ElementsAre(Vec2(0.25f, 0), Vec2(1.75f, 0), Vec2(3.25f, 0), Vec2(0.25f, 1.5f),
                                     Vec2(1.75f, 1.5f), Vec2(3.25f, 1.5f)));
    EXPECT_EQ(decoyPlaces({2, 1}, 1).size(), 6);
}

TEST_F(HiddenObjectsTest, DifficultySetsClockCostAndHint) {
    struct Case {
        int level;
        float time, loss, hint;
        const char* won;
    };
    // The last text follows from the waits: 60 less 5.2 for the hint, 1 for the miss and about 0.4
    // until the win is 53.4, shown as 53.
    for (const Case& one : {Case{0, 60, 1, 5, "53 +5"}, {1, 45, 2, 6, "36 +4"}, {2, 30, 3, 5, "21 +3"}}) {
        open("WeFindFault", one.level);
        EXPECT_EQ(shell()->time->text, toText(one.time));
        Ref<ClipPlayer> first = wanted()[0]->get<ClipPlayer>();
        runSeconds(one.hint - 0.2);
        EXPECT_FALSE(first->isPlaying());
        runSeconds(0.4);
        EXPECT_TRUE(first->isPlaying("hidden_objects/hint"));
        miss();
        EXPECT_NEAR(game()->timeLeft, one.time - one.hint - 0.2f - one.loss, 0.05f);
        winRound();
        EXPECT_EQ(shell()->time->text, one.won);
        const float left = game()->timeLeft;
        miss();  // costs nothing between rounds
        runSeconds(4.1);
        EXPECT_NEAR(game()->timeLeft, left + game()->timeChange, 0.2f);
    }
}

TEST_F(HiddenObjectsTest, RoundsGrowDenserDownToTheSmallestGap) {
    open("WeFindFault", 2);
    std::set<int> counts;
    // The gap reaches 0.2 in round 16, counted from 0, so the last two rounds test the floor.
    for (int round = 0; round < 18; round++) {
        EXPECT_NEAR(game()->objectGap, std::max(1 - 0.05f * float(round), 0.2f), 0.001f);
        EXPECT_EQ(game()->Text_Coount->text, toText(int(wanted().size())));
        counts.insert(game()->numberOfHiddenObjects);
        winRound();
        ASSERT_TRUE(game()->isPaused);
        // Ends after the flight of the old things but before the next round.
        runSeconds(3.5, 0.1);
        EXPECT_EQ(game()->edgeTop->childCount(), 0);
        runSeconds(0.6, 0.1);
    }
    EXPECT_THAT(counts, testing::ElementsAre(1, 2, 3));
    EXPECT_GT(game()->timeLeft, 30);
}

TEST_F(HiddenObjectsTest, AThingCountsOnce) {
    openWithHidden(2);
    const float before = game()->timeLeft;
    const Vec2 place = placeOnScreen(*wanted()[0]);
    tapInNoTime(place);
    tapInNoTime(place);
    EXPECT_EQ(game()->timeLeft, before);
    // The find has not been counted yet.
    EXPECT_EQ(game()->Text_Coount->text, "2");
    runSeconds(0.3);
    EXPECT_EQ(game()->Text_Coount->text, "1");
    EXPECT_FALSE(game()->isPaused);
}

TEST_F(HiddenObjectsTest, NoFindCountsOnceTimeIsUp) {
    for (bool justBefore : {true, false}) {
        openWithHidden(1);
        game()->timeLeft = 0.8f;
        miss();
        EXPECT_EQ(game()->timeLeft, 0.8f);
        // 0.75 leaves 0.05 seconds, less than a find needs to count; with 0.9 the tap itself is
        // too late.
        runSeconds(justBefore ? 0.75 : 0.9);
        tapInNoTime(placeOnScreen(*wanted()[0]));
        runSeconds(1.7);
        EXPECT_EQ(shell()->time->text, "00");
        EXPECT_FALSE(shell()->overPage->on());
        runSeconds(0.5);
        EXPECT_TRUE(shell()->overPage->on());
        runSeconds(5);
        EXPECT_EQ(game()->edgeTop->childCount(), 0);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(HiddenObjectsTest, TheViewFitsAnyScreenAndComesToRestAfterAShake) {
    open("WeFindFault", 0);
    // Narrower screens still show the width that 16:9 has at size 5: 5 * 1920 / 1440 is 6.667, and
    // 5 * 1920 / 1550 is 6.194. The wider one stays at 5.
    for (auto [width, size] : {std::pair{1440, 6.667f}, {1550, 6.194f}, {2400, 5.0f}}) {
        resizeWindow(width, 1080);
        runSeconds(0.05);
        EXPECT_NEAR(mainCamera()->size, size, 0.01f);
    }
    const Vec3 rest = mainCamera()->object().position();
    game()->Error();
    runSeconds(0.05);
    EXPECT_NE(mainCamera()->object().position(), rest);
    runSeconds(1);
    // Exact, since a shake's last frame sets the place without an offset.
    EXPECT_EQ(mainCamera()->object().position(), rest);
}

}  // namespace
}  // namespace vision::hidden_objects
