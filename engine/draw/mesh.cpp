/*
 * Keeps meshes on the graphics card and draws them with as few triangles as a tolerance allows.
 * Mesh::set only stores the shape and marks its buffers old; MeshData::draw picks a grade of
 * coarseness, binds the buffers for that grade and use, refills them if they are old, and draws. A
 * dying MeshData hands its buffers to a list that deleteOldMeshes empties. Drawing and deleting
 * need a current graphics context, while changing a shape does not.
 */
#include "engine/draw/mesh.h"

#include <epoxy/gl.h>

#include "engine/draw/detail.h"
#include "engine/draw/mesh_data.h"

namespace {
// How far a circle of radius 1 is off when every second, fourth or eighth of its 32 corners is left. The last
// counts double: a square is noticed sooner than its error says.
constexpr float offBy[] = {0.019f, 0.076f, 0.6f};
// At grade 0 a mesh's widest curve loses half of its corners; each further grade may be off twice as far.
constexpr int finestGrade = -6, coarsestGrade = 5;

// Laid out as it goes into the buffer: bind() gives these fields to the shader by offset, so the
// two must change together.
struct Corner {
    Vec3 place, normal;
    Vec2 part;
    uint8_t color[4];
    uint8_t fixed[4];
};

std::vector<MeshData::Buffers>& oldMeshes() {
    static std::vector<MeshData::Buffers> all;
    return all;
}

// Clamped first, since a float outside the range of uint8_t has no defined conversion; 0.5 gives
// 128.
uint8_t byte(float part) { return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// Triangles that have lost a corner to one of their others fall away.
std::vector<uint32_t> thinnedOut(const MeshShape& shape, auto spacingOn) {
    // Curves are looked up by corner number, so a list longer than the corners cannot belong to
    // them and nothing is thinned.
    if (shape.curves.size() > shape.corners.size()) return shape.triangles;
    // Steps back along both curves to the last corner that stays. With spacing 4, step 5 and
    // stride 1 it goes back 5 % 4 = 1 corner. A negative stride works too, as the unsigned
    // subtraction wraps around. `widest` must be at least 1.
    auto standIn = [&](size_t at) {
        uint32_t corner = shape.triangles[at], other = corner;
        if (corner < shape.curves.size())
            for (const MeshShape::OnCurve& curve : shape.curves[corner])
                other -= uint32_t(curve.step % std::min(spacingOn(curve), int(curve.widest)) * curve.stride);
        return other;
    };
    std::vector<uint32_t> kept;
    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        uint32_t a = standIn(i), b = standIn(i + 1), c = standIn(i + 2);
        const std::vector<Vec3>& at = shape.corners;
        // Places are compared, not numbers, because two corners with different numbers can lie on
        // the same spot and leave a triangle without area.
        if (at[a] != at[b] && at[b] != at[c] && at[c] != at[a]) kept.insert(kept.end(), {a, b, c});
    }
    return kept;
}

bool isSet(const std::vector<bool>& flags, size_t i) { return i < flags.size() && flags[i]; }

Corner cornerOf(const MeshShape& shape, size_t i) {
    Color color = i < shape.colors.size() ? shape.colors[i] : Color::white;
    return {shape.corners[i],
            shape.normals[i],
            i < shape.parts.size() ? shape.parts[i] : Vec2(0),
            {byte(color.r), byte(color.g), byte(color.b), byte(color.a)},
            {uint8_t(isSet(shape.fixed, i) ? 255 : 0), 0, 0, 0}};
}
}  // namespace

// The first three columns are where the unit axes end up, so their lengths are the stretch along
// each.
float largestScale(const Mat4& place) {
    return std::max({glm::length(Vec3(place[0])), glm::length(Vec3(place[1])), glm::length(Vec3(place[2]))});
}

// ---- Shapes

std::vector<uint32_t> coarserTriangles(const MeshShape& shape, size_t level) {
    return thinnedOut(shape, [&](const MeshShape::OnCurve&) { return 2 << level; });
}

std::vector<uint32_t> trianglesWithin(const MeshShape& shape, float tolerance) {
    return thinnedOut(shape, [&](const MeshShape::OnCurve& curve) {
        // Counts how many of the coarser spacings are still good enough. Radius 2 and tolerance
        // 0.2 allow 0.038 and 0.152 but not 1.2, so the spacing is 1 << 2 = 4.
        return 1 << std::ranges::count_if(offBy, [&](float off) { return curve.radius * off <= tolerance; });
    });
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
        // Left at its full length, which is twice the triangle's area, so large triangles weigh
        // more in the sum.
        Vec3 normal = glm::cross(corners[b] - corners[a], corners[c] - corners[a]);
        for (uint32_t corner : {a, b, c}) normals[corner] += normal;
    }
    for (Vec3& normal : normals) normal = normalized(normal);
}

void MeshShape::add(const MeshShape& other, const Mat4& place) {
    size_t before = corners.size(), after = before + other.corners.size();
    glm::mat3 turn(place);
    // The inverse transpose keeps normals upright on their surface when the scale differs between
    // axes; `turn` itself would tilt them.
    glm::mat3 forNormals = glm::transpose(glm::inverse(turn));
    for (const Vec3& corner : other.corners) corners.push_back(Vec3(place * Vec4(corner, 1)));
    for (const Vec3& normal : other.normals) normals.push_back(normalized(forNormals * normal));
    parts.insert(parts.end(), other.parts.begin(), other.parts.end());
    parts.resize(after);
    if (!colors.empty() || !other.colors.empty()) {
        // White changes nothing when multiplied, so it fills in for whichever of the two shapes
        // has no colours.
        colors.resize(before, Color::white);
        colors.insert(colors.end(), other.colors.begin(), other.colors.end());
        colors.resize(after, Color::white);
    }
    // A flag beyond the end of its list counts as false, so a shape without flags adds nothing,
    // and the next one that has some fills the gap first.
    for (auto flags : {&MeshShape::fixed, &MeshShape::marking}) {
        if ((other.*flags).empty()) continue;
        (this->*flags).resize(before);
        (this->*flags).insert((this->*flags).end(), (other.*flags).begin(), (other.*flags).end());
    }
    if (!other.curves.empty() && other.curves.size() <= other.corners.size()) {
        const float scale = largestScale(place);
        // Corners without a curve get the default, whose step 0 makes them stand for themselves.
        // Strides are relative and stay valid behind `before`; radii are lengths and have to grow
        // with the shape.
        curves.resize(before);
        curves.insert(curves.end(), other.curves.begin(), other.curves.end());
        for (size_t i = before; i < curves.size(); i++)
            for (OnCurve& curve : curves[i]) curve.radius *= scale;
        roundness = std::max(roundness, other.roundness * scale);
    }
    // Mirroring turns clockwise triangles around, so their last two corners are swapped to keep
    // the fronts outside.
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
    // All grades go stale at once, but each is refilled only when it is next drawn.
    for (auto& [grade, buffers] : data->grades) buffers.old = true;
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
    // Only queued, because the last handle may go while no graphics context is current. MeshData
    // cannot be copied, so no name gets queued twice.
    for (auto& [grade, buffers] : grades) oldMeshes().push_back(buffers);
}

void deleteOldMeshes() {
    for (MeshData::Buffers& old : oldMeshes()) {
        glDeleteVertexArrays(1, &old.arrays);
        glDeleteBuffers(1, &old.corners);
        glDeleteBuffers(1, &old.triangles);
    }
    // Must follow the deletion at once: the names may be given out again, and a second delete
    // would hit somebody else's buffers.
    oldMeshes().clear();
}

void MeshData::Buffers::bind() {
    if (arrays) return glBindVertexArray(arrays);
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &triangles);
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    // The vertex array remembers this binding but not that of GL_ARRAY_BUFFER, which is why fill()
    // binds only the corners again and relies on bind() having come before.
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

// Only the corners that are used, in the order of their use.
void MeshData::Buffers::fill(const MeshShape& shape, std::vector<uint32_t> numbers) {
    constexpr uint32_t unused = UINT32_MAX;
    std::vector<uint32_t> newNumbers(shape.corners.size(), unused);
    std::vector<Corner> used;
    // Numbers 7, 3, 9, 3 become 0, 1, 2, 1, and corners 7, 3 and 9 are uploaded in that order.
    for (uint32_t& number : numbers) {
        if (newNumbers[number] == unused) {
            newNumbers[number] = uint32_t(used.size());
            used.push_back(cornerOf(shape, number));
        }
        number = newNumbers[number];
    }
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, long(used.size() * sizeof(Corner)), used.data(), GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(numbers.size() * 4), numbers.data(), GL_DYNAMIC_DRAW);
    cornerCount = used.size();
    numberCount = numbers.size();
    old = false;
}

void MeshData::draw(float tolerance, Use use) {
    const float firstStep = shape.roundness * offBy[0];
    // Rounds the tolerance down to a power of two times firstStep, so small changes of distance
    // reuse the same buffers. A ratio of 5.3 gives grade 2, built for 4 times firstStep. Shapes
    // without curves get the finest grade, which keeps all triangles.
    const int grade = firstStep > 0 && tolerance > 0
                          ? std::clamp(std::ilogb(tolerance / firstStep), finestGrade, coarsestGrade)
                          : finestGrade;
    // Without markings both uses have the same triangles and can share buffers.
    if (use == Use::silhouette && shape.marking.empty()) use = Use::surface;
    Buffers& buffers = grades[{grade, use}];
    buffers.bind();
    if (buffers.old) {
        std::vector<uint32_t> numbers =
            grade == finestGrade ? shape.triangles : trianglesWithin(shape, std::ldexp(firstStep, grade));
        // What comes later mostly lies on top, like the lines of a road, and spares colouring what is below.
        if (use != Use::seeThrough) {
            // Reversing the whole list also turns each triangle around: abc def becomes fed cba,
            // and the swaps make it def abc. See-through triangles keep their order, since there
            // the later ones must blend over the earlier.
            std::reverse(numbers.begin(), numbers.end());
            for (size_t i = 0; i + 2 < numbers.size(); i += 3) std::swap(numbers[i], numbers[i + 2]);
        }
        // This drops single numbers, so the three corners of a triangle must be marked all or
        // none, or the triangles after it would fall out of step.
        if (use == Use::silhouette)
            std::erase_if(numbers, [&](uint32_t i) { return isSet(shape.marking, i); });
        buffers.fill(shape, std::move(numbers));
    }
    // With no corners, cornerCount - 1 below would wrap around.
    if (!buffers.numberCount) return;
    glDrawRangeElements(GL_TRIANGLES, 0, unsigned(buffers.cornerCount - 1), int(buffers.numberCount),
                        GL_UNSIGNED_INT, nullptr);
    drawCounts.add(buffers.numberCount);
}
