#include "games/puzzle/openings/openings.h"

namespace puzzle {
namespace {
constexpr std::string_view signs[] = {".", "╵", "╶", "└", "╷", "│", "┌", "├",
                                      "╴", "┘", "─", "┴", "┐", "┤", "┬", "┼"};  // by their bits
constexpr std::pair<const char*, const char*> shapes[] = {
    {"end", "╵"}, {"straight", "│"}, {"bend", "└"}, {"tee", "├"}, {"cross", "┼"}};
}  // namespace

Openings openingsOf(std::string_view sign) {
    const auto found = std::ranges::find(signs, sign);
    return {static_cast<unsigned char>(found == std::end(signs) ? 0 : found - signs)};
}

std::string_view signOf(Openings openings) { return signs[openings.bits]; }

PieceLook lookOf(Openings openings) {
    for (auto [shape, drawn] : shapes)
        for (int quarters = 0; quarters < 4; quarters++)
            if (openingsOf(drawn).turned(quarters) == openings) return {shape, -90.0f * float(quarters)};
    return {};
}

std::vector<Cell> windingWay(const CellBoard<Openings>& board, Cell from, int steps, Random& chance) {
    std::vector<Cell> way{from};
    for (int step = 0; step < steps; step++) {
        std::vector<Cell> onward = board.neighbours(way.back());
        std::erase_if(onward,
                      [&](Cell cell) { return board[cell].count() || std::ranges::count(way, cell); });
        if (onward.empty()) return {};
        way.push_back(pick(onward, chance));
    }
    return way;
}

void openAlong(CellBoard<Openings>& board, const std::vector<Cell>& way) {
    for (size_t i = 1; i < way.size(); i++)
        for (Side side : allSides)
            if (way[i - 1] + stepTo(side) == way[i]) {
                board[way[i - 1]].open(side);
                board[way[i]].open(opposite(side));
            }
}

}  // namespace puzzle
