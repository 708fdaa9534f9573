#pragma once
#include "engine/world/signal.h"
#include "games/kit/held_finger.h"
#include "games/tile_templates/bubble_merge/aiming_aids.h"
#include "games/tile_templates/bubble_merge/board_outline.h"
#include "games/tile_templates/bubble_merge/recipe.h"

namespace tile_templates::bubble_merge {

class MCPBombBehavior;

// The board: it keeps the bubbles stocked, hands finished ones to the recipe and reads the finger.
class MCPLevelBehavior : public Component {
public:
    using Bubble = Ref<MCPBubbleBehavior>;

    Signal<> OnTapHappened;
    Signal<Bubble> OnBubbleSelected, OnBubbleLaunched, OnBubbleMerged;
    Ref<BoardOutline> levelShape;
    Ref<MCPHighlightedPair> highlightedPair;
    Bubble selectedBubble;

    void Init(Ref<Object> bubbleTemplate);

    // ---- A level, in this order
    void Clear();
    void ChangeShape(const MCPLevelShape& shape);
    void SetLevelItems(const std::vector<MCPItemSave>& levelItems, const std::vector<MCPBombData>& bombs);
    void InitialiseRequirements(const std::vector<Requirement>& requirementsInfo);
    void InitialSpawn(std::function<void()> onSpawned);

    // ---- Bubbles and bombs
    const std::vector<Bubble>& GetBubbles() const { return bubbles; }
    // With checkAvailable it sees to a pair; with checkAmount it leaves a full board alone.
    Bubble SpawnRandomBubble(bool checkAvailable, bool checkAmount);
    Bubble SpawnBubble(const BubbleData& data, Vec2 position, bool quickAppearance,
                       Vec2 startVelocity = Vec2(0));
    Ref<MCPBombBehavior> SpawnBomb() { return placeBomb(bombPool); }
    Ref<MCPBombBehavior> SpawnPUBomb() { return placeBomb(bombPUPool); }
    Vec2 GetRandomPosition();
    void OnBubblesMerged(MCPBubbleBehavior& first, Vec2 position);
    void OnBubblePopped();  // refills
    void RemoveBubble(MCPBubbleBehavior& bubble);
    void letGo(const MCPBubbleBehavior& bubble);  // if the finger holds it
    void ActivateMinDrag();                       // all glide, and slowly come to rest again

    bool PairAvailable() const;
    bool IsActiveBubbleExists() const;
    std::optional<MCPBubblesPair> GetPair(MCPBranch branch, int stageIndex, bool spawnNew);

    // ---- The recipe
    const std::vector<Ref<MCPRequirementBehavior>>& GetRequirements() const { return requirements; }
    void SetRequirements(const std::vector<Requirement>& requirementsInfo);
    void CheckRequirements(MCPBubbleBehavior& candidate);
    bool IsBranchCompleted(MCPBranch branch) const;

    void frame() override;
    void physicsStep() override;
    FIELDS()

private:
    Routine InitialSpawnRoutine(std::function<void()> onSpawned);
    std::optional<MCPBubbleSpawnData> takePartnerFromQueue() const;
    Bubble SpawnBubble(const MCPBubbleSpawnData& spawnData, const BubbleData& data);
    void CheckIfBombSpawnRequired();
    Ref<MCPBombBehavior> placeBomb(ObjectPool& pool);
    void readPointer();
    void pickAt(Vec2 point);
    void dropAim();

    HeldFinger finger;
    ObjectPool bubblesPool, bombPool, bombPUPool;
    std::vector<Bubble> bubbles;  // the oldest first
    std::vector<Ref<Object>> items;
    std::vector<MCPBombData> bombData;  // still to come
    std::vector<Ref<MCPRequirementBehavior>> requirements;
    std::vector<Vec2> positionsList;
    Tween dragCase;
    float sincePairCheck = 0;
};

}  // namespace tile_templates::bubble_merge
