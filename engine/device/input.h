#pragma once
// What the player does: pointer, fingers, keys, gamepad. Read it in frame(); it changes only between frames.
//     if (input.key(Key::space).down || input.pointer.down) jump();
//     object().move(deep(input.stick() * speed * frameTime()));
// Tests and tools feed events through the same entrance as the devices: input.feed(KeyPressed{Key::space}).
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/math.h"
#include "engine/device/keys.h"

// A key or button. It goes down or up at most once in a frame: the release of a quick tap is kept for the
// next one, so both are always seen.
struct Press {
    bool down = false, held = false, up = false;  // held from the frame of `down` to the one before `up`
    bool typed = false;                           // down, and again while a held key repeats
};

struct Finger {
    enum Phase { began, moved, resting, ended, cancelled };
    int id = 0;
    Vec2 position{0}, movement{0};
    Phase phase = began;
    float sinceChange = 0;  // seconds from its change before this frame's
};

// clang-format off
enum class PadButton : uint8_t {
    south, east, west, north, leftShoulder, rightShoulder, up, down, left, right, start, back, count
};

// Events, in game pixels from the lower left.
struct MouseMoved { Vec2 position; };
struct MousePressed { int button = 0; };
struct MouseReleased { int button = 0; bool cancelled = false; };
struct WheelTurned { float steps; };  // positive away from the player
struct FingerDown { int id; Vec2 position; };
struct FingerMoved { int id; Vec2 position; };
struct FingerUp { int id; Vec2 position; bool cancelled = false; };
struct KeyPressed { Key key; bool repeated = false; };
struct KeyReleased { Key key; };
struct TextTyped { std::string text; };
struct PadPlugged { bool in; };
struct PadPressed { PadButton button; };
struct PadReleased { PadButton button; };
struct PadStick { bool right; Vec2 value; };  // -1..1, y up
using InputEvent = std::variant<MouseMoved, MousePressed, MouseReleased, WheelTurned, FingerDown, FingerMoved, FingerUp,
                                KeyPressed, KeyReleased, TextTyped, PadPlugged, PadPressed, PadReleased, PadStick>;
// clang-format on

// Whose a press is, for as long as it lasts. Nobody's is the second tap of a double tap that was meant for
// what lay there before; once it lasts longer than a tap, it is the game's. The UI knows it.
enum class PressOwner { game, button, nobody };
inline PressOwner (*ownerOfPress)(Vec2 place) = [](Vec2) { return PressOwner::game; };

class Input {
public:
    // The left mouse button or a finger: the newest one, unless the one before it drags. When it lifts and
    // another is still there, that one is `held` from where it is, without having come `down`. So is
    // whoever lay there before play began or over a pause. What is taken away, because a page opens or the
    // window loses its focus, is no longer `held`, but never `up`.
    struct PrimaryPointer : Press {
        Vec2 position{0}, movement{0};
    } pointer;
    // 0 left (fingers too), 1 right, 2 middle
    Press mouse(int button) const { return button == 0 ? pointer : buttons[button]; }
    float wheel = 0;  // steps in this frame

    std::vector<Finger> fingers;       // on the screen, and those that left it in this frame; the newest last
    bool manyFingers = true;           // off: only the first one counts
    std::vector<Finger> held() const;  // those that are still there, or the mouse while its button is down

    Press key(Key key) const { return keys[size_t(key)]; }
    Press anyKey() const;  // mouse buttons too
    std::string typed;     // text written in this frame

    // A missing gamepad answers like one that nobody touches.
    struct Gamepad {
        bool connected = false;
        Vec2 leftStick{0}, rightStick{0};
        Press button(PadButton button) const { return buttons[size_t(button)]; }
        Press buttons[size_t(PadButton::count)];
    } pad;

    // The left stick, the arrows or A, D, W, S: -1..1, y up.
    Vec2 stick() const;
    Vec2 rawStick() const;                      // keys count at once, without running up
    Press button(std::string_view name) const;  // "Jump" or "Submit", by key or gamepad

    // The entrance for everything that happens. Taken in before the next frame.
    template <class... Events>
    void feed(Events&&... events) {
        (waiting.push_back(std::forward<Events>(events)), ...);
    }
    void nextFrame(float seconds);
    void releaseAll();  // nothing is held any more: the window lost its focus

    // All of the above is what the game sees: no press on a button, and nothing at all while a page covers
    // it. The UI turns to everything for its own work; the host asks real().
    void cover(bool covers) { covered = covers; }
    void showGame();
    void showAll();
    const Input& real() const { return all ? *all : *this; }

private:
    static constexpr int mouseId = -1, none = -2;
    struct Touch : Finger {  // the left mouse button is one, too
        PressOwner owner = PressOwner::game;
        Vec2 from{0};                      // where it came down, or last was seen to drag
        float here = 0;                    // seconds
        float sinceDrag = 0, mayRest = 0;  // seconds since it dragged, and how many of them it leads
    };
    struct Leader : PrimaryPointer {
        bool inGame;
        int id = none;

        bool sees(const Touch& touch) const;
    };
    void choose(Leader& leader) const;
    std::vector<Finger> fingersFor(const Leader& leader) const;
    const Touch* find(int id) const;

    bool mustWait(const InputEvent& event) const;
    void take(const InputEvent& event);
    void comeDown(int id, Vec2 place);
    void move(int id, Vec2 to);
    void lift(int id, Vec2 at, bool cancelled);
    void moveKeyAxes(float seconds);
    void takeStateOf(const Input& other);

    std::vector<InputEvent> waiting;
    std::vector<Touch> touches;
    Leader ofAll{{}, false}, ofGame{{}, true};
    Vec2 mousePlace{0};
    bool mouseMoved = false;
    Press buttons[3];
    Press keys[256];  // by their numbers
    Vec2 keyAxes{0};
    std::unique_ptr<Input> all;  // while the above is the game's
    bool covered = false;
};

extern Input input;
