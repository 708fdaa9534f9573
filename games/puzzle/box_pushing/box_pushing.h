#pragma once
// The child leads an animal from cell to cell, which pushes every box onto a target.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/puzzle/box_pushing/warehouse.h"

namespace puzzle::box_pushing {

struct Skin {
    std::string Name;
    std::string Wall, Play, Box, Target;
    RECORD(Name, Wall, Play, Box, Target)
};

// Shows a level as large as its rectangle allows. The scene gives each kind of piece its colour.
class TXZ_MapCreater : public Component {
public:
    Ref<Image> wall, player, box, target, ground;  // templates; a box has a "Done" mark
    float largestCell = 200;

    void build(const Warehouse& house, const Skin& skin);
    void show(const Warehouse& house);  // the player and the boxes go to their cells
    void bump(Cell direction);
    void cheer();
    FIELDS(wall, player, box, target, ground, largestCell)

private:
    Ref<Object> place(const Ref<Image>& piece, Cell cell, const std::string& picture = {});
    Vec2 placeOf(Cell cell) const { return (Vec2(cell.x, cell.y) - middle) * pitch; }

    Ref<Object> walker;
    std::vector<Ref<Object>> boxes;  // by their numbers
    Vec2 middle{0};
    float pitch = 1;
};

class TXZ_UICanvas : public KitGame {
public:
    Data<std::vector<Skin>> Skins;
    Data<std::vector<Level>> MapCreaters;
    std::string levelKey;
    bool keysOnly = false;  // the sets for glasses take no gamepad
    Ref<TXZ_MapCreater> yard;
    Ref<Dropdown> DropdownSkin;
    Ref<Text> TextGameLevel;
    Ref<Object> Kong;  // the buttons
    Ref<Object> stars;
    Ref<SoundSource> audioSource;
    Sound stepSound, pushSound, homeSound, solvedSound;

    const Warehouse& warehouse() const { return house; }

    // The arrows on the screen.
    void LeftArrow() { _isLeftArrow = true; }
    void RightArrow() { _isRightArrow = true; }
    void UpArrow() { _isUpArrow = true; }
    void DownArrow() { _isDownArrow = true; }

    void GameOver(int score) { end(score); }  // for a scene that wants an end; the levels have none

    void created() override;
    void started() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, Skins, MapCreaters, levelKey, keysOnly, yard, DropdownSkin, TextGameLevel, Kong, stars,
              audioSource, stepSound, pushSound, homeSound, solvedSound, LeftArrow, RightArrow, UpArrow,
              DownArrow, GameOver)

private:
    std::optional<Cell> takeDirection();
    void step(Cell direction);
    void CheckIfWin();
    Routine nextLevel();

    Warehouse house;
    int _level = 0;
    bool _isLeftArrow = false, _isRightArrow = false, _isUpArrow = false, _isDownArrow = false;
};

}  // namespace puzzle::box_pushing
