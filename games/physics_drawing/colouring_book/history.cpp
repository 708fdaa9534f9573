/*
 * Keeps the list of what was done on a page and a pointer to the newest entry that still holds.
 * Undo moves the pointer back and redo moves it forward, while the entries stay in place. A new
 * entry first removes those beyond the pointer. After each change the two buttons are set to
 * match.
 */
#include "games/physics_drawing/colouring_book/history.h"

#include "engine/draw/drawn.h"
#include "games/physics_drawing/colouring_book/drawn_page.h"

namespace physics_drawing::colouring_book {
namespace {
void SetSortingOrder(const Ref<Object>& target, int order) { target->get<Drawn>()->order = order; }

void setUsable(std::string_view name, bool usable) {
    if (const Ref<Object> button = findObject(name)) button->get<Button>()->usable = usable;
}
}  // namespace

void DrawingAndColoring_History::AddToPool(Element element) {
    while (int(pool.size()) > pointer + 1) {
        // An undone stroke is destroyed with its entry. The object of a fill is a part of the
        // picture and has to stay.
        if (pool.back().type == EType::Object) destroy(pool.back().transform);
        pool.pop_back();
    }
    pool.push_back(std::move(element));
    pointer++;
    CheckUnDoRedoButtonsStatus();
}

// Meant for the entry just added, when the pointer stands at the end of the pool. The object is
// left to the caller.
void DrawingAndColoring_History::RemoveLastElement() {
    if (pool.empty()) return;
    pool.pop_back();
    pointer--;
    CheckUnDoRedoButtonsStatus();
}

void DrawingAndColoring_History::UnDo() {
    if (pointer < 0) return;
    const Element& element = pool[size_t(pointer)];
    if (element.type == EType::Object) element.transform->setOn(false);
    else {
        const auto part = element.transform->get<DrawingAndColoring_ShapePart>();
        // The search starts below the entry itself. With part A red, a stroke, then A blue,
        // undoing the blue skips the stroke and finds the red.
        const Element* before = getPreviousElementOf(element, pointer - 1);
        part->targetColor = before ? before->color : Color::white;
        part->order = before ? before->sortingOrder : part->initialSortingOrder;
    }
    pointer--;
    CheckUnDoRedoButtonsStatus();
}

void DrawingAndColoring_History::Redo() {
    if (pointer + 1 >= int(pool.size())) return;
    const Element& element = pool[size_t(++pointer)];
    if (element.type == EType::Object) element.transform->setOn(true);
    else element.transform->get<DrawingAndColoring_ShapePart>()->targetColor = element.color;
    // UnDo gave a part its earlier order, so it has to be lifted again; for a stroke the number is
    // the same as before.
    SetSortingOrder(element.transform, element.sortingOrder);
    CheckUnDoRedoButtonsStatus();
}

const DrawingAndColoring_History::Element* DrawingAndColoring_History::getPreviousElementOf(
    const Element& element, int index) const {
    for (int i = index; i >= 0; i--)
        if (const Element& one = pool[size_t(i)];
            one.type == element.type && one.transform == element.transform)
            return &one;
    return nullptr;
}

void DrawingAndColoring_History::CleanPool() {
    pool.clear();
    pointer = -1;
    CheckUnDoRedoButtonsStatus();
}

void DrawingAndColoring_History::CheckUnDoRedoButtonsStatus() const {
    // With an empty pool the pointer is -1, so both buttons are off.
    setUsable("UndoButton", pointer >= 0);
    setUsable("RedoButton", pointer + 1 < int(pool.size()));
}

}  // namespace physics_drawing::colouring_book
