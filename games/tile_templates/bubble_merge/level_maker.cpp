/*
 * Writes the text of all levels from nothing but their index and the list of outlines. For each
 * index a Maker chooses features and an outline, places the items, draws a recipe of a fitting
 * size and works out the move limit from all of that. Hardness, which grows with the index, steers
 * most of these amounts. All draws of a level come from one generator seeded by its index, so
 * adding, removing or reordering a draw changes the rest of that level but no other level.
 */
#include "games/tile_templates/bubble_merge/level_maker.h"

#include "engine/base/random.h"
#include "games/kit/list_text.h"

namespace tile_templates::bubble_merge {
namespace {
using Shape = MCPLevelShapeType;
using enum MCPBranch;

// The order is the order in which features appear, because chooseFeatures() casts numbers to this
// type. A new one needs a case in add() and a higher featureCount.
enum class Feature { ice, crates, bouncers, bombs, wind, teleports, spikes, icePad, cage };

// Each comes by itself in an easy level, and stays for the next one.
constexpr int featureCount = 9, firstFeatureLevel = 5, levelsPerFeature = 4;
// The first level of each outline. Those with gravity come when all obstacles are known.
const std::map<int, Shape> newShapes{
    {3, Shape::Base},       {7, Shape::Leaf},        {11, Shape::Corners},       {15, Shape::TopTriangles},
    {19, Shape::HourGlass}, {23, Shape::CenterHole}, {27, Shape::CenterDiamond}, {31, Shape::Splited},
    {40, Shape::Banana},    {43, Shape::Crystal},    {46, Shape::SideTriangle}};
constexpr int firstLevelToGetStuck = 12;
constexpr int firstRandomLevel = 30;  // of those that are drawn after the last one

// A level takes one from each group at most, so that no two of its colours are alike.
const std::vector<std::vector<MCPBranch>> colourGroups{
    {Bat, Shroom_Purple}, {Crystal_Blue, Eyeball}, {Bones, Flower_Orange}, {Feather, Shroom_Red}, {Clover},
    {Crystal_Yellow}};
const std::vector<std::vector<Requirement>> firstRecipes{{{Clover, 1, 1}, {Shroom_Red, 1, 1}},
                                                         {{Crystal_Yellow, 1, 2}, {Crystal_Blue, 1, 1}},
                                                         {{Flower_Orange, 2, 1}, {Bat, 1, 1}}};

constexpr float fewestMerges = 6, mostMerges = 32;
constexpr float movesPerMergeAtFirst = 2.2f, movesPerMergeAtLast = 1.7f;
constexpr int spareMoves = 5;
// More moves for each merge, by what stands in the way.
const std::map<MCPItem, float> itemCosts{{MCPItem::SpikesZone, 0.5f},
                                         {MCPItem::IceZone, 0.25f},
                                         {MCPItem::CageBehaviour, 0.25f},
                                         {MCPItem::Teleport, 0.1f}};
constexpr float dividedBoardCost = 0.35f;
constexpr int highestStageWithSpikes = 3;  // they undo all merges that a bubble took
constexpr float padLength = 1.7f, roomBeforePad = 1.5f, itemDistance = 2.2f;
constexpr float windLength = 3, roomForWind = 0.6f, roomForCage = 1.2f;
constexpr Vec2 courseClock{3.9f, 2.1f};  // a teleport's back would reach under it

// A bubble of stage n takes two to the power of n, less one, merges. Two bubbles of stage 3 take
// 14.
int mergesOf(const std::vector<Requirement>& recipe) {
    int merges = 0;
    for (const Requirement& line : recipe) merges += line.amount * ((1 << line.stageId) - 1);
    return merges;
}

class Maker {
public:
    Maker(int index, const std::vector<MCPLevelShape>& shapes)
        : index(index),
          hardness(partOf(3, levelCount - 1, float(index))),
          random(index + 1),
          shapes(shapes) {}

    MCPLevel make() {
        const bool first = index < int(firstRecipes.size());
        const std::vector<Feature> features = chooseFeatures();
        // A failed try starts over with an empty level, so items placed before the failure are
        // dropped. The generator moves on, and the next try differs even with the same outline.
        // Base has to have room for every feature, since a level that brings one gets no other
        // outline.
        do {
            level = {.canBeUsedInRandomizer = index >= firstRandomLevel,
                     .levelShapeType = first ? Shape::Tutorial : chooseShape()};
            taken.clear();
        } while (!std::ranges::all_of(features, [this](Feature feature) { return add(feature); }));

        MCPGeneralLevelTarget& target = level.requirements;
        // The recipe comes after the features, because spikes limit its stages, and before the
        // move limit, which counts its merges.
        target.recipe.Ingridients = first ? firstRecipes[index] : makeRecipe();
        // The first levels hold 4, 6 and 6 bubbles. Later ones grow with hardness: at 0.4 the mix
        // stands at 0.6, which gives 10.
        level.bubblesOnTheFieldAmount =
            first ? std::min(4 + 2 * index, 6) : rounded(mix(7.0f, 12.0f, 1.5f * hardness));
        // Ten merges at 2 moves each, with 2 ice bubbles of health 3, give 5 + 20 + 6 = 31 moves.
        // The first levels get the spare moves twice.
        level.turnsLimit = spareMoves + (first ? spareMoves : 0) +
                           rounded(movesPerMerge() * float(mergesOf(target.recipe.Ingridients))) +
                           target.iceBubblesPerLevel * target.iceBubblesHealth +
                           target.boxesPerLevel * target.boxesHealth;
        return level;
    }

private:
    // Costs add up for each item, so a pair of teleports adds 0.2. At hardness 1, a Splited level
    // with spikes comes to 1.7 + 0.35 + 0.5 = 2.55.
    float movesPerMerge() const {
        float moves = mix(movesPerMergeAtFirst, movesPerMergeAtLast, hardness);
        if (!shape().island.empty() || level.levelShapeType == Shape::Splited) moves += dividedBoardCost;
        for (const MCPItemSave& item : level.items)
            if (itemCosts.contains(item.type)) moves += itemCosts.at(item.type);
        return moves;
    }

    int sinceFeatures() const { return index - firstFeatureLevel; }
    bool bringsFeature() const {
        return sinceFeatures() >= 0 && sinceFeatures() < featureCount * levelsPerFeature &&
               sinceFeatures() % levelsPerFeature == 0;
    }

    // In each group of four levels, the first two show the newest feature alone and the others mix
    // known ones. Level 9 has only crates, while level 12 draws from ice and crates. After the
    // last group, all features are drawn from.
    std::vector<Feature> chooseFeatures() {
        if (sinceFeatures() < 0 || newShapes.contains(index)) return {};
        const int newest = sinceFeatures() / levelsPerFeature;
        if (newest < featureCount && sinceFeatures() % levelsPerFeature < 2) return {Feature(newest)};
        std::vector<Feature> known;
        for (int i = 0; i <= std::min(newest, featureCount - 1); i++) known.push_back(Feature(i));
        return pickDistinct(known, hardness < 0.6f ? 2 : 3, random);
    }

    Shape chooseShape() {
        if (newShapes.contains(index)) return newShapes.at(index);
        if (bringsFeature()) return Shape::Base;
        // Never empty here: the levels of firstRecipes don't call this, and level 3 has an outline
        // of its own. Fewer first recipes would need an earlier first outline.
        std::vector<Shape> known;
        for (auto [from, shape] : newShapes)
            if (from < index) known.push_back(shape);
        return pick(known, random);
    }

    // Every few levels a smaller one gives a rest.
    std::vector<Requirement> makeRecipe() {
        const float ease = bringsFeature() || index % 5 == 0 ? 0.75f : 1;
        // At hardness 0.5 this is 19 merges, or 14 in a level that gives a rest.
        const int wanted = rounded(mix(fewestMerges, mostMerges, hardness) * ease);
        int highestStage = wanted < 10 ? 2 : wanted < 21 ? 3 : 4;
        if (std::ranges::count(level.items, MCPItem::SpikesZone, &MCPItemSave::type))
            highestStage = std::min(highestStage, highestStageWithSpikes);
        const int lines = wanted < 9 ? 2 : wanted < 18 ? 3 : randomInt(3, 5, random);
        std::vector<Requirement> recipe;
        // Draws whole recipes until one is at most one merge off, so 14 accepts 13 to 15. An empty
        // recipe is always too far off, as the smallest goal is above 1. Changed limits for
        // stages, lines or amounts must still let the sum reach the goal, or this never ends.
        while (std::abs(mergesOf(recipe) - wanted) > 1) {
            recipe.clear();
            // Lines come from different groups, which also keeps a branch from appearing twice.
            for (const auto& group : pickDistinct(colourGroups, lines, random))
                recipe.push_back(
                    {pick(group, random), randomInt(1, highestStage + 1, random), randomInt(1, 4, random)});
        }
        return recipe;
    }

    // False when the outline has no room for it.
    bool add(Feature feature) {
        MCPGeneralLevelTarget& target = level.requirements;
        // With a single one, the last two bubbles can't both be stuck.
        const int wrapped = index < firstLevelToGetStuck ? 1 : rounded(mix(2.0f, 4.0f, hardness));
        // The upper argument rises from 2 at hardness 0 to 4 at hardness 1, where 2.9 is cut to 2.
        auto health = [this] { return randomInt(1, 2 + int(hardness * 2.9f), random); };
        switch (feature) {
            case Feature::ice:
                target.iceBubblesPerLevel = wrapped, target.iceBubblesHealth = health();
                return true;
            case Feature::crates:
                target.boxesPerLevel = wrapped, target.boxesHealth = health();
                return true;
            case Feature::bombs:
                target.bombsData = {{0}, {randomInt(3, 7, random)}};
                return true;
            case Feature::bouncers:
                return addToWall(MCPItem::BounceZone) && addToWall(MCPItem::BounceZone);
            case Feature::teleports:
                // The two must be placed directly after each other, because suitsTeleport() knows
                // the partner only as the last item.
                return addToWall(MCPItem::Teleport) && addToWall(MCPItem::Teleport);
            case Feature::spikes:
                return addToWall(MCPItem::SpikesZone);
            case Feature::icePad:
                return addToWall(MCPItem::IceZone);
            case Feature::wind:
                return addToFloor(MCPItem::Wind, windLength, roomForWind);
            case Feature::cage:
                return addToFloor(MCPItem::CageBehaviour, 0, roomForCage);
        }
        return false;
    }

    // Looks up by position, so the list must have the outlines in the order of MCPLevelShapeType.
    const MCPLevelShape& shape() const { return shapes.at(int(level.levelShapeType)); }

    bool isClear(Vec2 point) const {
        auto near = [point](Vec2 other) { return glm::distance(point, other) < itemDistance; };
        return std::ranges::none_of(taken, near) &&
               std::ranges::none_of(shape().fields, [&](auto& field) { return near(field.at); });
    }

    // On a straight piece of the rim, facing the floor. Teleports never face each other: a bubble would go
    // round for ever.
    bool addToWall(MCPItem type) {
        // Only the first wall is used. Its points must run so that a quarter turn from the
        // direction of travel leads onto the floor, since inward is found that way.
        const Floor floor = shape().floor();
        const Wall& rim = floor.walls.front();
        std::vector<MCPItemSave> places;
        for (size_t i = 0; i < rim.size(); i++) {
            const Vec2 from = rim[i], to = rim[(i + 1) % rim.size()], along = normalized(to - from);
            if (glm::distance(from, to) < padLength) continue;
            // Tries both ends and the middle, with the pad's center half its length from the
            // corners. On a piece of length 5 the centers lie at 0.85, 2.5 and 4.15.
            for (float part : {0.0f, 0.5f, 1.0f}) {
                const Vec2 at = mix(from + along * padLength / 2.0f, to - along * padLength / 2.0f, part);
                const Vec2 inward = turned(along, 90);
                if (!isClear(at) || floor.roomAt(at + inward * roomBeforePad) < roomForWind) continue;
                if (type == MCPItem::Teleport && !suitsTeleport(at, inward)) continue;
                places.push_back({type, deep(at), {0, 0, signedAngle(Vec2(1, 0), along)}});
            }
        }
        if (places.empty()) return false;
        // Drawn from the places of all pieces together, so a long search order gives no piece an
        // advantage.
        level.items.push_back(pick(places, random));
        taken.push_back(flat(level.items.back().position));
        return true;
    }

    // The first teleport only has to stay clear of the clock. The second must also be more than
    // 4.4 away and shifted by more than 2.2 along its own wall. One straight across has a shift of
    // 0 and is refused, however far away it is.
    bool suitsTeleport(Vec2 at, Vec2 inward) const {
        if (glm::distance(at, courseClock) < padLength) return false;
        if (level.items.empty() || level.items.back().type != MCPItem::Teleport) return true;
        const Vec2 way = flat(level.items.back().position) - at;
        return glm::length(way) > 2 * itemDistance &&
               std::abs(glm::dot(way, turned(inward, 90))) > itemDistance;
    }

    // It reaches so far to the right. The middle stays free, since many bubbles appear there.
    bool addToFloor(MCPItem type, float length, float room) {
        const Floor floor = shape().floor();
        for (int tries = 0; tries < 50; tries++) {
            const Vec2 at{float(randomInt(-6, 7, random)) / 2, float(randomInt(-4, 5, random)) / 2};
            std::vector<Vec2> covered;
            // Wind of length 3 checks 7 points, half a unit apart, while a cage checks just its
            // own. The steps are exact in binary, so the far end is included.
            for (float x = 0; x <= length; x += 0.5f) covered.push_back(at + Vec2(x, 0));
            auto fits = [&](Vec2 point) {
                return floor.roomAt(point) > room && isClear(point) && glm::length(point) > 1.4f;
            };
            // The far end needs the room of a cage, even for wind, whose other points need only
            // 0.6.
            if (!std::ranges::all_of(covered, fits) || floor.roomAt(covered.back()) < roomForCage) continue;
            level.items.push_back({type, deep(at)});
            // The whole stretch is marked, not just its start, so later items keep away from all
            // of it.
            taken.insert(taken.end(), covered.begin(), covered.end());
            return true;
        }
        return false;
    }

    int index;
    float hardness;  // 0 to 1
    // Declared before level and taken, but after index, which seeds it; members are initialized in
    // this order.
    Random random;
    const std::vector<MCPLevelShape>& shapes;
    MCPLevel level;
    std::vector<Vec2> taken;
};

template <class Enum>
std::string_view nameOf(Enum value) {
    // Needs an enum that counts from 0 without gaps, with its names in the same order.
    return enumNames<Enum>[int(value)];
}

template <class Entry, class Write>
std::string listOf(const std::vector<Entry>& entries, Write write) {
    return listText(entries, [&](const Entry& entry) { return "{" + write(entry) + "}"; });
}

// Keys are spelled like the fields in level_data.h, so renaming a field there means changing the
// text here. Values equal to a field's default are mostly left out, such as the health of ice when
// there is none. The doubled braces in the formats come out as single ones.
std::string written(const MCPLevel& level) {
    const MCPGeneralLevelTarget& target = level.requirements;
    std::string text =
        formatText("- {{levelShapeType: {}, bubblesOnTheFieldAmount: {}, turnsLimit: {}",
                   nameOf(level.levelShapeType), level.bubblesOnTheFieldAmount, level.turnsLimit);
    if (!level.canBeUsedInRandomizer) text += ", canBeUsedInRandomizer: false";
    text += ",\n   requirements: {recipe: {Ingridients: " +
            listOf(target.recipe.Ingridients,
                   [](auto& line) {
                       return formatText("branch: {}, stageId: {}, amount: {}", nameOf(line.branch),
                                         line.stageId, line.amount);
                   }) +
            "}";
    if (target.iceBubblesPerLevel > 0)
        text += formatText(", iceBubblesPerLevel: {}, iceBubblesHealth: {}", target.iceBubblesPerLevel,
                           target.iceBubblesHealth);
    if (target.boxesPerLevel > 0)
        text += formatText(", boxesPerLevel: {}, boxesHealth: {}", target.boxesPerLevel, target.boxesHealth);
    if (!target.bombsData.empty())
        text += ", bombsData: " + listOf(target.bombsData, [](auto& bomb) {
                    return "movesToSpawn: " + toText(bomb.movesToSpawn);
                });
    text += "}";
    if (!level.items.empty())
        text += ",\n   items: " + listOf(level.items, [](auto& item) {
                    return formatText("type: {}, position: [{}, {}], rotation: [0, 0, {}]", nameOf(item.type),
                                      rounded(item.position.x, 2), rounded(item.position.y, 2),
                                      rounded(item.rotation.z, 1));
                });
    return text + "}\n";
}
}  // namespace

std::string levelsFile(const std::vector<MCPLevelShape>& shapes) {
    std::string text = "# Written by level_maker.cpp.\n";
    // A fresh Maker for each index keeps levels independent. Changing levelCount still alters many
    // of them, because hardness is measured against the last index.
    for (int index = 0; index < levelCount; index++) text += written(Maker(index, shapes).make());
    return text;
}

}  // namespace tile_templates::bubble_merge
