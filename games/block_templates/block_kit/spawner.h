#pragma once
// Copies of a template that appear at a steady rate, and go back to their pool by themselves.
#include "games/block_templates/block_kit/pools.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

class BlockEscapeSpawnObject : public BlockPuzzleUIBehaviour {
public:
    virtual void Spawned() {}
    void Die() { ReturnObjectToPool(object()); }
    void FadeIn(float duration);
    void FadeOut(float duration);  // and dies
    FIELDS_OF(BlockPuzzleUIBehaviour, Die, FadeIn, FadeOut)
};

class BlockEscapeObjectSpawner : public BlockPuzzleUIBehaviour {
public:
    Ref<Object> spawnObjectTemplate;
    float spawnRate = 1;  // seconds from one to the next

    virtual void SpawnObject();

    void started() override;
    void frame() override;
    FIELDS_OF(BlockPuzzleUIBehaviour, spawnObjectTemplate, spawnRate)

private:
    Pool spawnObjectPool;
    float timer = 0;
};

}  // namespace block_templates
