#pragma once
// The child uncovers tiles, and finds out from their numbers where the bombs lie.
#include "engine/media/sound.h"
#include "engine/ui/toggle.h"
#include "games/puzzle/hidden_bombs/tile.h"
#include "games/puzzle/hidden_bombs/ui_manager.h"

namespace puzzle::hidden_bombs {

// One game: lays out the board, takes the taps on it and keeps the clock.
class GreateThiefGameManager : public Component {
public:
    Ref<GreateThiefUIManager> ui;
    Ref<GreateThiefTile> normalTile, bombTile;  // templates, as large as a cell before its scale
    Ref<Object> tileContainer;
    Ref<Toggle> OpenToggle;  // off: taps set flags
    Ref<Text> BombTxt, timeText, WinTimeTxt;
    Ref<Object> modes;   // make room for the end pages
    Ref<Object> shield;  // over everything from the end on
    Ref<Object> levelCompleteUI, gameOverUI;
    Ref<Object> blast, cheers;
    std::vector<Sound> AudioClips;

    GreateThiefTileGrid grid;
    CellBoard<Ref<GreateThiefTile>> tiles;
    float elapsedTime = 0;

    std::string GetTime() const;

    void created() override;
    void started() override { CreateBoard(); }
    void frame() override;
    FIELDS(ui, normalTile, bombTile, tileContainer, OpenToggle, BombTxt, timeText, WinTimeTxt, modes, shield,
           levelCompleteUI, gameOverUI, blast, cheers, AudioClips)

private:
    enum class Clip { lost, won, flag, open, bomb };  // as in AudioClips

    void CreateBoard();
    void AddTileToGrid(Cell cell, float cellScale);
    void tapped(Cell cell);
    void OnTileNormalClick(Cell cell);
    void mark(Cell cell);
    void GameOver(bool won);
    void PlayerAudio(Clip clip);
    int wholeSeconds() const;
};

}  // namespace puzzle::hidden_bombs
