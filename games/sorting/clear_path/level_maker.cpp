#include "games/sorting/clear_path/level_maker.h"

#include <unordered_set>

#include "engine/base/format.h"
#include "engine/base/random.h"

namespace sorting::clear_path {
namespace {
using enum CommandExpertItemColor;
constexpr CommandExpertItemColor palette[] = {Red, Blue, Yellow, Green, Purple, Pink, Orange, Cyan};
constexpr int reachOfRow[] = {5, 5, 5, 3, 2};  // the upper corners belong to the buttons and the clocks
constexpr int reachOfExit = 2;
constexpr int longestWay = 7;  // paths from an item to the exit
constexpr int candidates = 60, trials = 40;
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

struct Recipe {
    int boxes, seats, colors, exits;
    int freeStops, detours;  // a detour is a second path to an item
    float easiness;          // how often a child wins who doesn't look ahead
};

Recipe recipeFor(int index) {
    if (index < 4) return {2 + (index + 1) / 2, 3, 2 + index / 2, 3, index, 0, 1};
    const float progress = float(index) / levelCount;
    const int seats = index >= 12 && index % 3 == 0 ? 4 : 3;
    const int items = std::min(12 + int(std::sqrt(progress) * 22), 32) - (index % 5 == 0 ? 3 : 0);
    const int boxes = items / seats;
    const float breather = index % 5 == 0 ? 0.2f : 0;
    return {boxes,
            seats,
            std::min({3 + (index + 4) / 14, boxes, int(std::size(palette))}),
            2 + index % 3,
            std::min(3 + index % 4, 38 - boxes * seats),
            index < 8 ? 0 : 1 + index % 2,
            std::min(mix(1.0f, 0.25f, progress) + breather, 1.0f)};
}

bool onField(Cell place) {
    return place.y >= 0 && place.y < int(std::size(reachOfRow)) && std::abs(place.x) <= reachOfRow[place.y] &&
           (place.y > 0 || std::abs(place.x) > reachOfExit);
}

// Paths branch out from the exits, stop by stop. None when they have shut themselves in.
std::optional<Network> growPaths(const Recipe& recipe, Random& random) {
    Network network;
    auto& stops = network.stops;
    for (int x : pickDistinct(std::vector{-2, -1, 0, 1, 2}, recipe.exits, random)) {
        stops.push_back({.place = {x, 0}, .exit = true});
        stops.push_back({.place = {x, 1}, .from = {int(stops.size()) - 1}});
    }
    auto depth = [&](int stop) {
        int paths = 0;
        for (; !stops[stop].exit; paths++) stop = stops[stop].from[0];
        return paths;
    };
    const int wanted = recipe.exits + recipe.boxes * recipe.seats + recipe.freeStops;
    for (int tries = 0; int(stops.size()) < wanted; tries++) {
        if (tries > 5000) return {};
        const int from =
            randomChance(0.5f, random) ? int(stops.size()) - 1 : randomInt(0, int(stops.size()), random);
        const Cell place = stops[from].place + pick(fourSides, random);
        if (onField(place) && std::abs(place.x) <= 1 + wanted / 8 && depth(from) < longestWay &&
            !std::ranges::count(stops, place, &Network::Stop::place))
            stops.push_back({.place = place, .from = {from}});
    }

    // Every path leads to an item.
    std::vector<int> onTheWay;
    for (auto& stop : stops)
        if (!stop.exit) {
            stop.item = Default;
            if (!stops[stop.from[0]].exit && !std::ranges::count(onTheWay, stop.from[0]))
                onTheWay.push_back(stop.from[0]);
        }
    if (int(onTheWay.size()) < recipe.freeStops) return {};
    for (int stop : pickDistinct(onTheWay, recipe.freeStops, random)) stops[stop].item.reset();

    // From an older stop to a younger one, so that no path runs in a circle.
    for (int tries = 0, made = 0; tries < 500 && made < recipe.detours; tries++) {
        const int to = randomInt(1, wanted, random), from = randomInt(0, to, random);
        const Cell step = stops[to].place - stops[from].place;
        if (std::abs(step.x) + std::abs(step.y) != 1 || !stops[to].item || stops[to].from.size() > 1 ||
            stops[to].from[0] == from || depth(from) > depth(to))
            continue;
        stops[to].from.push_back(from);
        made++;
    }
    return network;
}

// Colours follow the boxes along one order in which the items can leave, stirred more or less.
void paint(Network& network, const Recipe& recipe, Random& random) {
    network.seats = recipe.seats;
    while (int(network.boxes.size()) < recipe.boxes)
        for (auto color : shuffled(std::vector(palette, palette + recipe.colors), random))
            if (int(network.boxes.size()) < recipe.boxes) network.boxes.push_back(color);
    const float stir = randomFloat(1, 14, random);
    std::vector<std::pair<float, CommandExpertItemColor>> order;
    for (int i = 0; i < recipe.boxes * recipe.seats; i++)
        order.emplace_back(float(i) + randomFloat(0, stir, random), network.boxes[i / recipe.seats]);
    std::ranges::sort(order);
    Sent sent = 0;
    for (auto [when, color] : order) {
        const int stop = pick(freeToGo(network, sent), random);
        network.stops[stop].item = color;
        sent |= Sent(1) << stop;
    }
}

// Sends what the box wants, and anybody when there is none of those.
bool childWins(const Network& network, Random& random) {
    for (Sent sent = 0;;) {
        const Standing standing = standingAfter(network, sent);
        if (!standing.wanted || standing.lost()) return !standing.wanted;
        const std::vector<int> free = shuffled(freeToGo(network, sent), random);
        auto fits =
            std::ranges::find(free, standing.wanted, [&](int stop) { return network.stops[stop].item; });
        sent |= Sent(1) << (fits != free.end() ? *fits : free[0]);
    }
}
}  // namespace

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

std::vector<int> freeToGo(const Network& network, Sent sent, bool asItLooks) {
    const auto& stops = network.stops;
    auto blocks = [&](int stop) { return stops[stop].item && !has(sent, stop); };
    Sent reached = 0;
    auto leadsOn = [&](int stop) { return has(reached, stop) && !blocks(stop); };
    for (Sent before = 1; before != reached;) {
        before = reached;
        for (int stop = 0; stop < int(stops.size()); stop++) {
            if (stops[stop].exit) reached |= Sent(1) << stop;
            for (int nearer : stops[stop].from) {
                if (leadsOn(nearer)) reached |= Sent(1) << stop;
                if (asItLooks && leadsOn(stop)) reached |= Sent(1) << nearer;
            }
        }
    }
    std::vector<int> free;
    for (int stop = 0; stop < int(stops.size()); stop++)
        if (blocks(stop) && has(reached, stop)) free.push_back(stop);
    return free;
}

bool deceives(const Network& network) {
    const int count = int(network.stops.size());
    for (int one = 0; one < count; one++)
        for (int other = 0; other <= one; other++)  // these two stay to the last
            for (Sent sent = 0, before = 1; before != sent;) {
                const std::vector<int> free = freeToGo(network, sent);
                if (freeToGo(network, sent, true).size() > free.size()) return true;
                before = sent;
                for (int stop : free)
                    if (stop != one && stop != other) sent |= Sent(1) << stop;
            }
    return false;
}

std::vector<int> solve(const Network& network, int mostHeld) {
    std::unordered_set<Sent> tried;
    std::vector<int> taps;
    search(network, 0, mostHeld, tried, taps);
    return taps;
}

Network makeLevel(int index) {
    const Recipe recipe = recipeFor(index);
    Random random(9000 + index);
    Network best;
    float leastMiss = 2;
    for (int found = 0; found < candidates;) {
        std::optional<Network> network = growPaths(recipe, random);
        if (!network) continue;
        paint(*network, recipe, random);
        // The first two need no holding slot, all others do; and one slot is always to spare.
        if (solve(*network, 0).empty() != (index >= 2) || solve(*network, holdingSlots - 2).empty()) continue;
        if (deceives(*network)) continue;
        found++;
        int wins = 0;
        for (int i = 0; i < trials; i++) wins += childWins(*network, random);
        if (const float miss = std::abs(float(wins) / trials - recipe.easiness); miss < leastMiss) {
            leastMiss = miss;
            best = *network;
        }
    }
    return best;
}

std::string levelsFile() {
    std::string text = "# Written by level_maker.cpp; level.h explains the signs.\n";
    for (int index = 0; index < levelCount; index++) {
        const Network network = makeLevel(index);
        std::string boxes;
        for (CommandExpertItemColor color : network.boxes) boxes += colorSigns[size_t(color)];
        text += formatText("- boxes: {0}\n  seats: {1}\n  LevelPrize: {2}\n  map:\n", boxes, network.seats,
                           3 + index / 30);
        for (const std::string& row : network.map()) text += "    - \"" + row + "\"\n";
    }
    return text;
}

}  // namespace sorting::clear_path
