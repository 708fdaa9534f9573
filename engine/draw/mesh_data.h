#pragma once
// The inside of a mesh, for engine/draw alone.
#include "engine/draw/mesh.h"

struct MeshData {
    MeshShape shape;
    Bounds bounds;
    unsigned arrays = 0, corners = 0, triangles = 0;
    bool seeThrough = false;  // by the colour of a corner
    bool old = true;          // the graphics card lacks the present shape

    MeshData() = default;
    MeshData(const MeshData&) = delete;
    ~MeshData();
    void draw(float tolerance);  // with as few triangles as keep it within so many of its own units

private:
    void ready();                  // and bound
    std::array<size_t, 3> ends{};  // of its fine, coarser and coarsest triangles in their buffer
};

void deleteOldMeshes();
float largestScale(const Mat4& place);
