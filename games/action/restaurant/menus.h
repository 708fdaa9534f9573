#pragma once
// The start menu and the map of the career.
#include "engine/media/sound.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/action/restaurant/levels.h"

namespace action::restaurant {

// What the restaurant finds when it opens.
void storeLevel(int level, const RK_CareerLevelSetup& setup);

class RK_MenuController : public Component {
public:
    Sound tapSfx;

    void ButtonStartGame();    // free play
    void ButtonLevelSelcet();  // the career
    FIELDS(tapSfx, ButtonStartGame, ButtonLevelSelcet)

private:
    Routine LoadScene(std::string scene);
};

class RK_CareerMapManager : public Component {
public:
    Data<std::vector<RK_CareerLevelSetup>> levels;
    Ref<LevelGrid> grid;
    Sound menuTap;

    void choose(int level);
    void back();

    void created() override;
    FIELDS(levels, grid, menuTap, choose, back)

private:
    Routine LoadScene(std::string scene, float after);

    bool canTap = true;
};

}  // namespace action::restaurant
