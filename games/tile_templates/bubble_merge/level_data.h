/*
 * Describes levels as data and the state that a running level adds to them. MCPLevelDatabase finds
 * a level, and MCPLevel::Init() builds its queue from the recipe in its target.
 * MCPGeneralLevelTarget then counts finished lines, which needs PrepareVariables() first.
 * GetLevel() hands out a const level, so playing one takes a copy, and the database keeps its
 * entry unchanged.
 */
#pragma once
// Levels, recipes and the queue of bubbles that are still to come. None of it needs a screen.
#include "engine/draw/picture.h"
#include "engine/world/content.h"
#include "engine/world/object.h"
#include "games/tile_templates/bubble_merge/level_shape.h"

namespace tile_templates::bubble_merge {

// clang-format off
enum class MCPBranch {
    Bat, Bones, Clover, Crystal_Blue, Crystal_Yellow, Eyeball, Feather, Flower_Orange, Shroom_Purple, Shroom_Red,
};
// clang-format on
enum class MCPItem { BounceZone, CageBehaviour, IceZone, SpikesZone, Teleport, Wind };

struct BubbleData {
    MCPBranch branch{};
    int stageId = 0;
    Picture icon;
    Color color;

    // Icon and color are left out, since the branch and stage already determine them in
    // CreateBubbleData().
    bool matches(MCPBranch otherBranch, int otherStage) const {
        return branch == otherBranch && stageId == otherStage;
    }
};

// One line of a recipe.
struct Requirement {
    // Lies below the first stage, so matches() is false for any real bubble against a finished
    // line.
    static constexpr int doneStage = -1;

    MCPBranch branch{};
    // amount counts finished bubbles of this stage, not the stage 0 bubbles that go into them.
    int stageId = 0, amount = 0;
    RECORD(branch, stageId, amount)
};

struct MCPRequirementReceipt {
    std::vector<Requirement> Ingridients;
    RECORD(Ingridients)
};

struct MCPBombData {
    int movesToSpawn = 0;
    RECORD(movesToSpawn)
};

struct MCPGeneralLevelTarget {
    MCPRequirementReceipt recipe;
    int iceBubblesPerLevel = 0, iceBubblesHealth = 1;
    int boxesPerLevel = 0, boxesHealth = 1;
    std::vector<MCPBombData> bombsData;
    RECORD(recipe, iceBubblesPerLevel, iceBubblesHealth, boxesPerLevel, boxesHealth, bombsData)

    std::vector<int> DoneRequirementsAmountsList;
    // The first is the sum of all amounts, the second the sum of the list above, so the recipe is
    // complete when they are equal.
    int TotalRequirementsAmount = 0, TotalDoneRequirements = 0;

    void PrepareVariables();
    std::vector<Requirement> GetActiveRequirements() const;  // a line that is done has the doneStage
    void OnRequirementDone(int index);
    int GetRequirementsLeftAmount(int index) const;
};

struct MCPBubbleSpawnData {
    MCPBranch branch{};
    // The queue leaves stageId at 0. An HP of 0 means that the bubble has no such cover.
    int stageId = 0, iceHP = 0, boxHP = 0;

    bool HasEffect() const { return iceHP > 0 || boxHP > 0; }
};

struct MCPItemSave {
    MCPItem type{};
    Vec3 position{0}, rotation{0}, scale{1};
    RECORD(type, position, rotation, scale)
};

struct MCPLevel {
    // The level maker adds the health of all ice and boxes to turnsLimit, one move for each point.
    int bubblesOnTheFieldAmount = 0, turnsLimit = 0;
    MCPGeneralLevelTarget requirements;
    bool canBeUsedInRandomizer = true;
    std::vector<MCPItemSave> items;
    MCPLevelShapeType levelShapeType{};
    RECORD(bubblesOnTheFieldAmount, turnsLimit, requirements, canBeUsedInRandomizer, items, levelShapeType)

    std::vector<MCPBubbleSpawnData> spawnQueue;

    void Init();  // queues exactly what the recipe is made of
    std::optional<MCPBubbleSpawnData> GetNextSpawnData();
    std::optional<MCPBubbleSpawnData> TryGetSimilarSpawnData(const BubbleData& data);  // of its branch
    void AddBubbleToQueue(const BubbleData& data);                                     // what it was made of
};

// One ingredient.
struct MCPEvolutionBranch {
    MCPBranch branch{};
    Color backgroundColor;
    // The index is the stageId, so the order is the order of merging and the size sets the last
    // stage.
    std::vector<Picture> stages;
    RECORD(branch, backgroundColor, stages)
};

struct MCPLevelItem {
    MCPItem type{};
    Ref<Object> sceneTemplate;
    RECORD(type, sceneTemplate)
};

struct MCPLevelDatabase {
    Data<std::vector<MCPLevel>> levels;
    Data<std::vector<MCPEvolutionBranch>> branches;
    Data<std::vector<MCPLevelShape>> levelShapes;
    std::vector<MCPLevelItem> items;
    RECORD(levels, branches, levelShapes, items)

    const MCPLevel& GetLevel(int levelId) const;  // by chance after the last one
    const MCPEvolutionBranch* GetBranch(MCPBranch branch) const;
    const MCPLevelShape* GetShape(MCPLevelShapeType type) const;
    const MCPLevelItem* GetItem(MCPItem type) const;

    std::optional<BubbleData> CreateBubbleData(MCPBranch branch, int stageId) const;
    BubbleData IncrementData(const BubbleData& data) const;  // the last stage stays
    bool IsLastStage(const BubbleData& data) const {
        return !CreateBubbleData(data.branch, data.stageId + 1);
    }
};

}  // namespace tile_templates::bubble_merge
