/*
 * Keeps an on or off state that code changes through SetToggle() and a finger through follow(),
 * where a press or drag passes true and letting go passes false.
 */
#pragma once
// A switch whose handle can be dragged, and whose colour and texts blend as it goes.
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

class ToggleSlider : public BlockPuzzleUIBehaviour {
public:
    bool defaultIsOn = false;
    Ref<Rectangle> handle, handleSlideArea;
    // This is a duration, so a larger value is slower; at 0 the handle jumps.
    float handleAnimSpeed = 0.2f;  // seconds
    // When false, a press or drag across the middle switches at once and the handle slides over by
    // itself.
    bool handleFollowsMouse = true;
    Ref<Graphic> handleColorGraphic, onText, offText;
    Color handleOnColor, handleOffColor;
    Signal<bool> OnValueChanged;

    bool IsOn() const { return isOn; }
    void Toggle() { SetToggle(!isOn, true); }
    void SetToggle(bool on, bool animate);

    // This raises OnValueChanged as well, even for an unchanged state, so those already listening
    // get the starting value.
    void started() override { SetToggle(defaultIsOn, false); }
    void lateFrame() override;
    void pointerDown(const Pointer& pointer) override { follow(pointer, true); }
    void drag(const Pointer& pointer) override { follow(pointer, true); }
    void pointerUp(const Pointer& pointer) override { follow(pointer, false); }
    FIELDS_OF(BlockPuzzleUIBehaviour, defaultIsOn, handle, handleSlideArea, handleAnimSpeed,
              handleFollowsMouse, handleColorGraphic, onText, offText, handleOnColor, handleOffColor,
              OnValueChanged, Toggle)

private:
    void follow(const Pointer& pointer, bool pressed);
    void slideHome(bool animate);
    float reach() const { return handleSlideArea->width() / 2; }

    bool isOn = false;
};

}  // namespace block_templates
