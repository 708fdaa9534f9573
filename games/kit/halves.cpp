#include "games/kit/halves.h"

#include "engine/draw/model.h"
#include "engine/draw/sprite.h"
#include "engine/world/timers.h"
#include "games/kit/glasses.h"

namespace {
constexpr float edgeWidth = 0.09f, edgeFlash = 0.75f;  // of a cut picture; the width in parts of its size

// A picture of which only one side of a line is seen.
class HalfSprite : public Sprite {
public:
    Vec2 through{0};  // as its object sees it
    float turn = 0;   // of the line's normal, which points to what is left of the picture

    void paint(Painter& painter) override {
        const Mat4 whole = object().matrix();
        const Mat4 line = glm::translate(whole, deep(through)) * glm::mat4_cast(turnFromAngles({0, 0, turn}));
        const float far = 2 * glm::length(area().size()), edge = edgeWidth * area().size().y;
        const auto paintUpTo = [&](float end) {
            painter.setPlace(line);
            painter.pushClip({{0, -far}, {end, far}});
            painter.setPlace(whole);
            Sprite::paint(painter);
            painter.popClip();
        };
        paintUpTo(far);
        const float before = std::exchange(flash, edgeFlash);
        paintUpTo(edge);
        flash = before;
    }
    FIELDS_OF(Sprite, through, turn)
};

// Corners that lie at the same place count as one, so that the rim of each cut solid is one ring.
class Rims {
public:
    explicit Rims(float size) : grain(std::max(size, 1e-6f) * 1e-4f) {}

    void add(Vec3 from, Vec3 to) { sides.push_back({numberOf(from), numberOf(to)}); }

    // A fan around the middle of each ring, which closes it.
    void close(MeshShape& shape, Vec3 outward, Color color) const {
        std::vector<int> ring(places.size());
        std::iota(ring.begin(), ring.end(), 0);
        const auto ringOf = [&](int at) {
            while (ring[size_t(at)] != at) at = ring[size_t(at)] = ring[size_t(ring[size_t(at)])];
            return at;
        };
        for (auto [from, to] : sides) ring[size_t(ringOf(from))] = ringOf(to);
        std::map<int, std::pair<Vec3, int>> middles;
        for (size_t i = 0; i < places.size(); i++) {
            auto& [sum, count] = middles[ringOf(int(i))];
            sum += places[i];
            count++;
        }
        shape.colors.resize(shape.corners.size(), Color::white);
        shape.fixed.resize(shape.corners.size());
        for (auto [from, to] : sides) {
            const auto& [sum, count] = middles[ringOf(from)];
            for (Vec3 corner : {places[size_t(to)], places[size_t(from)], sum / float(count)}) {
                shape.triangles.push_back(uint32_t(shape.corners.size()));
                shape.corners.push_back(corner);
                shape.normals.push_back(outward);
                shape.colors.push_back(color);
                shape.fixed.push_back(true);
            }
        }
        if (!shape.parts.empty()) shape.parts.resize(shape.corners.size());
        if (!shape.marking.empty()) shape.marking.resize(shape.corners.size());
    }

private:
    int numberOf(Vec3 place) {
        const glm::ivec3 cell(glm::round(place / grain));
        auto [found, isNew] = numbers.try_emplace({cell.x, cell.y, cell.z}, int(places.size()));
        if (isNew) places.push_back(place);
        return found->second;
    }

    float grain;
    std::map<std::array<int, 3>, int> numbers;
    std::vector<Vec3> places;
    std::vector<std::pair<int, int>> sides;
};
}  // namespace

MeshShape partBeyond(const MeshShape& whole, Vec3 through, Vec3 normal, Color inside) {
    MeshShape part;
    std::vector<float> height;
    for (Vec3 corner : whole.corners) height.push_back(glm::dot(corner - through, normal));
    std::vector<uint32_t> taken(whole.corners.size(), UINT32_MAX);

    const auto blend = [](const auto& list, uint32_t a, uint32_t b, float t) {
        return list[a] * (1 - t) + list[b] * t;
    };
    const auto add = [&](uint32_t a, uint32_t b, float t) {
        part.corners.push_back(blend(whole.corners, a, b, t));
        part.normals.push_back(normalized(blend(whole.normals, a, b, t)));
        if (!whole.parts.empty()) part.parts.push_back(blend(whole.parts, a, b, t));
        if (!whole.colors.empty()) part.colors.push_back(mix(whole.colors[a], whole.colors[b], t));
        if (!whole.fixed.empty()) part.fixed.push_back(whole.fixed[a]);
        if (!whole.marking.empty()) part.marking.push_back(whole.marking[a]);
        return uint32_t(part.corners.size() - 1);
    };

    Rims rims(glm::length(whole.bounds().size()));
    for (size_t i = 0; i + 2 < whole.triangles.size(); i += 3) {
        uint32_t kept[4] = {};
        int count = 0;
        std::optional<uint32_t> leaves, comesBack;
        for (size_t k = 0; k < 3; k++) {
            const uint32_t a = whole.triangles[i + k], b = whole.triangles[i + (k + 1) % 3];
            if (height[a] >= 0) {
                if (taken[a] == UINT32_MAX) taken[a] = add(a, a, 0);
                kept[count++] = taken[a];
            }
            if ((height[a] >= 0) == (height[b] >= 0)) continue;
            const uint32_t crossing = add(a, b, height[a] / (height[a] - height[b]));
            (height[a] >= 0 ? leaves : comesBack) = crossing;
            kept[count++] = crossing;
        }
        for (int k = 2; k < count; k++)
            part.triangles.insert(part.triangles.end(), {kept[0], kept[k - 1], kept[k]});
        if (leaves && comesBack) rims.add(part.corners[*leaves], part.corners[*comesBack]);
    }
    rims.close(part, -normal, inside);
    return part;
}

void Half::fly(const Parting& how) {
    velocity = how.drift + away * how.speed;
    spin = how.spin;
    gravity = how.gravity;
    destroyAfter(object(), how.seconds);
}

void Half::frame() {
    velocity.y -= gravity * frameTime();
    object().move(deep(velocity * frameTime()));
    object().rotateAround(object().position(), axis, spin * frameTime());
}

std::array<Ref<Half>, 2> cutInTwo(const Object& thing, const Cut& cut) {
    const Vec2 along = same(cut.along, Vec2(0)) ? Vec2(0, 1) : normalized(cut.along);
    const Vec2 left(-along.y, along.x);
    const Bounds box = boundsOf(thing);
    const Vec3 through = cut.through ? deep(*cut.through, thing.position().z) : box.center();
    const auto sprites = thing.getAllBelow<Sprite>();
    const auto models = thing.getAllBelow<Model>();

    std::array<Ref<Half>, 2> halves;
    for (int side : {1, -1}) {
        const Vec2 away = left * float(side);
        Object& root = *makeObject(thing.name + " half");
        root.layer = thing.layer;
        root.setPosition(through + deep(away * glm::length(flat(box.size())) / 6.0f));
        Half& half = root.add<Half>();
        half.away = away;
        half.axis = models.empty() ? Vec3(0, 0, away.x > 0 ? -1 : 1) : deep(along * float(side));
        halves[side > 0 ? 0 : 1] = half;

        const auto standIn = [&](const Component& shown) -> Object& {
            Object& made = *makeObject(shown.object().name, root);
            made.setPosition(shown.object().position());
            made.setTurn(shown.object().turn());
            made.setLocalScale(shown.object().scale());
            made.layer = shown.object().layer;
            if (const Eye eye = eyeOf(shown); isOneEye(eye))
                giveToEye(made,
                          {float(eye == Eye::red), float(eye == Eye::green), float(eye == Eye::blue), 1});
            return made;
        };
        for (const Ref<Sprite>& whole : sprites) {
            if (!whole->active()) continue;
            HalfSprite& part = standIn(*whole).add<HalfSprite>();
            part.picture = whole->picture;
            part.color = whole->color;
            part.size = whole->size;
            part.mode = whole->mode;
            part.flipX = whole->flipX;
            part.flipY = whole->flipY;
            part.flash = whole->flash;
            part.drawLayer = whole->drawLayer;
            part.order = whole->order;
            part.through = flat(part.object().toLocal(through));
            part.turn = signedAngle({1, 0}, flat(part.object().directionToLocal(deep(away))));
        }
        for (const Ref<Model>& whole : models) {
            if (!whole->active()) continue;
            const Mat4& place = whole->object().matrix();
            const Vec3 normal = glm::transpose(glm::mat3(place)) * deep(away);
            Mesh mesh(partBeyond(whole->mesh.shape(), whole->object().toLocal(through), normalized(normal),
                                 cut.inside));
            if (mesh.shape().triangles.empty()) continue;
            Model& part = standIn(*whole).add<Model>();
            part.mesh = std::move(mesh);
            part.material = whole->material;
            part.shadow = whole->shadow;
        }
    }
    return halves;
}
