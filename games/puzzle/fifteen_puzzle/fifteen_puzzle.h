#pragma once
// A picture is shown, cut into tiles and shuffled. The child slides them home before the time is up; the
// seconds that are left are the score.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/puzzle/fifteen_puzzle/tile_order.h"
#include "games/theme/collage/collage.h"

namespace puzzle::fifteen_puzzle {

class Rozorozizad_Tile : public Component {
public:
    Ref<Image> face;
    Signal<> onPress;

    void pointerDown(const Pointer&) override { onPress(); }
    FIELDS(face)
};

class Rozorozizad_Grid : public KitGame {
public:
    int GRID_SIZE = 4;
    int Timer = 300;  // seconds left
    float space = 6;  // between the tiles
    Data<std::vector<theme::collage::Collage>> SkinsList;
    Ref<Dropdown> DropdownSkin;
    Ref<Object> tray;
    Ref<Rozorozizad_Tile> tileTemplate;
    Ref<Image> tile_Title, tile_tip;  // the whole picture: over the tray, and beside it
    Ref<Object> confetti;
    Sound moveableTileSound, unmovableTileSound, shuffleSound;

    TileOrder order;
    std::vector<Ref<Rozorozizad_Tile>> tiles;  // in the order of the finished picture
    bool IsStart = false;                      // the countdown runs
    bool isMoving = true;                      // taps are not taken

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, GRID_SIZE, Timer, space, SkinsList, DropdownSkin, tray, tileTemplate, tile_Title,
              tile_tip, confetti, moveableTileSound, unmovableTileSound, shuffleSound)

private:
    void cut(const Picture& picture);
    Vec2 placeOf(int tile) const;
    Routine StartGameWait();
    void ShuffleTiles();
    void press(int tile);
    Routine Go(int tile);
    void GameOver(bool solved);

    CellLayout posistions;
    float _timer = 0;  // towards the next second
};

}  // namespace puzzle::fifteen_puzzle
