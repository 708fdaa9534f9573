/*
 * Plays the film exercise by its buttons, and in its headset scene without them. A film has no
 * length until it is loaded, so the tests call waitForFilm before they look at it.
 */
#include "games/vision/afterimage_relax/afterimage_relax.h"

#include "games/vision/test_exercise.h"

namespace vision::afterimage_relax {

class AfterimageRelaxTest : public ExerciseTest {
protected:
    Ref<AIRGameController> game() { return findOne<AIRGameController>(); }
    VideoPlayer& film() { return *game()->videoPlayer; }
    void waitForFilm() {
        // Gives up after 2000 steps of 0.02 s, or 40 s, so a film that never loads fails the later
        // checks and does not hang the test.
        for (int tries = 0; tries < 2000 && film().length() == 0; tries++) runSeconds(0.02);
    }
};

TEST_F(AfterimageRelaxTest, PlaysTheChosenFilmAndHoldsItForTheSettings) {
    LocalPrefs::SetInt("AIRDropdownSkin", 2);
    open("AfterimageRelax");
    EXPECT_TRUE(canRead("海底世界"));  // the start page, whatever the host says
    press("BtnStart");
    waitForFilm();
    EXPECT_TRUE(film().source.ends_with("/UnderwaterWorld.mp4"));
    EXPECT_FALSE(film().playing());
    press("Play");
    runSeconds(2);

    press("BtnSetting");
    EXPECT_FALSE(film().playing());
    press("继续");
    // Two seconds had played before the pause, so positions above 2 show that both went on and did
    // not start over.
    EXPECT_TRUE(film().playing() && film().position() > 2 && game()->audioSource->position() > 2);

    press("BtnSetting");
    press("BtnAgain");
    EXPECT_TRUE(film().playing() && film().position() < 0.5 && game()->audioSource->position() < 0.5);

    press("BtnSetting");
    press("BtnHome");
    press("Choice");
    press("气球漩涡");
    press("BtnStart");
    waitForFilm();
    EXPECT_TRUE(film().source.ends_with("/BalloonVortex.mp4") && film().length() > 60);
    // The choice made by hand has replaced the stored 2.
    EXPECT_EQ(LocalPrefs::GetInt("AIRDropdownSkin"), 1);
}

TEST_F(AfterimageRelaxTest, AHeadsetPlaysAFilmByItself) {
    open("AfterimageRelaxVR", 3, true);
    waitForFilm();
    EXPECT_TRUE(film().playing() && game()->audioSource->playing());
}

}  // namespace vision::afterimage_relax
