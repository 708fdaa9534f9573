/*
 * Fits canvases to the screen or to their camera and converts points between the screen, the world
 * and single rectangles. Only canvases without another above them are kept in shown and fitted, in
 * the input phase and again in the layout phase; those below share their sheet. The conversions go
 * through the topmost canvas of an object, whose eye() decides whether a camera or plain screen
 * pixels apply.
 */
#include "engine/ui/canvas.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"

FIELDS_HERE(Graphic)
FIELDS_HERE(TouchArea)
FIELDS_HERE(OpacityGroup)
FIELDS_HERE(RectMask)
FIELDS_HERE(Canvas)

namespace {
std::vector<Ref<Canvas>> shown;

bool isSheet(const Canvas& canvas) {
    Ref<Object> above = canvas.object().parent();
    return !above || !above->getAbove<Canvas>();
}

void fitAll() {
    std::erase_if(shown, [](auto& canvas) { return !canvas; });
    // Walks over a copy, so that the loop stays valid if shown changes during a fit.
    for (auto& canvas : std::vector(shown)) canvas->fit();
}
PhaseHook fitBefore(Phase::input, 100, fitAll);
PhaseHook fitAgain(Phase::layout, -100, fitAll);
}  // namespace

void Canvas::enabled() {
    if (isSheet(*this)) shown.emplace_back(*this);
    fit();
}

void Canvas::disabled() { std::erase(shown, Ref<Canvas>(*this)); }

Ref<Camera> Canvas::eye() const {
    if (kind == Kind::overlay) return {};
    return camera ? camera : mainCamera();
}

void Canvas::fit() {
    if (kind == Kind::world || !isSheet(*this)) return;
    Vec2 screen = screenSize(), middle = screen * 0.5f;
    Ref<Camera> through = eye();
    // part holds two corners as fractions of the screen: (0, 0, 0.5, 1) on 1920 by 1080 leaves 960
    // by 1080.
    if (through) screen *= Vec2(through->part.z - through->part.x, through->part.w - through->part.y);
    Vec2 fits = glm::max(screen, Vec2(1)) / glm::max(reference, Vec2(1));
    // A screen of 3840 by 1080 with a reference of 1920 by 1080 fits (2, 1). Without match the
    // smaller one, 1, keeps the whole reference visible on a sheet of 3840 by 1080 units; match 0
    // gives 2, and 0.5 gives about 1.41, since the mix is made between logarithms.
    factor = match ? std::exp2(mix(std::log2(fits.x), std::log2(fits.y), *match)) : std::min(fits.x, fits.y);

    Rectangle& sheet = *object().rectangle();
    if (sheet.pivot() != Vec2(0.5f)) sheet.setPivot(Vec2(0.5f));
    sheet.setSize(screen / factor);
    if (through) {
        const Object& head = through->object();
        // The world size of one screen pixel at that distance: a half height of 5 over 1000 pixels
        // gives 0.01, so a factor of 2 makes the scale 0.02.
        float pixel = through->halfSize(distance).y * 2 / std::max(screen.y, 1.0f);
        stand(head.position() + head.forward() * distance, head.turn(), factor * pixel);
    } else {
        stand(deep(middle), Quat(1, 0, 0, 0), factor);
    }
}

void Canvas::stand(Vec3 place, const Quat& turn, float scale) {
    Object& mine = object();
    Ref<Object> above = mine.parent();
    Vec3 outer = above ? glm::abs(above->scale()) : Vec3(1);
    if (mine.turn() != turn) mine.setTurn(turn);
    // The scale is meant for the world, so the parent's is divided out: 0.02 below a parent scaled
    // by 2 becomes 0.01. The lower bound prevents a division by zero.
    mine.setLocalScale(Vec3(scale) / glm::max(outer, Vec3(1e-6f)));
    if (!same(mine.position(), place)) mine.setPosition(place);
}

Ray Canvas::ray(Vec2 screenPoint) const {
    if (Ref<Camera> through = eye()) return through->ray(screenPoint);
    return {deep(screenPoint, -1000), {0, 0, 1}};
}

Vec2 Canvas::onScreen(Vec3 worldPoint) const {
    Ref<Camera> through = eye();
    return flat(through ? through->toScreen(worldPoint) : worldPoint);
}

// Goes on to the root and lets each further canvas replace the last, so the topmost wins, not the
// nearest.
Ref<Canvas> canvasOf(const Object& object) {
    Ref<Canvas> found;
    for (const Object* at = &object; at; at = at->parent().get())
        for (Component* part : at->components())
            if (part->classInfo().role == uiRole::canvas) found = static_cast<Canvas*>(part);
    return found;
}

std::vector<Ref<Canvas>> shownCanvases() {
    std::vector<Ref<Canvas>> all;
    for (auto& canvas : shown)
        if (canvas) all.push_back(canvas);
    // Compared field by field from the top. Overlays come last and so lie above the rest; among
    // equals in layer and order the farther canvas comes first, as depth 10 gives -10 and depth 3
    // gives -3.
    struct Rank {
        bool overlay;
        DrawLayer layer;
        int order;
        float nearness;
        auto operator<=>(const Rank&) const = default;
    };
    auto rank = [](const Canvas& canvas) -> Rank {
        Ref<Camera> through = canvas.eye();
        if (!through) return {true, {}, canvas.order, 0};
        Vec3 way = canvas.object().position() - through->object().position();
        return {false, canvas.layer, canvas.order, -glm::dot(way, through->object().forward())};
    };
    std::stable_sort(all.begin(), all.end(), [&](auto& a, auto& b) { return rank(*a) < rank(*b); });
    return all;
}

// ---- Places

std::optional<Vec2> crossing(const Object& object, const Ray& ray) {
    // from + t·along = place + x·right + y·up, for x and y.
    const Mat4& plane = object.matrix();
    // Cramer's rule. With right (1, 0, 0), up (0, 1, 0), place (5, 5, 0) and a ray from (7, 9,
    // -1000) along (0, 0, 1), way is (-2, -4, 1000), volume is 1 and the result (2, 4). A volume
    // near zero means that the ray runs along the plane or that the object is scaled to nothing.
    Vec3 right(plane[0]), up(plane[1]), way = Vec3(plane[3]) - ray.from;
    float volume = glm::dot(ray.along, glm::cross(right, up));
    if (std::abs(volume) < 1e-9f) return {};
    return -Vec2(glm::dot(ray.along, glm::cross(way, up)), glm::dot(ray.along, glm::cross(right, way))) /
           volume;
}

Vec2 screenPoint(const Object& object, Vec2 localPoint) {
    Vec3 place = object.toWorld(deep(localPoint));
    Ref<Canvas> canvas = canvasOf(object);
    return canvas ? canvas->onScreen(place) : flat(place);
}

Vec2 screenPoint(const Object& object) { return screenPoint(object, {0, 0}); }

Vec2 localPoint(const Object& object, Vec2 screenPoint) {
    Ref<Canvas> canvas = canvasOf(object);
    Ray ray = canvas ? canvas->ray(screenPoint) : Ray{deep(screenPoint, -1000), {0, 0, 1}};
    return crossing(object, ray).value_or(Vec2(0));
}

Vec2 localPoint(const Object& object, const Object& from, Vec2 point) {
    // On one sheet the way through the world is enough; otherwise the screen is the common ground.
    if (canvasOf(object) == canvasOf(from)) return flat(object.toLocal(from.toWorld(deep(point))));
    return localPoint(object, screenPoint(from, point));
}

Vec3 worldPoint(const Object& object, Vec2 screenPoint) {
    return object.toWorld(deep(localPoint(object, screenPoint)));
}

bool containsScreenPoint(const Object& object, Vec2 screenPoint) {
    return object.rectangle() && object.rectangle()->area().contains(localPoint(object, screenPoint));
}

bool overlap(const Object& a, const Object& b) {
    return a.rectangle() && b.rectangle() && a.rectangle()->worldArea().overlaps(b.rectangle()->worldArea());
}

void Sight::pass(const OpacityGroup& group) {
    // Groups pass from the top down, so this forgets all those above: alphas 0.5 and 0.5 give
    // 0.25, but 0.5 if the second stands alone.
    if (group.alone) *this = {};
    alpha *= group.alpha;
    usable &= group.usable;
    touchable &= group.touchable;
}
