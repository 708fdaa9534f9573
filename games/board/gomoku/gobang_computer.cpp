#include "games/board/gomoku/gobang_computer.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <string>
#include <string_view>

namespace board::gomoku {

namespace {

constexpr float MAX = std::numeric_limits<float>::max();  // five in a row; two of them add up to infinity

// Level one: by the stones in the row and by how many of its ends are open.
constexpr float rowScore[6][3] = {
    {}, {}, {0, 50, 100}, {0, 500, 1000}, {0, 5000, 10000}, {MAX, MAX, MAX},
};

// Level two: 'a' is a stone of one colour, '_' an empty point. A line is worth its best pattern.
struct Pattern {
    std::string_view points;
    float score;
};
constexpr Pattern patterns[] = {
    {"aa___", 100},   {"a_a__", 100},   {"___aa", 100},      {"__a_a", 100},   {"a__a_", 100},
    {"_a__a", 100},   {"a___a", 100},   {"__aa__", 500},     {"_a_a_", 500},   {"_a__a_", 500},
    {"_aa__", 500},   {"__aa_", 500},   {"a_a_a", 1000},     {"aa__a", 1000},  {"_aa_a", 1000},
    {"a_aa_", 1000},  {"_a_aa", 1000},  {"aa_a_", 1000},     {"aaa__", 1000},  {"_aa_a_", 9000},
    {"_a_aa_", 9000}, {"_aaa_", 10000}, {"a_aaa", 15000},    {"aaa_a", 15000}, {"_aaaa", 15000},
    {"aaaa_", 15000}, {"aa_aa", 15000}, {"_aaaa_", 1000000}, {"aaaaa", MAX},
};

constexpr int windowLength = 7;

// Up to seven points of a line, as bits: 1 is a stone.
struct Window {
    unsigned points = 0;
    int length = 0;

    void addBehind(bool stone) { points |= unsigned(stone) << length++; }
    void addAhead(bool stone) {
        points = points << 1 | unsigned(stone);
        length++;
    }
    unsigned index() const { return 1u << length | points; }
};

// The worth of every possible window, since a search looks at a hundred thousand of them.
const std::array<float, 2 << windowLength> windowScores = [] {
    std::array<float, 2 << windowLength> scores{};
    for (int length = 1; length <= windowLength; length++)
        for (unsigned points = 0; points < 1u << length; points++) {
            std::string text;
            for (int bit = length - 1; bit >= 0; bit--) text += points >> bit & 1 ? 'a' : '_';
            float& score = scores[Window{points, length}.index()];
            for (const Pattern& pattern : patterns)
                if (text.find(pattern.points) != text.npos) score = std::max(score, pattern.score);
        }
    return scores;
}();

}  // namespace

std::optional<GobangPoint> GobangAILevelOne::PlayeChess(const GobangGrid& grid, ChessType chessColor) const {
    return grid == GobangGrid{} ? gobangCentre : choose(grid, chessColor);
}

// Of equally good points the last one is played.
std::optional<GobangPoint> GobangAILevelOne::choose(const GobangGrid& grid, ChessType) const {
    std::optional<GobangPoint> best;
    float bestScore = 0;
    forEachEmptyPoint(grid, [&](GobangPoint point) {
        const float score = GetScore(grid, point);
        if (score < bestScore) return;
        best = point;
        bestScore = score;
    });
    return best;
}

float GobangAILevelOne::GetScore(const GobangGrid& grid, GobangPoint point) const {
    float score = 0;
    for (const ChessType colour : {ChessType::Black, ChessType::White})
        for (const GobangPoint line : gobangLines) score += CheckOneLine(grid, point, line, colour);
    return score;
}

float GobangAILevelOne::CheckOneLine(const GobangGrid& grid, GobangPoint point, GobangPoint line,
                                     ChessType colour) const {
    int stones = 1, openEnds = 0;
    for (const GobangPoint step : {line, GobangPoint{} - line}) {
        GobangPoint next = point + step;
        for (; next.onBoard() && grid[next] == colour; next = next + step) stones++;
        if (next.onBoard() && grid[next] == ChessType::Watch) openEnds++;
    }
    return stones < 6 ? rowScore[stones][openEnds] : 0;
}

// Reads outwards and changes sides at every gap, until seven points are read or both sides have ended.
float GobangAILevelTwo::CheckOneLine(const GobangGrid& grid, GobangPoint point, GobangPoint line,
                                     ChessType colour) const {
    struct Side {
        GobangPoint next, step;
        bool open = true;
    };
    Side behind{point - line, GobangPoint{} - line}, ahead{point + line, line};
    bool lookBehind = true;
    Window window;
    window.addAhead(true);
    while (window.length < windowLength && (behind.open || ahead.open)) {
        Side& side = lookBehind ? behind : ahead;
        side.open = side.open && side.next.onBoard() && grid[side.next] != otherColour(colour);
        const bool stone = side.open && grid[side.next] == colour;
        if (side.open) {
            lookBehind ? window.addBehind(stone) : window.addAhead(stone);
            side.next = side.next + side.step;
        }
        if (!stone) lookBehind = !lookBehind;
    }
    return windowScores[window.index()];
}

std::vector<GobangAILevelThree::Candidate> GobangAILevelThree::GetList(const GobangGrid& grid,
                                                                       bool mySelf) const {
    std::vector<Candidate> list;
    list.reserve(4);
    forEachEmptyPoint(grid, [&](GobangPoint point) {
        const float score = GetScore(grid, point);
        if (list.size() == 4) {
            const auto beaten = std::find_if(
                list.begin(), list.end(), [&](const Candidate& one) { return score > std::abs(one.value); });
            if (beaten == list.end()) return;
            list.erase(beaten);
        }
        list.push_back({point, mySelf ? score : -score});
    });
    return list;
}

// The first of equally good candidates is played.
std::optional<GobangPoint> GobangAILevelThree::choose(const GobangGrid& grid, ChessType chessColor) const {
    std::optional<Candidate> best;
    for (Candidate candidate : GetList(grid, true)) {
        candidate.value += AlphaBeta(candidate, grid, chessColor, 3, false, -MAX, MAX);
        if (!best || candidate.value > best->value) best = candidate;
    }
    return best ? std::optional(best->pos) : std::nullopt;
}

// Every stone tried has the computer's own colour: it looks for the point that its next stones can build on.
float GobangAILevelThree::AlphaBeta(const Candidate& node, GobangGrid grid, ChessType chess, int deep,
                                    bool mySelf, float alpha, float beta) const {
    if (deep == 0 || std::abs(node.value) == MAX) return node.value;
    grid[node.pos] = chess;
    for (const Candidate& child : GetList(grid, !mySelf)) {
        const float value = AlphaBeta(child, grid, chess, deep - 1, !mySelf, alpha, beta);
        if (mySelf) alpha = std::max(alpha, value);
        else beta = std::min(beta, value);
        if (alpha >= beta) break;
    }
    return mySelf ? alpha : beta;
}

}  // namespace board::gomoku
