#pragma once
#include "engine/world/world.h"

// The light of a 3D scene, its fog and how its ground bends. Its object's turn is the sun's direction.
class Daylight : public Component {
public:
    static constexpr unsigned char role = 102;

    Color sky = Color::hex(0xB5BBC2);     // from above, on everything
    Color ground = Color::hex(0x86987C);  // thrown back from below
    Color sun = Color::hex(0x635A4E);     // where no shadow falls
    float shadow = 1;                     // 0: none
    float shadowDistance = 60;            // how far from the camera they are seen

    float fogStart = 0, fogEnd = 0;  // distances; equal: none
    std::optional<Color> fog;        // none: whatever lies behind, so that things vanish into it

    // The world turns away to the right and up, for each squared unit ahead of the camera.
    Vec2 bend{0, 0};

    FIELDS(sky, ground, sun, shadow, shadowDistance, fogStart, fogEnd, fog, bend)
};
FIELDS_IN_SOURCE(Daylight)

// That of the scene. One is made when there is none.
Daylight& sceneLight();
