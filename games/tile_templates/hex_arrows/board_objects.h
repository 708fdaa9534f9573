#pragma once
// What stands on a cell in place of a tile. Whether it lets tiles pass is told by its data, so stoppers and
// walls need no more than the base class.
#include "games/tile_templates/hex_arrows/effects.h"

namespace tile_templates::hex_arrows {

class StrongestInteractableObjectBehavior : public Component {
public:
    StrongestInteractableObjectData data;
    Cell position;

    void Init(const StrongestInteractableObjectData& itsData, Cell cell);
    virtual void OnCreated() {}
    virtual void OnClicked() {}
    virtual void OnTileStepped(Tile& tile) {}
    FIELDS()

protected:
    void leaveBoard();
};
using BoardObject = StrongestInteractableObjectBehavior;

// The direction changer.
class StrongestRotateInteractableObjectBehavior : public BoardObject {
public:
    Ref<Object> arrowTransform;
    Ref<Model> firstArrowRenderer, secondArrowRenderer;
    Material activeArrowMaterial, defaulArrowMaterial;

    void OnCreated() override;
    FIELDS_OF(BoardObject, arrowTransform, firstArrowRenderer, secondArrowRenderer, activeArrowMaterial,
              defaulArrowMaterial)

private:
    Routine blink();
};

// Hands what lies in each of its slots on to the next one.
class StrongestRotatorInteractableObjectBehavior : public BoardObject {
public:
    Ref<Object> rotatingVisualsTransform;

    void OnCreated() override;
    void OnClicked() override;
    void lateFrame() override;
    FIELDS_OF(BoardObject, rotatingVisualsTransform)

private:
    struct StoredData {
        Cell goal;
        Ref<Tile> TileBehavior;
        Ref<BoardObject> InteractableObjectBehavior;
    };
    void release();

    std::vector<StoredData> storedDatas;  // while it turns
};

class StrongestShredderInteractableObjectBehavior : public BoardObject {
public:
    Ref<Object> visualsTransform;
    float rotationSpeed = 5;
    Ref<Particles> hitParticle;

    void frame() override { visualsTransform->rotate({0, rotationSpeed * frameTime(), 0}); }
    void OnTileStepped(Tile& tile) override;
    FIELDS_OF(BoardObject, visualsTransform, rotationSpeed, hitParticle)
};

class StrongestBombInteractableObjectBehavior : public BoardObject {
public:
    Ref<Particles> hitParticle;

    void OnTileStepped(Tile& tile) override;
    FIELDS_OF(BoardObject, hitParticle)
};

// The part of a key that is seen, and that flies to its chain.
class StrongestKeyMovementBehavior : public Component {
public:
    float yOffset = 0.5f, yDuration = 0.3f, moveDuration = 0.3f;
    float baseRotationDuration = 0.2f, targetRotationDuration = 0.2f;
    Vec3 moveOffset{0}, baseRotation{0}, targetRotation{0};

    void StartMovement(Chain& chainElement);
    void frame() override;
    FIELDS(yOffset, yDuration, moveDuration, baseRotationDuration, targetRotationDuration, moveOffset,
           baseRotation, targetRotation)

private:
    Routine fly();
    bool chainIsGone() const { return !linkedChainElement || !linkedChainElement->ChainVisualsBehavior; }

    Ref<Chain> linkedChainElement;
    Routine flight;
};

class StrongestKeyInteractableObjectBehavior : public BoardObject {
public:
    Ref<StrongestKeyMovementBehavior> keyBehavior;

    void OnTileStepped(Tile& tile) override;
    FIELDS_OF(BoardObject, keyBehavior)
};

}  // namespace tile_templates::hex_arrows
