#pragma once
// The birds. The first one sits in the sling, is pulled back with a finger and let go; in its flight a tap
// does what only its kind can do.
#include <set>

#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/physics_drawing/slingshot_birds/aim.h"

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

    // Whether a tap now would hush a clock. Who hasn't used the skill of its kind today is shown it then: the
    // bird hovers until it is tapped, or for a while.
    virtual bool isTimeToTap() const { return false; }
    bool hovers() const { return hovering.has_value(); }
    static inline std::set<std::string> known;  // kinds, by the names of their templates
    // Before a clock that it or its skill can reach on this flight.
    virtual std::optional<int> blocksOnWay(const Obstacles& all, const Flight& flight) const {
        return all.blocksBefore(flight);
    }

    void created() override;
    void frame() override;
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(maxDis, smooth, sling, boom, select, fly, hurt)

protected:
    void endTrail();
    void leave();
    Flight flight() const;  // as it goes on by itself

private:
    bool isGrabbed() const;
    void press();
    void pull();
    void letGo();
    void Fly();
    void watch();
    void hover();
    void flyOn();
    void follow();

    Picture awake;
    int pulled = 0;  // steps until it leaves the spring
    float flownFor = 0, hoveredFor = 0;
    std::optional<Vec2> hovering;  // its speed before
};

class SlingfowlYellowBird : public SlingfowlBird {
public:
    void ShowSkill() override;
    bool isTimeToTap() const override;
    FIELDS_OF(SlingfowlBird)
};

class SlingfowlGreenBird : public SlingfowlBird {
public:
    void ShowSkill() override;
    bool isTimeToTap() const override;
    std::optional<int> blocksOnWay(const Obstacles& all, const Flight& flight) const override;
    FIELDS_OF(SlingfowlBird)
};

class SlingfowlBlackBird : public SlingfowlBird {
public:
    std::vector<Ref<SlingfowlTarget>> blocks;  // in its area now
    Sound yawn;

    void ShowSkill() override;
    void Next() override;
    bool isTimeToTap() const override;
    std::optional<int> blocksOnWay(const Obstacles& all, const Flight& flight) const override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS_OF(SlingfowlBird, yawn)
};

}  // namespace physics_drawing::slingshot_birds
