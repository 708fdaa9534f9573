#pragma once
// Arrow rush: the child taps groups of arrows, and an archer shoots them at the targets of their colour.
// Here are a level's course and the panels around it. Every way out opens the scene anew.
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/sorting/arrow_rush/board.h"
#include "games/sorting/arrow_rush/coins.h"

namespace sorting::arrow_rush {

class ArrowRushMovesHandler : public Component {
public:
    Ref<Text> moveText;

    void SetUp(int moves);
    void OnMoves() { AddMoves(-1); }
    void AddMoves(int moves);
    bool IsOutOfMoves() const { return _moves < 1; }

    void frame() override;
    FIELDS(moveText)

private:
    int _moves = 0;
};

class ArrowRushLevelManager : public Component {
public:
    static inline Ref<ArrowRushLevelManager> I;
    static inline std::optional<int> again;  // what a restart plays, also once it is won

    int level = 0;  // from 0
    Ref<ArrowRushLevelEntity> levelEntity;
    Ref<ArrowRushMoneyReward> coinRewardTemplate;
    Ref<ArrowRushMovesHandler> movesHandler;
    Ref<Text> collectedCoinsText;

    void OnGameStart();
    bool CanClick() const;
    void Pause(bool isPause) { _isPaused = isPause; }
    void AddCoins(int coins, Vec3 wp, Vec3 randomOffsetPos);  // to the level's total, which a win pays out
    int prize() const;
    void GameFinish();
    void OnAddMoreMoves(int moves);
    bool IsGameReady() const { return _isGameReady; }
    int GetCoinsCollected() const { return _collectedCoins; }
    static float SpeedFactor();  // the archer hurries once nothing is left to tap

    void created() override;
    void started() override { levelEntity->SetUp(*this); }
    void frame() override;
    FIELDS(levelEntity, coinRewardTemplate, movesHandler, collectedCoinsText, OnGameStart, Pause,
           OnAddMoreMoves)

private:
    void OnGameReady();
    void keepWin();
    Routine finish();

    bool _isGameReady = false, _isGameStarted = false, _isGameFinished = false, _isPaused = false;
    float _stateTimer = 0;
    int _collectedCoins = 0, _paidCoins = 0;
};

class ArrowRushUIManager : public Component {
public:
    static inline Ref<ArrowRushUIManager> Instance;
    static inline bool isStart = false;  // the next scene plays at once

    Ref<Object> MainPanel, GamePanel, MovePanel, WinPanel, TipText, NextButton;
    Ref<Text> levelText, prizeText;
    Ref<ArrowRushCollectCurrencyHandler> coinCollectHandler;
    Ref<Toggle> ToggleMusic;
    Ref<SoundSource> audioSource;
    Sound popSound, buySound;

    void showGame();
    void UpdateLevelText();
    void showTip();
    void ShowWin(int prize);
    void BackHome(bool restart);
    void NextLevel();
    void SetAudio();
    void AudioControll();

    void created() override;
    void started() override;
    FIELDS(MainPanel, GamePanel, MovePanel, WinPanel, TipText, NextButton, levelText, prizeText,
           coinCollectHandler, ToggleMusic, audioSource, popSound, buySound, BackHome, NextLevel,
           AudioControll)

private:
    Routine startAtOnce();
    Routine tip();
    Routine tipping;
};

}  // namespace sorting::arrow_rush
