/*
 * Builds the planet when it is created: a mesh of land, a smooth sphere of water inside it, and
 * trigger zones named "Water" and "Grass" along the path. Both meshes come from shell(), which
 * asks a function for each corner. The lakes shape the land and place the zones, so what the
 * player sees and what it touches come from the same list.
 */
#include "games/endless_runners/orbit_flap/orbit_planet.h"

#include "engine/base/curves.h"
#include "engine/draw/model.h"
#include "engine/physics/collider.h"

namespace endless_runners::orbit_flap {

namespace {
constexpr float step = 1.5f;                      // degrees between corners
constexpr float nearSide = -66, farSide = 12;     // as seen from the path, which is at 0
constexpr float waterLevel = 0.12f, deep = 0.5f;  // below the path
constexpr float hills = 0.7f;
constexpr float patches = 0.18f;                     // how much lighter some of the grass is
constexpr float grassZone = 0.5f, waterZone = 1.6f;  // above and below the path
constexpr float zoneStep = 5;

float along(float from, float to, float value) { return mixSmooth(0, 1, partOf(from, to, value)); }

// Angle 0 points up along y and 90 along x. The second angle tilts away from the path towards z.
Vec3 direction(float angle, float aside) {
    const float a = radians(angle), b = radians(aside);
    return {std::sin(a) * std::cos(b), std::cos(a) * std::cos(b), std::sin(b)};
}

// Land or water around the whole planet.
template <class Corner>
Mesh shell(const Corner& corner) {
    MeshShape shape;
    // With these constants, 240 corners around and 53 across. The extra one across closes the far
    // edge, while around the planet the last ring joins the first.
    const int around = int(360 / step), across = int((farSide - nearSide) / step) + 1;
    for (int i = 0; i < around; i++)
        for (int j = 0; j < across; j++) {
            Color color;
            shape.corners.push_back(corner(float(i) * step, nearSide + float(j) * step, color));
            shape.colors.push_back(color);
        }
    // Ring 240 becomes ring 0 again, so the shell closes without doubled corners.
    auto number = [&](int i, int j) { return uint32_t(i % around * across + j); };
    for (int i = 0; i < around; i++)
        for (int j = 0; j + 1 < across; j++) {
            const uint32_t a = number(i, j), b = number(i, j + 1), c = number(i + 1, j),
                           d = number(i + 1, j + 1);
            // Both triangles run the same way round, so their normals point outwards.
            shape.triangles.insert(shape.triangles.end(), {a, b, c, b, d, c});
        }
    shape.makeNormals();
    return Mesh(std::move(shape));
}
}  // namespace

Color colorAround(const std::vector<Color>& colors, float angle) {
    // With four colours, 135 degrees gives place 1.5, halfway between colours 1 and 2. The list
    // must not be empty.
    const float place = wrapped(angle, 360) / 360 * float(colors.size());
    const size_t before = size_t(place) % colors.size(), next = (before + 1) % colors.size();
    return mix(colors[before], colors[next], place - std::floor(place));
}

Vec3 OrbitFlapPlanet::on(float angle, float height) const { return direction(angle, 0) * (radius + height); }

float OrbitFlapPlanet::shore(float angle, float aside) const {
    // Far out on land, which also holds for a planet without lakes.
    float nearest = 10;
    for (const Lake& lake : lakes) {
        const float half = lake.width / 2;
        // The distance in units of the lake's half width, from a centre 4 degrees to the near side
        // of the path. In a lake 20 wide, a place 5 degrees from the centre gives 0.5.
        nearest = std::min(nearest, glm::length(Vec2(angleBetween(angle, lake.at), aside + 4) / half));
    }
    return nearest;
}

Vec3 OrbitFlapPlanet::land(float angle, float aside, Color& color) const {
    const Vec3 way = direction(angle, aside);
    // Sampled by direction and not by angle, so the pattern has no seam where 360 meets 0.
    const float wave = noise(way.x * 4 + 20, way.y * 4 + way.z * 3 + 20);
    const float coast = shore(angle, aside) + (wave - 0.5f) * 0.3f;
    const Color grass =
        mix(colorAround(seasons, angle), Color::hex(0xFFFFFF), patches * along(0.4f, 0.6f, wave));
    color = mix(sand, grass, along(1.05f, 1.2f, coast));
    // No hills within 3 degrees of the path, so the ground under the player stays level, and none
    // at the water's edge.
    const float hill = along(3, 14, std::abs(aside)) * along(1, 1.8f, coast) * wave * hills;
    // A lake bed lies 0.5 below the path and the water 0.12, so water shows in the lakes and is
    // hidden under dry land.
    return way * (radius + hill - deep * (1 - along(0.8f, 1.1f, coast)));
}

void OrbitFlapPlanet::created() {
    get<Model>()->mesh =
        shell([&](float angle, float aside, Color& color) { return land(angle, aside, color); });
    water->get<Model>()->mesh = shell(
        [&](float angle, float aside, Color&) { return direction(angle, aside) * (radius - waterLevel); });
    for (size_t i = 0; i < lakes.size(); i++) {
        const Lake &lake = lakes[i], &next = lakes[(i + 1) % lakes.size()];
        // After the last lake comes the first again, a tour later. A single lake at 90, 20 wide,
        // ends at 100 and follows itself at 80 + 360 = 440, which leaves 340 degrees of grass.
        const float end = lake.at + lake.width / 2, following = next.at - next.width / 2;
        addZone("Water", lake.at - lake.width / 2, end, waterZone);
        addZone("Grass", end, following > end ? following : following + 360, grassZone);
    }
}

void OrbitFlapPlanet::addZone(const std::string& name, float from, float to, float thickness) {
    Ref<Object> zone = makeObject(name, object());
    auto& collider = zone->add<EdgeCollider>();
    // The collider is round at its ends and reaches past its last points by its thickness, so the
    // line is shortened by that much. At radius 18, water takes about 5 degrees from each end, and
    // a lake of 20 keeps a line of about 10.
    const float roundEnd = degrees(thickness / radius);
    from += roundEnd, to -= roundEnd;
    const int steps = int(std::ceil((to - from) / zoneStep));
    for (int i = 0; i <= steps; i++)
        collider.points.push_back(flat(on(mix(from, to, float(i) / float(steps)))));
    collider.radius = thickness;
    collider.trigger = true;
}

}  // namespace endless_runners::orbit_flap
