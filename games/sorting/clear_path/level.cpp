#include "games/sorting/clear_path/level.h"

namespace sorting::clear_path {
namespace {
constexpr std::string_view arrows = "<>v^";  // in the order of fourSides
}  // namespace

Network::Network(const WrittenLevel& level) : seats(level.seats) {
    for (char sign : level.boxes) boxes.push_back(CommandExpertItemColor(colorSigns.find(sign)));
    const CellBounds sheet{int(level.map.at(0).size()), int(level.map.size())};
    auto signAt = [&](Cell at) {
        return sheet.contains(at) ? level.map[sheet.rows - 1 - at.y].at(at.x) : ' ';
    };
    std::vector<Cell> written;
    for (Cell at : sheet.cells()) {
        if (at.x % 2 || at.y % 2 || signAt(at) == ' ') continue;
        written.push_back(at);
        stops.push_back({.place = {(at.x - sheet.columns / 2) / 2, at.y / 2}, .exit = signAt(at) == '='});
        if (size_t color = colorSigns.find(signAt(at)); color != colorSigns.npos)
            stops.back().item = CommandExpertItemColor(color);
    }
    for (int stop = 0; stop < int(stops.size()); stop++)
        for (int side = 0; side < 4; side++)
            if (signAt(written[stop] + fourSides[side]) == arrows[side]) {
                const auto end = std::ranges::find(written, written[stop] + fourSides[side] * 2);
                stops.at(end - written.begin()).from.push_back(stop);
            }
}

std::vector<std::string> Network::map() const {
    Cell reach;
    for (const Stop& stop : stops)
        reach = {std::max(reach.x, std::abs(stop.place.x)), std::max(reach.y, stop.place.y)};
    std::vector<std::string> rows(reach.y * 2 + 1, std::string(reach.x * 4 + 1, ' '));
    auto signAt = [&](Cell at) -> char& { return rows[reach.y * 2 - at.y][reach.x * 2 + at.x]; };
    for (const Stop& stop : stops) {
        signAt(stop.place * 2) = stop.item ? colorSigns[size_t(*stop.item)] : stop.exit ? '=' : '+';
        for (int before : stop.from) {
            const Cell start = stops[before].place;
            signAt(start + stop.place) = arrows[std::ranges::find(fourSides, stop.place - start) - fourSides];
        }
    }
    return rows;
}

}  // namespace sorting::clear_path
