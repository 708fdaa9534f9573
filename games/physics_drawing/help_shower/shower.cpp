#include "games/physics_drawing/help_shower/shower.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/help_shower/help_shower.h"

namespace physics_drawing::help_shower {
namespace {
constexpr int mostDrops = 200;
constexpr float headRises = 7.3f;  // out of sight
constexpr float below = 2.5f;      // the shower's holes are
constexpr float spread = 0.2f;     // to both sides
}  // namespace

void HelpShowerCanvasEvent::frame() {
    const Press press = finger.read();
    const Vec2 place = input.pointer.position;
    if (press.down) PointerDown(place);
    else if (press.held) Drag(place);
    else if (held) PointerUp(place);
    held = press.held;
}

// ---- A drop

void HelpShowerDynamicParticle::created() {
    if (state == STATES::NONE) SetState(STATES::WATER);
}

void HelpShowerDynamicParticle::SetState(STATES next) {
    if (next == std::exchange(state, next)) return;
    Body& body = *get<Body>();
    body.velocity = {0, 0};
    switch (next) {
        case STATES::WATER:
            particleImage->color = waterColor;
            body.gravity = 1;
            break;
        case STATES::GAS:
            particleImage->color = gasColor;
            body.gravity = 0;
            object().layer = gasLayer;
            break;
        case STATES::LAVA:
            particleImage->color = lavaColor;
            body.gravity = 0.3f;
            break;
        case STATES::NONE:
            destroy(Ref<Object>(object()));
    }
}

void HelpShowerDynamicParticle::contactEnter(const Contact& contact) {
    if (contact.other.layer != waterLayer && nameHas(contact.other, "Bathtub")) object().setOn(false);
}

// ---- The shower

void HelpShowerParticleGenerator::created() {
    Inst = *this;
    touchEvent->PointerDown.add(*this, [this](Vec2 point) { OnPointDown(point); });
    touchEvent->PointerUp.add(*this, [this](Vec2 point) { OnPointUp(point); });
    touchEvent->Drag.add(*this, [this](Vec2 point) { aim(point); });
    drops = Pool(DynamicParticle, Ref<Object>(object()),
                 {.pick = Pool::Pick::lastReturned, .most = mostDrops, .restore = false});
    Huasha->setPosition(Vec2(0, hydrantPosy + headRises));
    Huasha->setOn(false);
}

void HelpShowerParticleGenerator::destroyed() { HelpShowerCommon::StopSoundEffect("SFX:draw"); }

void HelpShowerParticleGenerator::aim(Vec2 point) {
    waterPos = {pointInWorld(point).x, hydrantPosy};
    if (isTouched) Huasha->setPosition(waterPos);
}

void HelpShowerParticleGenerator::moveHead(float height, float valveTurn, float valveSeconds) {
    Huasha->setPosition(Vec2(waterPos.x, Huasha->position().y));
    head.end();
    valve.end();
    head = moveTo(*Huasha, Axis::y, height, 0.2f);
    valve = turnBy(*Huasha->find("famen"), {0, 0, valveTurn}, valveSeconds);
}

void HelpShowerParticleGenerator::OnPointDown(Vec2 point) {
    HelpShowerUiCanvas::Instance->SliderController();
    aim(point);
    Huasha->setOn(true);
    if (isTouched) return;
    moveHead(hydrantPosy, -360, 0.4f);
    head.ease(Ease::OutCirc).then(*this, [this] {
        isTouched = true;
        HelpShowerCommon::PlaySoundEffect("SFX:draw");
    });
}

void HelpShowerParticleGenerator::OnPointUp(Vec2 point) {
    aim(point);
    stopSpray();
    moveHead(hydrantPosy + headRises, 360, 0.2f);
    head.ease(Ease::InCubic).thenHide();
}

void HelpShowerParticleGenerator::stopSpray() {
    isTouched = false;
    HelpShowerCommon::StopSoundEffect("SFX:draw");
}

// A drop in each step, so that the jet is as strong on a slow screen.
void HelpShowerParticleGenerator::physicsStep() {
    if (!isTouched) return;
    if (!HelpShowerUiCanvas::Instance->flows()) return stopSpray();
    HelpShowerUiCanvas::Instance->SliderController();
    WaterGenerator();
}

void HelpShowerParticleGenerator::WaterGenerator() {
    const float radius = DynamicParticle->get<CircleCollider>()->radius;
    Ref<Object> drop = drops.take([&](Object& one) {
        one.get<CircleCollider>()->radius = radius + float(randomInt(-10, 20)) * 0.001f;
        one.setPosition(waterPos + Vec2(randomFloat(-spread, spread), -below));
    });
    drop->name = "DP_" + toText(int(drops.inUse().size()));
    drop->get<HelpShowerDynamicParticle>()->SetState(particlesState);
    drop->get<Body>()->addImpulse({0, -1});
}

}  // namespace physics_drawing::help_shower
