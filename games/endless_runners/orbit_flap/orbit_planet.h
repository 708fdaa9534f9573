#pragma once
#include "engine/base/json.h"
#include "engine/draw/mesh.h"
#include "engine/world/world.h"

namespace endless_runners::orbit_flap {

// Places around the planet are angles, clockwise from the top.
struct Lake {
    float at = 0, width = 20;  // degrees
    RECORD(at, width)
};

// The colour at this angle, where these stand around the planet in even steps and flow into each other.
Color colorAround(const std::vector<Color>& colors, float angle);

// A ball of land with lakes, and with the zones by which the player knows what is below. Only the side that
// is ever seen is made.
class OrbitFlapPlanet : public Component {
public:
    float radius = 18;
    std::vector<Lake> lakes;                           // in their order
    std::vector<Color> seasons{Color::hex(0x7CC46A)};  // of the grass: one tour is a year
    Color sand = Color::hex(0xF2DDA4);
    Ref<Object> water;

    Vec3 on(float angle, float height = 0) const;  // above this place of the path around it

    void created() override;
    FIELDS(radius, lakes, seasons, sand, water)

private:
    float shore(float angle, float aside) const;  // below 1 in a lake, more on land
    Vec3 land(float angle, float aside, Color& color) const;
    void addZone(const std::string& name, float from, float to, float thickness);
};

}  // namespace endless_runners::orbit_flap
