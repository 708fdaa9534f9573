#pragma once
// The ball, and the sling that it is shot with.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "engine/physics/joints.h"
#include "games/kit/held_finger.h"

namespace physics_drawing::touch_ball {

constexpr Vec2 slingPlace{-6.6f, -1.2f};  // where a ball waits
constexpr float mostPull = 3;

// Two bands between the posts and the pouch.
class Sling : public Component {
public:
    Ref<Line> lr1, lr2;
    Ref<Object> patch;  // the pouch; once a ball has left, one that falls back into it is caught
    float startingWidth = 0.22f, endingWidth = 0.34f;

    Vec2 midPos() const;
    void carry(Vec2 place);  // the pouch goes with the ball
    void letGo();
    void catches(bool on);

    void lateFrame() override;
    FIELDS(lr1, lr2, patch, startingWidth, endingWidth)
};

// A row of dots that shows how the flight begins.
class TBTrajectory : public Component {
public:
    Ref<Object> dot;  // the template
    int numOfTrajectoryPoints = 10;

    void setTrajectoryPoints(Vec2 start, Vec2 velocity);
    void hide();
    FIELDS(dot, numOfTrajectoryPoints)

private:
    std::vector<Ref<Object>> trajectoryPoints;
};

// Pulled back with a finger and let go. It is spent once it lies still, falls into the milk, or meets a beam;
// then the next one lies in the sling.
class TBPlayerController : public Component {
public:
    float maxStretch = mostPull;  // from the middle between the posts
    float minStretch = 0.7f;      // a shorter pull launches nothing
    float power = 15;
    float releaseTime = 0.15f;  // seconds until it has left the sling
    float minVelocity = 0.5f;   // below that it lies still
    float ballCheckDelay = 2;   // seconds for which it must
    Ref<Sling> sling;
    Ref<TBTrajectory> trajectory;
    Sound stretch, release, zap;
    Sound away;  // it has flown out at the side

    bool inBubble = false;

    bool waits() const { return state == State::resting; }
    bool isPressed() const { return state == State::pressed; }
    void spend();

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    void contactStay(const Contact& contact) override;
    FIELDS(maxStretch, minStretch, power, releaseTime, minVelocity, ballCheckDelay, sling, trajectory,
           stretch, release, zap, away)

private:
    enum class State { resting, pressed, launched, spent };

    bool isGrabbed() const;
    void press();
    void pull();
    void letGo(bool shoots);
    void throwBall();
    void rest();
    void watch();
    Vec2 launchPull() const;

    State state = State::resting;
    HeldFinger finger;
    Vec2 grip{0};               // from the ball to the finger
    Vec2 pointer{0};            // where the finger would have the ball
    bool newBallCheck = false;  // it has left the sling
    float slowFor = 0, flownFor = 0;
    int magnet = 0;  // steps at one
};

}  // namespace physics_drawing::touch_ball
