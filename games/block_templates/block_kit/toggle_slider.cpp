/*
 * Turns touches and calls into one on or off state and moves the handle to match. Positions count
 * from the middle of the slide area, and the blend is read back from the handle, so it follows
 * drags and slides alike.
 */
#include "games/block_templates/block_kit/toggle_slider.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"

namespace block_templates {

void ToggleSlider::SetToggle(bool on, bool animate) {
    isOn = on;
    OnValueChanged(on);
    slideHome(animate);
}

void ToggleSlider::slideHome(bool animate) {
    const float x = isOn ? reach() : -reach();
    // A slide still under way would go on moving the handle away from its new place.
    BlockPuzzleUIAnimation::DestroyAllAnimations(handle->object());
    if (animate && handleAnimSpeed > 0)
        easedOut(BlockPuzzleUIAnimation::PositionX(handle->object(), {}, x, handleAnimSpeed));
    else handle->setAnchoredPosition({x, 0});
}

void ToggleSlider::follow(const Pointer& pointer, bool pressed) {
    // With a reach of 50, a finger at 80 counts as 50. On release, above 0 means on and exactly 0
    // means off.
    const float x = std::clamp(localPoint(handleSlideArea->object(), pointer.position).x, -reach(), reach());
    if (pressed && handleFollowsMouse) {
        BlockPuzzleUIAnimation::DestroyAllAnimations(handle->object());
        handle->setAnchoredPosition({x, 0});
    } else if ((x > 0) != isOn) {
        SetToggle(x > 0, true);
    } else if (!pressed) {
        slideHome(true);
    }
}

void ToggleSlider::lateFrame() {
    const float part = partOf(-reach(), reach(), handle->anchoredPosition().x);
    if (handleColorGraphic) handleColorGraphic->color = mix(handleOffColor, handleOnColor, part);
    if (onText) onText->color.a = part;
    if (offText) offText->color.a = 1 - part;
}

}  // namespace block_templates
