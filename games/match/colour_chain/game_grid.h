#pragma once
#include "engine/draw/line.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"
#include "games/match/colour_chain/chain.h"

namespace match::colour_chain {

// The board on the screen, around its object. Its four routines are the steps of a turn.
class GameGrid : public Component {
public:
    int rowCount = 8, columnCount = 8;
    float cellSize = 1;
    std::vector<Color> colors;
    std::vector<Picture> SkinSprites;  // one of them dresses a whole game
    Ref<Sprite> gridElementTemplate;
    Ref<Line> selectionLine;
    Ref<Particles> sparks;
    Sound SelectionClip, DespawnClip, SpawnClip;
    Signal<int> OnSelectionChanged;  // the chain's length

    ColorBoard board;
    CellBoard<Ref<Sprite>> Elements;
    Chain chain;

    void SetUpGrid();
    Routine WaitForSelection();
    Routine DespawnSelection();
    Routine WaitForMovement();
    Routine RespawnElements();

    FIELDS(rowCount, columnCount, cellSize, colors, SkinSprites, gridElementTemplate, selectionLine, sparks,
           SelectionClip, DespawnClip, SpawnClip)

private:
    std::optional<Cell> cellUnderPointer() const;
    void ProcessGridElement(Cell cell);
    void Clear();
    void swell(Cell cell, bool chosen);
    void showChain();
    void drawColor(Cell cell);

    CellLayout layout;
};

}  // namespace match::colour_chain
