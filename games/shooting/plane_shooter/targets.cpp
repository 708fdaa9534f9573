#include "games/shooting/plane_shooter/targets.h"

#include "engine/base/random.h"
#include "engine/physics/body3d.h"

namespace shooting::plane_shooter {

namespace {
constexpr float before = 0.5f;     // sparks fly in front of what was hit
constexpr float whiteTime = 0.1f;  // seconds
}  // namespace

void PlaneBullet::started() {
    object().move({randomFloat(-pianli, pianli), randomFloat(-pianli, pianli), 0});
    get<Body3D>()->velocity = object().forward() * speed;
}

void PlaneBullet::overlapEnter(const Overlap& hit) {
    const bool breaks = hit.other.name == "zhangaiDestroy";
    if (object().doomed() || (!breaks && hit.other.name != "zhangai")) return;
    if (breaks) hit.other.get<PlaneZhangaiDestroy>()->hit();
    copy(Object_hit, object().position() - Vec3(0, 0, before));
    destroy(object());
}

void PlaneZhangaiDestroy::hit() {
    if (HP <= 0) return;
    if (--HP <= 0) {
        copy(Object_dead, get<Model>()->bounds().center());
        destroy(object());
        return;
    }
    Surface& surface = get<Model>()->own();
    surface.color = Color::white;
    again.cancel();
    again = after(whiteTime, [this] { get<Model>()->own().color = color; });
}

void PlaneExistTime::started() {
    after(eTime, [this] { destroy(object()); });
}

}  // namespace shooting::plane_shooter
