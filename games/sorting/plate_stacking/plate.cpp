/*
 * Ties a plate to its looks and its stack. started() collects the models of the shop item below
 * the plate and gives them the material of ItemColor, which must be set by then. The outline is a
 * swap of materials: ActiveOutline() puts on a changed copy, and DeactiveOutline() puts the plain
 * one back. A press is passed up to the stack.
 */
#include "games/sorting/plate_stacking/plate.h"

#include "games/sorting/plate_stacking/plate_stacking.h"
#include "games/sorting/sorting_kit/shop.h"
#include "games/sorting/sorting_kit/visual_manager.h"

namespace sorting::plate_stacking {
namespace {
constexpr float countedAfter = 0.1f;  // seconds
constexpr float outlineWidth = 7;     // pixels
constexpr Color darkOutline = Color::hex(0x5B3A1E);
constexpr float lightFrom = 0.6f;  // brightness at which a white outline would be lost

// Yellow at (1, 1, 0) comes to 0.9 and gets the dark outline, blue at (0, 0, 1) to 0.1 and gets
// the white one.
float brightness(Color color) { return 0.3f * color.r + 0.6f * color.g + 0.1f * color.b; }
}  // namespace

void PlateStackedItem::started() {
    UpdateColor();
    after(countedAfter, [this] { PlateStackedGameLoop::Instance()->AddItemColor(ItemColor); });
}

void PlateStackedItem::pointerDown(const Pointer&) { object().getAbove<PlateStackedCubeGroup>()->Click(); }

Color PlateStackedItem::color() const {
    return VisualManager::Instance()->GetMaterialByItemColor(ItemColor)->color;
}

void PlateStackedItem::UpdateColor() {
    if (Ref<ShopVisualItem> looks = object().getBelow<ShopVisualItem>(true)) {
        Renderers.clear();
        for (const Ref<Object>& look : looks->VisualItems) Renderers.push_back(look->getBelow<Model>(true));
    }
    DeactiveOutline();
}

void PlateStackedItem::ActiveOutline() {
    // The outline goes on a copy, because a change to the colour's own material would show on
    // other plates that use it.
    const Material outlined = VisualManager::Instance()->GetMaterialByItemColor(ItemColor).copy();
    outlined->outline = outlineWidth;
    outlined->outlineColor = brightness(color()) < lightFrom ? Color::white : darkOutline;
    for (const Ref<Model>& model : Renderers) model->material = outlined;
}

void PlateStackedItem::DeactiveOutline() {
    for (const Ref<Model>& model : Renderers)
        model->material = VisualManager::Instance()->GetMaterialByItemColor(ItemColor);
}

}  // namespace sorting::plate_stacking
