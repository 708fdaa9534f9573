#pragma once
// A level is a toy, with screws that hold its parts and see-through plates over some of those.
#include "engine/base/json.h"
#include "engine/draw/mesh.h"
#include "engine/world/object.h"

namespace sorting::screw_sorting {

constexpr int partLayer = 8;
constexpr int boxHoles = 3;

// A plate lies just above the surface, and takes in the head of the screw that it covers. Its size is
// that of plate.template.
constexpr Vec3 plateSize{3.1f, 0.28f, 1.1f};
constexpr float plateGap = 0.06f;

struct Toy {
    std::string name;
    std::vector<Mesh> parts, pairs;
    RECORD(name, parts, pairs)
};

// A point of a surface; y of the turn looks away from it.
struct Seat {
    Vec3 at{0}, turn{0};
    RECORD(at, turn)
};

struct Level {
    int toy = 0;
    int colors = 2;
    std::vector<Seat> plates;
    std::vector<Seat> screws;  // three in a row share a colour
    RECORD(toy, colors, plates, screws)
};

// Below a new object named "Root", as the toy's file has it.
Ref<Object> buildModel(const Toy& toy, const Level& level);
void addPlate(Object& root, const Seat& seat);

}  // namespace sorting::screw_sorting
