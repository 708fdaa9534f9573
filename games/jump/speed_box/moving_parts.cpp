/*
 * Small components that move, turn, recolour, hide, flip or merge objects of a scene. The largest
 * one sends objects to and fro: each has a course for place, turn and size, and in every late
 * frame a course names its goal, the object moves part of the way, and the course checks whether
 * it has arrived. The others stand alone.
 */
#include "games/jump/speed_box/moving_parts.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/base/smoothing.h"
#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/world/tween.h"
#include "games/jump/speed_box/easing.h"

namespace jump::speed_box {

namespace {
// Each step covers only a share of what is left, so the goal itself is hardly ever met; this close
// counts as there.
constexpr float near = 0.2f;
constexpr float shownFor = 1;  // seconds before it begins to go

// In slow motion they all but stand still.
float part(float lerp) { return std::clamp(frameTime() * easeLerp(lerp) * timeScale(), 0.0f, 1.0f); }
}  // namespace

// ---- To and fro

void SpeedBox_ObstacleDynamic::enabled() {
    // Courses match Objects by index, so both need the same order and length. The way back leads
    // to where the thing was when enabled.
    courses.clear();
    for (const SpeedBox_DynamicInfo& info : Objects) {
        const Object& thing = *info.Transform;
        courses.push_back({{thing.localPosition()}, {thing.localAngles()}, {thing.localScale()}});
    }
}

std::optional<Vec3> SpeedBox_ObstacleDynamic::Course::goal(const SpeedBox_Dynamic& how) {
    if (!how.Enable) return {};
    if (waits > 0) {
        // The frame in which the wait runs out still stands still; moving starts with the next.
        waits -= frameTime();
        return {};
    }
    return back ? start : how.To;
}

void SpeedBox_ObstacleDynamic::Course::reached(const SpeedBox_Dynamic& how, float distance) {
    if (distance > near) return;
    back = !back;
    waits = how.Delay;
}

void SpeedBox_ObstacleDynamic::lateFrame() {
    for (size_t i = 0; i < Objects.size(); i++) {
        const auto& [thing, position, rotation, scale] = Objects[i];
        auto& [place, turn, size] = courses[i];
        if (auto goal = place.goal(position)) {
            // A Lerp of 0.5 eases to 0.5 * 0.5 * 0.5 = 0.125, which at 60 frames a second and
            // normal time scale is about 0.002 of the remaining way in each frame.
            thing->setLocalPosition(mix(thing->localPosition(), *goal, part(position.Lerp)));
            place.reached(position, glm::distance(thing->localPosition(), *goal));
        }
        if (auto goal = size.goal(scale)) {
            thing->setLocalScale(mix(thing->localScale(), *goal, part(scale.Lerp)));
            size.reached(scale, glm::distance(thing->localScale(), *goal));
        }
        if (rotation.Enable && rotation.AutoRotate) {
            // Here To is a rate, not a goal: 2 degrees with a Lerp of 0.5 make 60 degrees a
            // second, without turning back or waiting.
            thing->rotate(rotation.To * rotation.Lerp * frameTime() * 60.0f);
        } else if (auto goal = turn.goal(rotation)) {
            const Quat to = turnFromAngles(*goal);
            thing->setLocalTurn(mixRound(thing->localTurn(), to, part(rotation.Lerp)));
            turn.reached(rotation, angleBetween(thing->localTurn(), to));
        }
    }
}

void SpeedBox_AutoRotate::lateFrame() { object().rotate({0, 0, Speed * frameTime()}); }

// ---- Colours and pictures

void SpeedBox_ColorChanger::started() {
    every(1, ColorRate, [this] { goal = pick(ColorArray); });
}

void SpeedBox_ColorChanger::frame() {
    // Empty until the first colour is picked; until then the model keeps its own.
    if (!goal) return;
    Surface& surface = get<Model>()->own();
    // Capped at 1, so a long frame lands on the goal instead of going past it.
    const float step = std::min(frameTime() * Lerp, 1.0f);
    surface.color = mix(surface.color, *goal, step);
    surface.rim = mix(surface.rim, *goal, step);
}

Routine SpeedBox_DesactiveInTime::hideInTime() {
    Ref<Image> image = FadeImage ? get<Image>() : Ref<Image>();
    // An earlier run has left the image faded out, so it has to be made visible again.
    if (image) image->color.a = 1;
    co_await seconds(shownFor);
    if (image) change(*image, image->color.a, 0, Time);
    co_await seconds(Time);
    object().setOn(false);
}

// The camera draws on a picture, which a canvas then turns over.
void SpeedBox_InvertCamera::enabled() {
    Ref<Camera> camera = get<Camera>();
    camera->pictureSize = screenSize();
    shown = makeObject("Upside down");
    shown->add<Canvas>();
    CameraImage& image = makeObject("Picture", shown)->add<CameraImage>();
    image.camera = camera;
    // The picture covers the screen and would otherwise take the touches meant for what lies
    // below.
    image.touchable = false;
    image.object().rectangle()->setSize(shown->rectangle()->size());
    image.object().setLocalScale({1, -1, 1});
}

void SpeedBox_InvertCamera::disabled() {
    get<Camera>()->pictureSize = Vec2(0);
    if (shown) destroy(shown);
}

// ---- One mesh

void SpeedBox_CombineMesh::DoCombine() {
    MeshShape whole;
    const Mat4 toMine = glm::inverse(object().matrix());
    for (auto& part : object().getAllBelow<Model>()) {
        // The object's own model is left out: its mesh is replaced by the whole, not added to it.
        if (&part->object() == &object()) continue;
        // Goes from the part's space through the world into this object's, so the merged mesh
        // keeps its place and follows the object.
        whole.add(part->mesh.shape(), toMine * part->object().matrix());
        part->object().setOn(false);
    }
    Ref<Model> mine = get<Model>();
    (mine ? *mine : object().add<Model>()).mesh = Mesh(std::move(whole));
}

}  // namespace jump::speed_box
