#include <gmock/gmock.h>

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/ui/joystick.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/draggable.h"
#include "games/kit/game_test.h"
#include "games/kit/hint_hand.h"
#include "games/kit/on_screen.h"
#include "games/kit/press_events.h"
#include "games/kit/swipe.h"

namespace {
using testing::ElementsAre;

class TouchTest : public GameTest {
protected:
    TouchTest() { resizeWindow(1920, 1080); }
    ~TouchTest() override {
        input.releaseAll();
        runSeconds(0.05);
    }
    static void step(InputEvent event) {
        input.feed(std::move(event));
        runFrame(1 / 60.0, false);
    }
    static Object& named(const char* name) { return *findObject(name); }
    static Vec2 at(const char* name) { return placeOnScreen(named(name)); }
};

MATCHER_P(IsNear, place, "") { return glm::distance(arg, place) < 0.5f; }

// ---- Dragging, in each kind of place that a piece can be in

const char* const onCanvas = R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Screen:
      Canvas: {kind: KIND}
      children:
        - Slot: {rect: [300, 300], at: [500, 200]}
        - Tray:
            rect: [900, 200]
            at: [-300, -300]
            scale: 0.8
            children:
              - Piece: {rect: [200, 200], Image: {}, Draggable: {targets: [Slot], carrier: Screen}}
              - Other: {rect: [200, 200], at: [300, 0], Image: {}, Draggable: {}}
)";
const char* const inPlane = R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Slot: {at: [4, 2, 0], CircleCollider: {radius: 1.5, trigger: true}}
  - Tray:
      at: [-3, -3]
      children:
        - Piece: {BoxCollider: {size: [2, 2]}, Draggable: {targets: [Slot]}}
        - Other: {at: [3, 0], BoxCollider: {size: [2, 2]}, Draggable: {}}
)";

class DraggableTest : public TouchTest, public testing::WithParamInterface<std::string> {
protected:
    DraggableTest() {
        std::string scene = GetParam() == "plane" ? inPlane : onCanvas;
        if (size_t kind = scene.find("KIND"); kind != scene.npos) scene.replace(kind, 4, GetParam());
        openScene(scene);
        runSeconds(0.05);
        piece = named("Piece").get<Draggable>();
        home = at("Piece");
        piece->onTap.add(*piece, [this] { heard.push_back("tap"); });
        piece->onCancel.add(*piece, [this] { heard.push_back("cancel"); });
        piece->onEnter.add(*piece, [this](Ref<Object>) { heard.push_back("enter"); });
        piece->onLeave.add(*piece, [this](Ref<Object>) { heard.push_back("leave"); });
        piece->onDrop.add(*piece, [this](Ref<Object> on) { heard.push_back(on ? "drop" : "miss"); });
    }
    void carryTo(Vec2 point) {
        heard.clear();
        step(FingerDown{1, at("Piece")});
        step(FingerMoved{1, point});
        runSeconds(0.2);
    }
    void expectAtHome() {
        EXPECT_THAT(placeOnScreen(piece->object()), IsNear(home));
        EXPECT_EQ(&named("Tray").child(0), &piece->object());
        EXPECT_NEAR(piece->object().localScale().x, 1, 1e-4f);
    }

    Ref<Draggable> piece;
    Vec2 home;
    std::vector<std::string> heard;
};
INSTANTIATE_TEST_SUITE_P(, DraggableTest, testing::Values("overlay", "camera", "plane"),
                         [](auto& info) { return info.param; });

TEST_P(DraggableTest, SettlesWhereTheGameSaysAndElseGoesHome) {
    carryTo(at("Slot"));
    EXPECT_THAT(at("Piece"), IsNear(at("Slot")));
    step(FingerUp{1, {100, 900}});  // the last way counts
    runSeconds(0.3);
    EXPECT_THAT(heard, ElementsAre("enter", "leave", "miss"));
    expectAtHome();

    piece->onDrop.add(*piece, [this](Ref<Object> slot) { piece->settle(*slot, true); });
    carryTo(at("Slot") + Vec2(40, 0));
    step(FingerUp{1, at("Slot") + Vec2(40, 0)});
    runSeconds(0.3);
    EXPECT_THAT(heard, ElementsAre("enter", "leave", "drop"));
    EXPECT_THAT(at("Slot/Piece"), IsNear(at("Slot")));
    piece->goHomeNow();
    expectAtHome();
}

TEST_P(DraggableTest, IsPutBackWhenPlayStops) {
    piece->returns = false;  // which is about drops alone
    const std::function<void()> stops[] = {
        [&] { piece->usable = false; },
        [&] { piece->object().setOn(false); },
        [] { setTimeScale(0); },
        [] { input.releaseAll(); },
    };
    for (auto& stop : stops) {
        carryTo(at("Slot"));
        stop();
        runSeconds(0.05);
        expectAtHome();
        piece->usable = true;
        piece->object().setOn(true);
        setTimeScale(1);
        step(FingerMoved{1, at("Slot") + Vec2(20, 0)});  // the old finger has lost it
        step(FingerUp{1, at("Slot")});
        EXPECT_THAT(heard, ElementsAre("enter", "leave", "cancel"));
        expectAtHome();
    }
}

TEST_P(DraggableTest, BelongsToOneFingerAndTellsTapsFromDrags) {
    piece->liftsOnPress = false;
    step(FingerDown{1, home});
    step(FingerUp{1, home + Vec2(5, 5)});
    EXPECT_THAT(heard, ElementsAre("tap"));

    const Vec2 other = at("Other"), grip(30, 0);
    step(FingerDown{1, home + grip});
    step(FingerMoved{1, home + grip + Vec2(-100, 0)});
    step(FingerDown{2, other});
    step(FingerMoved{2, {900, 900}});
    step(FingerUp{2, {900, 900}});
    EXPECT_THAT(at("Other"), IsNear(other));
    EXPECT_THAT(at("Piece"), IsNear(home + Vec2(-100, 0)));

    // Caught again on its way back, it still knows its home.
    piece->returnTime = 2;
    step(FingerUp{1, home + grip + Vec2(-100, 0)});
    carryTo({900, 900});
    step(FingerUp{1, {900, 900}});
    runSeconds(2.1);
    expectAtHome();
}

// ---- Swipes

TEST_F(TouchTest, SwipesCountByTheirReadersRule) {
    using enum Swipe::Direction;
    using When = SwipeReader::When;
    using Along = SwipeReader::Along;
    struct Case {
        SwipeReader reader;
        std::vector<Vec2> moves;  // from the press; the finger lifts at the last one
        std::vector<Swipe::Direction> swipes;
    };
    Case cases[] = {
        {{50}, {{30, 40}}, {}},
        {{.threshold = 50, .orEqual = true}, {{30, 40}}, {up}},
        {{50}, {{-60, 0}, {-200, 0}, {0, 200}}, {left}},
        {{50}, {{60, -60}}, {down}},
        {{50, When::released}, {{-60, 0}, {90, 10}}, {right}},
        {{50, When::repeated}, {{60, 0}, {100, 0}, {120, 0}, {120, 60}}, {right, right, up}},
        {{50, When::released, Along::y}, {{300, 50}}, {}},
        {{.threshold = 5, .along = Along::x, .drift = 30}, {{100, 31}}, {}},
    };
    openScene("  - Nothing: {}");
    const Vec2 from(900, 500);
    for (Case& one : cases) {
        std::vector<Swipe::Direction> swipes;
        auto feed = [&](InputEvent event) {
            step(event);
            if (auto swipe = one.reader.read()) swipes.push_back(swipe->ofFour());
        };
        feed(FingerDown{1, from});
        for (size_t i = 0; i + 1 < one.moves.size(); i++) feed(FingerMoved{1, from + one.moves[i]});
        feed(FingerUp{1, from + one.moves.back()});
        EXPECT_EQ(swipes, one.swipes) << "case " << &one - cases;
    }
    EXPECT_EQ(Swipe::stepOf(Swipe{.way = {-50, -40}}.ofEight()), (Cell{-1, -1}));
    EXPECT_EQ(Swipe::stepOf(Swipe{.way = {-50, -10}}.ofEight()), (Cell{-1, 0}));
}

TEST_F(TouchTest, NoSwipeComesFromAButtonOrReachesOverAPause) {
    openScene("  - Screen: {Canvas: {}, children: [{Pause: {rect: [200, 200], Image: {}, Button: {}}}]}");
    SwipeReader reader;
    for (bool paused : {false, true}) {
        step(FingerDown{1, paused ? Vec2(200, 200) : at("Pause")});
        reader.read();
        if (paused) runSeconds(0.1);
        step(FingerUp{1, {1500, 500}});
        EXPECT_FALSE(reader.read());
    }
}

// ---- What is held

TEST_F(TouchTest, WhatIsHeldSteersWheneverItCameDown) {
    openScene(R"(
  - Screen:
      Canvas: {}
      children:
        - Stick: {rect: [200, 200], at: [-600, 0], Image: {}, Joystick: {}}
        - Left: {rect: [200, 200], Image: {}, Button: {}, PressEvents: {}}
        - Hop: {rect: [200, 200], at: [600, 0], Image: {}, Button: {}, PressEvents: {}}
        - Page: {off: true, rect: fill, Image: {}, TakesInput: {}}
)");
    Joystick& stick = *named("Stick").get<Joystick>();
    PressEvents& left = *named("Left").get<PressEvents>();
    std::string heard;
    left.onDown.add(left, [&] { heard += "left "; });
    left.onUp.add(left, [&] { heard += "let go "; });
    named("Hop").get<PressEvents>()->onDown.add(left, [&] { heard += "hop "; });
    const auto show = [](const char* name, bool on) {
        findObject("Screen/" + std::string(name))->setOn(on);
        runSeconds(0.05);
    };
    for (const char* over : {"Page", "Stick", "Left"}) {
        heard.clear();
        step(FingerDown{1, at("Stick")});
        step(FingerDown{2, at("Left")});
        step(FingerDown{3, at("Hop")});
        step(FingerMoved{1, at("Stick") + Vec2(50, 0)});
        runSeconds(0.05);
        EXPECT_TRUE(stick.value == Vec2(0.5f, 0) && left.held());
        const bool isPage = over == std::string("Page");
        show(over, isPage);  // a page comes, or it goes itself
        EXPECT_TRUE(!stick.held() || !left.held()) << over;
        show(over, !isPage);
        EXPECT_TRUE(stick.value == Vec2(0.5f, 0) && left.held()) << over;
        input.releaseAll();
        runSeconds(0.1);
        EXPECT_FALSE(stick.held() || left.held());
        EXPECT_EQ(heard, over == std::string("Stick") ? "left hop let go " : "left hop let go left let go ");
    }
    step(FingerDown{1, {960, 900}});  // sliding there is no press
    step(FingerMoved{1, at("Left")});
    step(FingerMoved{1, at("Stick")});
    EXPECT_FALSE(stick.held() || left.held());
}

// ---- The hint hand

TEST_F(TouchTest, HintHandGoesItsWayAgainAndAgain) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Ball: {at: [-5, 0]}
  - Screen:
      Canvas: {}
      children:
        - Slot: {rect: {size: [100, 100], pivot: [1, 0.5]}, at: [110, 0]}
        - Hint: {use: ui/hint-hand, HintHand: {speed: 600, pressTime: 0.5, restTime: 0.5}}
)");
    Ref<HintHand> hand = findOne<HintHand>(true);
    hand->slide(named("Ball"), named("Slot"));  // 600 pixels
    for (float x : {420, 570, 870, 1020, 420, 570}) {
        runSeconds(x == 420 && sceneTime() < 0.1 ? 0.25 : 0.5);
        EXPECT_NEAR(at("Hint").x, x, 45);
    }
    EXPECT_FALSE(overUi(at("Hint")));

    destroy(findObject("Ball"));
    runSeconds(0.05);
    EXPECT_FALSE(hand->object().on());
}
}  // namespace
