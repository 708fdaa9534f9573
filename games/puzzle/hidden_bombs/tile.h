#pragma once
#include "engine/device/pointer.h"
#include "engine/ui/text.h"
#include "engine/world/signal.h"
#include "games/puzzle/hidden_bombs/tile_grid.h"

namespace puzzle::hidden_bombs {

// How one cell of the board looks.
class GreateThiefTile : public Component {
public:
    std::vector<Ref<Object>> TileContent;  // its faces: Background, Flag, Question and Content
    Ref<Text> text;                        // none on a bomb
    Signal<> onTap;

    void SetNumberOfBombs(int count);
    void OnTileStateChanged(const TileState& state);

    void created() override;
    void pointerUp(const Pointer& pointer) override {
        if (!pointer.cancelled) onTap();
    }
    FIELDS(TileContent, text)

private:
    void ChangeActive(std::string_view name);
    void ChangeAllChildColor();
};

}  // namespace puzzle::hidden_bombs
