#pragma once
// The inside of a mesh, for engine/draw alone.
#include "engine/draw/mesh.h"

struct MeshData {
    MeshShape shape;
    Bounds bounds;
    unsigned arrays = 0, corners = 0, triangles = 0;
    bool old = true;  // the graphics card lacks the present shape

    MeshData() = default;
    MeshData(const MeshData&) = delete;
    ~MeshData();
    void ready();  // and bound
};

void deleteOldMeshes();
