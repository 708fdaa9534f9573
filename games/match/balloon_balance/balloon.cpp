#include "games/match/balloon_balance/balloon.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/physics/search.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/match/balloon_balance/balloon_balance.h"

namespace match::balloon_balance {
namespace {
constexpr float reach = 0.5f, knotHeight = 0.9f, tug = 0.1f;
constexpr float connectSeconds = 1, killSeconds = 2;
constexpr Vec2 lowest{-9.8f, -4}, highest{9.8f, 5.2f};  // where a loose balloon stays within reach
}  // namespace

void BalanceMasterBalloon::started() {
    body = get<Body>();
    hinge = get<HingeJoint>();
    arc = float(randomInt(0, 360));
}

void BalanceMasterBalloon::frame() {
    if (isPressed()) {
        hinge->setOn(false);
        m_IsDragging = true;
        m_IsAttached = false;
        m_Offset = flat(object().position()) - pointerInWorld();
        BalanceMasterSoundManager::instance->playPick();
    }
    if (!m_IsDragging) return;
    if (input.pointer.held) followPointer();
    else letGo();
}

void BalanceMasterBalloon::physicsStep() {
    if (!body) return;
    if (m_IsDragging) {
        if (input.pointer.held) followPointer();
    } else if (m_IsAttached) {
        body->addForce({0, 2 * m_LiftForce});
    } else {
        arc += speed * frameTime();
        object().setLocalAngles({0, 0, Radius * std::sin(2 * arc)});
        object().setPosition(glm::clamp(flat(object().position()), lowest, highest));  // whatever the wind
    }
}

// Of balloons that overlap, only the one on top.
bool BalanceMasterBalloon::isPressed() const {
    if (!input.pointer.down) return false;
    Ref<Collider> under = colliderAt(pointerInWorld(), {.layers = 1u << object().layer});
    return under && &under->bearer() == &object();
}

void BalanceMasterBalloon::followPointer() {
    object().setPosition(glm::clamp(pointerInWorld() + m_Offset, lowest, highest));
    object().setLocalAngles(Vec3(0));
    body->velocity = Vec2(0);
    body->spin = 0;
    tryToAttach();
}

void BalanceMasterBalloon::tryToAttach() {
    const bool wasAttached = std::exchange(m_IsAttached, false);
    const Bounds thread = m_ThreadCollider->bounds();
    for (Ref<Collider>& bar : collidersInCircle(flat(thread.center()), reach)) {
        if (!nameHas(bar->object(), "MainBar")) continue;
        const Vec2 knot{thread.center().x, thread.min.y + knotHeight}, onBar = bar->closestPoint(knot);
        m_IsAttached = true;
        hinge->to = bar->get<Body>();
        hinge->anchor = flat(object().toLocal(deep(knot)));
        hinge->toAnchor = flat(bar->object().toLocal(deep(onBar)));
        object().move({0, tug, 0});
        if (!wasAttached) {
            BalanceMasterSoundManager::instance->PlaySound(BalanceMasterSoundManager::hang);
            destroyAfter(copy(connectEffect, deep(onBar)), connectSeconds);
        }
        return;
    }
}

// The hinge takes hold only now, with the clip on its spot: under a finger it would drag the bar about.
void BalanceMasterBalloon::letGo() {
    m_IsDragging = false;
    m_IsAttached &= input.pointer.up;  // a finger that was taken away hangs it nowhere
    if (!m_IsAttached) return;
    object().move(deep(hinge->toAnchorPlace() - hinge->anchorPlace()));
    hinge->setOn(true);
}

void BalanceMasterBalloon::kill() {
    if (std::exchange(m_IsDead, true)) return;
    Ref<Object> shreds = copy(killEffect, object().position() - Vec3(0, 0, 1));
    shreds->get<Particles>()->setColor(object().getBelow<Sprite>()->color);
    destroyAfter(shreds, killSeconds);
    destroy(Ref<Object>(object()));
    BalanceMasterGameControl& game = *BalanceMasterGameControl::Current;
    if (--game.stage->spareBalloons < 0) game.HandleLose();  // the others are too weak
}

}  // namespace match::balloon_balance
