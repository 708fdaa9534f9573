#include "engine/draw/detail.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
// How often the level changes while a machine draws for so many seconds.
int play(DetailChooser& chooser, double seconds, double finestFrame, double screen = 1.0 / 60) {
    constexpr double work[] = {1, 0.35, 0.24, 0.18, 0.14};  // as measured without a graphics card
    int changes = 0;
    for (int frame = 1; seconds > 0; frame++) {
        int before = chooser.level();
        double took = frame % 200 == 0 ? 0.8 : std::max(finestFrame * work[before], screen);  // a scene loads
        chooser.frameTook(took);
        seconds -= took;
        changes += chooser.level() != before;
    }
    return changes;
}
}  // namespace

TEST(DetailChooser, SettlesOnTheFinestLevelThatIsFastEnough) {
    struct Case {
        double finestFrame, screen;
        int level, mostChanges;
    };
    for (Case one : {Case{0.005, 1.0 / 60, 0, 0},
                     {0.005, 1.0 / 30, 0, 2},  // the screen is slow, not the machine
                     {0.04, 1.0 / 60, 1, 9},   // tries the finest again, ever more rarely
                     {0.14, 1.0 / 60, 3, 3},
                     {2, 1.0 / 60, coarsestDetail, coarsestDetail}}) {
        DetailChooser chooser;
        EXPECT_LE(play(chooser, 600, one.finestFrame, one.screen), one.mostChanges) << one.finestFrame;
        EXPECT_EQ(chooser.level(), one.level) << one.finestFrame;
    }
}

TEST(DetailChooser, GivesWayWithinSecondsAndComesBack) {
    DetailChooser chooser;
    play(chooser, 3, 0.14);
    EXPECT_EQ(chooser.level(), 3);
    play(chooser, 20, 0.01);
    EXPECT_EQ(chooser.level(), 0);
}
