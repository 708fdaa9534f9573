#include "engine/device/input.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/device/app.h"
#include "engine/device/window.h"

using testing::ElementsAre;

namespace {
std::string said(const Press& press) {
    return std::string(press.down ? "down " : "") + (press.held ? "held " : "") + (press.up ? "up" : "");
}
}  // namespace

TEST(Input, QuickTapIsSeenDownAndUpAtItsOwnPlace) {
    Input input;
    input.feed(MouseMoved{{100, 50}}, MousePressed{}, MouseReleased{}, MouseMoved{{900, 50}});
    std::vector<std::string> seen;
    std::vector<float> places;
    for (int i = 0; i < 4; i++) {
        input.nextFrame(0.02f);
        seen.push_back(said(input.pointer));
        places.push_back(input.pointer.position.x);
    }
    EXPECT_THAT(seen, ElementsAre("down held ", "up", "", ""));
    EXPECT_THAT(places, ElementsAre(100, 100, 900, 900));
}

TEST(Input, FingersTellWhatTheyDo) {
    Input input;
    input.feed(FingerDown{0, {10, 10}}, FingerDown{1, {500, 500}});
    input.nextFrame(0.1f);
    EXPECT_TRUE(input.pointer.down && input.mouse(0).down);
    EXPECT_EQ(input.pointer.position, Vec2(10, 10));
    input.nextFrame(0.1f);
    EXPECT_EQ(input.fingers.size(), 2u);

    input.feed(FingerMoved{0, {15, 10}}, FingerMoved{1, {600, 500}}, FingerMoved{1, {610, 500}});
    input.nextFrame(0.1f);
    EXPECT_EQ(input.pointer.movement, Vec2(110, 0));
    EXPECT_EQ(input.fingers[1].movement, Vec2(110, 0));
    EXPECT_EQ(input.fingers[1].phase, Finger::moved);

    input.nextFrame(0.1f);
    input.feed(FingerUp{0, {15, 10}}, FingerUp{1, {610, 500}, true});
    input.nextFrame(0.1f);
    EXPECT_TRUE(!input.pointer.up && !input.pointer.held) << "it was taken away";
    EXPECT_EQ(input.fingers[0].phase, Finger::ended);
    EXPECT_NEAR(input.fingers[0].sinceChange, 0.2f, 1e-5);
    EXPECT_EQ(input.fingers[1].phase, Finger::cancelled);

    input.manyFingers = false;
    input.feed(FingerDown{4, {1, 2}}, FingerDown{5, {3, 4}});
    for (int i = 0; i < 2; i++) input.nextFrame(0.1f);
    ASSERT_EQ(input.fingers.size(), 1u);
    EXPECT_EQ(input.fingers[0].id, 4);
}

// What the game sees in each frame of the pointer: "d" down, "h" held, "u" up, and where.
TEST(Input, ThePointerIsWhoeverPlays) {
    static constexpr float button = 900;  // everything to the right of this place
    const auto before = std::exchange(
        ownerOfPress, [](Vec2 place) { return place.x < button ? PressOwner::game : PressOwner::button; });
    struct Case {
        std::string name;
        std::vector<std::vector<InputEvent>> frames;
        std::string seen;
    };
    const FingerDown a{1, {100, 0}}, b{2, {200, 0}}, onButton{2, {950, 0}};
    const FingerUp aUp{1, {100, 0}}, bUp{2, {200, 0}};
    for (const Case& one : {
             Case{"the newest one, then the other from where it is",
                  {{a}, {b}, {}, {bUp}, {}, {aUp}, {}},
                  "dh100 dh200 h200 u200 h100 u100 100"},
             {"but whoever drags is heard to let go",
              {{a}, {FingerMoved{1, {150, 0}}}, {b}, {aUp}, {}, {bUp}},
              "dh100 h150 h150 u100 h200 u200"},
             {"also as another one comes down",
              {{a}, {FingerMoved{1, {150, 0}}}, {b, aUp}, {}, {}},
              "dh100 h150 h150 u100 h200"},
             {"a press stays with who made it",
              {{a}, {b}, {FingerMoved{1, {150, 0}}}, {bUp}},
              "dh100 dh200 h200 u200"},
             {"two hands that drum", {{a}, {aUp, b}, {}, {bUp, a}, {}}, "dh100 u100 dh200 u200 dh100"},
             {"a button has its own finger", {{a}, {onButton}, {FingerUp{2, {950, 0}}}}, "dh100 h100 h100"},
             {"and its own mouse, which doesn't lead there",
              {{MouseMoved{{300, 0}}},
               {MouseMoved{{950, 0}}, MousePressed{}},
               {MouseMoved{{400, 0}}},
               {MouseReleased{}},
               {},
               {MouseMoved{{500, 0}}}},
              "300 300 300 300 300 500"},
             {"taken away is not let go, even if it lifts meanwhile",
              {{a},
               {FingerUp{1, {100, 0}, true}, aUp},
               {MouseMoved{{300, 0}}, MousePressed{}},
               {MouseReleased{0, true}, MouseReleased{}}},
              "dh100 100 dh300 300"},
         }) {
        Input input;
        std::string seen;
        for (const auto& events : one.frames) {
            for (const InputEvent& event : events) input.feed(event);
            input.nextFrame(0.02f);
            const auto& pointer = input.pointer;
            seen += std::string(seen.empty() ? "" : " ") + (pointer.down ? "d" : "") +
                    (pointer.held ? "h" : "") + (pointer.up ? "u" : "") +
                    std::to_string(int(pointer.position.x));
        }
        EXPECT_EQ(seen, one.seen) << one.name;
    }
    ownerOfPress = before;
}

TEST(Input, AHandThatOnceDraggedAndOnlyLiesThereGivesWay) {
    struct Case {
        float before, after;  // seconds that it lies there
        bool givesWay;
    };
    for (const Case& one : {Case{0, 3, false}, {0, 9, true}, {3, 3, true}}) {  // who aims rests, too
        Input input;
        input.feed(FingerDown{1, {100, 0}});
        input.nextFrame(0.02f);
        input.nextFrame(one.before);
        input.feed(FingerMoved{1, {150, 0}});
        input.nextFrame(0.02f);
        input.nextFrame(one.after);
        input.feed(FingerDown{2, {500, 0}});
        input.nextFrame(0.02f);
        EXPECT_EQ(input.pointer.down, one.givesWay);
    }
}

// Over a page nothing is held; after it, the finger is still where it was, and steers.
TEST(Input, APageTakesAwayWhatItCovers) {
    Input input;
    input.feed(FingerDown{1, {100, 0}}, KeyPressed{Key::space});
    for (bool covers : {false, true, false}) {
        input.cover(covers);
        input.nextFrame(0.02f);
        EXPECT_EQ(input.pointer.held, !covers);
        EXPECT_EQ(input.key(Key::space).held, !covers);
        EXPECT_EQ(input.held().size(), !covers);
        EXPECT_TRUE(!input.pointer.up && input.real().pointer.held);
        EXPECT_EQ(input.pointer.position, Vec2(100, 0));
    }
    EXPECT_FALSE(input.pointer.down);

    input.cover(true);
    input.nextFrame(0.02f);
    input.feed(KeyPressed{Key::enter});
    input.releaseAll();
    input.cover(false);
    for (int i = 0; i < 2; i++) input.nextFrame(0.02f);
    EXPECT_FALSE(input.anyKey().held) << "the window has lost its focus";
    input.feed(FingerMoved{1, {110, 0}});
    input.nextFrame(0.02f);
    EXPECT_TRUE(input.pointer.held && !input.pointer.down) << "the finger still lies there";
}

TEST(Input, KeysSteerAsSoftlyAsAStick) {
    Input input;
    input.feed(KeyPressed{Key::d}, KeyPressed{Key::space});
    input.nextFrame(0.1f);
    EXPECT_EQ(input.rawStick(), Vec2(1, 0));
    EXPECT_NEAR(input.stick().x, 0.3f, 1e-5);
    EXPECT_TRUE(input.button("Jump").down);
    input.feed(KeyReleased{Key::d}, KeyPressed{Key::left});
    input.nextFrame(0.1f);
    EXPECT_NEAR(input.stick().x, -0.3f, 1e-5);
}

TEST(Input, GamepadThatIsPulledOutLetsGo) {
    Input input;
    EXPECT_FALSE(input.pad.connected || input.pad.button(PadButton::south).held);
    input.feed(PadPlugged{true}, PadPressed{PadButton::south}, PadStick{false, {0.1f, 0.9f}},
               PadStick{true, {0.1f, -0.1f}});
    input.nextFrame(0.1f);
    EXPECT_EQ(input.pad.rightStick, Vec2(0)) << "nobody touches it, but it is worn";
    EXPECT_TRUE(input.pad.connected && input.button("Submit").down);
    EXPECT_NEAR(input.stick().y, 0.9f, 1e-5);
    input.feed(PadPlugged{false});
    input.nextFrame(0.1f);
    EXPECT_TRUE(input.pad.button(PadButton::south).up);
    EXPECT_EQ(input.stick().y, 0);
}

TEST(Window, ShortSideIs1080GamePixels) {
    setenv("MESA_GLES_VERSION_OVERRIDE", "3.0", true);  // as old graphics cards have it
    openWindow({.width = 640, .height = 360, .offscreen = true});
    EXPECT_EQ(screenSize(), Vec2(1920, 1080));
    EXPECT_EQ(screenPoint({0, 360}), Vec2(0, 0));
    setOrientation(Orientation::portrait);
    EXPECT_EQ(windowPixels(), glm::ivec2(360, 640));
    EXPECT_EQ(screenSize(), Vec2(1080, 1920));
    showPicture();
    closeWindow();
}

// SDL asks one if text input is on before it reports a key, and tells the letter if it is on afterwards.
TEST(Window, InputMethodsAreAskedOnlyWhileSomebodyWrites) {
    openWindow({.width = 640, .height = 360, .offscreen = true});
    auto happens = [](SDL_Event event) { SDL_PushEvent(&event); };
    auto key = [&](SDL_EventType type, SDL_Scancode code) {
        happens({.key = {.type = type, .keysym = {code}}});
    };
    for (bool writes : {false, true, false}) {
        auto frame = [&] {
            if (writes) writeAt({0, 0});
            readDevices();
            input.nextFrame(0.02f);
        };
        frame();
        key(SDL_KEYDOWN, SDL_SCANCODE_LSHIFT);
        EXPECT_EQ(SDL_IsTextInputActive(), writes);
        key(SDL_KEYDOWN, SDL_SCANCODE_GRAVE);  // a dead key in some countries, but not with Shift
        frame();
        EXPECT_TRUE(SDL_IsTextInputActive());  // old input methods hand the letter back a frame later
        happens({.text = {.type = SDL_TEXTINPUT, .text = "~"}});
        EXPECT_EQ(SDL_IsTextInputActive(), writes);
        key(SDL_KEYDOWN, SDL_SCANCODE_KP_1);
        happens({.text = {.type = SDL_TEXTINPUT, .text = "1"}});
        frame();
        EXPECT_EQ(input.typed, "~1");
        for (SDL_Scancode code : {SDL_SCANCODE_LSHIFT, SDL_SCANCODE_GRAVE, SDL_SCANCODE_KP_1})
            key(SDL_KEYUP, code);
    }
    closeWindow();
}
