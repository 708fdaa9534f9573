#pragma once
// Where a child comes back to: the way into play, the shop and the medals.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/shooting/alien_defence/events.h"

namespace shooting::alien_defence {

// One of the four upgrades, on an object that bears its name: "PlayerUpgrade" and so on.
class UpgradeCard : public Component {
public:
    std::string key, unlockKey;       // stored levels; whether it may be bought at all, empty for the first
    std::vector<int> cost;            // of each level
    std::vector<std::string> powers;  // what it gives
    std::vector<Picture> signs;       // the same for a child who can't read
    Ref<Object> icon, pic;            // once unlocked, until then
    Ref<Text> costTxt;
    std::vector<Ref<Object>> upgradeIcon;  // a pip for each level
    Ref<Object> border;                    // while it is chosen

    bool isLocked() const;
    int level() const;
    int price() const;  // of the next level, or of the last
    int spent() const;
    void show() const;

    FIELDS(key, unlockKey, cost, powers, signs, icon, pic, costTxt, upgradeIcon, border)
};

class AD_Menu : public Component, public AD_Singleton<AD_Menu> {
public:
    Ref<Object> mainMenu, shop, medals, clearData;
    Ref<Text> coinTxt, costTxt, nextPower;
    Ref<Image> nextSign;
    Ref<Object> buyButton;
    std::vector<Ref<UpgradeCard>> cards;
    std::vector<Ref<OpacityGroup>> medalsArray;
    Sound buyAS;

    void GoToShop();
    void PlayGame();
    void BackToMenu();
    void ShowClearDataBoard();
    void CloseClearBoard();
    void OpenMedalsBoard();
    void CloseMedalsBoard();
    void UpgradeHighlight(Ref<Object> border);
    void Buy();
    void ResetAllUpgrade();
    void ClearSaveGame();

    void created() override { enter(*this); }
    void started() override;
    FIELDS(mainMenu, shop, medals, clearData, coinTxt, costTxt, nextPower, nextSign, buyButton, cards,
           medalsArray, buyAS, GoToShop, PlayGame, BackToMenu, ShowClearDataBoard, CloseClearBoard,
           OpenMedalsBoard, CloseMedalsBoard, UpgradeHighlight, Buy, ResetAllUpgrade, ClearSaveGame)

private:
    void turnTo(const Ref<Object>& board) const;
    void CheckMedals() const;
    void UpdateShop() const;
    void chooseFirst();

    Ref<UpgradeCard> chosen;
};

}  // namespace shooting::alien_defence
