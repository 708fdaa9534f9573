#pragma once
// Rules of the physics world. Each scene load restores them.
#include "engine/physics/any_collider.h"

Vec2 gravity();  // of the plane, (0, -9.81)
void setGravity(Vec2 gravity);
Vec3 gravity3D();
void setGravity3D(Vec3 gravity);

// Whether colliders of two layers (0 to 31) meet at all.
bool layersMeet(int a, int b);
void setLayersMeet(int a, int b, bool meet);
// The same for two single colliders.
void setMeet(const AnyCollider& a, const AnyCollider& b, bool meet);

// Searches and pointer presses pass through this layer unless they ask for it.
constexpr int unseenLayer = 2;
constexpr uint32_t seenLayers = ~(1u << unseenLayer);

// The same rules from a scene file: PhysicsRules: {gravity: [0, -20], apart: [[8, 9]]}
class PhysicsRules : public Component {
public:
    static constexpr int startOrder = -1000;
    Vec2 gravity{0, -9.81f};
    Vec3 gravity3D{0, -9.81f, 0};
    std::vector<Vec2> apart;  // pairs of layers that do not meet

    void created() override;
    FIELDS(gravity, gravity3D, apart)
};
FIELDS_IN_SOURCE(PhysicsRules)
