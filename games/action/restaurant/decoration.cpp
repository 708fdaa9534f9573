/*
 * Moves two small decorations frame by frame: a text that grows to scale 2 and rises for 2 more
 * seconds until it destroys itself, and a picture that scrolls over its model.
 */
#include "games/action/restaurant/decoration.h"

#include "engine/draw/model.h"

namespace action::restaurant {

namespace {
constexpr float growth = 2.7f, full = 2;               // scale
constexpr float riseWhileGrowing = 1.5f, rise = 0.6f;  // units a second
constexpr float staysFor = 2;                          // seconds
}  // namespace

void RK_WorldTextController::frame() {
    const bool grows = object().localScale().x < full;
    // The cap makes the scale end exactly at full, and from there time starts to count.
    if (grows) object().setLocalScale(std::min(object().localScale().x + growth * frameTime(), full));
    else time += frameTime();
    object().move({0, (grows ? riseWhileGrowing : rise) * frameTime(), 0});
    if (time >= staysFor) destroy(object());
}

void RK_TextureScroller::lateFrame() {
    // Keeping just the remainder stops offset from growing without end and losing precision.
    offset = std::fmod(offset + damper * frameTime(), 1.0f);
    get<Model>()->own().pictureOffset = {0, offset};
}

}  // namespace action::restaurant
