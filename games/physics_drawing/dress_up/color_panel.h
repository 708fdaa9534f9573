#pragma once
#include "engine/ui/image.h"
#include "games/physics_drawing/dress_up/color_picker.h"

namespace physics_drawing::dress_up {

// A swatch: a tap on it gives its colour to the picker.
class ShiningNotesColorBlockItem : public Component {
public:
    Ref<Image> image;

    void Initialize(Color color) { image->color = color; }
    void started() override;
    FIELDS(image)
};

// Lets the graphic on its object take the colours that are picked.
class ShiningNotesColorWheelTracker : public Component {
public:
    void TrackColor(ShiningNotesColorPicker& picker);
    void SetColor(Color color) { get<Graphic>()->color = color; }
    FIELDS()
};

// The page with picker and swatches. It is open for one thing at a time.
class ShiningNotesColorPickerObjView : public Component {
public:
    Ref<ShiningNotesColorPicker> ColorPicker;
    Ref<Button> CloseBtn, MaskBtn, SaveColorBtn;
    Ref<Image> PreviewImage;
    Ref<Object> PresetColorContainer, presetColorTemplate;
    Ref<Object> SaveColorContainer, saveColorTemplate;
    int MaxSavedColors = 5;  // the newest come first

    void open(const Picture& preview, const std::vector<Color>& colors,
              const std::vector<Ref<ShiningNotesColorWheelTracker>>& trackers);
    void SetColorBlocks(const std::vector<Color>& colors);
    void AddColorHistory();
    void CloseColorPickerPanel();

    void started() override;
    FIELDS(ColorPicker, CloseBtn, MaskBtn, SaveColorBtn, PreviewImage, PresetColorContainer,
           presetColorTemplate, SaveColorContainer, saveColorTemplate, MaxSavedColors)
};

// Opens that page for the doll's skin.
class ShiningNotesSkinColorView : public Component {
public:
    Ref<Button> skinColorButton, RandomBtn;
    Picture SkinSprite;
    std::vector<Ref<ShiningNotesColorWheelTracker>> skinColorWheels;
    Ref<ShiningNotesColorPickerObjView> ColorPickerObjView;
    std::vector<Color> PresetColors;
    Color InitialColor;
    bool IsRandomColor = false;

    void GameStart();
    void OpenSkinColorPanel();
    void RandomSkinColor();
    FIELDS(skinColorButton, RandomBtn, SkinSprite, skinColorWheels, ColorPickerObjView, PresetColors,
           InitialColor, IsRandomColor)
};

}  // namespace physics_drawing::dress_up
