// Rooms by chance: a floor that goes up and down, perhaps with a ledge above, one star, and from the second
// level on somebody who is in the way.
#include "engine/base/random.h"
#include "games/reaction/dungeon_explorer/cave.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr int tries = 60;
constexpr int doorWidth = 2, shortest = 3, longest = 5, patrolled = 11;  // cells
constexpr int aside = 4, patrol = 3;  // where somebody walks there: room to stand before it, and to leap over
constexpr int lowest = 1, highest = 8, roomAbove = 6;
constexpr int starAbove = 2;  // at most; reached by a jump
constexpr int flyersFrom = 3;
constexpr float highStars = 0.3f, ledges = 0.5f, flyers = 0.4f;

class Sketch {
public:
    Sketch(int level, int number) : level(level), runs(number) {}

    Room draw() {
        std::vector<int> floor(doorWidth, randomInt(lowest + 1, highest - 2));
        const int dangerous = level > 1 ? randomInt(0, runs) : -1;
        std::vector<std::pair<int, int>> flats;  // where each run begins and ends
        for (int i = 0; i < runs; i++) {
            const int steps = level == 1 ? 1 : 2;
            int height = floor.back() + randomInt(1, steps + 1) * (randomChance(0.5f) ? 1 : -1);
            height = std::clamp(height, lowest, highest);
            const int width = i == dangerous ? patrolled : randomInt(shortest, longest + 1);
            flats.emplace_back(floor.size(), floor.size() + size_t(width) - 1);
            floor.insert(floor.end(), size_t(width), height);
        }
        floor.insert(floor.end(), doorWidth, floor.back());

        const int height = *std::ranges::max_element(floor) + roomAbove;
        room.rows.assign(size_t(height), std::string(floor.size(), '.'));
        for (int x = 0; x < int(floor.size()); x++)
            for (int y = 0; y < floor[size_t(x)]; y++) at(x, y) = '#';

        int starRun = randomInt(0, runs);
        if (starRun == dangerous) starRun = (starRun + 1) % runs;
        const auto [from, to] = flats[size_t(starRun)];
        int starY = floor[size_t(from)];
        if (level > 1 && randomChance(ledges)) {
            starY += 3;
            for (int x = from; x <= to; x++) at(x, starY - 1) = '#';
        } else if (randomChance(highStars)) {
            starY += starAbove;
        }
        at((from + to) / 2, starY) = '*';
        if (dangerous >= 0) putEnemy(flats[size_t(dangerous)], floor[size_t(flats[size_t(dangerous)].first)]);
        return room;
    }

private:
    char& at(int x, int y) { return room.rows[room.rows.size() - 1 - size_t(y)][size_t(x)]; }

    void putEnemy(std::pair<int, int> flat, int floor) {
        if (level >= flyersFrom && randomChance(flyers)) {
            const int x = (flat.first + flat.second) / 2;
            at(x, floor) = at(x, floor + roomAbove - 2) = 'f';
        } else {
            at(flat.first + aside, floor) = at(flat.first + aside + patrol, floor) = 'w';
        }
    }

    int level, runs;
    Room room;
};
}  // namespace

std::optional<Room> drawRoom(int level) {
    const Room lobby{.rows = {"....", "....", "....", "....", "....", ".s..", "####"}};
    for (int i = 0; i < tries; i++) {
        Room room = Sketch(level, level == 1 ? 2 : randomInt(2, 4)).draw();
        if (Cave({lobby, room, lobby}).fair()) return room;
    }
    return {};
}

}  // namespace reaction::dungeon_explorer
