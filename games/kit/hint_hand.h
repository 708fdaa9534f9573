#pragma once
// A hand that shows a child who cannot read what to do, again and again until it is hidden. It hangs on a
// canvas (the template ui/hint-hand), takes no touches, and follows what it points at, on a canvas or in the
// world.
//
//     hand->tap(*bubble);
//     hand->slide(*card, *slot);
//     hand->trace({Vec2(700, 540), Vec2(1200, 540)});   // a swipe; any number of points for a stroke
//
// With `hidesOnTouch` the first touch sends it away. After some seconds it comes back and stays until the
// first success: when the score grows, or the game says so with succeeded() or hide(). Where a mistake
// changes the task, aim() points it at the new answer meanwhile.
#include "engine/ui/graphic.h"

class HintHand : public Component {
public:
    // An object, or a point of the screen.
    struct Spot {
        Spot(Object& object, float hold = 0) : object(object), isObject(true), hold(hold) {}
        Spot(Vec2 point) : point(point) {}
        Ref<Object> object;
        bool isObject = false;
        Vec2 point{0};
        float hold = 0;  // seconds that the first one is pressed, if longer than pressTime
    };

    float speed = 450;       // pixels a second
    float slowing = 0;       // in place of an even speed: so much of the way that is left, each second
    float backFaster = 0;    // it glides back so many times as fast; 0: it jumps back
    float pressTime = 0.3f;  // before it sets off
    float restTime = 0.5f;   // at the end
    float waitFirst = 0;     // unseen; with hidesOnTouch, a child who knows what to do never sees it
    bool hidesOnTouch = false;
    float returnAfter = 5;   // seconds without a finger, from the first touch
    float thinkingTime = 0;  // in place of a shorter waitFirst, once the child can do it (answer_hand.h)
    std::vector<Ref<Object>> way;  // for a hand that the scene starts
    Ref<Object> hand;              // sinks while it presses
    Ref<Graphic> ring;             // spreads from the fingertip
    bool orGamepad = false;  // a game for both: whoever holds a gamepad is shown one in place of the hand
    Ref<Object> gamepad;

    void tap(Spot spot) { trace({spot}); }
    void keepTapping(const Ref<Object>& thing);  // told so in each frame; without a thing it hides
    void slide(Spot from, Spot to) { trace({from, to}); }
    void trace(std::vector<Spot> spots);
    void aim(std::vector<Spot> newWay) { spots = std::move(newWay); }  // goes on there, if it is still needed
    // A good move may take long to find: it is only looked for once the hand is to be seen. If there is none,
    // the hand hides.
    void search(std::function<std::vector<Spot>()> forWay);
    void follow(std::vector<Spot> spots);  // told so in each frame; without a spot it hides
    void hide() { object().setOn(false); }
    float pressedFor() const;  // seconds; 0 while it is up or unseen

    // The child has done the right thing: no hand that was touched away comes back.
    static void succeeded() { successes++; }

    void enabled() override;
    void lateFrame() override;
    FIELDS(speed, slowing, backFaster, pressTime, restTime, waitFirst, hidesOnTouch, returnAfter, way, hand,
           ring, orGamepad, gamepad, hide)

private:
    enum class Phase { press, go, rest, back };
    void enter(Phase next);
    void setOut();
    bool isSeen();
    float advance(float left, float faster) const;
    void pose(Vec2 point);

    std::vector<Spot> spots;
    std::function<std::vector<Spot>()> find;
    Phase phase = Phase::press;
    float time = 0;  // in this phase
    float part = 0;  // of the whole way
    float waited = 0;
    bool touched = false;
    int successesBefore = 0;
    static inline int successes = 0;  // in all games since the app started
};
FIELDS_IN_SOURCE(HintHand)

// What a game shows of itself: a tap on one spot, or a way through several.
using Gesture = std::vector<HintHand::Spot>;
