#pragma once
// The inside of a mesh, for engine/draw alone.
#include <map>

#include "engine/draw/mesh.h"

struct MeshData {
    enum class Use { surface, seeThrough, silhouette };  // the last one without markings
    // The shape on the graphics card, at one grade of coarseness.
    struct Buffers {
        unsigned arrays = 0, corners = 0, triangles = 0;
        size_t cornerCount = 0, numberCount = 0;
        bool old = true;  // they lack the present shape

        void bind();
        void fill(const MeshShape& shape, std::vector<uint32_t> numbers);
    };

    MeshShape shape;
    Bounds bounds;
    bool seeThrough = false;                        // by the colour of a corner
    std::map<std::pair<int, Use>, Buffers> grades;  // those drawn so far

    MeshData() = default;
    MeshData(const MeshData&) = delete;
    ~MeshData();
    // With as few triangles as keep it within so many of its own units.
    void draw(float tolerance, Use use);
};

void deleteOldMeshes();
float largestScale(const Mat4& place);
