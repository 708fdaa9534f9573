/*
 * Links the colour picker to the graphics being coloured. open() fills the page and subscribes the
 * trackers to the picker's onColorChanged; from then on a picked colour reaches each of them,
 * until CloseColorPickerPanel cuts them off. The skin view opens this page with its own wheels and
 * presets, and its buttons do nothing before GameStart().
 */
#include "games/physics_drawing/dress_up/color_panel.h"

#include "engine/base/random.h"

namespace physics_drawing::dress_up {

void ShiningNotesColorBlockItem::started() {
    // The colour is read at the click, so Initialize may come before or after this.
    get<Button>()->onClick.add(*this, [this] { ShiningNotesColorPicker::Instance->pick(image->color); });
}

void ShiningNotesColorWheelTracker::TrackColor(ShiningNotesColorPicker& picker) {
    // Drops its own earlier subscription first, so that opening twice does not leave it subscribed
    // twice.
    picker.onColorChanged.removeAllOf(*this);
    picker.onColorChanged.add(*this, [this](Color color) { SetColor(color); });
}

// ---- The page

void ShiningNotesColorPickerObjView::started() {
    CloseBtn->onClick.add(*this, [this] { CloseColorPickerPanel(); });
    MaskBtn->onClick.add(*this, [this] { CloseColorPickerPanel(); });
    SaveColorBtn->onClick.add(*this, [this] { AddColorHistory(); });
}

void ShiningNotesColorPickerObjView::open(const Picture& preview, const std::vector<Color>& colors,
                                          const std::vector<Ref<ShiningNotesColorWheelTracker>>& trackers) {
    object().setOn(true);
    PreviewImage->picture = preview;
    SetColorBlocks(colors);
    // Needs at least one tracker, whose colour the picker starts from. This comes before the
    // trackers subscribe, so that the starting colour is not passed on to the others.
    ColorPicker->pick(trackers.front()->get<Graphic>()->color);
    for (const auto& tracker : trackers) tracker->TrackColor(*ColorPicker);
}

// Only the presets are replaced; the saved colours stay from one opening to the next.
void ShiningNotesColorPickerObjView::SetColorBlocks(const std::vector<Color>& colors) {
    for (const auto& block : PresetColorContainer->children()) destroy(block);
    for (const Color color : colors)
        copy(presetColorTemplate, PresetColorContainer)->get<ShiningNotesColorBlockItem>()->Initialize(color);
}

void ShiningNotesColorPickerObjView::AddColorHistory() {
    // New colours go to the front, so the last child is the oldest. With 5 saved, the fifth goes
    // and the new one makes 5 again. MaxSavedColors has to be at least 1, or an empty row would be
    // asked for child -1.
    if (SaveColorContainer->childCount() >= MaxSavedColors)
        destroyNow(SaveColorContainer->child(SaveColorContainer->childCount() - 1));
    const Ref<Object> block = copy(saveColorTemplate, SaveColorContainer);
    block->get<ShiningNotesColorBlockItem>()->Initialize(ColorPicker->picked());
    block->setFirst();
}

void ShiningNotesColorPickerObjView::CloseColorPickerPanel() {
    // Removes all listeners, not just the trackers: anything else that listens to this picker has
    // to subscribe again.
    ColorPicker->onColorChanged.clear();
    object().setOn(false);
}

// ---- Skin

void ShiningNotesSkinColorView::GameStart() {
    skinColorButton->onClick.add(*this, [this] { OpenSkinColorPanel(); });
    RandomBtn->onClick.add(*this, [this] { RandomSkinColor(); });
    for (const auto& skin : skinColorWheels) skin->SetColor(InitialColor);
}

void ShiningNotesSkinColorView::OpenSkinColorPanel() {
    ColorPickerObjView->open(SkinSprite, PresetColors, skinColorWheels);
}

void ShiningNotesSkinColorView::RandomSkinColor() {
    if (!IsRandomColor) return;
    // Drawn once, before the loop, so that all parts of the skin get the same colour.
    const Color color = pick(PresetColors);
    for (const auto& skin : skinColorWheels) skin->SetColor(color);
}

}  // namespace physics_drawing::dress_up
