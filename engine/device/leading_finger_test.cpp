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

    // Until it goes somewhere itself, and doesn't just take another hold while the other one plays.
    screen.frame(0.02f, FingerMoved{1, {140, 500}});
    screen.frame(0.02f, FingerUp{2, {700, 50}});
    for (int i = 0; i < 3; i++) screen.frame(0.02f);
    EXPECT_EQ(screen.seen.back(), "700");
    for (int x = 11; x <= 211; x += 20) screen.frame(0.02f, FingerMoved{1, {x, 500}});
    EXPECT_EQ(screen.seen.back(), "held 211");
}

// To charge, to aim or to steer, at the edge too, while the other hand takes hold of the tablet.
TEST(LeadingFinger, WhoeverHoldsIsHeardToLetGo) {
    struct Case {
        Vec2 from, to;
        float seconds;
        Vec2 other;
        bool keeps;
    };
    for (const Case& one : {Case{{20, 500}, {20, 500}, 8, {}, true},
                            {{960, 30}, {960, 30}, 8, {}, true},
                            {{600, 500}, {30, 300}, 8, {700, 700}, true},
                            {{600, 500}, {600, 500}, 8, {1900, 500}, true},
                            {{600, 500}, {600, 500}, 8, {700, 700}, false}}) {
        Screen screen;
        screen.frame(0.1f, FingerDown{1, one.from});
        screen.frame(0.1f, FingerMoved{1, one.to});
        for (float time = 0; time < one.seconds; time += 0.1f) screen.frame(0.1f);
        if (one.other != Vec2(0)) screen.frame(0.1f, FingerDown{2, one.other});
        for (int i = 0; i < 3; i++) screen.frame(0.1f);
        EXPECT_EQ(screen.input.pointer.position == one.to, one.keeps);
        screen.frame(0.1f, FingerUp{1, one.to});
        EXPECT_EQ(screen.input.pointer.up, one.keeps);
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

    // So quickly that one lifts as the next comes down.
    Screen drum;
    drum.frame(0.05f, FingerDown{1, {100, 100}});
    drum.frame(0.15f, FingerDown{2, {900, 100}});
    drum.frame(0.05f, FingerUp{1, {100, 100}});
    drum.frame(0.05f, FingerUp{2, {900, 100}}, FingerDown{3, {200, 100}});
    drum.frame(0.05f);
    drum.frame(0.05f);
    EXPECT_THAT(drum.seen, ElementsAre("down held 100", "held 100", "up 100", "down held 900", "up 900",
                                       "down held 200"));
}
