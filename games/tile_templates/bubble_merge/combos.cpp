/*
 * Counts merges that follow each other and pays a reward once the chain has been quiet for long
 * enough. Init() fills the pools and subscribes to the board and the controller; from then on a
 * merge raises Counter, and frame() waits for the break. The stage found for the final count leads
 * to explode(), which pushes bubbles away, or to raiseSome(), which sends projectiles that lift
 * bubbles by one stage.
 */
#include "games/tile_templates/bubble_merge/combos.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"

namespace tile_templates::bubble_merge {

// The count has to match exactly. With stages for 2, 3 and 4, a count of 7 gets the stage for 4,
// but so does a count of 1, so a small count that should give nothing needs its own entry.
MCPComboDatabase::ComboStage MCPComboDatabase::GetComboStage(int counter) const {
    for (const ComboStage& stage : stages)
        if (stage.counter == counter) return stage;
    return stages.empty() ? ComboStage() : stages.back();
}

void MCPComboManager::Init(const MCPComboDatabase& database) {
    Database = database;
    auto poolOf = [this](Ref<Object> source, int size) {
        return ObjectPool({.source = source, .size = size, .objectsContainer = object()});
    };
    explosionPool = poolOf(database.explosionSettings.explosionTemplate, 2);
    nextLevelInitialPool = poolOf(database.nextLevelSettings.initialParticleTemplate, 2);
    nextLevelProjectilePool = poolOf(database.nextLevelSettings.projectileTemplate, 5);
    nextLevelHitPool = poolOf(database.nextLevelSettings.hitParticleTemplate, 5);
    board().OnBubbleMerged.add(*this, [this](Ref<MCPBubbleBehavior> bubble) { OnBubblesMerged(*bubble); });
    // A count still waiting for its break is dropped here without a reward.
    controller().OnTurnChanged.add(*this, [this] { Counter = 0; });
}

void MCPComboManager::OnBubblesMerged(const MCPBubbleBehavior& newBubble) {
    Counter++;
    LastTimeMerged = gameTime();
    lastBubblePos = newBubble.object().position();
}

void MCPComboManager::frame() {
    if (Counter == 0 || gameTime() <= LastTimeMerged + Database.comboBreakDuration) return;
    // Counter is cleared before the reward starts, so a chain is paid once and merges that the
    // reward causes begin a new one.
    const MCPComboDatabase::ComboStage stage = Database.GetComboStage(std::exchange(Counter, 0));
    if (stage.type == ComboType::NextLevel) raiseSome(stage.bubblesAmount);
    else if (stage.type == ComboType::Explosion) explode(lastBubblePos);
}

Routine MCPComboManager::explode(Vec3 center) {
    const MCPComboDatabase::ExplosionSettings& settings = Database.explosionSettings;
    Ref<Object> explosion = explosionPool.GetPooledObject({.position = center + settings.explosionOffset});
    co_await seconds(settings.explosionInitialDelay);

    std::optional<float> leastDelay;
    for (const auto& bubble : board().GetBubbles()) {
        const Vec2 way = bubble->place() - flat(center);
        if (glm::length(way) >= settings.explosionRadius) continue;
        // A bubble 1 away from the center with a radius of 4 reads both curves at 0.25.
        const float part = glm::length(way) / settings.explosionRadius;
        const float delay = settings.explosionDistDelayCurve.at(part);
        leastDelay = std::min(leastDelay.value_or(delay), delay);
        bubble->rb->addImpulse(normalized(way) * settings.explosionForce *
                               settings.explosionDistForceCurve.at(part));
    }
    // With a duration of 2, an initial delay of 0.5 and a least delay of 0.2, this waits 1.3
    // seconds more.
    co_await seconds(settings.explosionDuration - settings.explosionInitialDelay - leastDelay.value_or(0));
    explosion->setOn(false);
}

void MCPComboManager::raiseSome(int bubblesAmount) {
    const MCPComboDatabase::NextLevelSettings& settings = Database.nextLevelSettings;
    const Vec3 from = lastBubblePos + settings.initialParticleOffset;
    flash(nextLevelInitialPool, from, settings.initialParticleDuraion);
    // The stage test stands first, so bubbles on their last stage don't use up the amount.
    for (const auto& bubble : board().GetBubbles())
        if (!controller().database.IsLastStage(bubble->Data) && bubblesAmount-- > 0) raise(from, bubble);
}

Routine MCPComboManager::raise(Vec3 from, Ref<MCPBubbleBehavior> bubble) {
    const MCPComboDatabase::NextLevelSettings& settings = Database.nextLevelSettings;
    Ref<Object> projectile = nextLevelProjectilePool.GetPooledObject({.position = from});
    // The life is remembered at launch, so a bubble whose life has changed counts as lost even if
    // it is active again.
    auto isLost = [bubble, life = bubble->life] {
        return !bubble->active() || bubble->IsMerging || bubble->life != life;
    };
    for (float elapsed = 0; elapsed < settings.projectileDuration && !isLost(); elapsed += frameTime()) {
        // The target is read anew each frame, so the path follows a moving bubble. From (1, 4) to
        // (3, 2) it bends towards (3, 4).
        const Vec3 to = bubble->object().position();
        projectile->setPosition(
            flat(bezier(from, glm::max(from, to), to, elapsed / settings.projectileDuration)));
        co_await nextFrame();
    }
    projectile->setOn(false);
    if (isLost()) co_return;
    flash(nextLevelHitPool, bubble->object().position() + settings.hitParticleOffset,
          settings.hitParticleDuraion);
    bubble->SwapData(controller().database.IncrementData(bubble->Data),
                     [bubble] { board().CheckRequirements(*bubble); });
}

void MCPComboManager::flash(ObjectPool& pool, Vec3 position, float seconds) {
    after(seconds, [shown = pool.GetPooledObject({.position = position})] { shown->setOn(false); });
}

}  // namespace tile_templates::bubble_merge
