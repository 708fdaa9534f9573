#pragma once
// Column hopper: an animal leaps from organ pipe to organ pipe, the further the longer the child holds on.
#include "games/jump/column_hopper/columns.h"
#include "games/jump/column_hopper/hopper.h"
#include "games/jump/column_hopper/records.h"
#include "games/kit/held_finger.h"
#include "games/kit/kit_game.h"

namespace jump::column_hopper {

// Near a column's middle a landing is worth more. The first one is the perfect landing.
struct VALandingBonus {
    float landDistance = 0.5f;
    int bonusValue = 100;
    RECORD(landDistance, bonusValue)
};

// Rolls with the camera.
struct VALoopingBackground {
    Ref<ClipPlayer> backgroundObject;
    float animationSpeed = 1, animationOffset = 0;
    RECORD(backgroundObject, animationSpeed, animationOffset)
};

// Calls an operation of the game when it begins, and one when its time is over.
struct VAPowerup {
    std::string startFunction = "SetScoreMultiplier";
    float startParamater = 2;
    float duration = 10, durationMax = 0;  // seconds left, and the whole
    std::string endFunction = "SetScoreMultiplier";
    float endParamater = 1;
    Ref<Object> icon;
    RECORD(startFunction, startParamater, duration, endFunction, endParamater, icon)
};

class VAGameController : public KitGame {
public:
    std::vector<Ref<Object>> playerObjects;  // one for each character
    int currentPlayer = 0;
    Ref<Object> cameraObject;
    float cameraSpeed = 10;
    std::vector<VALoopingBackground> loopingBackground;

    std::vector<Ref<Object>> columns, movingColumns;
    float movingColumnChance = 0;
    Vec2 columnGapRange{3, 7}, columnHeightRange{-4, 0};
    int precreateColumns = 20;
    Vec2 nextColumnPosition{0, -2};
    std::vector<Ref<Object>> items;
    int itemRate = 8, itemRateCount = 0;
    std::vector<VAPowerup> powerups;

    std::string jumpButton = "Jump", confirmButton = "Submit";
    bool playerAutoJump = true;
    std::vector<VALandingBonus> landingBonuses;
    int currentStreak = 0;
    Ref<Object> bonusText;

    int score = 0, scoreMultiplier = 1;
    int levelUpEveryScore = 1000, levelProgress = 0;
    Vec2 columnHeightIncrease{-0.2f, 0.2f}, columnHeightMax{-4, 1};
    float increaseMovingColumnChance = 0.05f;
    float deathLineHeight = -2;
    int continues = 1;
    Ref<Object> ButtonContinue;
    Ref<Object> padArrow;                // on it: what a gamepad presses
    Ref<Object> smallAgain, largeAgain;  // beside it, and in its place
    Ref<VAColumn> lastLandedObject;
    int currentDistance = 0;  // columns in this run

    Ref<SoundSource> speaker;
    Sound soundLevelUp;

    void StartJump();
    void EndJump();
    void ChangeScore(VAColumn& landedObject);
    void UpdateScore();
    void LevelUp();
    void SetScoreMultiplier(int value) { scoreMultiplier = value; }
    void GameOver();
    void Continue();
    void ChangeContinues(int change);
    void RescalePlayer(float targetScale) { player().Rescale(targetScale); }
    void ActivatePowerup(int index);

    VAPlayer& player() const { return *playerObjects[currentPlayer]->get<VAPlayer>(); }
    Ref<VAColumn> nextColumn() const;  // the one to leap to

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, playerObjects, currentPlayer, cameraObject, cameraSpeed, loopingBackground, columns,
              movingColumns, movingColumnChance, columnGapRange, columnHeightRange, precreateColumns,
              nextColumnPosition, items, itemRate, powerups, jumpButton, confirmButton, playerAutoJump,
              landingBonuses, bonusText, levelUpEveryScore, columnHeightIncrease, columnHeightMax,
              increaseMovingColumnChance, deathLineHeight, continues, ButtonContinue, padArrow, smallAgain,
              largeAgain, speaker, soundLevelUp, StartJump, EndJump, SetScoreMultiplier, Continue,
              RescalePlayer, ActivatePowerup)

private:
    void createColumn(int count, bool giveBonus);
    float nextHeight(float gap, bool anyHeight) const;
    void placeItem(VAColumn& column);
    void clearPassed();
    void SaveStats() const;
    void follow();
    void workEndPage();
    Routine runPowerup(int index);

    std::vector<Ref<VAColumn>> standing;  // from left to right
    HeldFinger finger;
};

}  // namespace jump::column_hopper
