#include "engine/device/leading_finger.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct Screen {
    Input input;
    LeadingFinger leading;
    std::vector<std::string> seen;

    template <class... Events>
    void frame(float seconds, Events... events) {
        input.feed(events...);
        input.nextFrame(seconds);
        leading.choose(input, seconds);
        const auto& pointer = input.pointer;
        seen.push_back(std::string(pointer.down ? "down " : "") + (pointer.held ? "held " : "") +
                       (pointer.up ? "up " : "") + std::to_string(int(pointer.position.x)));
    }
};
}  // namespace

TEST(LeadingFinger, AThumbThatHoldsTheTabletMakesWay) {
    Screen screen;
    screen.frame(0.1f, FingerDown{1, {10, 500}});
    for (int i = 1; i <= 12; i++) screen.frame(0.1f, FingerMoved{1, {10 + i % 3, 500}});
    screen.seen.clear();
    screen.frame(0.02f, FingerDown{2, {900, 50}}, FingerUp{2, {900, 50}});
    for (int i = 0; i < 3; i++) screen.frame(0.02f, FingerMoved{1, {11, 500}});
    screen.frame(0.02f, FingerDown{2, {700, 50}});
    EXPECT_THAT(screen.seen, ElementsAre("10", "down held 900", "up 900", "900", "down held 700"));
    EXPECT_TRUE(screen.leading.rests(1) && !screen.leading.rests(2));

    // Whoever drags may pause a little: another touch doesn't tear the thing away.
    screen.frame(0.1f, FingerMoved{2, {600, 50}});
    for (int i = 0; i < 15; i++) screen.frame(0.1f);
    screen.frame(0.1f, FingerDown{3, {10, 10}});
    screen.frame(0.1f);
    EXPECT_EQ(screen.seen.back(), "held 600");
}

TEST(LeadingFinger, AThumbAtTheEdgeLetsGo) {
    for (auto [x, held] : {std::pair(20.0f, false), {300.0f, true}}) {
        Screen screen;
        screen.frame(0.1f, FingerDown{1, {x, 500}});
        for (int i = 0; i < 30; i++) screen.frame(0.1f);
        EXPECT_EQ(screen.input.pointer.held, held) << x;
        EXPECT_FALSE(screen.input.pointer.up);
    }
}

TEST(LeadingFinger, TwoHandsTapInTurn) {
    for (auto [apart, taps] : {std::pair(0.3f, 2), {0.02f, 1}}) {  // or one hand touches with two fingers
        Screen screen;
        screen.frame(0.02f, FingerDown{1, {100, 100}});
        screen.frame(apart, FingerDown{2, {900, 100}});
        screen.frame(0.05f, FingerUp{1, {100, 100}});
        screen.frame(0.05f, FingerUp{2, {900, 100}});
        for (int i = 0; i < 3; i++) screen.frame(0.05f);
        EXPECT_EQ(std::ranges::count_if(screen.seen, [](auto& one) { return one.starts_with("down"); }),
                  taps);
        EXPECT_FALSE(screen.input.pointer.held);
    }
}
