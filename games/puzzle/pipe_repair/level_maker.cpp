#include "games/puzzle/pipe_repair/level_maker.h"

#include "games/kit/list_text.h"
#include "games/puzzle/openings/way_maker.h"

namespace puzzle::pipe_repair {
namespace {

// Leads the water along one path after the other, turning each pipe as it gets there.
class Solver {
public:
    explicit Solver(const PipeBoard& board)
        : board(board), turns(board.pipes.columns, board.pipes.rows, undecided), passedBy(turns) {
        for (Cell cell : turns.cells())
            if (!board.canTurn(cell)) turns[cell] = 0;
        if (!board.paths.empty()) beginPath(0, 0);
    }
    std::optional<std::vector<Cell>> best;

private:
    static constexpr int undecided = -1;

    void beginPath(int path, int taps) {
        if (path < int(board.paths.size()))
            return leave(cellNumbered(turns, board.paths[path].sourceIndex), path, taps);
        best.emplace();
        for (Cell cell : turns.cells()) best->insert(best->end(), std::max(turns[cell], 0), cell);
    }

    void leave(Cell cell, int path, int taps) {
        if (numberOf(turns, cell) == board.paths[path].destinationIndex) return beginPath(path + 1, taps);
        const int before = std::exchange(passedBy[cell], path);
        for (Side side : allSides)
            if (board.pipes[cell].turned(turns[cell]).has(side))
                enter(cell + stepTo(side), opposite(side), path, taps);
        passedBy[cell] = before;
    }

    void enter(Cell cell, Side from, int path, int taps) {
        if (!turns.contains(cell) || passedBy[cell] == path || !worthIt(taps)) return;
        const Openings pipe = board.pipes[cell];
        if (turns[cell] != undecided) {
            if (pipe.turned(turns[cell]).has(from)) leave(cell, path, taps);
            return;
        }
        for (int quarters = 0; quarters < 4 && worthIt(taps + quarters); quarters++) {
            if (quarters > 0 && pipe.turned(quarters) == pipe) break;
            turns[cell] = quarters;
            if (pipe.turned(quarters).has(from)) leave(cell, path, taps + quarters);
        }
        turns[cell] = undecided;
    }

    bool worthIt(int taps) const { return !best || taps < int(best->size()); }

    const PipeBoard& board;
    CellBoard<int> turns, passedBy;
};

// What grows from a mission's first level to its last.
struct Span {
    float first, last;
    float at(float progress) const { return mix(first, last, progress); }
};
struct Plan {
    CellBounds size;
    Span pipes;    // that the water needs
    Span taps;     // of the best solution
    Span flowers;  // rounded down
    Span decoys;   // part of the other cells
};
constexpr Plan plans[missionCount] = {
    {{5, 4}, {3, 14}, {1, 15}, {1, 2.5f}, {0, 1.6f}},
    {{6, 5}, {6, 22}, {4, 25}, {1, 3.3f}, {0.3f, 1.6f}},
    {{8, 6}, {10, 34}, {8, 38}, {1.5f, 4.3f}, {0.6f, 1.6f}},
};
constexpr int shortestBranch = 2;

// All flowers drink from one source, so whatever looks watered is watered.
std::optional<PipeBoard> solvedBoard(const Plan& plan, float progress, Random& chance) {
    PipeBoard board;
    board.pipes = {plan.size.columns, plan.size.rows};
    const int flowers = int(plan.flowers.at(progress)), pipes = rounded(plan.pipes.at(progress));
    const int branch = std::max(shortestBranch, pipes / (flowers + 1));
    const Cell source = pick(board.pipes.cells(), chance);
    for (int flower = 0; flower < flowers; flower++) {
        const Cell from =
            flower == 0 ? source
                        : pick(board.pipes.findAll([](Openings pipe) { return pipe.count() > 1; }), chance);
        const int steps = flower == 0 ? pipes - branch * (flowers - 1) : branch;
        const std::vector<Cell> way = windingWay(board.pipes, from, steps, chance);
        if (way.empty()) return {};
        const Cell apart = way.back() - source;
        if (std::abs(apart.x) + std::abs(apart.y) < 3) return {};
        openAlong(board.pipes, way);
        board.paths.push_back({numberOf(plan.size, source), numberOf(plan.size, way.back())});
    }
    return board;
}

void scramble(PipeBoard& board, float decoys, Random& chance) {
    for (Cell cell : board.pipes.cells()) {
        if (board.pipes[cell].count() == 0 && randomChance(decoys, chance))
            board.pipes[cell] = openingsOf(pick({"└", "└", "└", "│", "│", "├"}, chance));
        if (board.canTurn(cell)) board.pipes[cell] = board.pipes[cell].turned(randomInt(0, 4, chance));
    }
}

std::string written(const PipeBoard& board) {
    std::vector<std::string> rows(board.pipes.rows);
    for (Cell cell : board.pipes.cells()) rows[cell.y] += signOf(board.pipes[cell]);
    const std::string paths = listText(board.paths, [](const auto& path) {
        const auto [source, destination] = path;
        return formatText("{{sourceIndex: {}, destinationIndex: {}}}", source, destination);
    });
    return "- {cells: " + quotedListText(rows) + ", paths: " + paths + "}\n";
}
}  // namespace

std::optional<std::vector<Cell>> solve(const PipeBoard& board) { return Solver(board).best; }

std::string missionFile(int mission) {
    const Plan& plan = plans[mission];
    Random chance(mission + 1);
    std::string file = "# Written by level_maker.cpp; pipe_board.h explains the signs.\n";
    for (int level = 0; level < levelsInMission;) {
        const float progress = float(level) / (levelsInMission - 1);
        std::optional<PipeBoard> board = solvedBoard(plan, progress, chance);
        if (!board) continue;
        scramble(*board, plan.decoys.at(progress), chance);
        const std::string line = written(*board);
        if (int(solve(*board)->size()) != rounded(plan.taps.at(progress)) || file.find(line) != file.npos)
            continue;
        file += line;
        level++;
    }
    return file;
}

}  // namespace puzzle::pipe_repair
