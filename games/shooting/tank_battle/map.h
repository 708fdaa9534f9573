#pragma once
// The stages on their map. A marker stays on the one that was pointed at last; arrows and a gamepad move it,
// too, and its button plays that stage.
#include "engine/ui/parts/level_grid.h"

namespace shooting::tank_battle {

class BTB_MapController : public Component {
public:
    bool UnlockAll = false;  // every stage
    int columns = 4;

    int currentSelectStage = 1;

    void CheckUnlock(int stages);
    void ChangeSelectStage(int stage);

    void frame() override;
    FIELDS(UnlockAll, columns)

private:
    int open = 1;  // up to this one
};

class BTB_MapButtonController : public Component {
public:
    Ref<Object> pointer;  // the marker

    void pointerEnter(const Pointer&) override;
    void frame() override;
    FIELDS(pointer)

private:
    int stage() const;
};

}  // namespace shooting::tank_battle
