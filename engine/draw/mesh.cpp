#include "engine/draw/mesh.h"

#include <epoxy/gl.h>

#include "engine/draw/detail.h"
#include "engine/draw/mesh_data.h"

namespace {
// How far a circle of radius 1 is off when it has 16 corners, and when it has 8.
constexpr float offBy[] = {0.02f, 0.076f};

struct Corner {
    Vec3 place, normal;
    Vec2 part;
    uint8_t color[4];
    uint8_t fixed[4];
};

struct OldMesh {
    unsigned arrays, corners, triangles;
};
std::vector<OldMesh>& oldMeshes() {
    static std::vector<OldMesh> all;
    return all;
}

uint8_t byte(float part) { return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }
}  // namespace

float largestScale(const Mat4& place) {
    return std::max({glm::length(Vec3(place[0])), glm::length(Vec3(place[1])), glm::length(Vec3(place[2]))});
}

// ---- Shapes

// Triangles that have lost a corner to one of their others fall away.
std::vector<uint32_t> coarserTriangles(const MeshShape& shape, size_t level) {
    std::vector<uint32_t> kept;
    size_t known = shape.standIns.size() <= shape.corners.size() ? shape.standIns.size() : 0;
    auto standIn = [&](size_t at) {
        uint32_t corner = shape.triangles[at];
        return corner < known ? shape.standIns[corner][level] : corner;
    };
    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        uint32_t a = standIn(i), b = standIn(i + 1), c = standIn(i + 2);
        if (a != b && b != c && c != a) kept.insert(kept.end(), {a, b, c});
    }
    return kept;
}

Bounds MeshShape::bounds() const {
    Bounds box;
    for (const Vec3& corner : corners) box.add(corner);
    return box;
}

void MeshShape::makeNormals() {
    normals.assign(corners.size(), Vec3(0));
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        Vec3 normal = glm::cross(corners[b] - corners[a], corners[c] - corners[a]);
        for (uint32_t corner : {a, b, c}) normals[corner] += normal;
    }
    for (Vec3& normal : normals) normal = normalized(normal);
}

void MeshShape::add(const MeshShape& other, const Mat4& place) {
    size_t before = corners.size(), after = before + other.corners.size();
    glm::mat3 turn(place);
    glm::mat3 forNormals = glm::transpose(glm::inverse(turn));
    for (const Vec3& corner : other.corners) corners.push_back(Vec3(place * Vec4(corner, 1)));
    for (const Vec3& normal : other.normals) normals.push_back(normalized(forNormals * normal));
    parts.insert(parts.end(), other.parts.begin(), other.parts.end());
    parts.resize(after);
    if (!colors.empty() || !other.colors.empty()) {
        colors.resize(before, Color::white);
        colors.insert(colors.end(), other.colors.begin(), other.colors.end());
        colors.resize(after, Color::white);
    }
    if (!fixed.empty() || !other.fixed.empty()) {
        fixed.resize(before);
        fixed.insert(fixed.end(), other.fixed.begin(), other.fixed.end());
        fixed.resize(after);
    }
    if (!other.standIns.empty() && other.standIns.size() <= other.corners.size()) {
        while (standIns.size() < before)
            standIns.push_back({uint32_t(standIns.size()), uint32_t(standIns.size())});
        for (auto [half, quarter] : other.standIns)
            standIns.push_back({uint32_t(before) + half, uint32_t(before) + quarter});
        roundness = std::max(roundness, other.roundness * largestScale(place));
    }
    bool mirrored = glm::determinant(turn) < 0;
    for (size_t i = 0; i + 2 < other.triangles.size(); i += 3)
        for (int k : {0, mirrored ? 2 : 1, mirrored ? 1 : 2})
            triangles.push_back(uint32_t(before) + other.triangles[i + size_t(k)]);
}

// ---- Handles

void Mesh::set(MeshShape shape) {
    if (!data) data = std::make_shared<MeshData>();
    if (shape.normals.size() != shape.corners.size()) shape.makeNormals();
    data->shape = std::move(shape);
    data->bounds = data->shape.bounds();
    data->seeThrough = std::ranges::any_of(data->shape.colors, [](Color color) { return color.a < 0.99f; });
    data->old = true;
}

const MeshShape& Mesh::shape() const {
    static const MeshShape none;
    return data ? data->shape : none;
}

const Bounds& Mesh::bounds() const {
    static const Bounds none;
    return data ? data->bounds : none;
}

// ---- On the graphics card

MeshData::~MeshData() {
    if (arrays) oldMeshes().push_back({arrays, corners, triangles});
}

void deleteOldMeshes() {
    for (OldMesh& old : oldMeshes()) {
        glDeleteVertexArrays(1, &old.arrays);
        glDeleteBuffers(1, &old.corners);
        glDeleteBuffers(1, &old.triangles);
    }
    oldMeshes().clear();
}

void MeshData::ready() {
    if (!arrays) {
        glGenVertexArrays(1, &arrays);
        glGenBuffers(1, &corners);
        glGenBuffers(1, &triangles);
        glBindVertexArray(arrays);
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles);
        for (unsigned i = 0; i < 5; i++) glEnableVertexAttribArray(i);
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Corner), nullptr);
        glVertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Corner),
                              reinterpret_cast<void*>(offsetof(Corner, normal)));
        glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Corner),
                              reinterpret_cast<void*>(offsetof(Corner, part)));
        glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner),
                              reinterpret_cast<void*>(offsetof(Corner, color)));
        glVertexAttribPointer(4, 1, GL_UNSIGNED_BYTE, true, sizeof(Corner),
                              reinterpret_cast<void*>(offsetof(Corner, fixed)));
    }
    glBindVertexArray(arrays);
    if (!old) return;
    old = false;
    std::vector<Corner> all(shape.corners.size());
    for (size_t i = 0; i < all.size(); i++) {
        Color color = i < shape.colors.size() ? shape.colors[i] : Color::white;
        all[i] = {shape.corners[i],
                  shape.normals[i],
                  i < shape.parts.size() ? shape.parts[i] : Vec2(0),
                  {byte(color.r), byte(color.g), byte(color.b), byte(color.a)},
                  {uint8_t(i < shape.fixed.size() && shape.fixed[i] ? 255 : 0), 0, 0, 0}};
    }
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, long(all.size() * sizeof(Corner)), all.data(), GL_DYNAMIC_DRAW);
    std::vector<uint32_t> numbers = shape.triangles;
    ends[0] = numbers.size();
    for (size_t level = 0; level < 2 && shape.roundness > 0; level++) {
        std::vector<uint32_t> coarser = coarserTriangles(shape, level);
        numbers.insert(numbers.end(), coarser.begin(), coarser.end());
        ends[level + 1] = numbers.size();
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(numbers.size() * 4), numbers.data(), GL_DYNAMIC_DRAW);
}

void MeshData::draw(float tolerance) {
    ready();
    size_t level = 0;
    while (level < 2 && shape.roundness > 0 && shape.roundness * offBy[level] <= tolerance) level++;
    size_t first = level ? ends[level - 1] : 0, count = ends[level] - first;
    glDrawElements(GL_TRIANGLES, int(count), GL_UNSIGNED_INT, reinterpret_cast<void*>(first * 4));
    drawCounts.add(count);
}
