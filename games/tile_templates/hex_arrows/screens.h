#pragma once
// The panels around the board, and the game's sounds.
#include "engine/media/sound.h"
#include "engine/ui/parts/level_grid.h"

namespace tile_templates::hex_arrows {

enum class Clip { button, bomb, crack, lost, won, start, step, key, strike, nextLevel, bump };  // of `Clips`
void PlaySound(Clip clip);

class StrongestUIController : public Component {
public:
    static inline Ref<StrongestUIController> Instance;
    static inline bool isRestart = false;  // the next load of the scene begins to play at once

    Ref<Object> MainPanel, SelectPanel, GamePanel, SettingPanel, PurchasePanel, WinPanel, OverPanel;
    Ref<Text> AmountText;
    std::vector<Sound> Clips;

    void created() override;
    void started() override;
    void showEnd(bool won);
    void UpdateCoinText();
    void BtnShowSetting(bool isPaused) { SettingPanel->setOn(isPaused); }
    void BtnRestartGame(bool isStart);
    FIELDS(MainPanel, SelectPanel, GamePanel, SettingPanel, PurchasePanel, WinPanel, OverPanel, AmountText,
           Clips, UpdateCoinText, BtnShowSetting, BtnRestartGame)
};

// Beside the level grid.
class StrongestSelectPanel : public Component {
public:
    void started() override;          // once: the page that was turned to stays
    void BtnSelectLevel(int number);  // from 1
    FIELDS(BtnSelectLevel)
};

// Its first showing loads the level.
class StrongestUIGame : public Component {
public:
    Ref<Text> levelText, movesText;

    void started() override;
    FIELDS(levelText, movesText)

private:
    void UpdateMovesText(int moves) { movesText->text = toText(moves); }
};

class StrongestUIComplete : public Component {
public:
    Ref<Button> nextLevelButton;
    Ref<Object> coin, startPos, targetPos;

    void OnNextLevelButtonClicked();
    FIELDS(nextLevelButton, coin, startPos, targetPos, OnNextLevelButtonClicked)

private:
    void AnimateCoinsFlyAndCallback(std::function<void()> onAllAnimationsFinished);
};

class StrongestConstantRotation : public Component {
public:
    Vec3 rotationSpeed{0, 0, 100};

    void frame() override { object().rotate(rotationSpeed * frameTimeReal()); }
    FIELDS(rotationSpeed)
};

}  // namespace tile_templates::hex_arrows
