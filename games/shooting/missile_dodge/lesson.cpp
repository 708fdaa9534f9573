#include "games/shooting/missile_dodge/lesson.h"

#include "games/kit/on_screen.h"
#include "games/shooting/missile_dodge/dodge_game.h"

namespace shooting::missile_dodge {

namespace {
constexpr float showsFor = 1.5f;  // seconds, at least: long enough to be followed

constexpr float alike = 0.9f;  // cosine of the angle between two ways
constexpr float ahead = 0.7f, itemInSight = 12;

Vec2 fromPlane(const Object& thing) {
    return flat(thing.position() - E_M_PlayerController::Instance->object().position());
}

template <class T>
Ref<Object> nearest(float reach, const std::function<bool(Vec2 way)>& counts) {
    Ref<Object> found;
    for (auto& thing : findAll<T>()) {
        const Vec2 way = fromPlane(thing->object());
        if (glm::length(way) < reach && counts(way)) reach = glm::length(way), found = thing->object();
    }
    return found;
}
}  // namespace

void FlyingLesson::frame() {
    const auto& plane = *E_M_PlayerController::Instance;
    if (skyduel().state() != E_M_GameState::Playing || learned) return;
    if (plane.steered && skyduel().score >= learnedAt) {
        learned = true;
        HintHand::succeeded();
        return;
    }
    const bool first = shown == Vec2(0);
    shownFor += frameTime();
    if (const auto way = wayOut()) point(*way);
    else if (first) point(normalized(Vec2(1, 1)));  // nothing is near yet: see how the plane follows
    else if (shownFor > showsFor) point(wayOn());
}

void FlyingLesson::point(Vec2 way) {
    const bool first = shown == Vec2(0);
    if (glm::dot(way, shown) < alike) shownFor = 0;
    shown = way;
    const Bounds2D base = areaOnScreen(*joystick->base);
    const Vec2 from = base.center(), to = from + way * base.size() / 2.0f;
    if (first) hand->slide(from, to);
    else hand->aim({from, to});
}

// Aside, once a missile is so close that it cannot follow.
std::optional<Vec2> FlyingLesson::wayOut() const {
    const Ref<Object> missile = nearest<E_M_MissileController>(closeMissile, [](Vec2) { return true; });
    if (!missile) return std::nullopt;
    const Vec2 nose = flat(missile->up()), left{-nose.y, nose.x};
    return glm::dot(fromPlane(*missile), left) < 0 ? left : -left;
}

// To what lies ahead, or straight on.
Vec2 FlyingLesson::wayOn() const {
    const Vec2 nose = flat(E_M_PlayerController::Instance->object().up());
    const Ref<Object> item = nearest<E_M_ItemController>(
        itemInSight, [&](Vec2 way) { return glm::dot(normalized(way), nose) > ahead; });
    return item ? normalized(fromPlane(*item)) : nose;
}

}  // namespace shooting::missile_dodge
