#pragma once
// Short, soft motions that make pages feel alive.
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Grows into sight, a little beyond its size and back, whenever it is shown.
class PopIn : public Component {
public:
    float delay = 0, time = 0.2f;

    void created() override { rest = object().localScale(); }
    void enabled() override;
    FIELDS(delay, time)

private:
    Vec3 rest{1};
};

// Hops when its text changes: scores, coins, levels.
class HopOnChange : public Component {
public:
    Ref<Text> text;
    float height = 0.12f;  // how much larger it becomes

    void started() override { last = text ? text->text : ""; }
    void lateFrame() override;
    void hop();
    FIELDS(text, height, hop)

private:
    std::string last;
};

// Breathes, or sways when `turn` is set: companions, clouds, what waits to be tapped.
class Sway : public Component {
public:
    float size = 0.02f, turn = 0;  // part of its size, degrees
    Vec2 way{0};                   // in units
    float time = 2.4f;             // seconds there and back

    void created() override;
    void lateFrame() override;
    FIELDS(size, turn, way, time)

private:
    Vec3 restScale{1};
    float restTurn = 0;
    Vec2 moved{0};
    double start = 0;
};

// A face that sinks by its lower edge while its control is pressed.
class ButtonLook : public Component {
public:
    Ref<Image> face;
    Picture up, down, unusable;
    float depth = 14;
    float unusableAlpha = 0.5f;  // of the pictures on the face, while the control can't be used
    Color unusableText = Color::hex(0xA08A62);

    void created() override { lateFrame(); }
    void lateFrame() override;
    FIELDS(face, up, down, unusable, depth, unusableAlpha, unusableText)

private:
    void setUsable(bool usable);
    bool sunk = false, wasUsable = true;
    Color text, shade;  // while it can be used
};

// The knob of a switch slides to the side that says how its toggle stands.
class SwitchLook : public Component {
public:
    Ref<Image> track;
    Ref<Object> knob;
    Picture pictureOn, pictureOff;

    void created() override { show(1); }
    void lateFrame() override;
    FIELDS(track, knob, pictureOn, pictureOff)

private:
    void show(float part);
    float place = 0;
};
