// How canvases reach the painter.
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/greys.h"
#include "engine/draw/hidden.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace {
constexpr float invisible = 0.002f;

// The background of a page that fills the screen: nothing below it need be drawn.
Ref<Image> backdrop;  // the topmost one of the last frame

// True only for a plain, whole, fully opaque image that contains the centres of the four corner
// pixels, on 1920 by 1080 from (0.5, 0.5) to (1919.5, 1079.5). A rectangle that holds all four
// holds everything between them, even when it is turned.
bool hidesAll(const Graphic& graphic, const Sight& sight) {
    const Image* image = dynamic_cast<const Image*>(&graphic);
    if (!image || !image->cover || image->kind != Image::Kind::plain || image->part != Vec4(0, 0, 1, 1) ||
        image->color.a < 1 || sight.alpha < 1 || eyesKeptApart() || !isOpaque(image->picture))
        return false;
    const Vec2 last = screenSize() - 0.5f;
    return std::ranges::all_of(std::array{Vec2(0.5f), Vec2(0.5f, last.y), Vec2(last.x, 0.5f), last},
                               [&](Vec2 corner) { return containsScreenPoint(image->object(), corner); });
}

// Checks whether last frame's backdrop is still reached by the walk and still hides everything.
// Inside a mask it doesn't count, since the mask may cut it.
struct BackdropFinder {
    bool found = false;
    int clips = 0;

    void graphic(Graphic& graphic, const Sight& sight) {
        found |= clips == 0 && backdrop.get() == &graphic && hidesAll(graphic, sight);
    }
    void thing(Drawn&, const Sight&) {}
    // The count is at least 1 here, so no mask is refused and each enter gets its leave.
    bool enter(RectMask&) { return ++clips; }
    void leave(RectMask&) { clips--; }
};

struct Drawer {
    Painter& painter;
    bool overlay;

    // A clip's rectangle and the way into its plane, to leave out at once what lies outside.
    struct Window {
        Bounds2D area;
        Mat4 toPlane;
    };
    // The open clips, innermost last. Only that one is tested, and an empty list lets everything
    // through.
    std::vector<Window> windows{};

    // Compares upright boxes in the plane of the clip, so a turned graphic may pass although it
    // lies just outside. An area of 100 by 40 with overhang 5 has half sides 55 and 25; turned by
    // 90 degrees it is tested as 50 by 110.
    bool inSight(const Mat4& place, Bounds2D area, float overhang) const {
        if (windows.empty()) return true;
        const auto& [window, toPlane] = windows.back();
        Vec2 half = area.size() * 0.5f + overhang;
        Vec2 center = flat(Vec3(toPlane * (place * Vec4(area.center(), 0, 1))));
        Vec2 right = flat(Vec3(toPlane * place[0])) * half.x, up = flat(Vec3(toPlane * place[1])) * half.y;
        return window.overlaps(Bounds2D::around(center, (glm::abs(right) + glm::abs(up)) * 2.0f));
    }
    void graphic(Graphic& graphic, const Sight& sight) {
        const Object& object = graphic.object();
        if (sight.alpha < invisible || !object.rectangle()) return;
        Bounds2D area = object.rectangle()->area();
        if (!inSight(object.matrix(), area, graphic.overhang())) return;
        // Begins the painting anew, so that what was painted below is given up. An open clip rules
        // this out, because the image might then cover only part of the screen. Canvases come
        // lowest first, so the last image to get here is the topmost.
        if (overlay && windows.empty() && hidesAll(graphic, sight)) {
            backdrop = static_cast<Image&>(graphic);
            painter.begin(View::ofPixels(screenSize()));
        }
        painter.setPlace(object.matrix());
        painter.setTint(Color::white.withAlpha(sight.alpha));
        painter.setEye(eyeOf(graphic));
        drawInGreys(isInGreys(graphic));
        guarded(graphic, "draw", [&] { graphic.draw(painter, area); });
    }
    // Cameras see the others by themselves.
    void thing(Drawn& thing, const Sight& sight) {
        if (!overlay || sight.alpha < invisible) return;
        painter.setPlace(thing.object().matrix());
        painter.setTint(Color::white.withAlpha(sight.alpha));
        painter.setEye(eyeOf(thing));
        drawInGreys(isInGreys(thing));
        guarded(thing, "paint", [&] { thing.paint(painter); });
    }
    bool enter(RectMask& clip) {
        const Object& object = clip.object();
        Bounds2D area = object.rectangle()->area();
        // Has to refuse before anything is pushed: walk then skips the children and also leave,
        // which would have popped it.
        if (!inSight(object.matrix(), area, 0)) return false;
        painter.setPlace(object.matrix());
        painter.pushClip(area);
        Mat4 flatScale = object.matrix();
        // A depth scale of zero would leave the matrix without an inverse. Only x and y of the
        // result are used, so any depth axis off the plane will do, and this one replaces the
        // column.
        if (glm::length(Vec3(flatScale[2])) < 1e-6f) flatScale[2] = Vec4(0, 0, 1, 0);
        windows.push_back({area, glm::inverse(flatScale)});
        return true;
    }
    void leave(RectMask&) {
        painter.popClip();
        windows.pop_back();
    }
};

void drawOverlays() {
    static Painter& painter = *new Painter;
    painter.begin(View::ofPixels(screenSize()));
    // Cleared before the walk, which sets it again if a graphic still hides all; otherwise an old
    // backdrop would outlive its page.
    backdrop = nullptr;
    for (auto& canvas : shownCanvases())
        if (!canvas->eye()) drawCanvas(*canvas, painter);
    painter.finish();
}
PhaseHook overlays(Phase::draw, 100, drawOverlays);

// Asked before the canvases are drawn, so that what uncovers the world shows it at once.
[[maybe_unused]] const bool hiding = (
    worldIsHidden =
        [] {
            BackdropFinder finder;
            // Without a backdrop from the last drawing the answer is no, and the walk is spared.
            if (backdrop && backdrop->active())
                for (auto& canvas : shownCanvases())
                    if (!canvas->eye()) walk(canvas->object(), {}, finder);
            return finder.found;
        },
    true);

void drawBefore(Painter& painter, const Camera& camera) {
    for (auto& canvas : shownCanvases()) {
        Ref<Camera> eye = canvas->eye();
        // Overlays have no eye and are drawn elsewhere. A canvas of kind camera belongs to its own
        // camera alone, while one of kind world goes on to the layer test for whichever camera is
        // painting.
        if (!eye || (canvas->kind == Canvas::Kind::camera && eye != camera)) continue;
        if (!camera.seesLayer(canvas->object().layer)) continue;
        painter.setSort(canvas->layer, canvas->order, painter.distanceOf(canvas->object().position()));
        painter.keepSharp();
        drawCanvas(*canvas, painter);
    }
}
PaintHook inTheWorld(drawBefore);

Color tintOfGraphic(const Component& part) {
    return part.classInfo().role == uiRole::graphic ? static_cast<const Graphic&>(part).color : Color::white;
}
// The comma expression sets the hook while the program starts; the constant exists only to make
// that happen.
[[maybe_unused]] const bool tinting = (tintOnCanvas = tintOfGraphic, true);
}  // namespace

void drawCanvas(const Canvas& canvas, Painter& painter) {
    // Having no eye is what makes an overlay here, so a canvas of kind camera that finds no camera
    // is drawn as one too.
    Drawer drawer{painter, !canvas.eye()};
    walk(canvas.object(), {}, drawer);
    // The walk leaves the tint, eye and greys of the last graphic behind; without these resets,
    // whatever is painted next would take them over.
    painter.setTint(Color::white);
    painter.setEye(Eye::bare);
    drawInGreys(false);
}
