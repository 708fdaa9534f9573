/*
 * Keeps the books of a level: what the recipe still needs, which bubbles are to come, and what the
 * database knows of levels and branches. The queue rests on one sum, that a bubble of stage n is
 * worth two to the power of n bubbles of stage 0. MCPLevel::Init() turns the recipe into such
 * bubbles, and AddBubbleToQueue() gives back the same number when a bubble has to be made again.
 */
#include "games/tile_templates/bubble_merge/level_data.h"

#include <numeric>

#include "engine/base/random.h"

namespace tile_templates::bubble_merge {
namespace {
// Stage 0 is 1 bubble and stage 3 is 8. The stage must not be negative, so a line with doneStage
// can't be passed on to here.
int materialOf(int stageId) { return 1 << stageId; }

// The pointer leads into the list and holds only until the list changes.
template <class Entry, class Key>
const Entry* firstWith(const std::vector<Entry>& list, Key Entry::*field, Key wanted) {
    for (const Entry& entry : list)
        if (entry.*field == wanted) return &entry;
    return nullptr;
}
}  // namespace

// ---- The recipe

void MCPGeneralLevelTarget::PrepareVariables() {
    // One counter for each recipe line. The methods below look them up by index with at(), which
    // throws if this hasn't run.
    DoneRequirementsAmountsList.assign(recipe.Ingridients.size(), 0);
    TotalRequirementsAmount = TotalDoneRequirements = 0;
    for (const Requirement& line : recipe.Ingridients) TotalRequirementsAmount += line.amount;
}

// Finished lines are replaced, not removed, so an index into the result still fits
// OnRequirementDone().
std::vector<Requirement> MCPGeneralLevelTarget::GetActiveRequirements() const {
    std::vector<Requirement> lines = recipe.Ingridients;
    for (int i = 0; i < int(lines.size()); i++)
        if (GetRequirementsLeftAmount(i) <= 0) lines[i] = {lines[i].branch, Requirement::doneStage, 0};
    return lines;
}

void MCPGeneralLevelTarget::OnRequirementDone(int index) {
    DoneRequirementsAmountsList.at(index)++;
    TotalDoneRequirements++;
}

int MCPGeneralLevelTarget::GetRequirementsLeftAmount(int index) const {
    return recipe.Ingridients.at(index).amount - DoneRequirementsAmountsList.at(index);
}

// ---- The queue

void MCPLevel::Init() {
    spawnQueue.clear();
    // Three bubbles of stage 2 add 12 entries of their branch, all of stage 0.
    for (const Requirement& line : requirements.recipe.Ingridients)
        spawnQueue.insert(spawnQueue.end(), line.amount * materialOf(line.stageId), {line.branch});
    spawnQueue = shuffled(std::move(spawnQueue));

    std::vector<int> places(spawnQueue.size());
    std::iota(places.begin(), places.end(), 0);
    int ice = requirements.iceBubblesPerLevel, boxes = requirements.boxesPerLevel;
    // Each place is visited once, so no bubble gets both ice and a box. Ice goes first: with 3
    // bubbles, 2 ice and 2 boxes, only one box is placed.
    for (int place : shuffled(std::move(places))) {
        if (ice-- > 0) spawnQueue[place].iceHP = requirements.iceBubblesHealth;
        else if (boxes-- > 0) spawnQueue[place].boxHP = requirements.boxesHealth;
    }
}

std::optional<MCPBubbleSpawnData> MCPLevel::GetNextSpawnData() {
    if (spawnQueue.empty()) return std::nullopt;
    const MCPBubbleSpawnData first = spawnQueue.front();
    spawnQueue.erase(spawnQueue.begin());
    return first;
}

std::optional<MCPBubbleSpawnData> MCPLevel::TryGetSimilarSpawnData(const BubbleData& data) {
    const MCPBubbleSpawnData* found = firstWith(spawnQueue, &MCPBubbleSpawnData::branch, data.branch);
    if (!found) return std::nullopt;
    // Copied before the erase, which moves later entries into the place that found points to.
    const MCPBubbleSpawnData similar = *found;
    spawnQueue.erase(spawnQueue.begin() + (found - spawnQueue.data()));
    return similar;
}

void MCPLevel::AddBubbleToQueue(const BubbleData& data) {
    for (int i = 0; i < materialOf(data.stageId); i++) {
        const int place = spawnQueue.empty() ? 0 : randomInt(0, int(spawnQueue.size()));
        spawnQueue.insert(spawnQueue.begin() + place, {data.branch});
    }
}

// ---- The database

const MCPLevel& MCPLevelDatabase::GetLevel(int levelId) const {
    // A negative id gives the first level. Past the end each call draws again, so a caller has to
    // keep the level it got. The list must not be empty.
    if (levelId < int(levels->size())) return levels->at(std::max(levelId, 0));
    std::vector<const MCPLevel*> usable;
    for (const MCPLevel& level : *levels)
        if (level.canBeUsedInRandomizer) usable.push_back(&level);
    return usable.empty() ? levels->back() : *pick(usable);
}

const MCPEvolutionBranch* MCPLevelDatabase::GetBranch(MCPBranch branch) const {
    return firstWith(*branches, &MCPEvolutionBranch::branch, branch);
}

const MCPLevelShape* MCPLevelDatabase::GetShape(MCPLevelShapeType type) const {
    return firstWith(*levelShapes, &MCPLevelShape::type, type);
}

const MCPLevelItem* MCPLevelDatabase::GetItem(MCPItem type) const {
    return firstWith(items, &MCPLevelItem::type, type);
}

// IncrementData() and IsLastStage() rest on the empty result: with 5 stages, stage 5 gives none,
// so stage 4 is the last. An unknown branch gives none either.
std::optional<BubbleData> MCPLevelDatabase::CreateBubbleData(MCPBranch branch, int stageId) const {
    const MCPEvolutionBranch* entry = GetBranch(branch);
    if (!entry || stageId < 0 || stageId >= int(entry->stages.size())) return std::nullopt;
    return BubbleData{branch, stageId, entry->stages[stageId], entry->backgroundColor};
}

BubbleData MCPLevelDatabase::IncrementData(const BubbleData& data) const {
    return CreateBubbleData(data.branch, data.stageId + 1).value_or(data);
}

}  // namespace tile_templates::bubble_merge
