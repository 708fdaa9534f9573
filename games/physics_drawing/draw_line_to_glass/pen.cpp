/*
 * Turns a finger's stroke into the level's line: it costs ink as it grows and falls once it is
 * finished. While the game runs, GlassPen::frame hands on to StrokePen, and the overrides work on
 * the shared `stroke`: mayReach vets a new point, grown gives the newest segment its collider and
 * price, finished makes the whole a body. The pencil follows the accepted points.
 */
#include "games/physics_drawing/draw_line_to_glass/pen.h"

#include "engine/base/heading.h"
#include "engine/device/input.h"
#include "engine/physics/body.h"
#include "engine/physics/search.h"
#include "games/physics_drawing/draw_line_to_glass/draw_line_to_glass.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
constexpr int lineLayer = 9;
constexpr float lineMass = 300;
}  // namespace

// ---- The line

void GlassPen::frame() {
    // The count from before the stroke's own frame shows whether a point was added, so the pencil
    // rocks only in frames in which the line grew.
    const size_t before = stroke ? stroke->points.size() : 0;
    if (game->running()) StrokePen::frame();
    pencil->setOn(stroke && stroke->points.size() > before);
    if (!stroke || game->ink == 0) pencil->object().setOn(false);
}

bool GlassPen::mayBegin() { return game->canDraw; }

// It neither begins on a thing nor crosses one.
bool GlassPen::mayReach(Vec2 place) {
    if (game->ink == 0) return false;
    // The line's own layer is masked out, since the ray ends where its newest collider does and
    // would be stopped by it. So the line may cross itself.
    const ColliderSearch solid{.layers = seenLayers & ~(1u << lineLayer), .triggers = false};
    const std::vector<Vec2>& points = stroke->points;
    if (points.size() < 2) {
        if (colliderAt(place, solid)) return false;
    } else if (castRay(place, normalized(points.back() - place), glm::distance(place, points.back()),
                       solid)) {
        return false;
    }
    pencil->object().setPosition(place);
    pencil->object().setOn(true);
    return true;
}

void GlassPen::grown() {
    const std::vector<Vec2>& points = stroke->points;
    if (points.size() < 2) return;
    // From (0, 0) to (2, 0) the box has its middle at (1, 0) and a length of 2. `way` points
    // backwards, which makes no difference to a box.
    const Vec2 to = points.back(), from = points[points.size() - 2], way = from - to;
    game->spend(glm::length(way));
    Object& piece = *makeObject("Collider", stroke->object());
    piece.layer = lineLayer;
    piece.setLocalPosition(deep((from + to) / 2.0f));
    piece.setAngles({0, 0, angleOf(way)});
    piece.add<BoxCollider>().size = {glm::length(way), stroke->get<Line>()->width};
}

void GlassPen::finished() {
    // One body on the parent carries all the pieces, so they fall as one rigid line, equally heavy
    // whether short or long.
    Body& body = stroke->object().add<Body>();
    body.mass = lineMass;
    game->StopDraw();
}

// It was the only one: all ink is back.
void GlassPen::takenAway() {
    if (!stroke) return;
    // `stroke` is emptied along with the object, for frame() takes a set one as a line still
    // there.
    destroy(std::exchange(stroke, {})->object());
    game->ink = 1;
    game->spend(0);
}

// ---- The pencil

void HCDL_Pencil::started() { startRotation = object().angles().z; }

void HCDL_Pencil::frame() {
    object().setAngles({0, 0, startRotation + angle * std::sin(float(gameTime()) * frequency)});
}

// ---- The hint

void HCDL_Hint::frame() {
    // Read anew in each frame, so the points that Stage::lay exchanges show up without a further
    // call.
    std::vector<Vec3>& points = get<Line>()->points;
    points.clear();
    for (Ref<Object>& place : object().children()) points.push_back(place->position());
}

}  // namespace physics_drawing::draw_line_to_glass
