#pragma once
// What stands on the map. A wall is the plain element; passengers have a file of their own.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/world/round.h"
#include "games/tile_templates/bus_stop/level_data.h"
#include "games/tile_templates/tile_kit/bounces.h"

namespace tile_templates::bus_stop {

class BusStopElementSpecialEffect;

class BusStopLevelElementBehavior : public Component {
public:
    ElementType type = ElementType::Empty;
    ElementPosition elementPosition;
    bool isHighlighted = false;  // has a way out
    bool isSubmitted = false;    // has left the map, or is about to
    Ref<BusStopElementSpecialEffect> specialEffect;

    virtual void Initialise(ElementType itsType, ElementPosition position);
    virtual void SetExtraData(const SpawnerData& data) {}
    virtual void OnElementPlacedOnMap() {}
    virtual void OnMapUpdated();
    virtual void Highlight(bool firstSpawn);
    virtual void Unhighlight() { isHighlighted = false; }
    virtual bool IsPlayableElement() const { return false; }  // keeps the level from being won
    virtual void Unload() {}

    void OnNeighborPicked() const;
    void ApplyEffect(Ref<BusStopElementSpecialEffect> effectTemplate);
    void DisableEffect();
    void PlaySpawnAnimation(float delay = 0);
    FIELDS()
};

// Lets its passengers out one by one, whenever the cell before its door is free.
class BusStopSpawnerElementBehavior : public BusStopLevelElementBehavior {
public:
    Ref<Object> graphicsTransform;  // its door is towards -x
    Ref<WorldText> amountText;
    JuicyBounce busStopJuicyBounce;

    void SetExtraData(const SpawnerData& data) override;
    void OnMapUpdated() override;
    // Its last passenger is on the way out by the time that this matters.
    bool IsPlayableElement() const override { return spawnQueue.size() > 1; }
    void Unload() override;
    bool TryToRemoveElement(ElementType wanted);
    FIELDS_OF(BusStopLevelElementBehavior, graphicsTransform, amountText, busStopJuicyBounce)

private:
    void TryToSpawnElement();
    void showAmount() const { amountText->text = toText(int(spawnQueue.size())); }

    std::vector<ElementType> spawnQueue;
    ElementPosition spawnerOffset;
    Round delays;
};

class BusStopElementSpecialEffect : public Component {
public:
    SpecialEffectType effectType = SpecialEffectType::None;
    Ref<BusStopLevelElementBehavior> linkedElement;

    virtual void OnCreated() = 0;
    virtual void OnRemoved() = 0;
    virtual void OnMapUpdated() {}
    virtual void OnHighlighted(bool firstSpawn) {}
    virtual void OnNeighborPicked() {}
    FIELDS(effectType)
};

// Hides who a passenger is until there is room beside it.
class BusStopUnknownCharacterSpecialEffect : public BusStopElementSpecialEffect {
public:
    Ref<Sprite> unknownMarkGraphic;

    void OnCreated() override;
    void OnRemoved() override { disguise(false); }
    void OnMapUpdated() override;
    void OnHighlighted(bool firstSpawn) override;
    void OnNeighborPicked() override { DestroyCrate(); }
    FIELDS_OF(BusStopElementSpecialEffect, unknownMarkGraphic)

private:
    void disguise(bool disguised);
    void DestroyCrate();

    bool isActive = false;
    Tween fading;
};

// A piece of scenery and the room that it takes.
struct BusStopElement {
    Ref<Object> transform;
    Vec2 size{1, 1};
    RECORD(transform, size)

    bool IsPositionInRange(Vec3 point) const;
};

}  // namespace tile_templates::bus_stop
