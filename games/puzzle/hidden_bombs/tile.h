#pragma once
#include "engine/ui/text.h"
#include "games/puzzle/hidden_bombs/tile_grid.h"

namespace puzzle::hidden_bombs {

// How one cell of the board looks.
class GreateThiefTile : public Component {
public:
    std::vector<Ref<Object>> TileContent;  // its faces: Background, Flag, Question and Content
    Ref<Text> text;                        // none on a bomb

    void SetNumberOfBombs(int count);
    void OnTileStateChanged(const TileState& state);

    void created() override;
    FIELDS(TileContent, text)

private:
    void ChangeActive(std::string_view name);
    void ChangeAllChildColor();
};

}  // namespace puzzle::hidden_bombs
