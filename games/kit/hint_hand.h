#pragma once
// The hand of a lesson, which shows a move again and again until it is hidden. It hangs on a canvas (the
// template ui/hint-hand), takes no touches, and follows what it points at, on a canvas or in the world.
//
//     hand->tap(*bubble);
//     hand->slide(*card, *slot);
//     hand->trace({Vec2(700, 540), Vec2(1200, 540)});   // any number of points
#include "engine/ui/graphic.h"

class HintHand : public Component {
public:
    // An object, or a point of the screen.
    struct Spot {
        Spot(Object& object) : object(object), isObject(true) {}
        Spot(Vec2 point) : point(point) {}
        Ref<Object> object;
        bool isObject = false;
        Vec2 point{0};
    };

    float speed = 450;             // pixels a second
    float slowing = 0;             // in place of an even speed: so much of the way that is left, each second
    float backFaster = 0;          // it glides back so many times as fast; 0: it jumps back
    float pressTime = 0.3f;        // before it sets off
    float restTime = 0.5f;         // at the end
    std::vector<Ref<Object>> way;  // for a hand that the scene starts
    Ref<Object> hand;              // sinks while it presses
    Ref<Graphic> ring;             // spreads from the fingertip

    void tap(Spot spot) { trace({spot}); }
    void slide(Spot from, Spot to) { trace({from, to}); }
    void trace(std::vector<Spot> spots);
    void follow(std::vector<Spot> spots);  // told so in each frame; without a spot it hides
    void hide() { object().setOn(false); }

    void enabled() override;
    void lateFrame() override;
    FIELDS(speed, slowing, backFaster, pressTime, restTime, way, hand, ring)

private:
    enum class Phase { press, go, rest, back };
    void enter(Phase next);
    float advance(float left, float faster) const;
    void pose(Vec2 point);

    std::vector<Spot> spots;
    Phase phase = Phase::press;
    float time = 0;  // in this phase
    float part = 0;  // of the whole way
};
FIELDS_IN_SOURCE(HintHand)
