/*
 * Lays the field strip by strip and answers which cells can be walked on and where the way leads
 * there. GenerateNextChunk hands the last strip to the builder, which picks a direction, works out
 * size and corner, marks the walkable cells and has a copied template fill the others with
 * obstacles. The manager keeps a strip's data after its object is destroyed, so indices stay the
 * same until Clear. Questions about a cell first look up its strip with GetChunkIndex.
 */
#include "games/endless_runners/follow_mum/mum_board.h"

#include "engine/base/curves.h"
#include "engine/base/random.h"

namespace endless_runners::follow_mum {

namespace {
constexpr float fenceGaps = 0.1f, hayGaps = 0.5f;  // the part of an edge that stays without

// With a unit direction this picks one coordinate and its sign: {6, 36} across {0, -1} gives -36.
int dot(Cell a, Cell b) { return a.x * b.x + a.y * b.y; }
}  // namespace

Cell NormalizeWorldVector(Vec3 way) {
    // When both parts are equally long, z decides; a zero vector gives down.
    if (std::abs(way.x) > std::abs(way.z)) return way.x > 0 ? rightward : leftward;
    return way.z > 0 ? upward : Cell{0, -1};
}

// ---- What stands on a strip

void FM_EnvironmentChunkVisualController::place(const std::vector<Ref<Object>>& templates, Cell cell) {
    copy(pick(templates), ConvertBoardToRealWorldPos(cell), Quat(1, 0, 0, 0), container);
}

void FM_EnvironmentChunkVisualController::UpdateObstacles(const CellBoard<bool>& walkableMap, Cell offset) {
    // Goes from large to small: trees need four cells, fences and hay two, bushes one. Each step
    // takes only what the former left over, and the bushes fill every cell that remains.
    CellBoard<bool> taken = walkableMap;  // nothing stands where one walks
    auto fits = [&](std::initializer_list<Cell> cells) {
        // The bounds are checked first, as the cells above or to the right may lie outside the
        // strip.
        return std::ranges::all_of(cells, [&](Cell cell) { return taken.contains(cell) && !taken[cell]; });
    };
    auto fill = [&](const std::vector<Ref<Object>>& templates, std::initializer_list<Cell> cells) {
        if (!fits(cells)) return;
        for (Cell cell : cells) taken[cell] = true;
        place(templates, *cells.begin() + offset);
    };
    std::vector<Cell> cells = taken.cells();
    std::ranges::sort(cells);  // column by column

    for (Cell cell : cells) fill(trees, {cell, cell + rightward, cell + upward, cell + rightward + upward});
    auto line = [&](const std::vector<Ref<Object>>& templates, float gaps) {
        // Only the first and last column get these, whichever way the strip leads. Hay comes after
        // the fences and finds room just where they left two cells, one above the other.
        for (Cell cell : cells)
            if (randomFloat() >= gaps && (cell.x == 0 || cell.x == taken.columns - 1))
                fill(templates, {cell, cell + upward});
    };
    line(fences, fenceGaps);
    line(hayStacks, hayGaps);
    for (Cell cell : cells) fill(bushes, {cell});
}

// ---- The next strip

void FM_EnvironmentChunkBuilder::created() { noiseOffset = {randomFloat(), randomFloat()}; }

FM_EnvironmentChunk FM_EnvironmentChunkBuilder::Build(const FM_EnvironmentChunk* previous) const {
    TurnType turn = TurnType::VerToVer;
    Cell forward = upward;
    if (previous) {
        const Cell before = previous->ForwardVector;
        std::vector<Cell> ways{upward, rightward, leftward};
        // The way must not turn back into the strip it comes from. After rightward, only upward
        // and rightward are left.
        std::erase(ways, before * -1);
        forward = pick(ways);
        if (before == upward && forward == leftward) turn = TurnType::VerToLeft;
        if (before == upward && forward == rightward) turn = TurnType::VerToRight;
        if (before == leftward) turn = forward == upward ? TurnType::LeftToVer : TurnType::LeftToLeft;
        if (before == rightward) turn = forward == upward ? TurnType::RightToVer : TurnType::RightToRight;
    }
    FM_EnvironmentChunk chunk = laidOut(turn, forward, previous);

    // Through a turn the middle of the strip before it goes on.
    const bool turns = previous && previous->ForwardVector != forward;
    // Keeps a lane three cells wide: if the strip before is 6 wide with its corner at x = 0, its
    // middle is 3 and the cells with x from 2 to 4 are free.
    auto goesOn = [&](Cell cell) {
        const Cell across = previous->RightVector();
        const Cell size{previous->walkableMap.columns, previous->walkableMap.rows};
        const float off = float(dot(cell - previous->indexOffset, across)) - float(dot(size, across)) / 2;
        return std::abs(off) <= 1;
    };
    // turns is tested first, because goesOn needs a previous strip.
    for (Cell cell : chunk.walkableMap.cells())
        chunk.walkableMap[cell] = (turns && goesOn(cell + chunk.indexOffset)) || isFree(chunk, cell);

    auto look =
        copy(pick(looks(turn)), ConvertBoardToRealWorldPos(chunk.indexOffset), Quat(1, 0, 0, 0), container);
    // Needs the finished map, since whatever isn't walkable gets filled.
    look->UpdateObstacles(chunk.walkableMap, chunk.indexOffset);
    chunk.VisualizerObject = look->object();
    return chunk;
}

FM_EnvironmentChunk FM_EnvironmentChunkBuilder::laidOut(TurnType turn, Cell forward,
                                                        const FM_EnvironmentChunk* previous) const {
    // With the default values a strip is 6 by 36 cells, and 36 by 6 when it leads sideways.
    Cell size{chunkUnitSize * int(chunkDimension.x), chunkUnitSize * int(chunkDimension.y)};
    if (forward != upward) std::swap(size.x, size.y);
    Cell place{0, 0};
    if (previous) {
        place = previous->indexOffset;
        const Cell before{previous->walkableMap.columns, previous->walkableMap.rows};
        switch (turn) {
            case TurnType::VerToVer:
            case TurnType::VerToRight:
                place.y += before.y;
                break;
            case TurnType::VerToLeft:
                // The right edges line up, so the way can enter from below: after a strip 6 wide
                // at x = 0, one 36 wide starts at 0 + 6 - 36 = -30 and ends at 5.
                place = place + Cell{before.x - size.x, before.y};
                break;
            case TurnType::LeftToVer:
            case TurnType::LeftToLeft:
                // The bottom stays level with the strip before, also when the way turns up here.
                place.x -= size.x;
                break;
            case TurnType::RightToVer:
            case TurnType::RightToRight:
                place.x += before.x;
                break;
        }
    }
    // The map is only a start: Build sets each cell anew.
    return {place, forward, CellBoard<bool>(size.x, size.y, true)};
}

bool FM_EnvironmentChunkBuilder::isFree(const FM_EnvironmentChunk& chunk, Cell cell) const {
    const Cell across = chunk.RightVector();
    const float half = float(dot({chunk.walkableMap.columns, chunk.walkableMap.rows}, across)) / 2;
    // In a strip 6 wide, half is 3 and cell 1 lies at 2/3, so with a threshold of 0.5 it is free
    // for noise below 0.75. Where across is negative, so is half, and the signs cancel out.
    const float off = std::abs((float(dot(cell, across)) - half) / half);  // 1 at the edge
    // Noise is taken at the place on the whole field, so it runs on from one strip to the next.
    const Cell place = cell + chunk.indexOffset;
    return noise(noiseOffset.x + float(place.x) / obstacleNoiseScale,
                 noiseOffset.y + float(place.y) / obstacleNoiseScale) *
               off <
           obstacleThreshold;
}

const std::vector<Ref<FM_EnvironmentChunkVisualController>>& FM_EnvironmentChunkBuilder::looks(
    TurnType turn) const {
    switch (turn) {
        case TurnType::VerToLeft:
            return toLeftChunkTemplates;
        case TurnType::VerToRight:
            return toRightChunkTemplates;
        // A way that leads left enters the next strip from its right side, hence the crossed
        // names.
        case TurnType::LeftToVer:
            return fromRightChunkTemplates;
        case TurnType::RightToVer:
            return fromLeftChunkTemplates;
        case TurnType::LeftToLeft:
        case TurnType::RightToRight:
            return horizontalChunkTemplates;
        case TurnType::VerToVer:
            break;
    }
    return verticalChunkTemplates;
}

// ---- The whole field

void FM_EnvironmentManager::GenerateNextChunk() {
    // The pointer into the list is used up before push_back can move the strips.
    generatedChunks.push_back(
        chunkBuilder->Build(generatedChunks.empty() ? nullptr : &generatedChunks.back()));
}

void FM_EnvironmentManager::DisableChunks(int maxIndex) {
    // Stops before maxIndex, which must not exceed the number of strips. Emptying the reference
    // lets later calls pass over strips already done.
    for (int i = 0; i < maxIndex; i++)
        if (Ref<Object> gone = std::exchange(generatedChunks[i].VisualizerObject, {})) destroy(gone);
}

void FM_EnvironmentManager::Clear() {
    // The objects go first, as the list holds the references needed to destroy them.
    DisableChunks(int(generatedChunks.size()));
    generatedChunks.clear();
}

int FM_EnvironmentManager::GetChunkIndex(Cell cell) const {
    auto found = std::ranges::find_if(
        generatedChunks, [&](const FM_EnvironmentChunk& chunk) { return chunk.IsPositionInChunk(cell); });
    return found == generatedChunks.end() ? -1 : int(found - generatedChunks.begin());
}

Cell FM_EnvironmentManager::GetUpDir(Cell cell) const {
    const int index = GetChunkIndex(cell);
    return index < 0 ? upward : generatedChunks[index].ForwardVector;
}

Cell FM_EnvironmentManager::GetRightDir(Cell cell) const {
    const int index = GetChunkIndex(cell);
    return index < 0 ? rightward : generatedChunks[index].RightVector();
}

bool FM_EnvironmentManager::IsWalkableCeil(Cell cell) const {
    const int index = GetChunkIndex(cell);
    // The index is tested first: beside the field there is no strip to ask, and the cell isn't
    // walkable.
    return index >= 0 && generatedChunks[index].IsWalkableAt(cell);
}

}  // namespace endless_runners::follow_mum
