#include "games/puzzle/hole_rolling/level.h"

#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/on_screen.h"

namespace puzzle::hole_rolling {
namespace {
constexpr float followRate = 5;                         // part of the angle that is left, each second
constexpr float sinkStep = 0.02f;                       // units a physics step, towards the hole's middle
constexpr float sinkTime = 0.9f;                        // seconds in which the ball dwindles
constexpr float softestKnock = 1.2f, hardestKnock = 6;  // speeds against a wall
constexpr double knockRest = 0.12;                      // seconds
constexpr float wallRadius = 0.08f;                     // in rooms
constexpr float plateRim = 0.42f;                       // units around the maze
}  // namespace

// Clockwise from below.
float FindHoleLevelRotate::angleOfPointer() const {
    const Vec2 toCentre = placeOnScreen(object()) - input.pointer.position;
    return degrees(std::atan2(toCentre.x, toCentre.y));
}

void FindHoleLevelRotate::OnPointerDown() {
    move = false;
    zRot = bodyAngle() + angleOfPointer();
}

void FindHoleLevelRotate::RotateWheel() {
    move = true;
    rotation = -angleOfPointer();
}

void FindHoleLevelRotate::frame() {
    const Press press = finger.read();
    if (press.down) OnPointerDown();
    else if (press.held) RotateWheel();
}

// Through the body, which pushes the ball; a written angle would jump over it.
void FindHoleLevelRotate::physicsStep() {
    if (move) get<Body>()->turnTo(mixAngle(bodyAngle(), rotation + zRot, frameTime() * followRate));
}

void FindHoleBallLogic::overlapEnter(const Overlap& overlap) {
    if (target) return;
    const std::string& name = overlap.other.name;
    if (name == "Hole") {
        target = overlap.other;
        get<Body>()->setOn(false);
        playOnce(holeSound);
        scaleTo(*look, 0, sinkTime).ease(Ease::InQuad);
        onHole();
    } else if (name == "obstacle" || name == "LevelEndCollider") {
        onLost();
    }
}

void FindHoleBallLogic::contactEnter(const Contact& contact) {
    const float speed = std::abs(glm::dot(contact.velocity, contact.normal));
    if (speed < softestKnock || gameTime() < knockedAt + knockRest) return;
    knockedAt = gameTime();
    playOnce(knockSound, 0.7f * partOf(0, hardestKnock, speed));
}

void FindHoleBallLogic::physicsStep() {
    if (target)
        object().setPosition(stepTowards(flat(object().position()), flat(target->position()), sinkStep));
}

void MazeBuilder::build(const MazePlan& plan, const MazeLevel& level) {
    auto putInto = [&](int room, Object& thing) {
        thing.setPosition(plan.rooms.at(size_t(room)));
        thing.setLocalScale(plan.pitch);
    };
    plate->setLocalScale(plan.radius + plateRim);
    if (floor->get<Sprite>()->picture)  // rings lie on the bare plate
        for (int room = 0; room < int(plan.rooms.size()); room++)
            putInto(room, *copy(floor, wheel->object()));
    for (const auto& stroke : plan.strokes(level)) addWall(stroke, plan.ballScale);
    for (int room : level.obstacles) {
        Ref<Object> made = copy(obstacle, wheel->object());
        made->name = "obstacle";
        putInto(room, *made);
    }
    putInto(level.hole, *hole);
    putInto(level.start, ball->object());
    ball->object().setLocalScale(plan.ballScale);
}

void MazeBuilder::addWall(const std::vector<Vec2>& stroke, float scale) {
    Ref<Object> made = copy(wall, wheel->object());
    for (auto& line : made->getAll<Line>()) {
        line->width *= scale;
        for (Vec2 point : stroke) line->points.push_back(deep(point));
    }
    auto& edge = made->add<EdgeCollider>();
    edge.points = stroke;
    edge.radius = wallRadius * scale;
    // An edge stops the ball with its sides only.
    for (Vec2 end : {stroke.front(), stroke.back()}) {
        auto& cap = made->add<CircleCollider>();
        cap.offset = end;
        cap.radius = edge.radius;
    }
}

}  // namespace puzzle::hole_rolling
