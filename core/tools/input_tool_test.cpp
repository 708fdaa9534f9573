/*
 * Feeds key and pad events to input, moves on by a frame and checks what InputTool makes of them,
 * first with keys and then as a gamepad.
 */
#include "core/tools/input_tool.h"

#include <gtest/gtest.h>

#include "engine/world/world.h"

TEST(InputToolTest, ReadsTheDeviceThatTheChildHolds) {
    using namespace std;
    EXPECT_FALSE(InputTool::IsHandleIn());
    input.feed(KeyPressed{Key::w}, KeyPressed{Key::up}, KeyPressed{Key::space});
    input.nextFrame(0.02f);
    EXPECT_TRUE(InputTool::UpArrowDown() && InputTool::UpArrow() && InputTool::SpaceDown());
    input.feed(KeyReleased{Key::w});
    input.nextFrame(0.02f);
    EXPECT_TRUE(InputTool::UpArrow()) << "the other key is still down";

    GameStatic::InputModel = InputModel::Gamepad;
    // The up arrow is still held, but keys don't count in this mode.
    EXPECT_FALSE(InputTool::UpArrow() || InputTool::TapDown());
    EXPECT_EQ(InputTool::LeftStick(), Vec2(0));
    // The shoulder button alone has to give left. The false picks the left stick, which reads (1,
    // 0) below.
    input.feed(PadPlugged{true}, PadPressed{PadButton::south}, PadPressed{PadButton::leftShoulder},
               PadStick{false, {1, 0}});
    input.nextFrame(0.02f);
    EXPECT_TRUE(InputTool::TapDown() && InputTool::SpaceDown() && InputTool::LeftArrow() &&
                !InputTool::RightArrow());
    EXPECT_EQ(InputTool::LeftStick(), Vec2(1, 0));
}
