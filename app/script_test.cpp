/*
 * Plays written scripts against the global input and checks what it shows after a frame.
 */
#include "app/script.h"

#include <gtest/gtest.h>

TEST(Script, PressesTheGamepadAndMovesItsSticks) {
    Script script;
    script.addPad("south@1 leftStick:-1,0.5@1-2");
    // The button has no end of its own and is up again after 0.1 seconds, while the stick stays
    // out until 2.
    for (auto [time, held, stick] : {std::tuple{0.9, false, Vec2(0)},
                                     {1.0, true, Vec2(-1, 0.5f)},
                                     {1.5, false, Vec2(-1, 0.5f)},
                                     {2.0, false, Vec2(0)}}) {
        script.play(time);
        input.nextFrame(0.1f);
        EXPECT_EQ(input.pad.button(PadButton::south).held, held) << time;
        EXPECT_EQ(input.pad.leftStick, stick) << time;
    }
    for (const char* wrong : {"sooth@1", "leftStick@1", "south:1,0@1", "south"})
        EXPECT_THROW(script.addPad(wrong), std::runtime_error) << wrong;
}

TEST(Script, HasSeveralFingersAndLosesTheFocus) {
    Script script;
    script.addTaps("100,100@1-5 2:700,100@2");
    script.addAway("3-4");
    std::string seen;
    for (double time : {1.0, 2.0, 2.5, 3.0, 4.0}) {
        script.play(time);
        for (int i = 0; i < 2; i++) input.nextFrame(0.02f);
        seen += input.pointer.held ? std::to_string(int(input.pointer.position.x)) + " " : "- ";
    }
    // The second finger leads at 2.0 and has lifted by 2.5, so the first shows again. Losing the
    // focus at 3 ends its hold, and the return at 4 doesn't bring it back, though its tap runs
    // until 5.
    EXPECT_EQ(seen, "100 700 100 - - ");
}
