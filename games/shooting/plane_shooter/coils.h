#pragma once
#include "engine/draw/mesh.h"
#include "engine/world/component.h"

namespace shooting::plane_shooter {

// The long body of the sleeping dragon, wound around the track like a spring. It looks the same after each
// turn, so it can jump ahead by whole ones.
class DragonCoils : public Component {
public:
    int turns = 12;
    float width = 6.2f;  // from the axis to its middle
    float length = 15;   // of a turn
    float body = 1.15f;  // radius
    Color belly, darkBelly, scales, darkScales, spines;

    void created() override;
    FIELDS(turns, width, length, body, belly, darkBelly, scales, darkScales, spines)

private:
    MeshShape shape() const;
};

}  // namespace shooting::plane_shooter
