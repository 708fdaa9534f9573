#pragma once
// Fruit merge: fruits are dropped into a box until they pile up to its rim or the clock runs out. Coins from
// earlier games buy more time. Its components all sit on one object, with ComFruitManager.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"
#include "games/kit/purse.h"

namespace match::fruit_merge {

// Watches how high the pile is.
class ComGameManager : public Component {
public:
    Ref<Object> m_Warningline;

    bool GameOverWarning() const { return m_IsGameOverWarning; }
    bool GameOver() const { return m_IsGameOVer; }

    void frame() override;
    FIELDS(m_Warningline)

private:
    bool m_IsGameOverWarning = false, m_IsGameOVer = false;
    float m_OverTimer = 0, m_WarningTimer = 0;
};

// The box, which is half as wide as the screen, and the lines in it.
class ComLineManager : public Component {
public:
    Ref<Object> m_BorderLine_Left, m_BorderLine_Right, m_Aimline, m_Warningline;
    std::vector<Ref<Object>> across;  // sprites that reach from wall to wall

    void frame() override;
    FIELDS(m_BorderLine_Left, m_BorderLine_Right, m_Aimline, m_Warningline, across)

private:
    void fitTheBox(float halfWidth);
};

// Clock, score and coins.
class ComUIManager : public KitGame {
public:
    int Timer = 240;  // seconds left
    Ref<Dropdown> DropdownSkin;
    Ref<Text> TextGameCoin;
    Ref<Object> BuyPanel;
    Sound buySound, timeUpSound;

    void AddScore(int score);
    void GameOver(bool IsAction);  // true at the warning line, false when the time is up
    void BuyCoin();
    void declineOffer();

    void created() override;
    void begin(int) override;
    void frame() override;
    void destroyed() override;
    FIELDS_OF(KitGame, Timer, DropdownSkin, TextGameCoin, BuyPanel, buySound, timeUpSound, BuyCoin,
              declineOffer)

private:
    void showClockAndCoins() const;

    Purse _coin{"CompoundCoin"};
    int _score = 0;
    bool _isGame = false;  // the clock runs
    float _timer = 0;
};

}  // namespace match::fruit_merge
