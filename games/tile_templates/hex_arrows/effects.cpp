#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/tile_templates/hex_arrows/screens.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr Vec3 shackleLoose{0, -25, 0}, shackleOpen{-5, 25, -170};
constexpr float loosenTime = 0.15f, openTime = 0.25f;

void playThenDestroy(Ref<Particles> particle, Ref<Object> doomed) {
    ParticlesController::PlayParticle(particle).whenDisabled(*particle, [doomed] { destroy(doomed); });
}
}  // namespace

void playAndDestroy(Ref<Particles> particle) {
    if (!particle) return;
    particle->object().setParent(board().LevelTransform);
    playThenDestroy(particle, particle->object());
}

void Effect::ApplyEffect(Tile& tile, const StrongestTileEffectData& data) {
    Ref<Effect> made = copy(Ref(*this), Ref(tile.object()));
    made->linkedTile = tile;
    made->effectData = data;
    made->IsActive = true;
    tile.ApplyEffect(*made);
}

void Effect::DisableEffect() {
    IsActive = false;
    object().setOn(false);
    OnSwitchedOff();
}

// ---- Ice and hidden arrows

void TileCover::OnCreated() {
    if (!holds()) return DisableEffect();
    dressTile();
    for (auto& other : linkedTile->activeEffects()) other->object().setOn(other == this);
}

void TileCover::dressTile() {
    linkedTile->Visuals->ApplyOverrideMaterial(material);
    linkedTile->Visuals->SetArrowState(false);
}

void TileCover::OnSwitchedOff() {
    linkedTile->Visuals->ResetOverridedMaterial();
    linkedTile->Visuals->SetArrowState(true);
    for (auto& other : linkedTile->activeEffects())
        if (auto cover = other->get<TileCover>()) cover->dressTile();
}

void TileCover::OnNewEffectAddedToTile(Effect& effect) {
    if (!IsActive) return;
    // The first cover stays on top.
    effect.object().setOn(false);
    object().setOn(true);
    dressTile();
}

void TileCover::OnInteractableObjectUsed(const StrongestInteractableObjectData& used) {
    if (used.isRotator()) passTurn();
}

void TileCover::passTurn() {
    if (holds()) return;
    PlaySound(Clip::crack);
    playAndDestroy(disableParticle);
    DisableEffect();
    for (auto& other : linkedTile->activeEffects()) other->object().setOn(true);
}

void StrongestIceEffectBehavior::OnCreated() {
    turnsLeft = effectData.amount;
    turnsText->text = toText(turnsLeft);
    TileCover::OnCreated();
}

void StrongestIceEffectBehavior::OnTileMovementStarted(PathStatus status, Tile&) {
    if (status == PathStatus::Allowed || status == PathStatus::Stopped) passTurn();
}

void StrongestIceEffectBehavior::passTurn() {
    turnsText->text = toText(--turnsLeft);
    if (!holds()) return TileCover::passTurn();
    PlaySound(Clip::crack);
    ParticlesController::PlayParticle(turnParticle);
}

bool StrongestUnknownEffectBehavior::holds() const { return effectData.amount < level().MovesCount; }

void StrongestUnknownEffectBehavior::OnTileMovementStarted(PathStatus status, Tile&) {
    if (status != PathStatus::Busy) passTurn();
}

// ---- Chains

void StrongestChainVisualsBehavior::PlayOpenAnimation(std::function<void()> completeCallback) {
    opening.end();
    shackleTransform->setLocalAngles(Vec3(0));
    opening = sequence(*this)
                  .add(turnTo(*shackleTransform, shackleLoose, loosenTime))
                  .add(turnTo(*shackleTransform, shackleOpen, openTime))
                  .call([this, completeCallback] {
                      LockObject->setOn(false);
                      chainsObject->setOn(false);
                      completeCallback();
                  });
}

void Chain::OnCreated() {
    KeysLeft = visualKeysAmount = effectData.amount;
    ChainVisualsBehavior->AmountText->text = toText(KeysLeft);
    level().chains.RegisterElement(*this);
}

void Chain::OnSwitchedOff() { level().chains.UnregisterElement(*this); }

void Chain::OnKeyReached() {
    Ref<StrongestChainVisualsBehavior> visuals = ChainVisualsBehavior;
    visuals->AmountText->text = toText(--visualKeysAmount);
    ParticlesController::PlayParticle(visuals->KeyParticle);
    PlaySound(Clip::key);
    if (visualKeysAmount > 0) return;
    visuals->object().setParent(board().LevelTransform);
    visuals->PlayOpenAnimation([visuals, chain = Ref(*this)] {
        playThenDestroy(visuals->DestroyParticle, visuals->object());
        if (chain) chain->DisableEffect();  // its tile may have been blasted meanwhile
    });
}

Ref<Chain> StrongestChainManager::GetChainElement() const {
    Ref<Chain> nearest;
    for (auto& chain : registeredElements)
        if (chain->KeysLeft > 0 && (!nearest || chain->KeysLeft < nearest->KeysLeft)) nearest = chain;
    return nearest;
}

}  // namespace tile_templates::hex_arrows
