#pragma once
// How bubbles glide, attract each other and answer the finger. The scene has the numbers.
#include "engine/base/curves.h"
#include "engine/base/json.h"

namespace tile_templates::bubble_merge {

struct MCPAttractionSettings {
    bool AttractionEnabled = false;
    float MaxAtrDistance = 1;
    Vec2 MinMaxAttractionForce{0};  // at the edge of the range, and at no distance
    RECORD(AttractionEnabled, MaxAtrDistance, MinMaxAttractionForce)
};

struct MCPBubblesPhysicsData {
    Vec2 bubbleDragRange{0};
    float dragTransitionDuration = 1;
    Vec2 force{0};
    KeyCurve bubbleDragCurve;
    MCPAttractionSettings attractionSettings;
    RECORD(bubbleDragRange, dragTransitionDuration, force, bubbleDragCurve, attractionSettings)

    float BubbleDragMin() const { return bubbleDragRange.x; }  // right after a launch
    float BubbleDragMax() const { return bubbleDragRange.y; }  // at rest
    float ForceMin() const { return force.x; }
    float ForceMax() const { return force.y; }
};

struct MCPControlsData {
    float controlsPower = 3;  // the strength of a pull of one unit
    KeyCurve controlsCurve;   // from the part of the full strength to its effect
    RECORD(controlsPower, controlsCurve)
};

}  // namespace tile_templates::bubble_merge
