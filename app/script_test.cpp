#include "app/script.h"

#include <gtest/gtest.h>

TEST(Script, PressesTheGamepadAndMovesItsSticks) {
    Script script;
    script.addPad("south@1 leftStick:-1,0.5@1-2");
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
