#pragma once
// How solid things reach the screen: their light and shadows. For engine/draw alone.
#include "engine/draw/material.h"
#include "engine/draw/mesh_data.h"
#include "engine/draw/painter.h"

struct Solid {
    std::shared_ptr<MeshData> mesh;
    Material material;
    Mat4 place;
    Bounds bounds;  // in the world
    bool shadow;
    Eye eye = Eye::bare;

    bool hasHoles() const;  // or may have: by its picture, its corners' colours or by fading
};

// Light, fog and shadows for the view; the shadows are drawn at once.
void beginSolids(const View& view, const std::vector<Solid>& all);
void drawSolid(const Solid& solid);
void drawOutlines();  // those that drawSolid() has put off; due before anything else is drawn
