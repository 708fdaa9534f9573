#pragma once
// A level as levels.data has it, and its rules without a screen.
#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace sorting::clear_path {

// clang-format off
enum class CommandExpertItemColor {
    Default, Red, Blue, Orange, Green, Yellow, Purple, Brown, DarkBlue, Pink, Cyan, Mint, DarkPurple, Black, Gray, Gold,
};
// clang-format on
constexpr std::string_view colorSigns = "WRBOGYPNDKCMUXAL";  // in the same order
constexpr int holdingSlots = 5;

// The map has a stop at every second sign of every second row: a colour's sign for an item, + for a free stop
// and = for a way into the exit area. The arrows between them are the paths, and lead away from the exit.
struct WrittenLevel {
    std::vector<std::string> map;
    std::string boxes;  // their colours, the first one first
    int seats = 3;      // in each
    int LevelPrize = 3;
    RECORD(map, boxes, seats, LevelPrize)
};
using Levels = std::vector<WrittenLevel>;

struct Network {
    struct Stop {
        Cell place;  // x from the middle, y from the exit's row
        bool exit = false;
        std::optional<CommandExpertItemColor> item;
        std::vector<int> from;  // the stops whose paths end here
    };
    std::vector<Stop> stops;
    std::vector<CommandExpertItemColor> boxes;
    int seats = 3;

    Network() = default;
    explicit Network(const WrittenLevel& level);
    std::vector<std::string> map() const;
};

}  // namespace sorting::clear_path
