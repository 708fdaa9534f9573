#include "engine/draw/camera.h"

#include "engine/device/window.h"
#include "engine/draw/drawn.h"

FIELDS_HERE(Camera)

float Camera::aspect() const {
    if (pictureSize != Vec2(0)) return pictureSize.x / pictureSize.y;
    Vec2 screen = screenSize();
    return (part.z - part.x) * screen.x / std::max((part.w - part.y) * screen.y, 1e-6f);
}

Vec2 Camera::halfSize(float depth) const {
    float high = perspective ? depth * std::tan(radians(fieldOfView) / 2) : size;
    return {high * aspect(), high};
}

// The world is left-handed with +z ahead; GL's depth grows the same way after this.
Mat4 Camera::toClip() const {
    Mat4 clip(0);
    Vec2 half = halfSize(1);
    clip[0][0] = 1 / half.x;
    clip[1][1] = 1 / half.y;
    if (perspective) {
        clip[2][2] = (far + near) / (far - near);
        clip[2][3] = 1;
        clip[3][2] = -2 * far * near / (far - near);
    } else {
        clip[2][2] = 2 / (far - near);
        clip[3][2] = -(far + near) / (far - near);
        clip[3][3] = 1;
    }
    Mat4 back = glm::mat4_cast(glm::conjugate(object().turn()));
    back[3] = back * Vec4(-object().position(), 1);
    return clip * back;
}

View Camera::view() const {
    View view;
    view.toClip = toClip();
    view.place = object().position();
    view.forward = object().forward();
    view.perspective = perspective;
    view.behindTop = background.top;
    view.behindBottom = background.bottom;
    return view;
}

Vec3 Camera::toPart(Vec3 world) const {
    Vec3 local = glm::conjugate(object().turn()) * (world - object().position());
    Vec2 half = halfSize(local.z);
    if (half.x == 0 || half.y == 0) half = Vec2(1e-6f);
    return {(flat(local) / half + 1.0f) / 2.0f, local.z};
}

Vec3 Camera::fromPart(Vec3 at) const {
    Vec2 half = halfSize(at.z);
    return object().position() + object().turn() * deep((flat(at) * 2.0f - 1.0f) * half, at.z);
}

Vec3 Camera::toScreen(Vec3 world) const {
    Vec3 at = toPart(world);
    return deep((Vec2(part.x, part.y) + flat(at) * Vec2(part.z - part.x, part.w - part.y)) * screenSize(),
                at.z);
}

Vec3 Camera::fromScreen(Vec3 screen) const {
    Vec2 at = flat(screen) / screenSize() - Vec2(part.x, part.y);
    return fromPart(deep(at / glm::max(Vec2(part.z - part.x, part.w - part.y), Vec2(1e-6f)), screen.z));
}

Ray Camera::ray(Vec2 screen) const {
    Vec3 from = fromScreen(deep(screen, near));
    return {from, perspective ? normalized(from - object().position()) : object().forward()};
}

bool Camera::seesLayer(int layer) const {
    if (blind) return false;
    if (std::find(without.begin(), without.end(), layer) != without.end()) return false;
    return layers.empty() || std::find(layers.begin(), layers.end(), layer) != layers.end();
}

Picture Camera::picture() {
    if (!own) own = Picture::drawn(pictureSize);
    return own;
}

std::vector<Camera*> shownCameras() {
    std::vector<Camera*> shown = shownNow().cameras;
    std::stable_sort(shown.begin(), shown.end(), [](Camera* a, Camera* b) { return a->order < b->order; });
    return shown;
}

Ref<Camera> mainCamera() {
    Camera* first = nullptr;
    for (Camera* camera : shownNow().cameras) {
        if (camera->object().tag == "MainCamera") return camera;
        if (!first && camera->pictureSize == Vec2(0)) first = camera;
    }
    return first;
}

void FieldType<Background>::read(Background& field, const Node& node, ContentReader& reader) {
    if (node.isList()) {
        std::vector<Color> colors;
        FieldType<std::vector<Color>>::read(colors, node, reader);
        if (colors.size() != 2)
            reader.fail(node, "a background has one colour, or one at the top and one at the bottom");
        field = {colors[0], colors[1]};
    } else if (reader.readText(node) == "sky") {
        field = {};
    } else if (reader.readText(node) == "none") {  // in quotes: without them it stands for the default
        field.none = true;
    } else {
        Color plain;
        FieldType<Color>::read(plain, node, reader);
        field = plain;
    }
}
