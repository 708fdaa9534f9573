#include "games/shooting/missile_dodge/lesson.h"

#include "games/kit/game_shell.h"
#include "games/kit/on_screen.h"
#include "games/kit/played_with.h"
#include "games/kit/thumbs.h"
#include "games/shooting/missile_dodge/dodge_game.h"

namespace shooting::missile_dodge {

namespace {
const Vec2 firstWay{0.71f, 0.71f};
constexpr float showsFor = 1.5f;    // seconds, at least: long enough to be followed
constexpr int learnedAt = 45;       // points, for a child who has steered
constexpr float arrowAhead = 2.9f;  // units from the plane
constexpr float hesitates = 3;      // seconds

constexpr float closeBehind = 3.4f, closeFromAhead = 8;  // units to a missile
constexpr float itemInSight = 12;
constexpr float alike = 0.9f, ahead = 0.7f;  // cosines of the angles between two ways

Vec2 fromPlane(const Object& thing) {
    return flat(thing.position() - E_M_PlayerController::Instance->object().position());
}

template <class T>
Ref<Object> nearest(float reach, const std::function<bool(const Object&)>& counts) {
    Ref<Object> found;
    for (auto& thing : findAll<T>()) {
        const float far = glm::length(fromPlane(thing->object()));
        if (far < reach && counts(thing->object())) reach = far, found = thing->object();
    }
    return found;
}
}  // namespace

void FlyingLesson::frame() {
    const auto& plane = *E_M_PlayerController::Instance;
    if (skyduel().state() == E_M_GameState::Playing && !learned) {
        learned = plane.steered && skyduel().score >= learnedAt;
        if (learned) HintHand::succeeded();
        const bool first = shown == Vec2(0);
        shownFor += frameTime();
        if (const auto way = wayOut()) point(*way);
        else if (first) point(firstWay);  // nothing is near yet: see how the plane follows
        else if (shownFor > showsFor) point(wayOn());
        if (plane.steered && inHeadset()) hand->hide();  // no finger sends it away, and the gamepad was found
    }
    if (inHeadset()) showArrow();
}

// For a child who has not come far yet, or does nothing.
void FlyingLesson::showArrow() {
    idle = joystick->value == Vec2(0) ? idle + frameTime() : 0;
    const bool needed = E_M_GameManager::Instance->shell().best() < learnedAt || idle > hesitates;
    arrow->setOn(skyduel().state() == E_M_GameState::Playing && !learned && needed);
    arrow->setPosition(E_M_PlayerController::Instance->object().position() + deep(shown * arrowAhead));
    pointUpAlong(*arrow, shown);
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

// Aside, once a missile is so close that it cannot follow. One that comes from ahead is there much sooner.
std::optional<Vec2> FlyingLesson::wayOut() const {
    const Vec2 ownNose = flat(E_M_PlayerController::Instance->object().up());
    const Ref<Object> missile = nearest<E_M_MissileController>(closeFromAhead, [&](const Object& missile) {
        const float follows = (1 + glm::dot(flat(missile.up()), ownNose)) / 2;
        return glm::length(fromPlane(missile)) < mix(closeFromAhead, closeBehind, follows);
    });
    if (!missile) return std::nullopt;
    const Vec2 nose = flat(missile->up()), left{-nose.y, nose.x};
    return glm::dot(fromPlane(*missile), left) < 0 ? left : -left;
}

// To what lies ahead, or straight on.
Vec2 FlyingLesson::wayOn() const {
    const Vec2 nose = flat(E_M_PlayerController::Instance->object().up());
    const Ref<Object> item = nearest<E_M_ItemController>(
        itemInSight, [&](const Object& item) { return glm::dot(normalized(fromPlane(item)), nose) > ahead; });
    return item ? normalized(fromPlane(*item)) : nose;
}

}  // namespace shooting::missile_dodge
