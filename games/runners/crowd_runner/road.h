#pragma once
// What a level's road is made of: chunks, one behind the other, and what stands on them. The road is
// `roadWidth` wide around x = 0 and runs along z.
#include "engine/base/json.h"
#include "engine/base/random.h"

namespace runners::crowd_runner {

constexpr float roadWidth = 16;

// What a door does to the squad: "+10", "x2".
struct Bonus {
    enum class Type { Add, Multiply };
    Type bonusType = Type::Add;
    int value = 10;

    int runnersToAdd(int now) const { return bonusType == Type::Add ? value : now * (value - 1); }
    std::string text() const { return (bonusType == Type::Add ? "+" : "x") + std::to_string(value); }
    static std::optional<Bonus> parsed(const std::string& text);
    static Bonus drawn(Random& chance = sharedRandom());
};

struct Doors {
    Bonus leftBonus, rightBonus;
    bool randomBonuses = false;  // drawn anew for each run
    RECORD(leftBonus, rightBonus, randomBonuses)
};

// Goes to and fro across the road; with equal ends it stays in its place.
struct Patrol {
    Vec2 minMaxX{0};
    float patrolDuration = 2;  // seconds for one way
    float z = 12;              // on its chunk

    float x(float time) const;
    RECORD(minMaxX, patrolDuration, z)
};

struct Group {
    Vec2 at{0, 12};  // on its chunk
    int amount = 5;
    RECORD(at, amount)
};

struct RoadChunk {
    float length = 24;
    std::optional<Doors> doors;  // in its middle
    std::vector<Patrol> spikes, saws;
    std::vector<Group> enemies;
    RECORD(length, doors, spikes, saws, enemies)
};

struct LevelSequence {
    std::vector<RoadChunk> chunks;
    float length() const;
    RECORD(chunks)
};

}  // namespace runners::crowd_runner

template <>
struct FieldType<runners::crowd_runner::Bonus> {
    using Bonus = runners::crowd_runner::Bonus;
    static void read(Bonus& field, const Node& node, ContentReader& reader) {
        const std::optional<Bonus> bonus = Bonus::parsed(reader.readText(node));
        if (!bonus) reader.fail(node, "expected a bonus such as +10 or x2");
        field = *bonus;
    }
    static void copy(Bonus& to, const Bonus& from, const CopyMap&) { to = from; }
};
