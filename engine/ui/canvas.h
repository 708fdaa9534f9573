#pragma once
// The sheets that UI objects lie on, and the ways between the screen and their rectangles.
//
// Screen points are game pixels from the lower left.
#include "engine/draw/drawn.h"
#include "engine/ui/graphic.h"

class Camera;

// Its whole reference area is always on the screen; along the longer side there is more. A canvas below
// another one lies on the same sheet and only says whether its page is drawn.
class Canvas : public Component {
public:
    static constexpr bool onRectangle = true;
    static constexpr int startOrder = -1000;  // sizes stand before anybody asks for them
    static constexpr unsigned char role = uiRole::canvas;

    enum class Kind {
        overlay,  // above everything; an object's world position is its screen point
        camera,   // in front of a camera, among what it shows; without any camera like an overlay
        world,    // stays where it is; every camera may see it
    };
    Kind kind = Kind::overlay;
    int order = 0;        // higher ones lie above
    DrawLayer layer;      // not for overlays
    Ref<Camera> camera;   // none: the main one
    float distance = 10;  // from the camera
    Vec2 reference{1920, 1080};
    std::optional<float>
        match;  // only the width (0) or the height (1) of the reference counts, or a mix of both
    float pixelsPerUnit = 100;  // of tiled pictures: fewer make finer tiles

    float scale() const { return factor; }  // screen pixels a unit
    Ref<Camera> eye() const;                // through which it is seen and touched; none for overlays
    Ray ray(Vec2 screenPoint) const;        // into the world that its objects lie in
    Vec2 onScreen(Vec3 worldPoint) const;
    void fit();  // to the screen and its camera; happens by itself before each frame and drawing

    void created() override { fit(); }
    void enabled() override;
    void disabled() override;

    FIELDS(kind, order, layer, camera, distance, reference, match, pixelsPerUnit)

private:
    void stand(Vec3 place, const Quat& turn, float scale);
    float factor = 1;
};
FIELDS_IN_SOURCE(Canvas)

// The sheet that an object lies on; none outside the UI.
Ref<Canvas> canvasOf(const Object& object);
// All that are shown, the lowest first.
std::vector<Ref<Canvas>> shownCanvases();

// ---- Places

Vec2 screenPoint(const Object& object);  // of its pivot, on any canvas
Vec2 screenPoint(const Object& object, Vec2 localPoint);
Vec2 localPoint(const Object& object, Vec2 screenPoint);                // seen from the pivot
Vec2 localPoint(const Object& object, const Object& from, Vec2 point);  // from one rectangle to another
Vec3 worldPoint(const Object& object, Vec2 screenPoint);                // on the plane of the object
// Where a ray meets an object's plane, as the object sees it; nothing when it runs along it.
std::optional<Vec2> crossing(const Object& object, const Ray& ray);
bool containsScreenPoint(const Object& object, Vec2 screenPoint);
// Of two rectangles; touching edges don't count.
bool overlap(const Object& a, const Object& b);

// With the sorting that the painter is set to.
void drawCanvas(const Canvas& canvas, Painter& painter);

// ---- The walk through a canvas, in the order of drawing

// What the groups above a graphic say together.
struct Sight {
    float alpha = 1;
    bool usable = true, touchable = true;

    void pass(const OpacityGroup& group);
};

// Calls visitor.graphic(Graphic&, Sight), visitor.thing(Drawn&, Sight) for particles and whatever else was
// made for the world, visitor.enter(RectMask&), which may refuse, and visitor.leave(RectMask&).
template <class Visitor>
void walk(const Object& object, Sight sight, Visitor& visitor, bool top = true) {
    RectMask* clip = nullptr;
    bool drawn = false;
    for (Component* part : object.components()) {
        unsigned char role = part->classInfo().role;
        if (role == uiRole::none) continue;
        if (role == uiRole::canvas && !top && !part->on()) return;
        if (!part->on()) continue;
        if (role == uiRole::opacity) sight.pass(static_cast<OpacityGroup&>(*part));
        else if (role == uiRole::clip) clip = static_cast<RectMask*>(part);
        else if (role == uiRole::graphic || role == Drawn::role) drawn = true;
    }
    if (drawn)
        for (Component* part : object.components()) {
            if (!part->on()) continue;
            unsigned char role = part->classInfo().role;
            if (role == uiRole::graphic) visitor.graphic(static_cast<Graphic&>(*part), sight);
            else if (role == Drawn::role) visitor.thing(static_cast<Drawn&>(*part), sight);
        }
    if (clip && !visitor.enter(*clip)) return;
    for (Object* child : object.childList())
        if (child->on()) walk(*child, sight, visitor, false);
    if (clip) visitor.leave(*clip);
}
