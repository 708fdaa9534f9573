#pragma once
// For tests of exercises: on a whole screen, with the build's own skins and films.
#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision {

class ExerciseTest : public GameTest {
protected:
    ExerciseTest() { resizeWindow(1920, 1080); }

    // With a moment for what follows: a new scene, a download.
    static void press(const std::string& wanted) {
        tapButton(wanted);
        runSeconds(0.2);
    }

private:
    ServedSkins served;
};

}  // namespace vision
