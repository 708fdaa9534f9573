#pragma once
// Stars that fly from a shelf to the counter, and sparks where the hint takes a good away.
#include "engine/draw/particles.h"
#include "games/sorting/goods_triple/component_pool.h"
#include "games/sorting/goods_triple/managers.h"

namespace sorting::goods_triple {
class GoodsTripleSpriteView : public Component {
public:
    Signal<> ON_MOVE_COMPLETE;

    void DoIntroAnimation(Vec2 endIntroPosition, Vec2 endPosition);
    FIELDS()

private:
    void DoMoveAnimation(Vec2 endPosition);
};

class GoodsTripleUISpritesModuleView : public Component {
public:
    Signal<> ON_ONE_SPRITE_MOVE_COMPLETE;
    Ref<Object> _starEnd;
    Ref<GoodsTripleComponentPoolFactory> _starsPool;

    Routine SpawnParticles(int count, Vec2 start);
    FIELDS(_starEnd, _starsPool)

private:
    void OnMoveComplete(GoodsTripleSpriteView& sprite);
};

class GoodsTripleUISpritesModule : public GoodsTripleModule {
public:
    explicit GoodsTripleUISpritesModule(Ref<GoodsTripleUISpritesModuleView> view) : _view(view) {}
    void Initialize() override;

private:
    void OnSpawnUISprites(int count, Vec3 position);

    Ref<GoodsTripleUISpritesModuleView> _view;
    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleUISpriteManager> _UISpriteManager{this};
};

class GoodsTripleEffectView : public Component {
public:
    Ref<Particles> _particleSystem;
    float Duration() const { return _particleSystem->duration; }
    FIELDS(_particleSystem)
};

class GoodsTripleEffectsModuleView : public Component {
public:
    Ref<GoodsTripleComponentPoolFactory> StarsPool;
    FIELDS(StarsPool)
};

class GoodsTripleEffectsModule : public GoodsTripleModule {
public:
    explicit GoodsTripleEffectsModule(Ref<GoodsTripleEffectsModuleView> view) : _view(view) {}
    void Initialize() override;
    void Dispose() override;

private:
    void OnExecuteHintTool(const Slots& slots);
    void SpawnEffect(Vec3 position);
    void RemoveEffect(GoodsTripleEffectView& effect) { _view->StarsPool->Release(effect); }

    Ref<GoodsTripleEffectsModuleView> _view;
    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
};
}  // namespace sorting::goods_triple
