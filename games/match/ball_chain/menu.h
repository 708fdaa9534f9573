#pragma once
#include "engine/ui/dropdown.h"
#include "engine/ui/parts/level_grid.h"
#include "games/match/ball_chain/ball_chain.h"

namespace match::ball_chain {

// Theme, world and level. Where the host gives a difficulty, that is the world.
class ZoomerSelectLevel : public Component {
public:
    Data<std::vector<Theme>> themes;
    Ref<Dropdown> DropdownSkin;
    Ref<Image> backdrop;
    Ref<Object> GunSelect, PanelChoose;  // the start page, the worlds
    Ref<LevelGrid> levelPanel;
    Ref<Text> levelTag;

    void OnPlayButtonOnClick();
    void showTheme(int theme);
    void openWorld(int world);
    void closeWorld();
    void playLevel(int number);  // from 1 within its world

    void started() override;
    FIELDS(themes, DropdownSkin, backdrop, GunSelect, PanelChoose, levelPanel, levelTag, OnPlayButtonOnClick,
           showTheme, openWorld, closeWorld, playLevel)

private:
    void showOnly(const Object& page);

    int worldIndex = 0;
};

}  // namespace match::ball_chain
