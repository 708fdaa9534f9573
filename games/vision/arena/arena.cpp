#include "games/vision/arena/arena.h"

#include "engine/draw/particles.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/timers.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"
#include "games/kit/pops.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision {

namespace {
constexpr float burstTime = 0.8f, pointsRise = 0.9f;
constexpr float popTime = 0.25f;
constexpr int mostRedraws = 8;
constexpr Vec2 ofThing[]{{0, 0}, {0.7f, 0}, {-0.7f, 0}, {0, 0.7f}, {0, -0.7f}};  // its middle and its sides
}  // namespace

void Burst::showAt(const Sprite& thing, int worth) {
    Ref<Burst> burst = copy(Ref<Burst>(*this), thing.object().position());
    const Color color = thing.color.withAlpha(1);  // it may be in the middle of a blink
    burst->get<Particles>()->setColor(color);
    burst->get<Particles>()->setOn(worth > 0);

    WorldText& label = *burst->points;
    label.text = (worth > 0 ? "+" : "") + std::to_string(worth);
    label.color = color;
    keepInView(label.object(), {1.2f, 1 + 2 * pointsRise});  // all the way up
    moveBy(label.object(), {0, pointsRise, 0}, burstTime).ease(Ease::OutQuad);
    change(label, label.color.a, 0, burstTime).ease(Ease::InCubic);
    destroyAfter(burst->object(), burstTime);
}

void popUp(Object& thing) { growIn(thing, 0.3f, popTime); }

bool underControls(Vec2 spot) {
    return std::ranges::any_of(uiUnder(pointOnScreen(spot)),
                               [](const Ref<Object>& one) { return !one->getAbove<TakesInput>(); });
}

Vec2 openSpot() {
    Vec2 spot = freeSpot();
    const auto covered = [&] {
        return std::ranges::any_of(ofThing, [&](Vec2 part) { return underControls(spot + part); });
    };
    for (int i = 0; i < mostRedraws && covered(); i++) spot = freeSpot();
    return spot;
}

bool inView(const Object& thing) {
    return Bounds2D::around({0, 0}, viewCorner() * 2.0f).contains(flat(thing.position()));
}

void keepInView(Object& thing, Vec2 size) {
    const Vec2 reach = viewCorner() - size / 2.0f;
    thing.setPosition(glm::clamp(flat(thing.position()), -reach, reach));
}

}  // namespace vision
