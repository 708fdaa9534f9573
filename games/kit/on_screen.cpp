#include "games/kit/on_screen.h"

#include "engine/draw/camera.h"
#include "engine/physics/any_collider.h"
#include "engine/ui/canvas.h"

namespace {
Vec2 project(const Ref<Canvas>& canvas, Vec3 point) {
    return canvas ? canvas->onScreen(point) : flat(mainCamera()->toScreen(point));
}

Bounds extentOf(const Object& object) {
    Bounds box;
    if (const Rectangle* rectangle = object.rectangle())
        return Bounds{deep(rectangle->area().min), deep(rectangle->area().max)}.placed(object.matrix());
    if (Ref<AnyCollider> collider = object.get<AnyCollider>()) box = collider->bounds();
    if (box.empty()) box = boundsOf(object);
    if (box.empty()) box.add(object.position());
    return box;
}
}  // namespace

Vec2 placeOnScreen(const Object& object) { return project(canvasOf(object), object.position()); }

Bounds2D areaOnScreen(const Object& object) {
    Ref<Canvas> canvas = canvasOf(object);
    Bounds box = extentOf(object), seen;
    for (int corner = 0; corner < 8; corner++) {
        glm::bvec3 far(corner & 1, corner & 2, corner & 4);
        seen.add(deep(project(canvas, glm::mix(box.min, box.max, far))));
    }
    return {flat(seen.min), flat(seen.max)};
}

Ray rayTowards(const Object& object, Vec2 screenPoint) {
    Ref<Canvas> canvas = canvasOf(object);
    return canvas ? canvas->ray(screenPoint) : mainCamera()->ray(screenPoint);
}
