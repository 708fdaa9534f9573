#include "games/jump/borderline/player.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "games/kit/played_with.h"
#include "games/kit/thumbs.h"

namespace jump::borderline {

namespace {
constexpr float near = 0.3f;  // to a point, before it heads for the next one
constexpr float fullSpeed = 5, sideSpeed = 15;
constexpr float viewDepth = -10, beadDepth = -1;
}  // namespace

void Borderline_PlayerScript::StartInit(const Picture& sprite, float speed) {
    CircleSR->picture = sprite;
    Speed = speed;
    targetPoint_pos = game->GetPoint(PointIndex);
    object().setPosition(targetPoint_pos);
    view->setPosition(deep(targetPoint_pos, viewDepth));
}

void Borderline_PlayerScript::physicsStep() {
    if (!game->running()) return;
    if (glm::distance(flat(object().position()), targetPoint_pos) < near)
        targetPoint_pos = game->GetPoint(++PointIndex);
    const Vec2 place =
        stepTowards(flat(object().position()), targetPoint_pos, fullSpeed * Speed * stepTime());
    object().setPosition(place);
    pointUpAlong(object(), targetPoint_pos - place);

    const Vec3 lean(_playerX * aside, 0, beadDepth);
    ChildBall->setLocalPosition(stepTowards(ChildBall->localPosition(), lean, sideSpeed * stepTime()));
    CircleSR->object().setTurn(Quat(1, 0, 0, 0));  // its face stays upright
    view->setPosition(deep(place, viewDepth));
}

void Borderline_PlayerScript::frame() {
    if (inHeadset()) VRControllerInput();
}

void Borderline_PlayerScript::VRControllerInput() {
    _playerX = InputTool::RightArrow() ? 1 : InputTool::LeftArrow() ? -1 : 0;
}

void Borderline_BallScript::overlapEnter(const Overlap& overlap) {
    if (!game->running()) return;
    if (overlap.other.tag == "Respawn") {
        game->GameOver(flat(object().position()));
        destroy(object().parent());
    } else if (overlap.other.tag == "Finish") {
        game->AddScore(overlap.other);
        overlap.other.setOn(false);
    }
}

}  // namespace jump::borderline
