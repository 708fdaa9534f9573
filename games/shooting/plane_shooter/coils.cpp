#include "games/shooting/plane_shooter/coils.h"

#include "engine/draw/model.h"

namespace shooting::plane_shooter {

namespace {
constexpr int rings = 14;           // scales in a turn, like beads on a string
constexpr int cuts = 3;             // across each of them
constexpr int sides = 12;           // around the body
constexpr float bellyWide = -0.4f;  // cosine, from the middle of its back
constexpr float bulge = 0.12f;      // of a scale's middle
constexpr float spine = 1.1f;       // length
}  // namespace

void DragonCoils::created() { get<Model>()->mesh = Mesh(shape()); }

MeshShape DragonCoils::shape() const {
    MeshShape made;
    const auto corner = [&](Vec3 place, Vec3 normal, Color color) {
        made.corners.push_back(place);
        made.normals.push_back(normal);
        made.colors.push_back(color);
        return uint32_t(made.corners.size() - 1);
    };
    struct Frame {
        Vec3 middle, out, ahead;
    };
    const auto frameAt = [&](float turn) {
        const float angle = turn * 2 * pi, slope = length / (2 * pi * width);
        const Vec3 out(std::sin(angle), -std::cos(angle), 0), along(std::cos(angle), std::sin(angle), slope);
        return Frame{out * width + Vec3(0, 0, turn * length), out, normalized(along)};
    };

    for (int ring = 0; ring < turns * rings; ring++) {
        const Color &back = ring % 2 ? scales : darkScales, &front = ring % 2 ? belly : darkBelly;
        for (int cut = 0; cut <= cuts; cut++) {
            const float part = float(cut) / cuts;
            const Frame at = frameAt((float(ring) + part) / rings);
            const Vec3 up = glm::cross(at.ahead, at.out);
            const float radius = body * (1 - bulge + bulge * std::sin(part * pi));
            for (int side = 0; side < sides; side++) {
                const float angle = float(side) * 2 * pi / sides;
                const Vec3 normal = at.out * std::cos(angle) + up * std::sin(angle);
                const uint32_t here =
                    corner(at.middle + normal * radius, normal, std::cos(angle) < bellyWide ? front : back);
                if (cut == cuts) continue;
                const uint32_t next = here - side + (side + 1) % sides;
                made.triangles.insert(made.triangles.end(),
                                      {here, next, here + sides, next, next + sides, here + sides});
            }
        }
        if (ring % 2) continue;
        // A spine on its back, which lies outside.
        const Frame at = frameAt((float(ring) + 0.5f) / rings);
        const Vec3 up = glm::cross(at.ahead, at.out), foot = at.middle + at.out * body * 0.8f;
        const uint32_t tip = corner(foot + at.out * spine, at.out, spines);
        const Vec3 around[] = {at.ahead * 0.6f, up * 0.35f, at.ahead * -0.6f, up * -0.35f};
        for (Vec3 way : around) corner(foot + way, normalized(way), spines);
        for (uint32_t i = 0; i < 4; i++)
            made.triangles.insert(made.triangles.end(), {tip, tip + 1 + (i + 1) % 4, tip + 1 + i});
    }
    return made;
}

}  // namespace shooting::plane_shooter
