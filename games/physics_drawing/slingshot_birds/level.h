#pragma once
// What a level is made of. Its field is 18 wide; the bed with the sling stands at its left, a wardrobe ends
// it at the right.
#include "engine/base/json.h"

namespace physics_drawing::slingshot_birds {

constexpr Vec2 slingPlace{-5.2f, 0.2f};
constexpr float fullPull = 2.5f;  // of a bird, in every direction

enum class Kind {
    clock,   // is to be hushed
    book,    // lies, or stands when it is turned
    pillow,  // gives way easily
    // These stay where they are, whatever hits them.
    stool,
    shelf,
    screen,  // a folding one
};
struct Thing {
    Kind kind = Kind::clock;
    Vec2 at{0};    // its middle
    Vec2 size{0};  // as it stands; of clocks, none
    RECORD(kind, at, size)
};

enum class Bird {
    plain,
    yellow,  // a tap makes it twice as fast
    green,   // a tap sends it back
    black,   // a tap hushes all around it
};

struct Level {
    std::vector<Bird> birds;
    std::vector<Thing> things;
    RECORD(birds, things)
};

// The levels of one difficulty. Their stars are stored under the prefix and the level's index.
struct LevelConfig {
    std::string SaveKeyName;
    std::vector<Level> ModeLevels;
    RECORD(SaveKeyName, ModeLevels)
};

}  // namespace physics_drawing::slingshot_birds
