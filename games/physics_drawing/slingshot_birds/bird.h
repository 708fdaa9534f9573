#pragma once
// The birds. The first one sits in the sling, is pulled back with a finger and let go; in its flight a tap
// does what only its kind can do.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/held_finger.h"

namespace physics_drawing::slingshot_birds {

class SlingfowlTarget;

// Its two bands.
class Sling : public Component {
public:
    Ref<Line> right, left;
    Ref<Object> rightPos, leftPos;
    Ref<Object> slack;  // the band while nobody pulls it

    void holds(Vec2 bird);
    void letGo();
    FIELDS(right, left, rightPos, leftPos, slack)
};

// A plain one: a tap does nothing.
class SlingfowlBird : public Component {
public:
    float maxDis = 3;  // that it can be pulled, from the right band's end
    float smooth = 3;  // how fast the camera follows
    Ref<Sling> sling;
    Ref<Object> boom;  // left behind when it goes
    Sound select, fly;
    Picture hurt;  // its eyes are shut

    bool isClick = false;  // it is being pulled
    bool canMove = false;  // it sits in the sling
    bool isFly = false;    // it has touched nothing yet, and its skill is still to come
    bool isReleased = false;

    void wait(bool inSling);
    void hopTo(Vec3 place);
    void Hurt();
    virtual void ShowSkill();
    virtual void Next();

    void created() override;
    void frame() override;
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(maxDis, smooth, sling, boom, select, fly, hurt)

protected:
    void endTrail();
    void leave();

private:
    bool isGrabbed() const;
    void press();
    void pull();
    void letGo(bool shoots);
    void Fly();
    void follow();

    HeldFinger finger;
    Picture awake;
    int pulled = 0;  // steps until it leaves the spring
    float flownFor = 0;
};

class SlingfowlYellowBird : public SlingfowlBird {
public:
    void ShowSkill() override;
    FIELDS_OF(SlingfowlBird)
};

class SlingfowlGreenBird : public SlingfowlBird {
public:
    void ShowSkill() override;
    FIELDS_OF(SlingfowlBird)
};

class SlingfowlBlackBird : public SlingfowlBird {
public:
    std::vector<Ref<SlingfowlTarget>> blocks;  // in its area now
    Sound yawn;

    void ShowSkill() override;
    void Next() override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS_OF(SlingfowlBird, yawn)
};

}  // namespace physics_drawing::slingshot_birds
