#pragma once
// Behind glasses: two grids of pictures, each picture for one eye. The child taps the places where both grids
// show the same one, and each find adds time.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/theme/grid_compare/compare_board.h"
#include "games/vision/silhouettes/silhouettes.h"

namespace theme::grid_compare {

enum class Blinking { never, together, eachInItsTime };

struct Difficulty {
    int pairCount = 0, correctScore = 0, wrongScore = 0;
    int startTime = 0, AddTime = 0;  // seconds
    Blinking blinking = Blinking::never;
};

struct GridConfig {
    int gridX = 0, gridY = 0;  // rows and columns
    RECORD(gridX, gridY)
};

// One cell.
class EyeChallenge_Grid : public Component {
public:
    Ref<Button> Item;
    Ref<Image> _skin;
    Ref<OpacityGroup> Frame_green, Frame_red;  // told apart by their signs, as the glasses take their colours

    void Init(const Picture& picture, int place);
    void SetDiffAni(Blinking blinking);
    void SameBtnOnClick();
    void NotSameBtnOnClick();
    void BrickOnClick();

    void disabled() override;
    FIELDS(Item, _skin, Frame_green, Frame_red, BrickOnClick)

private:
    void flash(OpacityGroup& frame);

    int place = 0;
    Tween iconBlink, frameBlink;
};

class CompareGame : public KitGame {
public:
    std::vector<GridConfig> gridConfigs;
    Ref<Dropdown> DropdownGird;  // chooses among them
    Ref<Grid> list1Parent, list2Parent;
    Ref<Object> Item;          // the cells' template
    std::vector<Sound> Clips;  // five for a right tap, four for a wrong one, five for the end

    Difficulty difficulty;
    std::vector<Place> board;
    std::vector<Ref<EyeChallenge_Grid>> list1, list2;  // left and right, row by row
    int Score = 0, Timer = 0;

    void ClickBrick(int place);

    void started() override;
    FIELDS_OF(KitGame, gridConfigs, DropdownGird, list1Parent, list2Parent, Item, Clips)

protected:
    void StartGame(const Difficulty& chosen, std::vector<Picture> pictures);
    void runClock();
    virtual void IsEnd(bool timeRanOut) = 0;

    bool isGameStart = false;

private:
    void InitGame();
    std::vector<Ref<EyeChallenge_Grid>> SetGrid(Pool& pool, Grid& parent, int Place::*side);
    void SetScore(int delta);

    Pool pool1, pool2;
    GridConfig grid;
    std::vector<Picture> _sprites;
    int pairCount = 0, correctClick = 0;
    float _timer = 0;
};

// In red and green, and in red and blue.
class EyeChallenge_Manager : public CompareGame {
public:
    Data<vision::PictureSets> pictures;

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(CompareGame, pictures)

private:
    void IsEnd(bool timeRanOut) override;
};

// In a theme course.
class EyeChallengeMgr : public CompareGame {
public:
    void begin(int level) override;
    void frame() override { runClock(); }  // also behind the settings
    FIELDS_OF(CompareGame)

private:
    void IsEnd(bool timeRanOut) override;
};

}  // namespace theme::grid_compare
