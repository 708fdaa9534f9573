/*
 * Counts down with the frame time and at zero takes an object from the pool and calls its
 * Spawned(); a fade out ends by handing the object back.
 */
#include "games/block_templates/block_kit/spawner.h"

namespace block_templates {

void BlockEscapeSpawnObject::FadeIn(float duration) {
    BlockPuzzleUIAnimation::Alpha(object(), 0, 1, duration).atOnce().Play();
}

void BlockEscapeSpawnObject::FadeOut(float duration) {
    auto& fade = BlockPuzzleUIAnimation::Alpha(object(), 1, 0, duration);
    fade.OnAnimationFinished.add(*this, [this](Object&) { Die(); });
    fade.Play();
}

void BlockEscapeObjectSpawner::started() {
    spawnObjectPool = makePool(spawnObjectTemplate, 0, object(), PoolBehaviour::groupOpacity);
}

void BlockEscapeObjectSpawner::frame() {
    timer -= frameTime();
    if (timer > 0) return;
    SpawnObject();
    // Set afresh, not added to, so a slow frame spawns one object: at rate 1, a frame of 2.5
    // seconds still gives one.
    timer = spawnRate;
}

void BlockEscapeObjectSpawner::SpawnObject() {
    spawnObjectPool.take()->get<BlockEscapeSpawnObject>()->Spawned();
}

}  // namespace block_templates
