/*
 * Builds the table from a stored plan: copies of the stack template, plates put on them from the
 * bottom up, then furniture and camera fitted round them. created() keeps a strict order, since
 * the radius needs the middle from CalcCenter(), and furnish() and frameView() need both.
 * started() hangs the camera on CenterPoint and gives that point to the input manager, so turning
 * it carries the camera round the stacks.
 */
#include "games/sorting/plate_stacking/level.h"

#include "engine/draw/camera.h"
#include "games/sorting/plate_stacking/camera_controls.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::plate_stacking {
namespace {
constexpr float stackRadius = 0.6f, tableRim = 0.45f;
constexpr float cameraDistance = 20;
constexpr float viewMargin = 0.3f, smallestView = 3;
}  // namespace

void PlateStackedLevelProperties::created() {
    const LevelPlan& plan = LevelManager::Instance()->CurrentLevel(*Levels);
    Time = plan.Time;
    GameManager::Instance()->Prize = Prize = plan.Prize;
    for (const StackPlan& one : plan.stacks) {
        CubeGroups.push_back(copy(stack, one.place(), Quat(1, 0, 0, 0), Ref<Object>(object())));
        for (char sign : one.plates) {
            Ref<PlateStackedItem> made = copy(plate, Ref<Object>(CubeGroups.back()->object()));
            made->ItemColor = colorOfSign(sign);
            CubeGroups.back()->putOnTop(made);
        }
    }
    CalcCenter();

    float radius = 0;
    for (const Ref<PlateStackedCubeGroup>& one : CubeGroups) {
        one->CheckUp();
        const Vec3 way = one->object().position() - CenterPoint->position();
        radius = std::max(radius, std::hypot(way.x, way.z) + stackRadius);
    }
    furnish(radius + tableRim);
    frameView(radius, plan.tallest);
}

void PlateStackedLevelProperties::started() {
    mainCamera()->object().setParent(CenterPoint);
    // The manager sets its instance in created(), so this waits for the later stage.
    PlateStackedInputManager::instance->_point = CenterPoint;
}

void PlateStackedLevelProperties::CalcCenter() {
    Vec3 sum(0);
    for (const Ref<PlateStackedCubeGroup>& one : CubeGroups) sum += one->object().position();
    CenterPoint = makeObject("Center", object());
    CenterPoint->setPosition(Vec3(sum.x, 0, sum.z) / float(std::max<size_t>(CubeGroups.size(), 1)));
}

void PlateStackedLevelProperties::furnish(float radius) {
    table->setPosition(CenterPoint->position());
    table->setLocalScale({radius, 1, radius});
    room->setPosition(CenterPoint->position());
    for (const Ref<Object>& thing : room->children()) {
        const Vec3 place = thing->localPosition();
        // The push adds to the present place, so a second call would move everything outwards
        // again.
        thing->setLocalPosition(place + normalized(Vec3(place.x, 0, place.z)) * radius);
    }
}

// All stacks stay in sight, however the table is turned.
void PlateStackedLevelProperties::frameView(float radius, float tallest) {
    // On the screen a flat disc reaches radius * up.z to either side of its middle, and a tall
    // stack is reckoned to stand at 0.6 of the radius. With up (0, 0.6, 0.8), radius 5 and tallest
    // 4, lowest is -4 and highest 4.8, so half the height is 4.4 and the aim moves up by 0.4.
    Camera& camera = *mainCamera();
    const Vec3 up = camera.object().up();
    const float lowest = -radius * up.z,
                highest = std::max(radius * up.z, radius * up.z * 0.6f + tallest * up.y);
    const Vec3 middle = CenterPoint->position() + up * (lowest + highest) / 2.0f;
    camera.object().setPosition(middle - camera.object().forward() * cameraDistance);
    camera.size =
        std::max(std::max((highest - lowest) / 2, radius / camera.aspect()) + viewMargin, smallestView);
}

}  // namespace sorting::plate_stacking
