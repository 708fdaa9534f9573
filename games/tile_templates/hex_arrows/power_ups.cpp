#include "games/tile_templates/hex_arrows/power_ups.h"

#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/tile_templates/hex_arrows/screens.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr Vec3 hammerAbove{0, 1.1f, 0}, splintersAbove{0, 0.3f, 0}, blastAbove{0, 0.4f, 0};

bool isBare(const Platform& platform) {
    const Cell cell = platform.Position;
    return board().PlatformsGrid.Has(cell) && !board().TilesGrid.Has(cell) &&
           !board().InteractablesGrid.Has(cell);
}
}  // namespace

void HitAnimation::PlayHitAnimation(Vec3 position, std::function<void()> onCompletedCallback) {
    if (onCompleted) return;
    onCompleted = std::move(onCompletedCallback);
    object().setPosition(position);
    object().setOn(true);
    get<Animator>()->play("Hit");
}

void HitAnimation::OnDrillingStarted() {
    drillingParticles->object().setOn(true);
    drillingParticles->play();
}

void HitAnimation::OnHitAnimationEnded() {
    object().setOn(false);
    if (drillingParticles) drillingParticles->object().setOn(false);
    if (onCompleted) std::exchange(onCompleted, nullptr)();
}

bool StrongestPUBehavior::ApplyToElement(Object& clicked, Vec3) {
    Ref<Platform> platform = clicked.get<Platform>();
    return platform && applyTo(*platform);
}

void StrongestPUBehavior::strike(Vec3 toolPlace, Vec3 particlePlace, std::function<void()> then) {
    IsBusy = true;
    animation->PlayHitAnimation(toolPlace, [this, particlePlace, then] {
        hitParticle->object().setPosition(particlePlace);
        ParticlesController::PlayParticle(hitParticle);
        then();
        IsBusy = false;
    });
}

bool StrongestPUHammerBehavior::applyTo(Platform& platform) {
    Ref<Tile> tile = board().TilesGrid.Get(platform.Position);
    if (!tile || tile->IsCollected) return false;
    const Vec3 centre = tile->object().position();
    hitParticle->setColor(tile->ColorData.color);
    level().OnTileDestructed(*tile);
    PlaySound(Clip::strike);
    strike(centre + hammerAbove, centre + splintersAbove, [tile] {
        tile->vanish();
        if (board().LevelCleared()) game().GameComplete();
        PlaySound(Clip::crack);
    });
    return true;
}

bool StrongestPUTNTBehavior::applyTo(Platform& platform) {
    if (!isBare(platform)) return false;
    const Vec3 centre = platform.object().position();
    strike(centre, centre + blastAbove, [cell = platform.Position] {
        level().blastAround(cell);
        PlaySound(Clip::strike);
    });
    return true;
}

bool StrongestPUDrillBehavior::applyTo(Platform& platform) {
    if (!isBare(platform)) return false;
    const Vec3 centre = platform.object().position();
    platform.OnDestructed();
    board().PlatformsGrid.Remove(platform.Position);
    PlaySound(Clip::strike);
    strike(centre, centre + blastAbove, [floor = Ref(platform.object())] {
        floor->setOn(false);
        PlaySound(Clip::crack);
    });
    return true;
}

}  // namespace tile_templates::hex_arrows
