#include "games/tile_templates/hex_arrows/level_maker.h"

#include <set>

#include "engine/base/format.h"
#include "games/tile_templates/hex_arrows/puzzle_maker.h"

// A board is filled with tiles that have no arrows yet and is then played: each tile gets its arrow when its
// turn comes, and effects go on those whose turn came late. A level is kept if careful players always win it,
// in whatever order they tap.
namespace tile_templates::hex_arrows {
namespace {
using Element = StrongestLevelElementData;
using Color = StrongestTileColor;

enum class Feature { changer, ice, stopper, wall, shredder, hidden, bomb, chain, twoArms, threeArms, count };
constexpr int plainLevels = 5, levelsPerFeature = 4;
constexpr int lessonsEnd = plainLevels + levelsPerFeature * int(Feature::count);
constexpr int mostColumns = 11, mostRows = 6;
constexpr int mostTiles = 52;
constexpr int carefulPlayers = 25;
constexpr int attemptsPerRecipe = 400;  // some mixtures hardly ever work out
constexpr float rotatorChance = 0.15f;  // at each step of the plan, until it has turned once
constexpr float objectAppeal = 12;      // a way over an object is as good as one so many cells longer

// By direction, so that the colour helps to read the arrow. Neighbours in each row differ clearly.
constexpr Color palettes[][directionCount] = {
    {Color::Red, Color::Blue, Color::Yellow, Color::DarkGreen, Color::Purple, Color::Orange},
    {Color::Pink, Color::DarkTurquoise, Color::Orange, Color::Blue, Color::LightGreen, Color::Purple},
    {Color::Yellow, Color::Purple, Color::LightTurquoise, Color::Red, Color::LightBlue, Color::DarkGreen},
};

struct Recipe {
    int tiles;
    int spareMoves;
    std::vector<Feature> features;  // one entry for each of its kind
};

Recipe recipeFor(int index, Random& chance) {
    if (index < plainLevels) return {3 + 2 * index, 6, {}};
    if (index < lessonsEnd) {
        // A new thing comes alone on a small board, then again, and then with one that is known.
        const int lesson = (index - plainLevels) / levelsPerFeature,
                  step = (index - plainLevels) % levelsPerFeature;
        Recipe recipe{9 + lesson / 2 + step * (3 + lesson / 4), 6, {Feature(lesson)}};
        if (step >= 2 && Feature(lesson) < Feature::twoArms) recipe.features.push_back(Feature(lesson));
        if (step == 3 && lesson > 0) recipe.features.push_back(Feature(randomInt(0, lesson, chance)));
        return recipe;
    }
    const float progress = float(index - lessonsEnd) / (levelCount - 1 - lessonsEnd);
    const float effort = index % 5 == 0 ? 0.7f : 1;  // every fifth lets the child breathe
    Recipe recipe{int(mix(26, mostTiles, progress) * effort), 6 - int(progress * 2.9f), {}};
    while (int(recipe.features.size()) < 3 + int(progress * 4 * effort)) {
        const Feature next = Feature(randomInt(0, int(Feature::count), chance));
        const bool twice = next >= Feature::twoArms && std::ranges::any_of(recipe.features, [](Feature one) {
                               return one >= Feature::twoArms;
                           });
        if (!twice && std::ranges::count(recipe.features, next) < 2) recipe.features.push_back(next);
    }
    return recipe;
}

ObjectType objectFor(Feature feature) {
    switch (feature) {
        case Feature::changer:
            return ObjectType::Rotate;
        case Feature::stopper:
            return ObjectType::Stopper;
        case Feature::wall:
            return ObjectType::Wall;
        case Feature::shredder:
            return ObjectType::Shredder;
        case Feature::bomb:
            return ObjectType::Bomb;
        case Feature::chain:
            return ObjectType::Key;
        case Feature::twoArms:
            return ObjectType::RotatorDouble;
        case Feature::threeArms:
            return ObjectType::RotatorTripple;
        default:
            return ObjectType::None;
    }
}

// An island of tiles that is the same on its left and right, with a wavy shore.
CellBoard<Element> makeIsland(int cells, Random& chance) {
    const CellBounds all{mostColumns, mostRows};
    const Vec3 middle = GetPosition({mostColumns / 2, 2}) + Vec3(0, 0, randomFloat(-0.3f, 0.3f, chance));
    const float stretch = randomFloat(1, 1.6f, chance), wave = randomFloat(-0.25f, 0.25f, chance);
    const int bays = randomInt(2, 7, chance);
    auto remoteness = [&](Cell cell) {
        const Vec3 way = GetPosition(cell) - middle;
        const float across = std::abs(way.x) / stretch;
        return std::hypot(across, way.z) * (1 + wave * std::cos(float(bays) * std::atan2(across, way.z)));
    };
    std::vector<Cell> order = all.cells();
    std::ranges::stable_sort(order, {}, remoteness);
    const float shore = remoteness(order.at(std::min<size_t>(cells, order.size()) - 1));
    CellBoard<Element> island(all.columns, all.rows);
    for (Cell cell : order)
        if (remoteness(cell) <= shore) island[cell].type = ElementType::Tile;
    return island;
}

// Without the empty rows before it and after it, and the empty columns as far as their parity allows.
StrongestLevelData trimmed(const StrongestLevelData& level) {
    const auto filled = level.levelElements.findAll([](auto& one) { return one.type != ElementType::Empty; });
    const auto [left, right] = std::ranges::minmax(filled, {}, &Cell::x);
    const Cell corner{left.x & ~1, filled.front().y};
    StrongestLevelData small = level;
    small.levelElements = {right.x - corner.x + 1, filled.back().y - corner.y + 1};
    for (Cell cell : filled) small.levelElements[cell - corner] = level.levelElements[cell];
    return small;
}

class Attempt {
public:
    Attempt(const Recipe& recipe, Random& chance) : recipe(recipe), chance(chance) {}

    std::optional<StrongestLevelData> make() {
        const auto objects = std::ranges::count_if(
            recipe.features, [](Feature one) { return objectFor(one) != ObjectType::None; });
        elements = makeIsland(recipe.tiles + int(objects), chance);
        if (!inOnePiece() || !placeObjects() || !plan() || !addEffects()) return {};
        for (int i = 0; i < carefulPlayers; i++)
            if (playCarefully(level, chance).empty()) return {};
        return trimmed(level);
    }

private:
    struct Turn {
        Cell home;
        int movesBefore, keysBefore;
    };

    Direction anyDirection() { return Direction(randomInt(0, directionCount, chance)); }
    bool isTile(Cell cell) const {
        return elements.contains(cell) && elements[cell].type == ElementType::Tile;
    }
    std::vector<Cell> tiles() const { return Puzzle(level).tiles(); }

    bool inOnePiece() const {
        return flood(
                   elements, {tiles().front()}, [this](Cell cell) { return isTile(cell); }, hexSides)
                   .size() == tiles().size();
    }

    bool placeObjects() {
        for (Feature feature : recipe.features) {
            const StrongestInteractableObjectData object{objectFor(feature), anyDirection()};
            if (object.type == ObjectType::None) continue;
            std::vector<Cell> room = tiles();
            std::erase_if(room, [&](Cell cell) {
                const auto around =
                    std::ranges::count_if(Hex::GetNeighbors(cell), [&](Cell one) { return isTile(one); });
                return kept.contains(cell) || around < (object.isRotator() ? directionCount : 4);
            });
            if (room.empty()) return false;
            const Cell cell = pick(room, chance);
            elements[cell] = {.type = ElementType::InteractableObject, .interactableObjectData = object};
            if (object.type != ObjectType::Wall) unused.insert(cell);
            if (!object.isRotator()) continue;
            // One tile points at the rotator, so that there is no way round turning it.
            const std::vector<Cell> slots = object.slotsAround(cell);
            kept.insert(slots.begin(), slots.end());
            elements[slots[0]].direction = Hex::Opposite(object.rotateDirection);
            aimed.insert(slots[0]);
        }
        return true;
    }

    // Long ways are preferred: they cross the cells of other tiles, which must have gone before.
    std::optional<std::pair<Cell, Direction>> chooseMove(const Puzzle& puzzle) {
        std::vector<std::pair<Cell, Direction>> moves;
        std::vector<float> weights;
        for (Cell cell : puzzle.tiles()) {
            const Puzzle::Tile& tile = *puzzle.board[cell].tile;
            for (int i = 0; i < directionCount; i++) {
                if (aimed.contains(tile.home) && Direction(i) != tile.direction) continue;
                const TilePath path = puzzle.pathFrom(cell, Direction(i));
                if (path.status == PathStatus::Blocked) continue;
                float worth = float(path.cells.size());
                for (Cell step : path.cells) worth += unused.contains(step) ? objectAppeal : 0;
                moves.emplace_back(cell, Direction(i));
                weights.push_back(worth * worth * worth);
            }
        }
        if (moves.empty()) return {};
        return moves[pickWeighted(weights, chance)];
    }

    bool plan() {
        // Tiles that a bomb takes never get a turn, and keep this arrow.
        for (Cell cell : tiles())
            if (!aimed.contains(cell)) elements[cell].direction = anyDirection();
        Puzzle puzzle(level);
        const int limit = 2 * int(tiles().size());
        std::set<Cell> moved;
        int taps = 0;
        for (; !puzzle.tiles().empty(); taps++) {
            const auto move = chooseMove(puzzle);
            const std::vector<Cell> rotators = puzzle.rotators();
            if (taps > limit || (!move && rotators.empty())) return false;
            if (!rotators.empty() &&
                (!move || (unused.contains(rotators[0]) && randomChance(rotatorChance, chance)))) {
                unused.erase(rotators[0]);
                puzzle.tap(rotators[0]);
                continue;
            }
            const auto [cell, direction] = *move;
            Puzzle::Tile& tile = *puzzle.board[cell].tile;
            if (aimed.insert(tile.home).second) elements[tile.home].direction = tile.direction = direction;
            if (moved.insert(tile.home).second) turns.push_back({tile.home, taps, puzzle.keysFound});
            for (Cell step : puzzle.pathFrom(cell, direction).cells) unused.erase(step);
            puzzle.tap(cell);
        }
        level.moves = taps + recipe.spareMoves;
        return unused.empty();
    }

    // On a tile whose turn came late enough, and that has no effect yet.
    bool addEffect(EffectType type, const std::function<bool(const Turn&)>& late,
                   const std::function<int(const Turn&)>& amount) {
        std::vector<Turn> choice = turns;
        std::erase_if(choice,
                      [&](auto& turn) { return !late(turn) || !elements[turn.home].tileEffects.empty(); });
        if (choice.empty()) return false;
        // The earlier ones hold up more of the others.
        const Turn turn = choice[randomInt(0, int(choice.size() + 1) / 2, chance)];
        elements[turn.home].tileEffects.push_back({type, amount(turn)});
        return true;
    }

    bool addEffects() {
        constexpr int mostIce = 9;
        auto afterTwo = [](const Turn& turn) { return turn.movesBefore >= 2; };
        const int keys = int(std::ranges::count(recipe.features, Feature::chain));
        const int keysEach = keys > 1 && randomChance(0.5f, chance) ? keys : 1;
        bool fits = true;
        for (int i = 0; i < keys; i += keysEach)
            fits &= addEffect(
                EffectType::Chain, [&](const Turn& turn) { return turn.keysBefore >= keys; },
                [&](const Turn&) { return keysEach; });
        for (Feature feature : recipe.features)
            for (int i = 0; i <= recipe.tiles / 20; i++) {
                if (feature == Feature::ice)
                    fits &= addEffect(EffectType::Ice, afterTwo,
                                      [&](const Turn& turn) { return std::min(turn.movesBefore, mostIce); });
                if (feature == Feature::hidden)
                    fits &= addEffect(EffectType::Unknown, afterTwo,
                                      [&](const Turn& turn) { return level.moves - turn.movesBefore + 1; });
            }
        return fits;
    }

    const Recipe& recipe;
    Random& chance;
    StrongestLevelData level;
    CellBoard<Element>& elements = level.levelElements;
    std::set<Cell> kept;    // the slots of a rotator: they hold tiles
    std::set<Cell> aimed;   // homes of the tiles whose arrows are settled
    std::set<Cell> unused;  // objects that the plan has not met yet
    std::vector<Turn> turns;
};

WrittenLevel makeLevel(int index) {
    Random chance(uint64_t(index) * 7919 + 1);
    std::optional<StrongestLevelData> level;
    while (!level) {
        const Recipe recipe = recipeFor(index, chance);
        for (int i = 0; i < attemptsPerRecipe && !level; i++) level = Attempt(recipe, chance).make();
    }

    for (Cell cell : level->levelElements.cells()) {
        Element& element = level->levelElements[cell];
        element.tileColor = palettes[index % std::size(palettes)][int(element.direction)];
    }
    return level->written();
}
}  // namespace

std::string levelsFile() {
    std::string text = "# Written by level_maker.cpp; level_data.h explains the signs.\nlevels:\n";
    std::vector<WrittenLevel> levels;
    for (int index = 0; index < levelCount; index++) levels.push_back(makeLevel(index));
    // Of the first two with a stopper, the one that can't be begun without it comes second.
    std::swap(levels[13], levels[14]);
    for (const WrittenLevel& level : levels)
        text += "  - {moves: " + toText(level.moves) + ", rows: " + toJson(level.rows) + "}\n";
    return text;
}

}  // namespace tile_templates::hex_arrows
