/*
 * Keeps a trunk piece and the image it controls on the doll in step. Taps are merely reported
 * through IsSelectedAction; the owner decides and answers with SelectContent() or
 * DeselectContent(). Where one piece is worn at a time, all items of a kind write to the same
 * pivot image, otherwise each has its own copy.
 */
#include "games/physics_drawing/dress_up/content_item.h"

namespace physics_drawing::dress_up {
namespace {
// Where there is nothing to see, nothing is drawn.
void show(Image& image, const Picture& picture) {
    image.picture = picture;
    image.object().setOn(bool(picture));
}
}  // namespace

void ShiningNotesContentItem::Initialize(const Picture& icon) {
    IconImage->picture = icon;
    // Here the pivot serves as the pattern for the copies and is not worn itself.
    if (IsMultipleSelected) TargetPivotImg->object().setOn(false);
    VisualizeSelectStatus(false);
}

void ShiningNotesContentItem::started() {
    // Sends true for a worn piece too; the owner's select() turns that into taking it off.
    get<Button>()->onClick.add(*this, [this] { IsSelectedAction(ContentIndex, true); });
    CloseBtn->onClick.add(*this, [this] { IsSelectedAction(ContentIndex, false); });
    ColorWheelBtn->onClick.add(*this, [this] { openColorPanel(); });
}

// In the trunk, too, a piece has the colour in which the doll would wear it.
void ShiningNotesContentItem::frame() { IconImage->color = TargetPivotImg->color; }

Ref<Image> ShiningNotesContentItem::GetTargetImageObj() {
    if (!IsMultipleSelected) return TargetPivotImg;
    if (!selectedImage) selectedImage = copy(TargetPivotImg, TargetPivotImg->object().parent());
    return selectedImage;
}

void ShiningNotesContentItem::VisualizeSelectStatus(bool isSelected) {
    IsSelected = isSelected;
    CloseBtn->object().setOn(isSelected);
    ColorWheelBtn->object().setOn(isSelected && IsColorWheel);
    chosen->setOn(isSelected);
}

void ShiningNotesContentItem::SelectContent() {
    VisualizeSelectStatus(true);
    show(*GetTargetImageObj(), ContentSprite);
    if (selectedImage) selectedImage->object().setLast();  // what was put on last lies on top
}

void ShiningNotesContentItem::DeselectContent() {
    VisualizeSelectStatus(false);
    // Without a copy there is nothing to clear, and GetTargetImageObj() would make one just to
    // hide it.
    if (!IsMultipleSelected || selectedImage) show(*GetTargetImageObj(), NoneSprite);
}

void ShiningNotesContentItem::openColorPanel() {
    ColorPickerObj->open(ContentSprite, PresetColors,
                         {GetTargetImageObj()->get<ShiningNotesColorWheelTracker>()});
}

}  // namespace physics_drawing::dress_up
