/*
 * Declares the components around the board. The screen passes level starts and button clicks on to
 * its game area, while the top bar and the hint button keep their own look up to date from screen
 * switches and coin changes.
 */
#pragma once
// The screen with the board, and what lies above it.
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/top_bar.h"
#include "games/block_templates/block_placement/game_area.h"

namespace block_templates::block_placement {

class BlockPuzzleGameScreen : public BlockPuzzleScreen {
public:
    // Has to be set before Initialize and OnHiding, which use it unchecked.
    Ref<BlockPuzzleGameArea> gameArea;

    void Initialize() override;
    // Otherwise a shape still under the finger would stay the carried one after the screen has
    // gone.
    void OnHiding() override { gameArea->letGo(); }
    void OnHintClicked();
    void OnResetClicked();
    FIELDS_OF(BlockPuzzleScreen, gameArea, OnHintClicked, OnResetClicked)

private:
    void SetupGameArea();
};

class BlockPuzzleTopBar : public PackTopBar {
public:
    Ref<Object> canvasBackground, settingsButton, soundButton, hintButton;
    Ref<Object> coinsContainerLeft, coinsContainerRight;

    void started() override;
    FIELDS_OF(PackTopBar, canvasBackground, settingsButton, soundButton, hintButton, coinsContainerLeft,
              coinsContainerRight)

private:
    void OnSwitchingScreens(const std::string& fromScreenId, const std::string& toScreenId) override;
    // Serves both the first display and later switches, so the two cannot disagree.
    std::vector<std::pair<Ref<Object>, bool>> partsOn(const std::string& screenId) const;
};

// Shows whether there are coins enough for a hint. It can be pressed either way.
class BlockPuzzleUIHint : public Component {
public:
    Picture hintOn, hintOff;
    Ref<Text> hintCostText;
    Ref<Image> hintImage;

    void started() override;
    FIELDS(hintOn, hintOff, hintCostText, hintImage)

private:
    void choosePicture();
};

}  // namespace block_templates::block_placement
