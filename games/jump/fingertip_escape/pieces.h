#pragma once
// What moves about: the player, enemies, keys, and obstacles with a gap to slip through.
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "games/jump/fingertip_escape/pace.h"

namespace jump::fingertip_escape {

// Goes where the finger is.
class Player : public Component {
public:
    float speed = 0;  // units a second

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

// Fades in where it appears, and touches nothing until it is all there.
class Arrival : public Component {
public:
    void enabled() override { arriving = arrive(); }
    FIELDS()

protected:
    virtual void arrived() {}
    bool isHere() const { return !arriving.running(); }

private:
    Routine arrive();
    void pose(float grown);

    Routine arriving;
};

enum class FingertipEscapeEnemyType { None, Follow, Launch, LauchByAngle };

class Enemy : public Arrival {
public:
    FingertipEscapeEnemyType kind = FingertipEscapeEnemyType::Launch;
    float angle = 0;  // LauchByAngle: the way it flies, from straight up

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(Arrival)

protected:
    void arrived() override;

private:
    float speed = 0;
    Vec2 way{0};
};

// To be taken before something runs it over.
class Pickup : public Arrival {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(Arrival)
};

// Two halves that point at each other across a gap, and sweep over the view together.
class Obstacle : public Component {
public:
    enum class From { left, right, top, bottom };
    Ref<Sprite> first, second;

    void setOut(From side, Gap gap, Vec2 view, float speed);
    float length() const { return first->size.y; }

    void frame() override;
    FIELDS(first, second)

private:
    Vec2 Speed{0};
};

}  // namespace jump::fingertip_escape
