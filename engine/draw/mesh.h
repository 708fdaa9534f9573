#pragma once
// Solid things: corners and triangles, made from a few shapes in a content file or by code in play.
//
//     Model:
//       mesh:
//         - {box: [1.8, 0.7, 3.6], at: [0, 0.6], round: 0.2}              # takes the material's colour
//         - {cylinder: [0.7, 0.3], at: [0.9, 0.35, 1.1], turn: 90, color: 2B2F3A}
//       material: {color: FF8A1F}
//
// Shapes are `box` [width, height, depth], `sphere` size or [x, y, z], `cylinder`, `capsule` and `cone`
// [width, height], `outline` [[x, y], ...] with `depth`, `ground` [width, depth], and `folded` [[x, y, z],
// ...], a sheet of paper through these points. All stand around `at`, their middle. `sides: 4` gives a
// cylinder or cone flat ones. `coarse: 1` or `2` leaves a small part a half or a quarter of the corners along
// each curve. `marking: true` is for what lies on another shape, like an eye: it gets no outline and throws
// no shadow.
#include <array>
#include <memory>
#include <vector>

#include "engine/world/fields.h"

// Fronts are clockwise. Normals and colours may be left out; a colour of a corner multiplies the material's.
struct MeshShape {
    std::vector<Vec3> corners, normals;
    std::vector<Vec2> parts;  // of the picture, 0..1 from its lower left
    std::vector<Color> colors;
    std::vector<uint32_t> triangles;
    std::vector<bool> fixed;    // corners that keep their own colour whatever the material's
    std::vector<bool> marking;  // corners that are no part of the silhouette

    // Far or small things need fewer corners: only every second, fourth or eighth along a curve stays, and
    // takes the place of those after it. Round shapes fill these in; others leave them out.
    struct OnCurve {
        float radius = 0;    // of a circle of 32 corners that is off by as much
        int16_t stride = 0;  // from one corner to the next, in `corners`
        uint8_t step = 0;    // along the curve
        uint8_t widest = 1;  // the widest spacing that keeps the curve's ends
    };
    std::vector<std::array<OnCurve, 2>> curves;  // the two through each corner
    float roundness = 0;                         // the largest of their radii

    Bounds bounds() const;
    void makeNormals();  // smooth across shared corners
    void add(const MeshShape& other, const Mat4& place);
};

// With a half (level 0) or a quarter (level 1) of the corners along each curve.
std::vector<uint32_t> coarserTriangles(const MeshShape& shape, size_t level);
// With as few corners along each curve as keep it within so many units.
std::vector<uint32_t> trianglesWithin(const MeshShape& shape, float tolerance);

struct MeshData;

// A light handle; copies share the mesh.
class Mesh {
public:
    Mesh() = default;
    explicit Mesh(MeshShape shape) { set(std::move(shape)); }
    void set(MeshShape shape);  // for all who show it
    const MeshShape& shape() const;
    const Bounds& bounds() const;

    explicit operator bool() const { return data != nullptr; }
    bool operator==(const Mesh&) const = default;

    std::shared_ptr<MeshData> data;  // for engine/draw
};

// Edges are rounded by `round`, at most half the smallest side.
MeshShape boxShape(Vec3 size, float round);
MeshShape groundShape(Vec2 size);  // flat, and fine enough to bend with the world
MeshShape sphereShape(Vec3 size);
MeshShape cylinderShape(float width, float height, float round, float topWidth = -1);
MeshShape capsuleShape(float width, float height);
MeshShape outlineShape(const std::vector<Vec2>& points, float depth, float round);

template <>
struct FieldType<Mesh> {
    static void read(Mesh& field, const Node& node, ContentReader& reader);
    static void copy(Mesh& to, const Mesh& from, const CopyMap&) { to = from; }
};
