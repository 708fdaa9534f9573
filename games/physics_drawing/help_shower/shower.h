#pragma once
// The shower follows the finger, and sprays drops that fall, pile up and push things.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/pool.h"
#include "engine/world/signal.h"
#include "engine/world/tween.h"
#include "games/kit/held_finger.h"

namespace physics_drawing::help_shower {

// Layers of the physics world.
constexpr int waterLayer = 8, ropeLayer = 9, gasLayer = 10;

// The finger on the field.
class HelpShowerCanvasEvent : public Component {
public:
    Signal<Vec2> PointerDown, PointerUp, Drag;  // the place on the screen

    void frame() override;
    FIELDS(PointerDown, PointerUp, Drag)

private:
    HeldFinger finger;
    bool held = false;
};

class HelpShowerDynamicParticle : public Component {
public:
    enum class STATES { WATER, GAS, LAVA, NONE };

    Ref<Sprite> particleImage;
    Color waterColor, gasColor, lavaColor;

    void SetState(STATES state);

    void created() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(particleImage, waterColor, gasColor, lavaColor)

private:
    STATES state = STATES::NONE;
};

class HelpShowerParticleGenerator : public Component {
public:
    static inline Ref<HelpShowerParticleGenerator> Inst;

    Ref<HelpShowerCanvasEvent> touchEvent;
    Ref<Object> DynamicParticle;  // one drop
    Ref<Object> Huasha;           // the shower, with its valve "famen"
    float hydrantPosy = 9.5f;     // the height at which it works
    HelpShowerDynamicParticle::STATES particlesState = HelpShowerDynamicParticle::STATES::WATER;

    void RemoveWaterPartical(Object& drop) { drops.giveBack(Ref<Object>(drop)); }
    std::vector<Ref<Object>> particleList() const { return drops.inUse(); }

    void created() override;
    void physicsStep() override;
    void destroyed() override;
    FIELDS(touchEvent, DynamicParticle, Huasha, hydrantPosy, particlesState)

private:
    void OnPointDown(Vec2 point);
    void OnPointUp(Vec2 point);
    void aim(Vec2 point);
    void moveHead(float height, float valveTurn, float valveSeconds);
    void stopSpray();
    void WaterGenerator();

    Pool drops;
    Vec2 waterPos{0};
    bool isTouched = false;
    Tween head, valve;
};

}  // namespace physics_drawing::help_shower
