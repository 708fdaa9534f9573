// The shapes that models are made of. All are closed and smooth, so that light runs softly over their edges.
#include "engine/base/json.h"
#include "engine/draw/mesh_data.h"
#include "engine/world/world.h"

namespace {
// Powers of 2, so that the ends of a curve stay when only some of its corners are left.
constexpr int roundSteps = 4;  // of a rounded edge
constexpr int ringSteps = 32;  // around cylinders and balls
constexpr int quarterTurn = ringSteps / 4;

// Joins rings of equally many corners, from the first to the last.
void joinRings(MeshShape& shape, int rings, int around) {
    for (int ring = 0; ring + 1 < rings; ring++)
        for (int i = 0; i < around; i++) {
            uint32_t a = uint32_t(ring * around + i), b = uint32_t(ring * around + (i + 1) % around);
            uint32_t c = a + uint32_t(around), d = b + uint32_t(around);
            shape.triangles.insert(shape.triangles.end(), {a, c, b, b, c, d});
        }
}

// The rings of a sharp edge lie on each other; most of such a shape's triangles would show nothing.
void dropEmptyTriangles(MeshShape& shape) {
    std::vector<uint32_t> kept;
    for (size_t i = 0; i < shape.triangles.size(); i += 3) {
        const uint32_t* three = &shape.triangles[i];
        const Vec3 a = shape.corners[three[0]], b = shape.corners[three[1]], c = shape.corners[three[2]];
        if (a != b && b != c && c != a) kept.insert(kept.end(), three, three + 3);
    }
    shape.triangles = std::move(kept);
}

// Turned about y: a profile of distances from the axis and heights, with its normals, from the bottom up.
struct ProfilePoint {
    Vec2 place, normal;
    int step = 0;  // along its curve
};
// The radii tell how wide its rings are at most, and how its profile bends, in so many steps to a quarter
// turn.
MeshShape turned(const std::vector<ProfilePoint>& profile, float ringRadius, float bendRadius,
                 int bendSteps) {
    MeshShape shape;
    // With half the steps a curve is off by four times as much.
    bendRadius *= float(quarterTurn * quarterTurn) / float(bendSteps * bendSteps);
    shape.roundness = std::max(ringRadius, bendRadius);
    for (const ProfilePoint& point : profile) {
        const float radius = std::abs(point.place.x) < 1e-6f ? 0 : point.place.x;  // a pole is one point
        for (int i = 0; i < ringSteps; i++) {
            float angle = 2 * pi * float(i) / ringSteps, x = std::cos(angle), z = std::sin(angle);
            shape.corners.emplace_back(x * radius, point.place.y, z * radius);
            shape.normals.emplace_back(x * point.normal.x, point.normal.y, z * point.normal.x);
            shape.parts.emplace_back(float(i) / ringSteps, point.place.y);
            shape.curves.push_back({{{ringRadius, 1, uint8_t(i), quarterTurn},
                                     {bendRadius, ringSteps, uint8_t(point.step), uint8_t(bendSteps)}}});
        }
    }
    joinRings(shape, int(profile.size()), ringSteps);
    dropEmptyTriangles(shape);
    return shape;
}

// A quarter of a round edge, between two directions.
void addArc(std::vector<ProfilePoint>& profile, Vec2 center, float radius, float from, float to) {
    for (int i = 0; i <= roundSteps; i++) {
        float angle = radians(from + (to - from) * float(i) / roundSteps);
        Vec2 way(std::cos(angle), std::sin(angle));
        profile.push_back({center + way * radius, way, i});
    }
}
}  // namespace

// Each side is a grid whose rim bends over the edges.
MeshShape boxShape(Vec3 size, float round) {
    Vec3 half = size / 2.0f;
    round = std::clamp(round, 0.0f, std::min({half.x, half.y, half.z}));
    Vec3 core = half - round;
    MeshShape shape;
    int steps = round > 0 ? roundSteps : 0, count = 2 * steps + 2;
    auto bend = [&](int i) {  // -1..1 across a side, in even angles over its edges
        if (i <= steps) return steps ? -std::tan(radians(45 * (1 - float(i) / float(steps)))) : 0.0f;
        return steps ? std::tan(radians(45 * float(i - steps - 1) / float(steps))) : 0.0f;
    };
    auto curve = [&](int i, int stride) {  // from the flat middle outward
        return i <= steps ? MeshShape::OnCurve{round, int16_t(-stride), uint8_t(steps - i), roundSteps}
                          : MeshShape::OnCurve{round, int16_t(stride), uint8_t(i - steps - 1), roundSteps};
    };
    shape.roundness = round;
    for (int side = 0; side < 6; side++) {
        int axis = side / 2, u = (axis + 1) % 3, v = (axis + 2) % 3;
        float sign = side % 2 ? 1.0f : -1.0f;
        uint32_t base = uint32_t(shape.corners.size());
        for (int j = 0; j < count; j++)
            for (int i = 0; i < count; i++) {
                Vec3 way(0);
                way[axis] = sign;
                way[u] = bend(i);
                way[v] = bend(j);
                way = glm::normalize(way);
                Vec3 corner;
                corner[axis] = sign * core[axis];
                corner[u] = i <= steps ? -core[u] : core[u];
                corner[v] = j <= steps ? -core[v] : core[v];
                corner += way * round;
                shape.corners.push_back(corner);
                shape.normals.push_back(way);
                // A picture stands upright on all four sides.
                Vec3 at = corner / glm::max(size, Vec3(1e-6f));
                Vec2 part = axis == 0   ? Vec2(at.z * sign, at.y)
                            : axis == 1 ? Vec2(at.x, at.z * sign)
                                        : Vec2(-at.x * sign, at.y);
                shape.parts.push_back(part + 0.5f);
                shape.curves.push_back({curve(i, 1), curve(j, count)});
            }
        for (int j = 0; j + 1 < count; j++)
            for (int i = 0; i + 1 < count; i++) {
                uint32_t a = base + uint32_t(j * count + i), b = a + 1, c = a + uint32_t(count), d = c + 1;
                if (sign > 0) shape.triangles.insert(shape.triangles.end(), {a, b, c, b, d, c});
                else shape.triangles.insert(shape.triangles.end(), {a, c, b, b, c, d});
            }
    }
    return shape;
}

MeshShape groundShape(Vec2 size) {
    constexpr float longest = 2;  // units between corners: fine enough to bend with the world
    int wide = std::clamp(int(size.x / longest), 1, 20), deepness = std::clamp(int(size.y / longest), 1, 200);
    MeshShape shape;
    for (int z = 0; z <= deepness; z++)
        for (int x = 0; x <= wide; x++) {
            Vec2 part(float(x) / float(wide), float(z) / float(deepness));
            shape.corners.emplace_back((part.x - 0.5f) * size.x, 0, (part.y - 0.5f) * size.y);
            shape.normals.emplace_back(0, 1, 0);
            shape.parts.push_back(part);
            if (!x || !z) continue;
            uint32_t d = uint32_t(shape.corners.size() - 1), c = d - 1, b = d - uint32_t(wide + 1), a = b - 1;
            shape.triangles.insert(shape.triangles.end(), {a, c, b, b, c, d});
        }
    return shape;
}

MeshShape sphereShape(Vec3 size) {
    std::vector<ProfilePoint> profile;
    for (int i = 0; i <= ringSteps / 2; i++) {
        float angle = radians(-90 + 180 * float(i) / (ringSteps / 2));
        Vec2 way(std::cos(angle), std::sin(angle));
        profile.push_back({way * 0.5f, way, i});
    }
    MeshShape shape =
        turned(profile, std::max(size.x, size.z) / 2, std::max({size.x, size.y, size.z}) / 2, quarterTurn);
    for (Vec3& corner : shape.corners) corner *= size;
    for (Vec3& normal : shape.normals) normal = normalized(normal / glm::max(size, Vec3(1e-5f)));
    return shape;
}

MeshShape cylinderShape(float width, float height, float round, float topWidth) {
    float low = width / 2, high = topWidth < 0 ? low : topWidth / 2, half = height / 2;
    round = std::clamp(round, 0.0f, std::min(half, std::max(low, high)));
    float lean = degrees(std::atan2(low - high, height));  // of the side's normal, upward
    std::vector<ProfilePoint> profile;
    auto end = [&](float radius, float side, float fromAngle, float toAngle) {
        float corner = std::min(round, radius);
        Vec2 center(radius - corner, side * (half - corner));
        Vec2 flat(0, side);
        std::vector<ProfilePoint> arc;
        addArc(arc, center, corner, fromAngle, toAngle);
        if (side < 0) profile.push_back({{0, -half}, flat});
        profile.insert(profile.end(), arc.begin(), arc.end());
        if (side > 0) profile.push_back({{0, half}, flat});
    };
    end(low, -1, -90, lean);
    end(high, 1, lean, 90);
    return turned(profile, std::max(low, high), round, roundSteps);
}

MeshShape capsuleShape(float width, float height) {
    float radius = width / 2, straight = std::max(height / 2 - radius, 0.0f);
    std::vector<ProfilePoint> profile;
    for (int half = 0; half < 2; half++)
        for (int i = 0; i <= ringSteps / 4; i++) {
            float angle = radians((half ? 0.0f : -90.0f) + 90 * float(i) / (ringSteps / 4));
            Vec2 way(std::cos(angle), std::sin(angle));
            profile.push_back({way * radius + Vec2(0, half ? straight : -straight), way, i});
        }
    return turned(profile, radius, radius, quarterTurn);
}

// The front is the outline drawn in by the rounding, cut into triangles ear by ear; rims lead over the edges.
MeshShape outlineShape(const std::vector<Vec2>& given, float depth, float round) {
    std::vector<Vec2> points = given;
    float turns = 0;
    for (size_t i = 0; i < points.size(); i++) {
        Vec2 a = points[i], b = points[(i + 1) % points.size()];
        turns += a.x * b.y - b.x * a.y;
    }
    if (turns < 0) std::reverse(points.begin(), points.end());  // counter-clockwise from now on
    size_t count = points.size();
    MeshShape shape;
    if (count < 3) return shape;
    round = std::clamp(round, 0.0f, depth / 2);
    std::vector<Vec2> outward(count);
    for (size_t i = 0; i < count; i++) {
        Vec2 in = normalized(points[i] - points[(i + count - 1) % count]),
             out = normalized(points[(i + 1) % count] - points[i]);
        Vec2 a(in.y, -in.x), b(out.y, -out.x);
        outward[i] = (a + b) / std::max(1 + glm::dot(a, b), 0.3f);
    }
    // Rings from the back over the side to the front.
    int rings = 0;
    auto ring = [&](float inset, float z, float rise) {
        rings++;
        for (size_t i = 0; i < count; i++) {
            shape.corners.push_back(deep(points[i] - outward[i] * inset, z));
            shape.normals.push_back(
                normalized(deep(normalized(outward[i]) * std::sqrt(std::max(0.0f, 1 - rise * rise)), rise)));
        }
    };
    for (int side = 0; side < 2; side++)
        for (int i = 0; i <= roundSteps; i++) {
            float angle = radians(90 * float(side ? i : roundSteps - i) / roundSteps),
                  sign = side ? -1.0f : 1.0f;
            ring(round * (1 - std::cos(angle)), sign * (depth / 2 - round * (1 - std::sin(angle))),
                 sign * std::sin(angle));
        }
    joinRings(shape, rings, int(count));
    dropEmptyTriangles(shape);

    std::vector<uint32_t> left(count);
    for (size_t i = 0; i < count; i++) left[i] = uint32_t(i);
    auto cross = [&](uint32_t a, uint32_t b, uint32_t c) {
        Vec2 p = points[b] - points[a], q = points[c] - points[a];
        return p.x * q.y - p.y * q.x;
    };
    uint32_t front = uint32_t(shape.corners.size()), back = front + uint32_t(count);
    for (float side : {-1.0f, 1.0f})
        for (size_t i = 0; i < count; i++) {
            shape.corners.push_back(deep(points[i] - outward[i] * round, side * depth / 2));
            shape.normals.emplace_back(0, 0, side);
        }
    for (size_t tries = 0, at = 0; left.size() > 2 && tries < left.size(); at++, tries++) {
        size_t n = left.size();
        uint32_t a = left[(at + n - 1) % n], b = left[at % n], c = left[(at + 1) % n];
        float bend = cross(a, b, c);
        if (std::abs(bend) < 1e-9f) {  // on a straight line
            left.erase(left.begin() + long(at % n));
            tries = 0;
            continue;
        }
        bool ear = bend > 0;
        for (uint32_t other : left)
            if (ear && other != a && other != b && other != c)
                ear = !(cross(a, b, other) >= 0 && cross(b, c, other) >= 0 && cross(c, a, other) >= 0);
        if (!ear) continue;
        shape.triangles.insert(shape.triangles.end(),
                               {front + a, front + c, front + b, back + a, back + b, back + c});
        left.erase(left.begin() + long(at % n));
        tries = 0;
    }
    for (const Vec3& corner : shape.corners) shape.parts.push_back(flat(corner));
    return shape;
}

// ---- From content files

namespace {
enum class Solid { box, sphere, cylinder, capsule, cone, outline, ground, folded };
constexpr std::string_view solidNames[] = {"box",  "sphere",  "cylinder", "capsule",
                                           "cone", "outline", "ground",   "folded"};

struct SolidPlace {
    Vec3 at{0}, turn{0};
    float round = -1, depth = 0.2f, top = 0;
    int sides = 0;  // of a cone or cylinder that has flat ones
    std::optional<Color> color;
    bool mirror = false;  // once more at the other side of x = 0
    int coarse = 0;  // 1: half the corners along each curve, 2: a quarter; for small parts of large things
    bool marking = false;
    RECORD(at, turn, round, depth, top, sides, color, mirror, coarse, marking)
};

// A flat sheet through these points, seen from both sides.
void addSheet(MeshShape& shape, const std::vector<Vec3>& points) {
    if (points.size() < 3) return;
    const Vec3 normal = normalized(glm::cross(points[1] - points[0], points[2] - points[0]));
    for (float side : {1.0f, -1.0f}) {
        const uint32_t first = uint32_t(shape.corners.size());
        for (const Vec3& point : points) {
            shape.corners.push_back(point);
            shape.normals.push_back(normal * side);
            shape.parts.emplace_back(point.x, point.z);
        }
        for (uint32_t i = 2; i < points.size(); i++)
            shape.triangles.insert(shape.triangles.end(),
                                   {first, first + (side > 0 ? i - 1 : i), first + (side > 0 ? i : i - 1)});
    }
}

// A pyramid, its stump or a prism. One of four sides shows a side to the front, and not an edge.
MeshShape flatSidedShape(float width, float height, float topWidth, int sides) {
    MeshShape shape;
    std::vector<Vec3> low, high;
    for (int i = 0; i < sides; i++) {
        const float angle = 2 * pi * (float(i) + 0.5f) / float(sides) - pi / 2;
        const Vec3 way(std::cos(angle), 0, std::sin(angle));
        low.push_back(way * (width / 2) - Vec3(0, height / 2, 0));
        high.push_back(way * (topWidth / 2) + Vec3(0, height / 2, 0));
    }
    for (int i = 0; i < sides; i++) {
        const int next = (i + 1) % sides;
        if (topWidth > 0) addSheet(shape, {low[i], low[next], high[next], high[i]});
        else addSheet(shape, {low[i], low[next], high[i]});
    }
    if (topWidth > 0) addSheet(shape, high);
    return shape;
}

void addSolid(MeshShape& whole, const Node& node, ContentReader& reader) {
    if (!node.isMap()) reader.fail(node, "expected a shape, such as {box: [1, 1, 1]}");
    // The shape's own entry names its kind; the others say where it stands.
    Node rest = node;
    const Node* size = nullptr;
    int kind = 0;
    for (int i = 0; i < int(std::size(solidNames)); i++)
        if (const Node* found = node.find(solidNames[i])) size = found, kind = i;
    if (!size)
        reader.fail(node,
                    "which shape? One of box, sphere, cylinder, capsule, cone, outline, ground, "
                    "folded");
    std::erase_if(rest.entries, [&](const Node::Entry& entry) { return entry.first == solidNames[kind]; });
    SolidPlace place;
    if (const Node* turn = node.find("turn"); turn && turn->isText()) {  // about z alone
        place.turn.z = float(reader.readNumber(*turn));
        std::erase_if(rest.entries, [&](const Node::Entry& entry) { return entry.first == "turn"; });
    }
    FieldType<SolidPlace>::read(place, rest, reader);

    MeshShape shape;
    auto roundOr = [&](float smallest) { return place.round >= 0 ? place.round : smallest * 0.12f; };
    Vec3 box(0);
    if (Solid(kind) == Solid::box) {
        reader.readNumbers(*size, &box.x, 3, 3);
        shape = boxShape(box, roundOr(std::min({box.x, box.y, box.z})));
    } else if (Solid(kind) == Solid::sphere) {
        if (size->isText()) box = Vec3(float(reader.readNumber(*size)));
        else reader.readNumbers(*size, &box.x, 3, 3);
        shape = sphereShape(box);
    } else if (Solid(kind) == Solid::outline) {
        std::vector<Vec2> points;
        FieldType<std::vector<Vec2>>::read(points, *size, reader);
        shape = outlineShape(points, place.depth, roundOr(place.depth));
    } else if (Solid(kind) == Solid::folded) {
        std::vector<Vec3> points;
        FieldType<std::vector<Vec3>>::read(points, *size, reader);
        addSheet(shape, points);
    } else if (Solid(kind) == Solid::ground) {
        reader.readNumbers(*size, &box.x, 2, 2);
        shape = groundShape(flat(box));
    } else {
        reader.readNumbers(*size, &box.x, 2, 2);
        float round = roundOr(std::min(box.x, box.y));
        const float top = Solid(kind) == Solid::cone ? place.top : box.x;
        shape = Solid(kind) == Solid::capsule ? capsuleShape(box.x, box.y)
                : place.sides >= 3            ? flatSidedShape(box.x, box.y, top, place.sides)
                                              : cylinderShape(box.x, box.y, round, top);
    }
    if (place.coarse > 0 && !shape.curves.empty())
        shape.triangles = coarserTriangles(shape, size_t(std::min(place.coarse, 2) - 1));
    if (place.color) {
        shape.colors.assign(shape.corners.size(), *place.color);
        shape.fixed.assign(shape.corners.size(), true);
    }
    if (place.marking) shape.marking.assign(shape.corners.size(), true);
    Mat4 where = glm::mat4_cast(turnFromAngles(place.turn));
    where[3] = Vec4(place.at, 1);
    whole.add(shape, where);
    if (!place.mirror) return;
    Mat4 other(1);
    other[0][0] = -1;
    whole.add(shape, other * where);
}

// The houses of a street share one mesh, though each is read by itself.
std::unordered_map<std::string, std::weak_ptr<MeshData>>& knownMeshes() {
    static std::unordered_map<std::string, std::weak_ptr<MeshData>> all;
    return all;
}
PhaseHook leaving(Phase::sceneLeft, 0,
                  [] { std::erase_if(knownMeshes(), [](auto& known) { return known.second.expired(); }); });

void describe(const Node& node, std::string& text) {
    text += node.text;
    for (const auto& [name, value] : node.entries) {
        text += '{' + name + ':';
        describe(value, text);
        text += '}';
    }
}
}  // namespace

void FieldType<Mesh>::read(Mesh& field, const Node& node, ContentReader& reader) {
    std::string text;
    describe(node, text);
    std::weak_ptr<MeshData>& known = knownMeshes()[text];
    if ((field.data = known.lock())) return;
    MeshShape whole;
    if (node.isList())
        for (const Node::Entry& entry : node.entries) addSolid(whole, entry.second, reader);
    else addSolid(whole, node, reader);
    field = Mesh(MeshShape(whole));  // a copy lacks the spare room that adding leaves
    known = field.data;
}
