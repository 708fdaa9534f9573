/*
 * Connects the board, the top bar and the hint button to the game manager. A started level and a
 * reset both end in SetupGameArea, which hands the manager's level and saved board to the game
 * area. The top bar decides by screen id what to show, and the hint button picks its picture by
 * comparing coins with the cost.
 */
#include "games/block_templates/block_placement/game_screen.h"

#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/sounds.h"
#include "games/block_templates/block_placement/block_placement.h"

namespace block_templates::block_placement {
namespace {
BlockPuzzleGameManager& manager() { return *BlockPuzzleGameManager::Instance(); }
}  // namespace

void BlockPuzzleGameScreen::Initialize() {
    // The area comes first, since a started level leads to SetupLevel, which needs its pools and
    // layers.
    gameArea->Initialize();
    gameEvents().LevelStarted.RegisterEventHandler(*this, [this] { SetupGameArea(); });
}

void BlockPuzzleGameScreen::SetupGameArea() {
    if (manager().IsLevelDataAvailable())
        gameArea->SetupLevel(manager().activeLevel(), manager().activeBoard());
}

void BlockPuzzleGameScreen::OnHintClicked() {
    const std::optional<int> shapeIndex = manager().TryUseHint();
    // Without an index no hint is drawn and no sound is played.
    if (!shapeIndex) return;
    gameArea->DisplayHint(*shapeIndex);
    playSound("hint-used");
}

void BlockPuzzleGameScreen::OnResetClicked() {
    // The manager resets first, so that the area is built from the board as it is afterwards.
    manager().ResetActiveLevel();
    SetupGameArea();
}

// ---- The top bar

std::vector<std::pair<Ref<Object>, bool>> BlockPuzzleTopBar::partsOn(const std::string& screenId) const {
    const bool home = screenId == "main", playing = screenId == "game";
    // On "pack_levels", for example, neither flag holds, so only the back button and the
    // background are shown.
    return {
        {backButton, !home && !playing}, {soundButton, home},   {coinsContainerRight, screenId == "bundles"},
        {settingsButton, playing},       {hintButton, playing}, {coinsContainerLeft, playing},
        {canvasBackground, !playing}};
}

void BlockPuzzleTopBar::started() {
    PackTopBar::started();
    for (auto& [part, shown] : partsOn("main")) setAtOnce(*part, shown);
}

void BlockPuzzleTopBar::OnSwitchingScreens(const std::string&, const std::string& toScreenId) {
    for (auto& [part, shown] : partsOn(toScreenId)) fade(*part, shown);

    headerText->object().setOn(toScreenId == "game");
    // The header is hidden during play, so its text is left alone.
    if (toScreenId == "game") return;
    std::string header;
    if (toScreenId == "bundles") header = "BUNDLES";
    else if (toScreenId == "pack_levels" && selectedBundleInfo) header = selectedBundleInfo->bundleName;
    BlockPuzzleUIAnimation::SwapText(*headerText, header, headerSwapTime);
}

// ---- The hint button

void BlockPuzzleUIHint::started() {
    hintCostText->text = toText(manager().hintCoinCost);
    choosePicture();
    BlockPuzzleCurrencyManager::Instance()->OnCurrencyChanged.add(
        *this, [this](const std::string&) { choosePicture(); });
}

void BlockPuzzleUIHint::choosePicture() {
    const int coins = BlockPuzzleCurrencyManager::Instance()->GetAmount(edition().coins);
    // Having exactly the cost is enough: at a cost of 10, 10 coins show hintOn and 9 show hintOff.
    hintImage->picture = coins < manager().hintCoinCost ? hintOff : hintOn;
}

}  // namespace block_templates::block_placement
