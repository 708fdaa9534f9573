/*
 * Holds the settings for combo rewards and the component that hands them out. The database maps a
 * merge count to a stage, and the stage's type decides which group of settings applies. The
 * manager keeps its own copy of the database, so Init() has to run before a reward can use its
 * settings or pools.
 */
#pragma once
// Merges that follow each other within one move, and their rewards.
#include "games/tile_templates/bubble_merge/bubble.h"
#include "games/tile_templates/tile_kit/pools.h"

namespace tile_templates::bubble_merge {

enum class ComboType { None, Explosion, Joker, NextLevel };

struct MCPComboDatabase {
    struct ComboStage {
        // bubblesAmount is read for NextLevel only, as the number of bubbles to raise.
        int counter = 0, bubblesAmount = 0;
        ComboType type{};
        RECORD(counter, bubblesAmount, type)
    };
    struct ExplosionSettings {
        Ref<Object> explosionTemplate;
        Vec3 explosionOffset{0};
        // explosionDuration is counted from the moment the object appears, so it includes
        // explosionInitialDelay.
        float explosionForce = 0, explosionRadius = 0, explosionInitialDelay = 0, explosionDuration = 0;
        // Both are read from 0 at the center to 1 at explosionRadius.
        KeyCurve explosionDistForceCurve, explosionDistDelayCurve;
        RECORD(explosionTemplate, explosionOffset, explosionForce, explosionRadius, explosionInitialDelay,
               explosionDuration, explosionDistForceCurve, explosionDistDelayCurve)
    };
    struct NextLevelSettings {
        Ref<Object> initialParticleTemplate, projectileTemplate, hitParticleTemplate;
        Vec3 initialParticleOffset{0}, hitParticleOffset{0};
        float initialParticleDuraion = 0, projectileDuration = 0.4f, hitParticleDuraion = 0;
        RECORD(initialParticleTemplate, projectileTemplate, hitParticleTemplate, initialParticleOffset,
               hitParticleOffset, initialParticleDuraion, projectileDuration, hitParticleDuraion)
    };

    // Seconds without a merge that end a chain; each merge starts the wait again.
    float comboBreakDuration = 1;
    std::vector<ComboStage> stages;
    ExplosionSettings explosionSettings;
    NextLevelSettings nextLevelSettings;
    RECORD(comboBreakDuration, stages, explosionSettings, nextLevelSettings)

    ComboStage GetComboStage(int counter) const;  // the last one for a count that has none
};

class MCPComboManager : public Component {
public:
    // Zero means that no chain is running, and then LastTimeMerged isn't looked at.
    int Counter = 0;

    void Init(const MCPComboDatabase& database);
    void OnBubblesMerged(const MCPBubbleBehavior& newBubble);

    void frame() override;
    FIELDS()

private:
    Routine explode(Vec3 center);
    Routine raise(Vec3 from, Ref<MCPBubbleBehavior> bubble);  // a star flies to it
    void raiseSome(int bubblesAmount);
    void flash(ObjectPool& pool, Vec3 position, float seconds);

    MCPComboDatabase Database;
    double LastTimeMerged = 0;
    // The last merge of the chain sets where the explosion is centered and where projectiles
    // start.
    Vec3 lastBubblePos{0};
    ObjectPool explosionPool, nextLevelInitialPool, nextLevelProjectilePool, nextLevelHitPool;
};

}  // namespace tile_templates::bubble_merge
