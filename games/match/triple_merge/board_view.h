#pragma once
// Shows the board: a piece for each cell that holds something, beds under the items, and the lawn's rim.
#include "engine/world/signal.h"
#include "games/match/triple_merge/farm.h"
#include "games/match/triple_merge/pieces.h"

namespace match::triple_merge {

class BoardView : public Component {
public:
    Ref<TF_Resources> resources;
    Ref<Object> GridJew, Grideage, Selected;
    Ref<Image> ground;  // a template
    Signal<Cell> tapped;

    Vec3 placeOf(Cell cell) const;
    Vec2 onScreen(Cell cell) const;
    void put(Cell cell, int code);  // in place of what stood there
    Ref<TF_Jew> take(Cell cell) { return std::exchange(pieces[cell], nullptr); }
    void showAll(const Farm& farm);
    void showMerge(const Merge& merge);
    void showWalk(Cell from, Cell to);
    void RefreshEage(const Farm& farm);

    // The marker, a copy of the held item on it, and the pulse of what would merge.
    void select(Cell cell, int code, const std::vector<Cell>& group);
    void SyncCJew();  // drops all that
    std::optional<Cell> marked() const { return markedCell; }

    void pointerDown(const Pointer& pointer) override;
    FIELDS(resources, GridJew, Grideage, Selected, ground)

private:
    CellLayout layout() const;

    CellBoard<Ref<TF_Jew>> pieces{Farm::side, Farm::side};
    Ref<TF_Jew> cJew;  // stands apart: its cell is still empty, and a cow may walk there
    std::optional<Cell> markedCell;
    std::optional<CellBoard<int>> groundShownFor;
};

}  // namespace match::triple_merge
