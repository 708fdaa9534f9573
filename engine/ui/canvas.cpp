#include "engine/ui/canvas.h"

#include "engine/device/window.h"

FIELDS_HERE(Graphic)
FIELDS_HERE(TouchArea)
FIELDS_HERE(OpacityGroup)
FIELDS_HERE(Clip)
FIELDS_HERE(Canvas)

namespace {
std::vector<Ref<Canvas>> shown;

bool isSheet(const Canvas& canvas) {
    Ref<Object> above = canvas.object().parent();
    return !above || !above->getAbove<Canvas>();
}

void setScale(Object& object, float scale) {
    Ref<Object> above = object.parent();
    Vec3 outer = above ? above->scale() : Vec3(1);
    object.setLocalScale(Vec3(scale) / glm::max(glm::abs(outer), Vec3(1e-6f)));
}

void fitAll() {
    std::erase_if(shown, [](auto& canvas) { return !canvas; });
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

void Canvas::fit() {
    if (kind == Kind::world || !isSheet(*this)) return;
    Vec2 screen = screenSize();
    Vec2 fits = screen / glm::max(reference, Vec2(1));
    factor = match ? std::exp2(mix(std::log2(fits.x), std::log2(fits.y), *match)) : std::min(fits.x, fits.y);

    Rectangle& sheet = *object().rectangle();
    if (sheet.pivot() != Vec2(0.5f)) sheet.setPivot(Vec2(0.5f));
    sheet.setSize(screen / factor);
    if (object().turn() != Quat(1, 0, 0, 0)) object().setTurn(Quat(1, 0, 0, 0));
    setScale(object(), factor);
    object().setPosition(deep(screen * 0.5f));
}

Ray Canvas::ray(Vec2 screenPoint) const { return {deep(screenPoint, -1000), {0, 0, 1}}; }

Vec2 Canvas::onScreen(Vec3 worldPoint) const { return flat(worldPoint); }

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
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) {
        bool above = a->kind == Canvas::Kind::overlay, otherAbove = b->kind == Canvas::Kind::overlay;
        if (above != otherAbove) return otherAbove;
        if (!above && a->layer != b->layer) return a->layer < b->layer;
        return a->order < b->order;
    });
    return all;
}

// ---- Places

std::optional<Vec2> crossing(const Object& object, const Ray& ray) {
    // from + t·along = place + x·right + y·up, for x and y.
    const Mat4& plane = object.matrix();
    Vec3 right(plane[0]), up(plane[1]), way = Vec3(plane[3]) - ray.from;
    float volume = glm::dot(ray.along, glm::cross(right, up));
    if (std::abs(volume) < 1e-9f) return {};
    return -Vec2(glm::dot(ray.along, glm::cross(way, up)), glm::dot(ray.along, glm::cross(right, way))) / volume;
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
    if (canvasOf(object) == canvasOf(from)) return flat(object.toLocal(from.toWorld(deep(point))));
    return localPoint(object, screenPoint(from, point));
}

Vec3 worldPoint(const Object& object, Vec2 screenPoint) { return object.toWorld(deep(localPoint(object, screenPoint))); }

bool containsScreenPoint(const Object& object, Vec2 screenPoint) {
    return object.rectangle() && object.rectangle()->area().contains(localPoint(object, screenPoint));
}

bool overlap(const Object& a, const Object& b) {
    return a.rectangle() && b.rectangle() && a.rectangle()->worldArea().overlaps(b.rectangle()->worldArea());
}

void Sight::pass(const OpacityGroup& group) {
    if (group.alone) *this = {};
    alpha *= group.alpha;
    usable &= group.usable;
    touchable &= group.touchable;
}
