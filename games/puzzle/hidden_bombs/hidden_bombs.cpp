/*
 * Plays a board of covered bombs: it lays the grid for the stored level, makes a tile for each
 * cell and passes taps on to uncover or mark it. The grid holds the state of the cells, and the
 * tiles are refreshed from it after a change. The ui's pause flag stops both the clock and the
 * taps, and the end of a game sets it too.
 */
#include "games/puzzle/hidden_bombs/hidden_bombs.h"

#include "engine/base/text.h"
#include "games/kit/host_level.h"

namespace puzzle::hidden_bombs {
namespace {
struct Level {
    int side;
    float cellScale;
    int fewestBombs, mostBombs;
};
constexpr Level levels[] = {{8, 1.8f, 7, 11}, {8, 1.8f, 12, 15}, {12, 1.3f, 30, 44}};
constexpr Level unknownLevel{5, 2, 5, 5};
constexpr float lookAtBoardFor = 1;  // seconds: the end page would hide what happened
}  // namespace

void GreateThiefGameManager::created() { setAppVolume(1); }

void GreateThiefGameManager::CreateBoard() {
    // A stored level outside the table, such as -1 or 3, gets the small board of 5 by 5.
    const int stored = levelToPlay(levelKey);
    const Level& level = stored >= 0 && stored < int(std::size(levels)) ? levels[stored] : unknownLevel;
    grid = GreateThiefTileGrid(level.side, level.side);
    grid.AddBombsToGrid(randomInt(level.fewestBombs, level.mostBombs + 1));
    // The numbers depend on where the bombs lie, so they come after the bombs and before the tiles
    // that show them.
    grid.AssignBombNumbers();
    BombTxt->text = toText(grid.BombTextCount());

    tiles = {level.side, level.side};
    for (Cell cell : grid.cells()) AddTileToGrid(cell, level.cellScale);
}

void GreateThiefGameManager::AddTileToGrid(Cell cell, float cellScale) {
    // The model is chosen by the cell's content, so the bombs must be laid before any tile is
    // made.
    const Ref<GreateThiefTile>& model = grid[cell].bomb ? bombTile : normalTile;
    const Vec2 cellSize = model->object().rectangle()->size();
    Ref<GreateThiefTile> tile = tiles[cell] = copy(model, tileContainer);
    Object& made = tile->object();
    made.name = formatText("{0}({1},{2})", model->object().name, cell.x, cell.y);
    made.setLocalScale(cellScale);
    // The spacing takes the same scale as the tile, or enlarged tiles would not match their
    // places.
    made.rectangle()->setAnchoredPosition(CellLayout{grid, cellSize * cellScale}.place(cell));
    tile->onTap.add(*this, [this, cell] { tapped(cell); });
    tile->SetNumberOfBombs(grid[cell].ArroundBombNum);
}

void GreateThiefGameManager::frame() {
    if (ui->isPaused) return;
    elapsedTime += frameTime();
    timeText->text = GetTime();
}

// Rounds to the nearest second, 59.5 to 60. The clock and the win page both use it and so agree.
int GreateThiefGameManager::wholeSeconds() const { return int(std::lround(elapsedTime)); }

std::string GreateThiefGameManager::GetTime() const { return minutesText(float(wholeSeconds())); }

void GreateThiefGameManager::tapped(Cell cell) {
    if (ui->isPaused) return;  // the game is over
    if (OpenToggle->checked) OnTileNormalClick(cell);
    else mark(cell);
}

void GreateThiefGameManager::OnTileNormalClick(Cell cell) {
    // A marked cell does not open; its mark has to be taken off first.
    if (grid[cell].FlagState != GreateThiefFlagState::None) return;
    PlayerAudio(grid[cell].bomb ? Clip::bomb : Clip::open);
    for (Cell uncovered : grid.Reveal(cell)) tiles[uncovered]->OnTileStateChanged(grid[uncovered]);

    // The bomb is tested first, so uncovering one can never count as a win.
    if (grid[cell].bomb) {
        Object& bomb = tiles[cell]->object();
        bomb.setLast();
        punchScale(bomb, bomb.localScale() * 0.5f, 0.6f, 4);
        blast->setPosition(bomb.position());
        blast->setOn(true);
        GameOver(false);
    } else if (grid.HasRevealedAllSafeTiles()) {
        cheers->setOn(true);
        GameOver(true);
    }
}

void GreateThiefGameManager::mark(Cell cell) {
    // On a cell already uncovered a refusal passes without a sign; on a covered one the counter
    // shakes.
    if (grid.SwitchFlag(cell)) {
        tiles[cell]->OnTileStateChanged(grid[cell]);
        // Refreshed after every accepted switch, while the sound is kept for setting a flag.
        BombTxt->text = toText(grid.BombTextCount());
        if (grid[cell].FlagState == GreateThiefFlagState::Flag) PlayerAudio(Clip::flag);
    } else if (!grid[cell].revealed) {
        shake(BombTxt->object(), 0.3f, {12, 0, 0});  // no flag is left
    }
}

void GreateThiefGameManager::GameOver(bool won) {
    // Set at once, so that no tap or tick changes the result while the end page is still waiting.
    ui->isPaused = true;
    PlayerAudio(won ? Clip::won : Clip::lost);
    timeText->text = GetTime();
    if (won) WinTimeTxt->text = toText(wholeSeconds());
    shield->setOn(true);
    // won is captured by value, as this runs after GameOver() has returned.
    after(lookAtBoardFor, [this, won] {
        modes->setOn(false);
        (won ? levelCompleteUI : gameOverUI)->setOn(true);
    });
}

// The clip's enum value is the index, so AudioClips must be filled in the order of Clip.
void GreateThiefGameManager::PlayerAudio(Clip clip) { get<SoundSource>()->playOnce(AudioClips[int(clip)]); }

}  // namespace puzzle::hidden_bombs
