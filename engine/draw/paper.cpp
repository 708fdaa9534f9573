#include "engine/draw/paper.h"

#include <epoxy/gl.h>

#include "engine/device/window.h"

FIELDS_HERE(Paper)

void Paper::created() {
    eye = object().add<Camera>();
    eye->setOn(false);
    eye->layers = {layer};
}

void Paper::put(Object& object) {
    object.layer = layer;
    for (Object* child : object.childList()) put(*child);
    changed();
}

void Paper::paint(Painter& painter) {
    const Ref<Camera> camera = mainCamera();
    if (!camera) return;
    const View view = camera->view();
    const bool still = std::exchange(seenBefore, view.toClip) == view.toClip;
    if (!still) changed();
    if (!still || eyesKeptApart()) return paintThings(painter, *eye);

    const Vec2 size(windowPixels());
    if (!picture || picture.size() != size) {
        picture = Picture::drawn(size);
        changed();
    }
    if (!current) draw(view);
    current = true;
    const Vec2 half = camera->halfSize(), low = flat(camera->object().position()) - half;
    const Bounds2D seen{glm::max(area.min, low), glm::min(area.max, low + 2.0f * half)};
    if (seen.min.x >= seen.max.x || seen.min.y >= seen.max.y) return;
    painter.setPlace(glm::translate(Mat4(1), Vec3(0, 0, object().position().z)));
    painter.region(picture, seen, {(seen.min - low) / (2.0f * half), (seen.max - low) / (2.0f * half)});
}

void Paper::draw(const View& view) {
    static Painter& painter = *new Painter;
    painter.begin(view);
    paintThings(painter, *eye);
    painter.arrange();
    picture.beginDrawing();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    painter.send();
    picture.endDrawing();
    area = filled();
}

Bounds2D Paper::filled() const {
    Bounds all;
    for (const Drawn* thing : shownNow().things)
        if (thing->object().layer == layer) all.add(thing->bounds());
    return all.empty() ? Bounds2D{} : Bounds2D{flat(all.min), flat(all.max)};
}
