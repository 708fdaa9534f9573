#include "games/sorting/goods_triple/effects.h"

#include "games/sorting/goods_triple/audio.h"

namespace sorting::goods_triple {
namespace {
constexpr float _spawnDelay = 0.1f, _introDuration = 0.75f, _moveDuration = 1;  // seconds
constexpr float _scaleDurationKoef = 0.5f;
constexpr float _spriteRadius = 275;  // pixels that a star may stray before it sets off
constexpr float _maxScale = 2.25f;
}  // namespace

void GoodsTripleSpriteView::DoIntroAnimation(Vec2 endIntroPosition, Vec2 endPosition) {
    moveTo(object(), endIntroPosition, _introDuration).ease(Ease::OutSine).then(*this, [this, endPosition] {
        DoMoveAnimation(endPosition);
    });
    scaleTo(object(), _maxScale, _introDuration * _scaleDurationKoef).ease(Ease::OutBack);
}

void GoodsTripleSpriteView::DoMoveAnimation(Vec2 endPosition) {
    moveTo(object(), endPosition, _moveDuration).ease(Ease::OutCubic).then(*this, [this] {
        ON_MOVE_COMPLETE();
    });
    scaleTo(object(), 1, _moveDuration * _scaleDurationKoef).ease(Ease::OutCirc);
}

Routine GoodsTripleUISpritesModuleView::SpawnParticles(int count, Vec2 start) {
    GoodsTripleAudioManager::Instance()->PlayGetStarSound();
    for (int i = 0; i < count; i++) {
        auto sprite = _starsPool->Get<GoodsTripleSpriteView>();
        sprite->object().setPosition(start);
        sprite->object().setLocalScale(0);
        sprite->DoIntroAnimation(start + flat(randomInBall()) * _spriteRadius, flat(_starEnd->position()));
        sprite->ON_MOVE_COMPLETE.addOnce(*this, [this, sprite] { OnMoveComplete(*sprite); });
        co_await seconds(_spawnDelay);
    }
}

void GoodsTripleUISpritesModuleView::OnMoveComplete(GoodsTripleSpriteView& sprite) {
    ON_ONE_SPRITE_MOVE_COMPLETE();
    _starsPool->Release(sprite);
}

void GoodsTripleUISpritesModule::Initialize() {
    listen(_UISpriteManager->ON_SPAWN_UI_SPRITES,
           [this](int count, Vec3 position) { OnSpawnUISprites(count, position); });
}

void GoodsTripleUISpritesModule::OnSpawnUISprites(int count, Vec3 position) {
    _view->SpawnParticles(count, flat(_gameView->Camera->toScreen(position)));
}

void GoodsTripleEffectsModule::Initialize() {
    listen(_levelManager->ON_EXECUTE_HINT_TOOL, [this](const Slots& slots) { OnExecuteHintTool(slots); });
}

void GoodsTripleEffectsModule::Dispose() {
    letGo();
    _view->StarsPool->ReleaseAllInstances();
}

void GoodsTripleEffectsModule::OnExecuteHintTool(const Slots& slots) {
    for (auto& slot : slots) {
        const Vec3 size = slot->ColliderSize();
        SpawnEffect(slot->Position() + Vec3(0, size.y / 2, -size.z));
    }
}

void GoodsTripleEffectsModule::SpawnEffect(Vec3 position) {
    auto effect = _view->StarsPool->Get<GoodsTripleEffectView>();
    effect->object().setPosition(position);
    DelayAction(effect->Duration(), [this, effect] { RemoveEffect(*effect); });
}
}  // namespace sorting::goods_triple
