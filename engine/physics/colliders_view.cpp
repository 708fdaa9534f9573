/*
 * Draws collider outlines in two passes, both silent until the switch is on. The pass for each
 * camera draws flat colliders that lie in the world and then the solid ones, which the solver
 * hands back line by line. The later overlay pass draws flat colliders measured in screen pixels,
 * with a painter of its own.
 */
#include "engine/physics/colliders_view.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawn.h"
#include "engine/physics/physics2d.h"
#include "engine/physics/physics3d.h"

namespace {
bool isShown = false;
constexpr float thickness = 0.004f;  // of the lines, as a part of the screen's height
constexpr int steps = 24;            // of a round corner's full circle
constexpr int onTop = 30000;         // order among drawn things

Color colorOf(const AnyCollider& collider) { return Color::hex(collider.trigger ? 0xFF8A1F : 0x1FC46B); }

void outline(Painter& painter, const std::vector<Vec3>& points, Color color, float width, bool closed) {
    std::vector<Painter::LinePoint> line;
    for (Vec3 point : points) line.push_back({point, width, color});
    painter.line(line, closed);
}

void drawFlat(Painter& painter, bool onScreen, float width) {
    for (Collider* collider : physics2D().colliders) {
        if (collider->absent() || Physics2D::isOnScreen(*collider) != onScreen) continue;
        const Hulls& hulls = Physics2D::hullsOf(*collider);
        float depth = onScreen ? 0 : collider->object().position().z;
        for (const auto& hull : hulls.hulls) {
            auto corners = hulls.pointsOf(hull);
            std::vector<Vec3> points;
            Vec2 along = corners.back() - corners.front();
            // Starts square to the core line, so that the first half circle goes round the last
            // corner and the rest round the first. For a core from (0, 0) to (2, 0) the angle runs
            // from -90 to 90 degrees at (2, 0), then on to 270 at (0, 0). A single corner gives a
            // plain circle.
            float start = hull.radius > 0 ? std::atan2(along.y, along.x) - pi / 2 : 0;
            for (int i = 0; hull.radius > 0 && i <= steps; i++) {
                float angle = start + 2 * pi * float(i) / steps;
                Vec2 center = i <= steps / 2 ? corners.back() : corners.front();
                points.push_back(deep(center + hull.radius * Vec2(std::cos(angle), std::sin(angle)), depth));
            }
            if (hull.radius == 0)
                for (Vec2 corner : corners) points.push_back(deep(corner, depth));
            // Two corners without a radius are a bare line, which must not be closed.
            outline(painter, points, colorOf(*collider), width, corners.size() != 2 || hull.radius > 0);
        }
    }
}

// The solver can take its shapes apart into lines by itself.
struct Wires : btIDebugDraw {
    Painter& painter;
    // Set before each collider is drawn; the colour that the solver passes with a line is ignored.
    Color color;
    float width = 0;
    explicit Wires(Painter& painter) : painter(painter) {}
    void drawLine(const btVector3& from, const btVector3& to, const btVector3&) override {
        outline(painter, {vec3(from), vec3(to)}, color, width, false);
    }
    void drawContactPoint(const btVector3&, const btVector3&, btScalar, int, const btVector3&) override {}
    void reportErrorWarning(const char*) override {}
    void draw3dText(const btVector3&, const char*) override {}
    void setDebugMode(int) override {}
    int getDebugMode() const override { return DBG_DrawWireframe; }
};

PaintHook world([](Painter& painter, const Camera& camera) {
    if (!isShown) return;
    painter.setPlace(Mat4(1));
    painter.setSort("RenderInFront", onTop);
    float height = 2 * camera.halfSize(camera.perspective ? 10.0f : 0.0f).y;
    drawFlat(painter, false, height * thickness);
    Wires wires(painter);
    wires.width = height * thickness;
    for (Collider3D* collider : physics3D().colliders) {
        if (collider->absent()) continue;
        wires.color = colorOf(*collider);
        physics3D().draw(*collider, wires);
    }
});

PhaseHook overlays(Phase::draw, 1000, [] {
    if (!isShown) return;
    // Made at the first use and never deleted, so no destructor runs for it at exit.
    static Painter& painter = *new Painter;
    painter.begin(View::ofPixels(screenSize()));
    drawFlat(painter, true, screenSize().y * thickness);
    painter.finish();
});
}  // namespace

void showColliders(bool shown) { isShown = shown; }
