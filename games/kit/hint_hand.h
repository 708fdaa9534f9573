#pragma once
// A hand that shows what to do, again and again until it is hidden. It hangs on a canvas (the template
// ui/hint-hand), takes no touches, and follows what it points at, on a canvas or in the world. Whoever holds
// a gamepad is shown one in its place.
//
//     hand->tap(*bubble);
//     hand->slide(*card, *slot);
//     hand->trace({Vec2(700, 540), Vec2(1200, 540)});   // any number of points
//
// For lessons only: how a game is played is told before the course.
#include "engine/ui/graphic.h"

class HintHand : public Component {
public:
    // An object, or a point of the screen.
    struct Spot {
        Spot(Object& object, float hold = 0) : object(object), isObject(true), hold(hold) {}
        Spot(Vec2 point, float hold = 0) : point(point), hold(hold) {}
        Ref<Object> object;
        bool isObject = false;
        Vec2 point{0};
        float hold = 0;  // seconds that the first one is pressed, if longer than pressTime
    };

    float speed = 450;             // pixels a second
    float slowing = 0;             // in place of an even speed: so much of the way that is left, each second
    float backFaster = 0;          // it glides back so many times as fast; 0: it jumps back
    float pressTime = 0.3f;        // before it sets off
    float restTime = 0.5f;         // at the end
    float waitFirst = 0;           // unseen
    std::vector<Ref<Object>> way;  // for a hand that the scene starts
    Ref<Object> hand;              // sinks while it presses
    Ref<Graphic> ring;             // spreads from the fingertip
    Ref<Object> gamepad;

    void tap(Spot spot) { trace({spot}); }
    void slide(Spot from, Spot to) { trace({from, to}); }
    void trace(std::vector<Spot> spots);
    void follow(std::vector<Spot> spots);  // told so in each frame; without a spot it hides
    void hide() { object().setOn(false); }

    void enabled() override;
    void lateFrame() override;
    FIELDS(speed, slowing, backFaster, pressTime, restTime, waitFirst, way, hand, ring, gamepad)

private:
    enum class Phase { press, go, rest, back };
    void enter(Phase next);
    float advance(float left, float faster) const;
    void pose(Vec2 point);

    std::vector<Spot> spots;
    Phase phase = Phase::press;
    float time = 0;  // in this phase
    float part = 0;  // of the whole way
    float waited = 0;
};
FIELDS_IN_SOURCE(HintHand)
