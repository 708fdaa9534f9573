/*
 * Holds the item to place, its preview and two stored items, both as codes and as the pieces that
 * show them. An item that is used up or put by is replaced by the preview, and the farm draws a
 * new preview. Codes and pieces change together, since only the codes are saved and restore()
 * rebuilds the pieces from them.
 */
#include "games/match/triple_merge/item_slots.h"

namespace match::triple_merge {
namespace {
constexpr float previewSize = 0.5f, storedSize = 0.8f;
}

Ref<TF_Jew> ItemSlots::make(int code, Object& slot, float size) {
    return code == Code::empty ? nullptr : resources->makePiece(code, object(), slot.position(), size);
}

void ItemSlots::restore(const ItemCodes& stored, const Farm& farm) {
    codes = stored;
    for (size_t i = 0; i < putBy.size(); i++) putBy[i] = make(codes.ready[i], storage(i), storedSize);
    current = make(codes.cJewNo, *Ready0, 1);
    next = make(codes.cPreviewNo, *Preview, previewSize);
    // The preview comes first, because ClearCreateNew() moves it up and needs a piece there.
    if (!next) drawPreview(farm);
    if (!current) ClearCreateNew(farm);
}

void ItemSlots::drawPreview(const Farm& farm) {
    codes.cPreviewNo = farm.GetRnd();
    next = make(codes.cPreviewNo, *Preview, previewSize);
    next->DelayShow();
}

void ItemSlots::ClearCreateNew(const Farm& farm) {
    hold(codes.cPreviewNo, *next);
    drawPreview(farm);
}

void ItemSlots::hold(int code, TF_Jew& piece) {
    if (current) destroy(current->object());
    codes.cJewNo = code;
    current = piece;
    piece.object().setParent(object());
    piece.glideTo(Ready0->position(), 1);
}

void ItemSlots::TouchReady(int type, const Farm& farm) {
    // Type 0 looks for the first empty slot; with both full the search gives 2, and the next check
    // returns.
    const size_t number =
        type > 0 ? type - 1 : std::ranges::find(codes.ready, Code::empty) - codes.ready.begin();
    if (number >= putBy.size()) return;
    std::swap(codes.cJewNo, codes.ready[number]);
    std::swap(current, putBy[number]);
    putBy[number]->glideTo(storage(number).position(), storedSize);
    if (current) current->glideTo(Ready0->position(), 1);
    else ClearCreateNew(farm);
}

void ItemSlots::GenerateSpecial(int tool) {
    hold(tool, *make(tool, *Ready0, 1));
    resources->explodeAt(Ready0->position());
}

}  // namespace match::triple_merge
