/*
 * Runs the relaxing exercise and samples which picture is visible at set moments of its cycle. The
 * helpers turn the two images' states into one word and measure how sharp the backdrop still is. A
 * second test looks up every picture name that the scene can draw from.
 */
#include "games/vision/flip_relax/flip_relax.h"

#include "games/vision/test_exercise.h"

namespace vision::flip_relax {

class FlipRelaxTest : public ExerciseTest {
protected:
    Ref<FlipBeatMgr> game() { return findOne<FlipBeatMgr>(); }
    // Gives "smallbig" if both show at once, so that an overlap fails the comparison with either
    // word.
    std::string showing() {
        return std::string(game()->SmarIcon->object().on() ? "small" : "") +
               (game()->BigIcon->object().on() ? "big" : "");
    }
    // The largest jump in the first channel between two neighbours in a row; blurring spreads such
    // a jump over several pixels and makes it smaller.
    static int sharpestEdge(const Picture& picture) {
        const Pixels& pixels = picture.pixels();
        int sharpest = 0;
        for (int y = 0; y < pixels.height; y++)
            for (int x = 1; x < pixels.width; x++)
                sharpest = std::max(sharpest, std::abs(pixels.at(x, y)[0] - pixels.at(x - 1, y)[0]));
        return sharpest;
    }
};

TEST_F(FlipRelaxTest, PicturesOfTheChosenSetComeSmallThenLargeOnABlurredLand) {
    open("FlipBeatRelax");
    press("Skin");
    press("海洋朋友");
    press("BtnStart");
    EXPECT_LT(sharpestEdge(game()->backdrop->picture), 30);

    const auto& set = game()->Config->Skins[2].Sprites;
    // The steps of a turn add up to 7 seconds, as the pause of 2, the small picture's 3 and the
    // large one's 2 do. The checks fall at 1, 2.2, 4.4 and 5.2 seconds, so each turn meets the
    // same phases.
    for (int turn = 0; turn < 5; turn++) {
        runSeconds(1);
        // The large picture of the turn before is still there during the pause; the first turn has
        // none.
        EXPECT_EQ(showing(), turn == 0 ? "" : "big");
        runSeconds(1.2);
        EXPECT_EQ(showing(), "small");
        EXPECT_EQ(std::count(set.begin(), set.end(), game()->SmarIcon->picture.name()), 1);
        runSeconds(2.2);
        EXPECT_EQ(showing(), "small");
        runSeconds(0.8);
        EXPECT_EQ(showing(), "big");
        EXPECT_EQ(game()->BigIcon->picture, game()->SmarIcon->picture);
        runSeconds(1.8);
    }

    press("BtnBack");
    EXPECT_TRUE(game()->startPage->on());
    // The choice has to survive the new start of the scene, which reads it from the stored value.
    EXPECT_EQ(game()->DropdownSkin->chosen, 2);
}

// Pictures are looked up by name only when drawn at random, so a wrong name could go unnoticed in
// play.
TEST_F(FlipRelaxTest, AllItsPicturesExist) {
    open("FlipBeatRelax");
    for (auto& name : game()->Bg) EXPECT_TRUE(pictureExists(name)) << name;
    for (auto& skin : game()->Config->Skins)
        for (auto& name : skin.Sprites) EXPECT_TRUE(pictureExists(name)) << name;
}

}  // namespace vision::flip_relax
