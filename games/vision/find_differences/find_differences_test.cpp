/*
 * Plays the spot-the-difference game through simulated taps and checks the pairs that makePair
 * builds. The first test compares the two versions of a pair figure by figure, without playing.
 * The others open a scene, tap marks found through the game's object tree, and read the clock, the
 * score and the stored best score afterwards. The taps are meant to take no game time, so clock
 * values can be compared exactly.
 */
#include "games/vision/find_differences/find_differences.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"

namespace vision::find_differences {
namespace {

class FindDifferencesTest : public GameTest {
protected:
    FindDifferencesTest() { resizeWindow(1920, 1080); }
    Ref<FindingFaultManager> game() { return findOne<FindingFaultManager>(); }
    // Two other children of Go come before the marks, so spot 0 is child 2. Below it, side picks
    // the mark in one picture or the other.
    Object& mark(int spot, int side) { return game()->Go->object().child(2 + spot).child(side); }

    // Spots 0, 2 and 4 are tapped on side 0, and 1 and 3 on side 1, so both pictures have to
    // accept finds.
    void finishPair() {
        runSeconds(0.5);
        for (int spot = 0; spot < 5; spot++) tapInNoTime(placeOnScreen(mark(spot, spot % 2)));
    }
};

bool same(const Figure& a, const Figure& b) {
    return a.picture == b.picture && a.at == b.at && a.size == b.size && a.flipX == b.flipX &&
           a.flipY == b.flipY;
}

TEST_F(FindDifferencesTest, EverySubjectDiffersInItsFiveSpotsAndNowhereElse) {
    open("FindingFault");
    const Bounds2D whole = Bounds2D::around(Vec2(0), pictureSize);
    EXPECT_EQ(game()->Go->Image1->object().rectangle()->size(), pictureSize);
    for (const Subject& subject : game()->LevelTemplates) {
        for (auto& band : *subject.things)
            for (auto& name : band) EXPECT_TRUE(pictureExists(name)) << name;
        // With 0 pairs finished makePair uses two kinds of change, and from 3 on all five; the
        // rest repeat the hardest mix with new random places.
        for (int finished = 0; finished < 12; finished++) {
            const PicturePair pair = makePair(subject, finished);
            ASSERT_EQ(pair.spots.size(), 5);
            std::set<int> differing;
            for (int side = 0; side < 2; side++)
                for (const Figure& one : pair.versions[side]) {
                    const Bounds2D area = Bounds2D::around(one.at, Vec2(one.size));
                    EXPECT_TRUE(whole.contains(area.min) && whole.contains(area.max));
                    const bool inBoth = std::ranges::any_of(pair.versions[1 - side],
                                                            [&](auto& other) { return same(one, other); });
                    // A figure found unchanged in the other version must touch no spot, and a
                    // changed or missing one exactly its own. The set then shows that no spot is
                    // left without a difference.
                    int spots = 0;
                    for (int i = 0; i < 5; i++)
                        if (pair.spots[i].overlaps(area)) spots++, differing.insert(i);
                    EXPECT_EQ(spots, inBoth ? 0 : 1) << one.picture.name();
                }
            EXPECT_EQ(differing.size(), 5);
        }
    }
}

TEST_F(FindDifferencesTest, FindsAddTimeAndWrongTapsCostIt) {
    open("FindingFault");
    runSeconds(0.5);
    game()->Timer = 150;
    tapInNoTime(placeOnScreen(mark(0, 0)));
    tapInNoTime(placeOnScreen(mark(0, 1)));  // the same one in the other picture
    EXPECT_EQ(game()->TextFalse->text, "4");
    EXPECT_EQ(mark(0, 1).get<Image>()->color, Color::white);
    for (int spot = 1; spot < 5; spot++) tapInNoTime(placeOnScreen(mark(spot, 1)));
    // Five finds add 7.5 seconds to the 150 set above, and the repeated tap on spot 0 changes
    // neither this sum nor the count.
    EXPECT_EQ(game()->Timer, 157.5f);
    EXPECT_EQ(shell()->score->text, "1");
    EXPECT_EQ(game()->TextFalse->text, "5");
    EXPECT_EQ(GameStatic::GameTrainScore, "1");

    runSeconds(0.5);
    const float before = game()->Timer;
    // Spots begin 16 units in from the picture's left edge, as makePair keeps that border free, so
    // this column hits none of them.
    const Vec2 corner = areaOnScreen(game()->Go->Image1->object()).min + 5.0f;
    tapInNoTime(corner);
    tapInNoTime(corner + Vec2(0, 300));
    // Both taps together cost 2 seconds, and the second doesn't move the False mark away from the
    // first.
    EXPECT_EQ(game()->Timer, before - 2);
    EXPECT_LT(glm::distance(placeOnScreen(*game()->False), corner), 1);
    runSeconds(0.6);
    EXPECT_EQ(game()->False->localScale().x, 0);

    // About 154.4 seconds are left here: 157.5 less 0.5, 2 and 0.6.
    runSeconds(155);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：1");
    EXPECT_EQ(LocalPrefs::GetInt("FindingFaultBestScore"), 1);
}

TEST_F(FindDifferencesTest, BothSetsArePlayedToTheLastPairWithTheEyesApart) {
    for (auto [scene, other] :
         {std::pair{"FindingFault", Color::blue}, {"FindingFaultDetective", Color::green}}) {
        open(scene);
        runSeconds(0.5);
        EXPECT_TRUE(eyesApart());
        const int pairs = int(game()->LevelTemplates.size());
        int redOnTheLeft = 0;
        for (int i = 0; i < pairs; i++) {
            const Color left = game()->Go->Image1->color, right = game()->Go->Image2->color;
            // The sum is the same whichever side is red, so this holds when the colours change
            // sides.
            EXPECT_EQ(left + right, Color::red + other);
            redOnTheLeft += left == Color::red;
            finishPair();
        }
        // Red has to appear on both sides during a run, or one eye would get the same picture
        // throughout.
        EXPECT_GT(redOnTheLeft, 0);
        EXPECT_LT(redOnTheLeft, pairs);
        // The clock must stand still once the last pair is done, although time is left.
        const float left = game()->Timer;
        runSeconds(1);
        EXPECT_EQ(game()->Timer, left);
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(GameStatic::GameTrainScore, toText(pairs));
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "BestScore"), pairs);
    }
}

}  // namespace
}  // namespace vision::find_differences
