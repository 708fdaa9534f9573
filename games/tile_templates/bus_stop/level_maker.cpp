#include "games/tile_templates/bus_stop/level_maker.h"

#include "games/kit/list_text.h"
#include "games/tile_templates/bus_stop/map_utils.h"

namespace tile_templates::bus_stop {
namespace {
constexpr int mostPositionsSearched = 3000;
constexpr int candidatesForEachLevel = 24, carelessTries = 30;
constexpr float closeEnough = 0.15f;  // to the careless wins aimed at; until then more are drawn
constexpr int firstWalls = 3, firstHidden = 8, firstSpawner = 12;  // levels from 0
constexpr int firstDrawnAgain = 20;                                // those before are too easy for later
constexpr std::string_view colourSigns = "RBYGPUT";                // in the order in which they come in

// A level in play, between two taps.
struct Position {
    BusStopElementTypeMap map;
    std::vector<SpawnerData> spawners;
    std::vector<ElementType> seats;  // still to fill, the next one last
    std::vector<ElementType> dock;

    explicit Position(const BusStopLevelData& level)
        : map(level.width, level.height), spawners(level.spawnerData) {
        for (const ElementData& element : level.elementsData)
            map[element.elementPosition] = element.elementType;
        for (ElementType bus : level.busSpawnQueue) seats.insert(seats.begin(), seatsInBus, bus);
        refill();
    }

    std::vector<Cell> moves() const { return BusStopMapUtils::GetAvailableElementsNew(map); }
    bool lost() const { return int(dock.size()) >= slotsInDock; }
    bool won() const { return seats.empty() && dock.empty() && !map.find(IsCharacterElement); }

    void refill() {
        for (SpawnerData& spawner : spawners) {
            ElementType& exit = map[spawner.elementPosition + GetOffset(spawner.direction)];
            if (exit != ElementType::Empty || spawner.spawnQueue.empty()) continue;
            exit = spawner.spawnQueue.back();
            spawner.spawnQueue.pop_back();
        }
    }

    void tap(Cell cell) {
        dock.push_back(std::exchange(map[cell], ElementType::Empty));
        while (!seats.empty() && std::ranges::count(dock, seats.back())) {
            dock.erase(std::ranges::find(dock, seats.back()));
            seats.pop_back();
        }
        refill();
    }

    // How many seats come before one for the passenger there.
    int wait(Cell cell) const {
        return int(std::find(seats.rbegin(), seats.rend(), map[cell]) - seats.rbegin());
    }

    std::string key() const {
        std::string text;
        for (Cell cell : map.cells()) text += char(map[cell]);
        for (const SpawnerData& spawner : spawners) text += char(spawner.spawnQueue.size());
        return text;
    }
};

bool search(const Position& position, std::set<std::string>& seen, std::vector<Cell>& taps) {
    if (position.won()) return true;
    if (position.lost() || seen.size() > mostPositionsSearched || !seen.insert(position.key()).second)
        return false;
    std::vector<Cell> moves = position.moves();
    std::ranges::stable_sort(moves, {}, [&](Cell cell) { return position.wait(cell); });
    for (Cell cell : moves) {
        Position next = position;
        next.tap(cell);
        taps.push_back(cell);
        if (search(next, seen, taps)) return true;
        taps.pop_back();
    }
    return false;
}

// How often a child wins who sends whoever fits the bus, and else anybody.
float carelessWins(const BusStopLevelData& level, Random& chance) {
    int wins = 0;
    for (int i = 0; i < carelessTries; i++) {
        Position position(level);
        while (!position.won() && !position.lost()) {
            std::vector<Cell> moves = shuffled(position.moves(), chance);
            auto fitting = std::ranges::find(moves, 0, [&](Cell cell) { return position.wait(cell); });
            position.tap(fitting == moves.end() ? moves.at(0) : *fitting);
        }
        wins += position.won();
    }
    return float(wins) / carelessTries;
}

struct Plan {
    int width, height, colours, walls, spawners;
    float hidden;        // part of those who can be
    int mostWaiting;     // in the dock, on the way that the level is built along
    float carelessWins;  // aimed at
};

// Rises over the list; every fifth level is a rest.
Plan planOf(int index) {
    const int n = index % 5 == 4 && index > firstSpawner ? index * 2 / 3 : index;
    auto steps = [n](std::initializer_list<int> from) {
        return int(std::ranges::count_if(from, [n](int first) { return n >= first; }));
    };
    const bool hides =
        index == firstHidden || (index > firstHidden && index != firstSpawner && index % 3 != 1);
    const bool spawns = index == firstSpawner || (index > firstSpawner && index % 4 != 1);
    return {.width = 4 + steps({3, 7, 15, 28, 48}) - (n > 30 && index % 3 == 0),
            .height = 3 + steps({8, 36}),
            .colours = 3 + steps({6, 14, 26, 44}),
            .walls = index < firstWalls ? 0 : 1 + steps({10, 30}) + (n > 16 && index % 2),
            .spawners = spawns ? 1 + steps({32, 72}) : 0,
            .hidden = hides ? mix(0.5f, 0.8f, float(n) / levelCount) : 0,
            .mostWaiting = 2 + steps({6, 16, 40}),
            .carelessWins = mix(1.0f, 0.3f, partOf(10, levelCount, float(n)))};
}

bool isFloor(char sign) { return sign == 'R' || sign == '.'; }
char& signAt(WrittenLevel& level, Cell cell) { return level.map[cell.y][cell.x]; }

// Walls, spawners and passengers, all red so far. Nothing when somebody would be shut in.
std::optional<WrittenLevel> makeLayout(const Plan& plan, Random& chance) {
    WrittenLevel level;
    level.map.assign(plan.height, std::string(plan.width, 'R'));
    const CellBounds bounds{plan.width, plan.height};
    for (int i = 0; i < plan.walls; i++) {
        const Cell cell = pick(bounds.cells(), chance);
        signAt(level, cell) = signAt(level, {plan.width - 1 - cell.x, cell.y}) = '#';
    }

    std::vector<Cell> exits;
    for (int i = 0; i < plan.spawners; i++) {
        const Cell cell{randomInt(0, plan.width, chance), randomInt(1, plan.height, chance)};
        const int direction = pick({0, 0, 1, 3}, chance);
        exits.push_back(cell + directionSteps[direction]);
        if (signAt(level, cell) != 'R' || !bounds.contains(exits.back())) return {};
        signAt(level, cell) = "^>v<"[direction];
        level.spawners.push_back(std::string(randomInt(2, 5, chance), 'R'));
    }
    for (Cell exit : exits)
        if (signAt(level, exit) != 'R' || std::ranges::count(exits, exit) > 1) return {};

    std::vector<Cell> floor = bounds.cells(), front;
    std::erase_if(floor, [&](Cell cell) { return !isFloor(signAt(level, cell)); });
    std::ranges::copy_if(floor, std::back_inserter(front), [](Cell cell) { return cell.y == 0; });
    if (front.size() < 3 ||
        flood(bounds, front, [&](Cell cell) { return isFloor(signAt(level, cell)); }).size() != floor.size())
        return {};

    // Every bus must get full.
    size_t passengers = floor.size();
    for (const std::string& queue : level.spawners) passengers += queue.size();
    for (; passengers % seatsInBus && !level.spawners.empty(); passengers++) level.spawners[0] += 'R';
    for (Cell cell : pickDistinct(front, int(passengers % seatsInBus), chance)) signAt(level, cell) = '.';
    return level;
}

// Empties the map in some order, and gives each who leaves the colour of the bus at the stop or of one soon
// after.
void paint(WrittenLevel& level, const Plan& plan, Random& chance) {
    Position position{BusStopLevelData(level)};
    std::vector<char*> leaving;
    CellBoard<char*> standing(plan.width, plan.height);
    for (Cell cell : standing.cells()) standing[cell] = &signAt(level, cell);
    while (!position.moves().empty()) {
        // Often one who has just come free, so that the way leads into the crowd.
        const std::vector<Cell> moves = position.moves();
        const Cell cell = randomChance(0.5f, chance) ? moves.back() : pick(moves, chance);
        leaving.push_back(standing[cell]);
        for (size_t i = 0; i < position.spawners.size(); i++) {
            const SpawnerData& spawner = position.spawners[i];
            if (cell == spawner.elementPosition + GetOffset(spawner.direction) && !spawner.spawnQueue.empty())
                standing[cell] = &level.spawners[i][spawner.spawnQueue.size() - 1];
        }
        position.tap(cell);
    }

    const int buses = int(leaving.size()) / seatsInBus;
    while (int(level.buses.size()) < buses)
        for (char sign :
             shuffled(std::vector(colourSigns.begin(), colourSigns.begin() + plan.colours), chance))
            if (int(level.buses.size()) < buses && !level.buses.ends_with(sign)) level.buses += sign;

    std::vector<int> taken(buses);
    int atStop = 0;
    for (char* sign : leaving) {
        const int waiting = std::accumulate(taken.begin() + atStop + 1, taken.end(), 0);
        int bus =
            atStop + (waiting < plan.mostWaiting && randomChance(0.6f, chance) ? randomInt(1, 5, chance) : 0);
        if (bus >= buses || taken[bus] == seatsInBus) bus = atStop;
        *sign = level.buses[bus];
        taken[bus]++;
        while (atStop + 1 < buses && taken[atStop] == seatsInBus) atStop++;
    }
}

void hide(WrittenLevel& level, const Plan& plan, Random& chance) {
    const CellBounds bounds{plan.width, plan.height};
    for (Cell cell : bounds.cells()) {
        const bool seen = cell.y == 0 || std::ranges::any_of(bounds.neighbours(cell), [&](Cell other) {
                              return signAt(level, other) == '.';
                          });
        char& sign = signAt(level, cell);
        if (!seen && randomChance(plan.hidden / 2, chance)) sign = char(std::tolower(sign));
    }
}

}  // namespace

std::vector<Cell> solve(const BusStopLevelData& level) {
    std::set<std::string> seen;
    std::vector<Cell> taps;
    search(Position(level), seen, taps);
    return taps;
}

WrittenLevel makeLevel(int index) {
    // The hand shows how to fill the first bus. In the second level somebody has to wait for the next one.
    if (index == 0)
        return {.map = {"RRR", "BBB"},
                .buses = "RB",
                .tutorial = {{0, 0}, {1, 0}, {2, 0}},
                .useInRandomizer = false};
    if (index == 1) return {.map = {"YRY", "RYR", "BBB"}, .buses = "RYB", .useInRandomizer = false};

    const Plan plan = planOf(index);
    Random chance(1000 + index);
    WrittenLevel best;
    float bestMiss = 2;
    for (int found = 0; found < candidatesForEachLevel || bestMiss >= closeEnough;) {
        std::optional<WrittenLevel> level = makeLayout(plan, chance);
        if (!level) continue;
        paint(*level, plan, chance);
        hide(*level, plan, chance);
        const BusStopLevelData data(*level);
        if ((plan.hidden > 0 && data.GetCratesAmount() < 2) || solve(data).empty()) continue;
        found++;
        const float miss = std::abs(carelessWins(data, chance) - plan.carelessWins);
        if (miss < bestMiss) best = *level, bestMiss = miss;
    }
    best.useInRandomizer = index >= firstDrawnAgain;
    return best;
}

std::string levelsFile() {
    std::string file = "# Written by level_maker.cpp; level_data.h explains the signs.\nlevels:\n";
    for (int index = 0; index < levelCount; index++) {
        const WrittenLevel level = makeLevel(index);
        file += "  - {map: " + quotedListText(level.map) + ", buses: " + level.buses;
        if (!level.spawners.empty()) file += ", spawners: " + quotedListText(level.spawners);
        if (!level.tutorial.empty())
            file += ", tutorial: " + listText(level.tutorial, [](Vec2 step) {
                        return formatText("[{0}, {1}]", step.x, step.y);
                    });
        file += level.useInRandomizer ? "}\n" : ", useInRandomizer: false}\n";
    }
    return file;
}

}  // namespace tile_templates::bus_stop
