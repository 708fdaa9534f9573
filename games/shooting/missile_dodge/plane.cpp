#include "games/shooting/missile_dodge/plane.h"

#include "core/tools/input_tool.h"
#include "engine/draw/particles.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/kit/played_with.h"
#include "games/shooting/missile_dodge/missile_dodge.h"

namespace shooting::missile_dodge {

namespace {
constexpr float farAway = 20;                       // units
constexpr float slowestTurn = 10;                   // degrees a second, when steered backwards
constexpr float shieldFades = 2, shieldBlinks = 2;  // seconds before its end; times a second
}  // namespace

// ---- Steering

void E_M_VirtualJoystick::pointerDown(const Pointer& pointer) {
    if (!inHeadset()) Joystick::pointerDown(pointer);
}

void E_M_VirtualJoystick::frame() {
    if (!inHeadset()) return;
    if (GameStatic::InputModel == InputModel::Gamepad || GameStatic::InputModel == InputModel::Both)
        playerInput = InputTool::LeftStick();
    if (InputTool::UpArrow()) playerInput.y = 1;
    if (InputTool::DownArrow()) playerInput.y = -1;
    if (InputTool::LeftArrow()) playerInput.x = -1;
    if (InputTool::RightArrow()) playerInput.x = 1;
    value = playerInput;
    showKnob();
}

// ---- Flying

void steer(Body& body, Vec2 way, float speed, float turning) {
    const Vec2 nose = flat(body.object().up());
    body.spin = turning * (nose.x * way.y - nose.y * way.x);
    body.velocity = nose * speed;
}

void E_M_PlayerController::created() {
    Instance = *this;
    skyduel().stateChanged.add(*this, [this](E_M_GameState now, E_M_GameState) {
        if (now == E_M_GameState::Playing) show(true);
    });
}

void E_M_PlayerController::started() {
    dress();
    protector->setOn(false);
    if (!living) show(false);
}

void E_M_PlayerController::dress() {
    const RunnerCharacter& plane = *RunnerCharacters::any->current();
    const Sprite& picture = *plane.get<Sprite>();
    look->picture = picture.picture;
    look->size = picture.size;
    portrait->picture = picture.picture;
    get<PolygonCollider>()->points = plane.get<PolygonCollider>()->points;
}

void E_M_PlayerController::show(bool flies) {
    living = flies;
    look->object().setOn(flies);
    trail->setOn(flies);
    get<PolygonCollider>()->setOn(flies);
    if (flies) object().setAngles({0, 0, 0});
}

void E_M_PlayerController::frame() {
    if (!living || skyduel().state() != E_M_GameState::Playing) return;
    if (const Vec2 steering = virtualJoystick->value; steering != Vec2(0)) {
        FlyingDirection = steering;
    }
    Body& body = *get<Body>();
    steer(body, FlyingDirection, flyingSpeed, turningSpeed.value());
    // Straight back is neither left nor right, and it would just fly on.
    if (glm::dot(body.velocity, FlyingDirection) < 0 && std::abs(body.spin) < slowestTurn)
        body.spin = slowestTurn;
}

bool E_M_PlayerController::far(const Object& thing) const {
    return distance(flat(thing.position()), flat(object().position())) >= farAway;
}

// ---- What it meets

void E_M_PlayerController::overlapEnter(const Overlap& hit) {
    if (!living) return;
    if (hit.other.tag == "Finish") {
        if (!isProtectorOn) die();
    } else if (nameHas(hit.other, "Shield") && !isProtectorOn) {
        protect();
    }
}

Routine E_M_PlayerController::protect() {
    isProtectorOn = true;
    protector->setOn(true);
    Sprite& bubble = *protector->get<Sprite>();
    const float alpha = bubble.color.a;
    for (float left = shieldTime.value(); left > 0; left -= frameTime()) {
        const float fading = left < shieldFades ? (1 + std::cos(left * shieldBlinks * 2 * pi)) / 2 : 1;
        bubble.color.a = alpha * mix(0.2f, 1, fading);
        co_await nextFrame();
    }
    bubble.color.a = alpha;
    isProtectorOn = false;
    protector->setOn(false);
}

Routine E_M_PlayerController::die() {
    living = false;
    co_await nextFrame();
    Body& body = *get<Body>();
    body.spin = 0;
    body.velocity = {0, 0};
    show(false);
    protector->setOn(false);
    copy(playerExplosionTemplate, object().position());
    E_M_GameManager::Instance->GameOver();
}

}  // namespace shooting::missile_dodge
