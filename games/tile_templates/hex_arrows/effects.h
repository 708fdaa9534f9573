#pragma once
// What holds a tile in its place: ice, a hidden arrow, a chain. Each hangs below its tile.
#include "engine/draw/world_text.h"
#include "games/tile_templates/hex_arrows/tile.h"

namespace tile_templates::hex_arrows {

// Leaves what it hung on, plays, and goes when it has died out. It may be missing.
void playAndDestroy(Ref<Particles> particle);

class StrongestTileEffectBehavior : public Component {
public:
    bool IsActive = false;

    // Of the template: hangs a copy on the tile.
    void ApplyEffect(Tile& tile, const StrongestTileEffectData& data);
    void DisableEffect();

    virtual void OnCreated() {}
    virtual void OnSwitchedOff() {}
    virtual bool IsClickable() const { return true; }
    virtual void OnNewEffectAddedToTile(StrongestTileEffectBehavior& effect) {}
    virtual void OnTileCollected() {}

    // News of the whole level.
    virtual void OnGameStarted() {}
    virtual void OnGameEnded() {}
    virtual void OnTileCollectedGlobal(Tile& tile) {}
    virtual void OnDestructed(Tile& tile) {}
    virtual void OnTileMovementStarted(PathStatus status, Tile& tile) {}
    virtual void OnInteractableObjectUsed(const StrongestInteractableObjectData& used) {}
    FIELDS()

protected:
    Ref<Tile> linkedTile;
    StrongestTileEffectData effectData;
};
using Effect = StrongestTileEffectBehavior;

// Hides a tile's colour, its arrow and its other effects until enough has happened on the board.
class TileCover : public Effect {
public:
    Material material;
    Ref<Particles> disableParticle;

    void OnCreated() override;
    void OnSwitchedOff() override;
    bool IsClickable() const override { return false; }
    void OnNewEffectAddedToTile(Effect& effect) override;
    void OnInteractableObjectUsed(const StrongestInteractableObjectData& used) override;
    FIELDS_OF(Effect, material, disableParticle)

protected:
    virtual bool holds() const { return false; }
    virtual void passTurn();

private:
    void dressTile();
};

class StrongestIceEffectBehavior : public TileCover {
public:
    Ref<WorldText> turnsText;
    Ref<Particles> turnParticle;

    void OnCreated() override;
    void OnTileMovementStarted(PathStatus status, Tile& tile) override;
    FIELDS_OF(TileCover, turnsText, turnParticle)

private:
    bool holds() const override { return turnsLeft > 0; }
    void passTurn() override;

    int turnsLeft = 0;
};

class StrongestUnknownEffectBehavior : public TileCover {
public:
    void OnTileMovementStarted(PathStatus status, Tile& tile) override;
    FIELDS_OF(TileCover)

private:
    bool holds() const override;
};

class StrongestChainVisualsBehavior : public Component {
public:
    Ref<WorldText> AmountText;
    Ref<Object> LockObject, shackleTransform, chainsObject;
    Ref<Particles> KeyParticle, DestroyParticle;

    void PlayOpenAnimation(std::function<void()> completeCallback);
    FIELDS(AmountText, LockObject, shackleTransform, chainsObject, KeyParticle, DestroyParticle)

private:
    Tween opening;
};

class StrongestChainEffectBehavior : public Effect {
public:
    Ref<StrongestChainVisualsBehavior> ChainVisualsBehavior;
    int KeysLeft = 0;  // keys in flight count as there

    void OnCreated() override;
    void OnSwitchedOff() override;
    bool IsClickable() const override { return false; }
    void OnKeyLinked() { KeysLeft--; }
    void OnKeyReached();
    FIELDS_OF(Effect, ChainVisualsBehavior)

private:
    int visualKeysAmount = 0;
};
using Chain = StrongestChainEffectBehavior;

class StrongestChainManager {
public:
    void RegisterElement(Chain& element) { registeredElements.push_back(element); }
    void UnregisterElement(Chain& element) { std::erase(registeredElements, Ref(element)); }
    Ref<Chain> GetChainElement() const;  // the one that lacks the fewest keys, but some

private:
    std::vector<Ref<Chain>> registeredElements;
};

}  // namespace tile_templates::hex_arrows
