#pragma once
// A tile with an arrow: how it looks, and how it travels when it is tapped.
#include "engine/draw/animator.h"
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/world/signal.h"
#include "engine/world/tween.h"
#include "games/tile_templates/hex_arrows/level_data.h"

namespace tile_templates::hex_arrows {

class StrongestTileEffectBehavior;
class StrongestPlatformBehavior;

struct StrongestTileColorData {
    StrongestTileColor type = StrongestTileColor::Red;
    Color color = Color::white;  // of the tile, and of the floor that it passes
    RECORD(type, color)
};

class StrongestBasicTileVisuals : public Component {
public:
    Ref<Model> meshRenderer;
    Ref<Object> arrowTransform;

    void SetArrowState(bool visible) { arrowTransform->setOn(visible); }
    void ApplyColor(const StrongestTileColorData& colorData);
    void ApplyDirection(Direction direction) { object().setLocalAngles({0, Hex::Angle(direction), 0}); }
    void ApplyOverrideMaterial(const Material& material) { meshRenderer->material = material; }
    void ResetOverridedMaterial() { meshRenderer->material = storedMaterial; }
    FIELDS(meshRenderer, arrowTransform)

private:
    Material storedMaterial;
};

class StrongestLevelTileBehavior : public Component {
public:
    float movementDuration = 0.6f, movementReversDuration = 0.3f;  // for each cell
    Ref<StrongestBasicTileVisuals> Visuals;
    Ref<Animator> movement;
    Ref<Particles> splash;

    Cell MatrixPosition;
    Direction direction = Direction::Up;
    StrongestTileColorData ColorData;
    std::vector<Ref<StrongestTileEffectBehavior>> Effects;
    bool IsMoving = false, IsCollected = false;
    Signal<> Collected;

    void Init(Cell matrixPosition, Direction arrow);
    void SetColor(const StrongestTileColorData& colorData);
    void OverrideDirection(Direction newDirection);

    void OnObjectClicked();
    void StopMovement();  // gives back what the move held: its stop cell, or the input
    void OnTileCollected();
    void fallOff();  // it has no floor under it
    void vanish();   // after it was destroyed on the board

    void ApplyEffect(StrongestTileEffectBehavior& effect);
    std::vector<Ref<StrongestTileEffectBehavior>> activeEffects() const;
    bool CanBeClicked() const;
    void DisableEffects();

    FIELDS(movementDuration, movementReversDuration, Visuals, movement, splash)

private:
    Routine leave(TilePath path);
    Routine bump(TilePath path);
    Routine stopAtEnd(TilePath path);
    Routine MovementRoutine(std::vector<Cell> path, bool backwards, std::function<void(Cell)> onStepCallback);
    Routine travel(const TilePath& path);
    void RunGroundAnimation(Cell cell) const;
    void endMove();

    Routine moving;
    Ref<StrongestPlatformBehavior> reserved;
    bool holdsInput = false;
};
using Tile = StrongestLevelTileBehavior;

}  // namespace tile_templates::hex_arrows
