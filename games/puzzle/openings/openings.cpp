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

}  // namespace puzzle
