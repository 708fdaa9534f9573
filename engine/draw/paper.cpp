#include "engine/draw/paper.h"

#include <epoxy/gl.h>

#include "engine/device/window.h"

FIELDS_HERE(Paper)

void Paper::created() {
    eye = object().add<Camera>();
    eye->setOn(false);
    eye->layers = {layer};
}

namespace {
constexpr int freshLayer = 31;  // for what is drawn over the rest, while that is done

void moveTo(int layer, Object& object) {
    object.layer = layer;
    for (Object* child : object.childList()) moveTo(layer, *child);
}
}  // namespace

void Paper::put(Object& object) {
    moveTo(layer, object);
    fresh.push_back(object);
}

void Paper::paint(Painter& painter) {
    const Ref<Camera> camera = mainCamera();
    if (!camera) return;
    const View view = camera->view();
    const bool isSheet = size != Vec2(0);
    const bool still = std::exchange(seenBefore, view.toClip) == view.toClip || isSheet;
    if (!still) changed();
    if (!still || eyesKeptApart()) return paintThings(painter, *eye);

    const Vec2 pixels = isSheet ? glm::ceil(size * pixelsPerUnit) : Vec2(windowPixels());
    if (!picture || picture.size() != pixels) {
        picture = Picture::drawn(pixels);
        changed();
    }
    if (!current || !fresh.empty()) draw(isSheet ? viewOfSheet(view) : view);
    painter.setPlace(glm::translate(Mat4(1), Vec3(0, 0, object().position().z)));
    if (isSheet)
        return painter.region(picture, Bounds2D::around(flat(object().position()), size), {{0, 0}, {1, 1}});
    const Vec2 half = camera->halfSize(), low = flat(camera->object().position()) - half;
    const Bounds2D seen{glm::max(area.min, low), glm::min(area.max, low + 2.0f * half)};
    if (seen.min.x >= seen.max.x || seen.min.y >= seen.max.y) return;
    painter.region(picture, seen, {(seen.min - low) / (2.0f * half), (seen.max - low) / (2.0f * half)});
}

View Paper::viewOfSheet(View view) const {
    const Vec3 middle = object().position();
    for (int axis : {0, 1}) {
        view.toClip[axis][axis] = 2 / size[axis];
        view.toClip[3][axis] = -middle[axis] * 2 / size[axis];
    }
    return view;
}

// Only what is fresh, if nothing else has changed.
void Paper::draw(const View& view) {
    static Painter& painter = *new Painter;
    const auto moveFresh = [&](int to) {
        for (const Ref<Object>& object : fresh)
            if (object) moveTo(to, *object);
    };
    if (current) moveFresh(eye->layers[0] = freshLayer);
    painter.begin(view);
    paintThings(painter, *eye);
    painter.arrange();
    picture.beginDrawing();
    if (!current) {
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    painter.send();
    picture.endDrawing();
    if (current) moveFresh(eye->layers[0] = layer);
    fresh.clear();
    current = true;
    area = filled();
}

Bounds2D Paper::filled() const {
    Bounds all;
    for (const Drawn* thing : shownNow().things)
        if (thing->object().layer == layer) all.add(thing->bounds());
    return all.empty() ? Bounds2D{} : Bounds2D{flat(all.min), flat(all.max)};
}
