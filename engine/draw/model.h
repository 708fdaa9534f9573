#pragma once
#include "engine/draw/drawn.h"
#include "engine/draw/material.h"
#include "engine/draw/mesh.h"

// A solid thing in the world.
class Model : public Drawn {
public:
    Mesh mesh;
    Material material;
    bool shadow = true;  // that it throws

    // Its surface, no longer shared with anybody: for changes that only this one shows.
    Surface& own();

    void paint(Painter& painter) override;
    Color tint() const override { return material->color; }
    Bounds localBounds() const override { return mesh.bounds(); }

    FIELDS_OF(Drawn, mesh, material, shadow)

private:
    std::optional<Material> mine;  // what own() made; the fields may have been written anew since
};
FIELDS_IN_SOURCE(Model)
