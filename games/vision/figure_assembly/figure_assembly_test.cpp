/*
 * Builds every figure by dragging parts to the zone, and then spends the time on decoys until the
 * game is over. Parts and decoys are told apart by the pictures on the card and not by their
 * number, so the tests also check that the card is enough to solve a stage.
 */
#include "games/vision/figure_assembly/figure_assembly.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::figure_assembly {
namespace {

// Each test starts in a running stage with a random figure.
class FigureAssemblyTest : public GameTest {
protected:
    FigureAssemblyTest() {
        open("ScientificBase");
        tapButton("开始");
    }
    Ref<ScientificBaseManager> game() { return findOne<ScientificBaseManager>(); }
    // As the child tells them: by the card.
    std::vector<Ref<ScientificBaseMove>> parts(bool onCard) {
        auto all = findAll<ScientificBaseMove>();
        // A part goes when its being on the card differs from what was asked. Places that are
        // switched off may still hold an earlier figure's picture, so they do not count.
        std::erase_if(all, [&](auto& part) {
            return onCard != std::ranges::any_of(game()->Reference->places, [&](auto& place) {
                       return place->active() && place->picture == part->image->picture;
                   });
        });
        return all;
    }
    void bring(ScientificBaseMove& part) { dragOver(part.object(), {placeOnScreen(*game()->zone)}); }
};

TEST_F(FigureAssemblyTest, EveryFigureCanBeBuiltAmongTwoDecoys) {
    // No picture may occur twice, in one figure or in two. A shared one could come up as a decoy
    // that looks like a true part.
    std::set<std::string> pictures;
    int score = 0;
    for (int i = 0; i < std::ssize(*game()->Players); i++) {
        const Player& figure = game()->Players->at(i);
        SCOPED_TRACE(figure.name);
        for (auto& part : figure.Sprites)
            EXPECT_TRUE(pictureExists(part.picture) && pictures.insert(part.picture).second) << part.picture;
        // Finishing a figure starts a random stage, which this call replaces with the one to be
        // tested.
        game()->Play(i);
        ASSERT_EQ(std::ssize(parts(true)), figure.Number());
        EXPECT_EQ(parts(false).size(), 2);  // also after a larger figure
        // Most of the 20 seconds are used up first, so the 20 read below shows that a finished
        // figure fills the clock again.
        runSeconds(18.5);
        if (i == 1) EXPECT_TRUE(eyesApart());
        for (auto& part : parts(true)) bring(*part);
        EXPECT_EQ(game()->Score(), score += figure.Number());
        EXPECT_EQ(shell()->time->text, "20");
    }
    runSeconds(20);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(LocalPrefs::GetInt("ScientificBaseHistory"), score);
}

TEST_F(FigureAssemblyTest, DecoysGoBackAndCostThreeSeconds) {
    Ref<ScientificBaseMove> decoy = parts(false)[0];
    const Vec2 home = placeOnScreen(decoy->object());
    for (int i = 1; i <= 3; i++) {
        bring(*decoy);
        runSeconds(0.2);
        EXPECT_LT(glm::distance(placeOnScreen(decoy->object()), home), 1);
        // Each try takes the 3 seconds of the decoy and about 0.3 for the drag and the wait. After
        // three tries some 10.1 seconds are left, which is also why the bar stands near a half.
        EXPECT_NEAR(game()->RemainingTime(), 20 - 3.3f * i, 0.2f);
    }
    EXPECT_NEAR(game()->SliderTime->value, 0.5f, 0.02f);
    // Three more tries leave about 0.2 seconds and the fourth goes below zero, which must end the
    // game and still read 0.
    for (auto& part : {0, 1, 0, 1}) {
        bring(*parts(false)[part]);
        runSeconds(0.2);
    }
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(shell()->time->text, "0");
}

}  // namespace
}  // namespace vision::figure_assembly
