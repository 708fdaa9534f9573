#include "games/match/triple_merge/board_view.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/kit/on_screen.h"

namespace match::triple_merge {
namespace {
constexpr BorderPiece bed{10, 0};
}

CellLayout BoardView::layout() const {
    const float pitch = object().rectangle()->area().size().x / Farm::side;
    return {pieces, {pitch, -pitch}};
}

Vec3 BoardView::placeOf(Cell cell) const { return object().toWorld(deep(layout().place(cell))); }

Vec2 BoardView::onScreen(Cell cell) const { return screenPoint(object(), layout().place(cell)); }

void BoardView::pointerDown(const Pointer& pointer) {
    const Bounds2D area = areaOnScreen(object());
    const Vec2 place = (pointer.position - area.center()) / area.size() * object().rectangle()->area().size();
    if (const std::optional<Cell> cell = layout().cellAt(place)) tapped(*cell);
}

void BoardView::put(Cell cell, int code) {
    if (Ref<TF_Jew> old = take(cell)) destroy(old->object());
    if (code != Code::empty) pieces[cell] = resources->makePiece(code, *GridJew, placeOf(cell));
}

void BoardView::showAll(const Farm& farm) {
    for (Cell cell : pieces.cells()) put(cell, farm.MapData[cell]);
}

void BoardView::showMerge(const Merge& merge) {
    for (Cell cell : merge.joined) take(cell)->mergeInto(placeOf(merge.at));
    Ref<TF_Jew> last = take(merge.at);
    put(merge.at, merge.result);
    pieces[merge.at]->DelayShow();
    last->floatAway();
}

void BoardView::showWalk(Cell from, Cell to) {
    pieces[to] = take(from);
    pieces[to]->walkTo(placeOf(to));
}

void BoardView::RefreshEage(const Farm& farm) {
    if (std::exchange(groundShownFor, farm.MapData) == farm.MapData) return;
    for (auto& old : Grideage->children()) destroy(old);
    for (Cell cell : pieces.cells())
        for (BorderPiece piece : Code::isItem(farm.MapData[cell]) ? std::vector{bed} : farm.borderOf(cell)) {
            Ref<Image> made = copy(ground, Grideage);
            made->picture = resources->looks->picture("g" + toText(piece.number));
            made->object().setPosition(placeOf(cell));
            made->object().setLocalAngles({0, 0, piece.angle});
        }
}

void BoardView::select(Cell cell, int code, const std::vector<Cell>& group) {
    SyncCJew();
    markedCell = cell;
    Selected->setOn(true);
    Selected->setPosition(placeOf(cell));
    cJew = resources->makePiece(code, *GridJew, placeOf(cell));
    cJew->SetZoom(code != Code::cow);
    for (Cell other : group) pieces[other]->SetZoom(true);
}

void BoardView::SyncCJew() {
    markedCell.reset();
    Selected->setOn(false);
    if (cJew) destroy(std::exchange(cJew, nullptr)->object());
    for (Cell cell : pieces.cells())
        if (pieces[cell]) pieces[cell]->SetZoom(false);
}

}  // namespace match::triple_merge
