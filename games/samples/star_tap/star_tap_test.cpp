/*
 * Taps one falling star where the camera shows it, then lets the time run out and checks the score
 * that is handed on.
 */
#include "games/samples/star_tap/star_tap.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"

namespace samples::star_tap {

using StarTapTest = GameTest;

TEST_F(StarTapTest, TappedStarsCount) {
    open("StarTap");
    runSeconds(1);
    Ref<StarTapStar> star = findOne<StarTapStar>();
    Vec2 place = flat(mainCamera()->toScreen(star->object().position()));
    input.feed(FingerDown{0, place}, FingerUp{0, place});
    runSeconds(0.1);
    // The reference turns false once its object is destroyed.
    EXPECT_FALSE(star);
    EXPECT_EQ(shell()->score->text, "1");

    runSeconds(30);
    EXPECT_FALSE(findOne<StarTap>()->running());
    EXPECT_EQ(GameStatic::GameTrainScore, "1");
}

}  // namespace samples::star_tap
