#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace physics_drawing::dress_up {

// A ring of hues around a square, in which the colour grows stronger to the right and brighter upward.
class ShiningNotesColorPicker : public Graphic {
public:
    enum class PointerDownLocation { HueCircle, SVSquare, Outside };
    static inline Ref<ShiningNotesColorPicker> Instance;

    // In parts of the largest square that fits into its rectangle. The ring ends at that square's sides.
    float hueCircleInner = 0.36f;
    float svSquareSize = 0.235f;  // half an edge
    Ref<Slider> redSlider, greenSlider, blueSlider;
    Ref<Text> redValueText, greenValueText, blueValueText;
    Signal<Color> onColorChanged;

    float h = 0, s = 0, v = 1;
    Color picked() const { return fromHsv({h, s, v}); }
    void pick(Color color);  // leaves the sliders as they are

    void created() override;
    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer&) override { pointerDownLocation = PointerDownLocation::Outside; }
    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic, hueCircleInner, svSquareSize, redSlider, greenSlider, blueSlider, redValueText,
              greenValueText, blueValueText, onColorChanged)

private:
    void ApplyColor();
    void UpdateRGBUI();
    void UpdateColorFromRGB();
    void follow(Vec2 place);
    Vec2 GetRelativePosition(const Pointer& pointer) const;
    void drawRing(Painter& painter, Vec2 middle, float edge) const;
    void drawSquare(Painter& painter, Vec2 middle, float edge) const;

    PointerDownLocation pointerDownLocation = PointerDownLocation::Outside;
    bool isUpdating = false;  // colour and sliders change each other
};

// Shows the picker's colour.
class ShiningNotesColorPreview : public Component {
public:
    Ref<Graphic> previewGraphic;
    Ref<ShiningNotesColorPicker> colorPicker;

    void enabled() override;
    FIELDS(previewGraphic, colorPicker)
};

}  // namespace physics_drawing::dress_up
