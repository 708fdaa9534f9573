#include "games/sorting/clear_path/level.h"

#include <unordered_set>

namespace sorting::clear_path {
namespace {
constexpr std::string_view arrows = "<>v^";  // in the order of fourSides
constexpr size_t longestSearch = 20'000;

bool has(Sent sent, int stop) { return sent >> stop & 1; }

bool search(const Network& network, Sent sent, int mostHeld, std::unordered_set<Sent>& tried,
            std::vector<int>& taps) {
    const Standing standing = standingAfter(network, sent);
    if (!standing.wanted) return true;
    if (standing.held > mostHeld || tried.size() > longestSearch || !tried.insert(sent).second) return false;
    std::vector<int> choices = freeToGo(network, sent);
    // One that the box takes is never a mistake.
    auto fits =
        std::ranges::find(choices, standing.wanted, [&](int stop) { return network.stops[stop].item; });
    if (fits != choices.end()) choices = {*fits};
    for (int stop : choices) {
        taps.push_back(stop);
        if (search(network, sent | Sent(1) << stop, mostHeld, tried, taps)) return true;
        taps.pop_back();
    }
    return false;
}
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

Standing standingAfter(const Network& network, Sent sent) {
    int waiting[colorSigns.size()] = {};
    Standing standing;
    for (int stop = 0; stop < int(network.stops.size()); stop++)
        if (has(sent, stop)) waiting[size_t(*network.stops[stop].item)]++, standing.held++;
    for (CommandExpertItemColor box : network.boxes) {
        const int seated = std::min(waiting[size_t(box)], network.seats);
        waiting[size_t(box)] -= seated;
        standing.held -= seated;
        if (seated < network.seats) return {box, standing.held};
    }
    return standing;
}

std::vector<int> freeToGo(const Network& network, Sent sent) {
    auto blocks = [&](int stop) { return network.stops[stop].item && !has(sent, stop); };
    auto reached = [&](auto& self, int stop) -> bool {
        return network.stops[stop].exit || std::ranges::any_of(network.stops[stop].from, [&](int before) {
                   return !blocks(before) && self(self, before);
               });
    };
    std::vector<int> free;
    for (int stop = 0; stop < int(network.stops.size()); stop++)
        if (blocks(stop) && reached(reached, stop)) free.push_back(stop);
    return free;
}

std::vector<int> solve(const Network& network, int mostHeld) {
    std::unordered_set<Sent> tried;
    std::vector<int> taps;
    search(network, 0, mostHeld, tried, taps);
    return taps;
}

}  // namespace sorting::clear_path
