#include "games/reaction/slicing/blade.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/line.h"
#include "engine/physics/search3d.h"

namespace reaction {

namespace {
constexpr float fineness = 30;   // pixels between two looks at what lies under a quick stroke
constexpr float reach = 100;     // units from the camera
constexpr size_t remembers = 5;  // frames, for its direction
}  // namespace

void Blade::frame() {
    if (plays()) follow();
    else ways.clear();
    if (auto trail = get<Trail>()) {
        sinceTouch = ways.empty() ? sinceTouch + frameTime() : 0;
        trail->setOn(plays() && sinceTouch < trail->seconds);
    }
}

void Blade::follow() {
    for (auto& [finger, way] : ways)
        for (Point& point : way) point.age += frameTime();
    for (const Finger& finger : input.held()) {
        const bool anew = !ways.contains(finger.id);
        ways[finger.id].push_back({finger.position, 0});
        moveTo(finger.position, anew);
    }
    std::erase_if(ways, [&](const auto& entry) { return entry.second.back().age > lasts; });
    for (const auto& [finger, way] : ways) cutAlong(way);
    for (auto& [finger, way] : ways)
        while (way.size() > 1 && way.front().age >= lasts) way.pop_front();
}

Vec2 Blade::along() const { return places.empty() ? Vec2(0) : flat(places.back() - places.front()); }

void Blade::moveTo(Vec2 screenPoint, bool anew) {
    const Ref<Camera> camera = mainCamera();
    object().setPosition(camera->fromScreen(deep(screenPoint, camera->toScreen(object().position()).z)));
    if (anew) {
        places.clear();
        if (auto trail = get<Trail>()) trail->clear();
    }
    places.push_back(object().position());
    if (places.size() > remembers) places.pop_front();
}

void Blade::cutAlong(const Way& way) {
    for (size_t i = 0; i < way.size(); i++) {
        const Vec2 from = way[i ? i - 1 : 0].place, to = way[i].place;
        const int looks = std::max(int(std::ceil(glm::distance(from, to) / fineness)), 1);
        for (int look = 1; look <= looks; look++) {
            const Ray ray = mainCamera()->ray(mix(from, to, float(look) / float(looks)));
            if (auto hit = castRay(ray, reach, {.layers = 1u << cuts})) meet(hit->object());
        }
    }
}

std::array<Ref<Half>, 2> cutOpen(const Object& thing, const Cut& cut, const Ref<Object>& core) {
    constexpr float above = 0.01f;  // of the thing's scale, so that the face doesn't show through
    const Vec3 up = same(cut.along, Vec2(0)) ? Vec3(0, 1, 0) : deep(normalized(cut.along));
    std::array<Ref<Half>, 2> halves = cutInTwo(thing, cut);
    for (Ref<Half>& half : halves) {
        Ref<Object> face = copy(*core, half->object());
        const Vec3 away = deep(half->away);
        face->setLocalScale(thing.scale() * core->localScale());
        face->setPosition(boundsOf(thing).center() - away * above * thing.scale().x);
        face->setTurn(turnAlong(away, up));
    }
    return halves;
}

}  // namespace reaction
