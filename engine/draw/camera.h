#pragma once
#include "engine/draw/painter.h"
#include "engine/world/world.h"

// What stands behind everything: a colour, a soft change from top to bottom, or nothing.
struct Background {
    Color top, bottom;
    bool none = false;

    Background() : Background(Color::hex(0x8FD8FF), Color::hex(0xE6F8FF)) {}  // the sky
    Background(Color plain) : top(plain), bottom(plain) {}
    Background(Color top, Color bottom) : top(top), bottom(bottom) {}
};

// Looks along its object's +z. Several draw one over the other, by order. Points on the screen count from the
// lower left, in the pixels of screenSize(); their z is the depth along the camera's axis.
class Camera : public Component {
public:
    static constexpr unsigned char role = 101;

    bool perspective = false;
    float size = 5;          // half the height that it shows, in units; without perspective
    float fieldOfView = 60;  // from top to bottom, in degrees; with perspective
    float near = 0.3f, far = 1000;
    Vec4 part{0, 0, 1, 1};  // of the screen: left, bottom, right, top
    int order = 0;
    std::vector<int> layers;   // of the objects that it sees; none: all
    std::vector<int> without;  // layers that it leaves out
    Background background;
    bool blind = false;  // draws nothing: other cameras stand in for it, and it still tells what lies where
    Vec2 pictureSize{0, 0};  // in pixels: it draws on a picture of its own, and not on the screen

    Picture picture();  // what it draws there

    Vec3 toScreen(Vec3 world) const;
    Vec3 fromScreen(Vec3 screen) const;
    Vec3 toPart(Vec3 world) const;  // 0..1 across what it shows, beyond that outside
    Vec3 fromPart(Vec3 part) const;
    Ray ray(Vec2 screen) const;
    Vec2 halfSize(float depth = 0) const;  // of what it shows at this depth
    float aspect() const;                  // width by height
    bool sees(const Bounds& world) const { return view().sees(world); }
    bool seesLayer(int layer) const;

    View view() const;

    FIELDS(perspective, size, fieldOfView, near, far, part, order, layers, without, background, blind,
           pictureSize)

private:
    Mat4 toClip() const;
    Picture own;
};
FIELDS_IN_SOURCE(Camera)

// The shown one tagged MainCamera, else the first one that draws on the screen.
Ref<Camera> mainCamera();
std::vector<Camera*> shownCameras();  // in the order in which they draw

template <>
struct FieldType<Background> {
    static void read(Background& field, const Node& node, ContentReader& reader);
    static void copy(Background& to, const Background& from, const CopyMap&) { to = from; }
};
