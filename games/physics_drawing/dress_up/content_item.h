#pragma once
#include "games/physics_drawing/dress_up/color_panel.h"
#include "games/physics_drawing/wardrobe/garment.h"

namespace physics_drawing::dress_up {

// A piece in the open trunk. A tap puts it on the doll, another one takes it off.
class ShiningNotesContentItem : public Component {
public:
    Ref<Image> IconImage;
    Ref<Button> CloseBtn, ColorWheelBtn;
    Ref<Object> chosen;  // lies behind a piece that the doll wears
    Ref<ShiningNotesColorPickerObjView> ColorPickerObj;

    int ContentIndex = 0;
    Ref<Image> TargetPivotImg;  // where the doll wears pieces of this kind
    Picture ContentSprite, NoneSprite;
    bool IsMultipleSelected = false, IsSelected = false, IsColorWheel = false;
    std::vector<Color> PresetColors;
    Ref<Image> selectedImage;  // its own copy of the pivot, where several pieces are worn at once
    std::function<void(int index, bool selected)> IsSelectedAction;

    void Initialize(const Picture& icon);  // once all of the above is set
    void SelectContent();
    void DeselectContent();
    void openColorPanel();

    void started() override;
    void frame() override;
    FIELDS(IconImage, CloseBtn, ColorWheelBtn, chosen)

private:
    Ref<Image> GetTargetImageObj();
    void VisualizeSelectStatus(bool isSelected);
};

}  // namespace physics_drawing::dress_up
