#pragma once
// The field: strips of cells, laid one after another ahead of the mother. A cell is a unit wide, and its
// second number counts along z.
#include "engine/world/world.h"
#include "games/kit/cell_board.h"

namespace endless_runners::follow_mum {

constexpr Cell upward{0, 1}, leftward{-1, 0}, rightward{1, 0};

constexpr Vec3 ConvertBoardToRealWorldPos(Cell cell) { return {cell.x, 0, cell.y}; }
Cell NormalizeWorldVector(Vec3 way);  // the direction that is nearest to it

// How a strip looks: its ground and what is around it come with the template.
class FM_EnvironmentChunkVisualController : public Component {
public:
    Ref<Object> container;  // of what stands on the strip
    std::vector<Ref<Object>> bushes, trees, fences, hayStacks;

    void UpdateObstacles(const CellBoard<bool>& walkableMap, Cell offset);
    FIELDS(container, bushes, trees, fences, hayStacks)

private:
    void place(const std::vector<Ref<Object>>& templates, Cell cell);
};

struct FM_EnvironmentChunk {
    Cell indexOffset;                   // the cell of its corner
    Cell ForwardVector = upward;        // where the way leads; never down
    CellBoard<bool> walkableMap;        // its size, too
    Ref<Object> VisualizerObject = {};  // until it is left behind

    Cell RightVector() const { return {ForwardVector.y, -ForwardVector.x}; }
    bool IsPositionInChunk(Cell cell) const { return walkableMap.contains(cell - indexOffset); }
    bool IsWalkableAt(Cell cell) const { return walkableMap[cell - indexOffset]; }
};

class FM_EnvironmentChunkBuilder : public Component {
public:
    enum class TurnType { VerToVer, VerToLeft, VerToRight, LeftToVer, RightToVer, LeftToLeft, RightToRight };

    Ref<Object> container;
    int chunkUnitSize = 6;
    Vec2 chunkDimension{1, 6};  // units across and along
    // The middle half of a strip is always free. Towards its edges noise decides.
    float obstacleThreshold = 0.5f, obstacleNoiseScale = 100;
    std::vector<Ref<FM_EnvironmentChunkVisualController>> verticalChunkTemplates, horizontalChunkTemplates,
        toLeftChunkTemplates, toRightChunkTemplates, fromLeftChunkTemplates, fromRightChunkTemplates;

    FM_EnvironmentChunk Build(const FM_EnvironmentChunk* previous) const;

    void created() override;
    FIELDS(container, chunkUnitSize, chunkDimension, obstacleThreshold, obstacleNoiseScale,
           verticalChunkTemplates, horizontalChunkTemplates, toLeftChunkTemplates, toRightChunkTemplates,
           fromLeftChunkTemplates, fromRightChunkTemplates)

private:
    FM_EnvironmentChunk laidOut(TurnType turn, Cell forward, const FM_EnvironmentChunk* previous) const;
    bool isFree(const FM_EnvironmentChunk& chunk, Cell cell) const;
    const std::vector<Ref<FM_EnvironmentChunkVisualController>>& looks(TurnType turn) const;

    Vec2 noiseOffset{0};
};

class FM_EnvironmentManager : public Component {
public:
    Ref<FM_EnvironmentChunkBuilder> chunkBuilder;

    const std::vector<FM_EnvironmentChunk>& GeneratedChunks() const { return generatedChunks; }
    void GenerateNextChunk();
    void DisableChunks(int maxIndex);  // those before it are no longer seen, but still known
    void Clear();

    int GetChunkIndex(Cell cell) const;  // -1: beside the field
    Cell GetUpDir(Cell cell) const;
    Cell GetRightDir(Cell cell) const;
    bool IsWalkableCeil(Cell cell) const;
    FIELDS(chunkBuilder)

private:
    std::vector<FM_EnvironmentChunk> generatedChunks;
};

}  // namespace endless_runners::follow_mum
