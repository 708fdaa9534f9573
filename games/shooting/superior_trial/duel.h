/*
 * Keeps the state of one duel and the weights of its score. The manager leads from countdown to
 * fight to end page and adds the time; the duellists report their damage to the counter. Ratios
 * and score are worked out once, at the end, from what has been gathered.
 */
#pragma once
// The duel from its countdown to its score.
#include "games/shooting/superior_trial/duellist.h"
#include "games/shooting/superior_trial/events.h"
#include "games/shooting/superior_trial/portrait.h"
#include "games/shooting/superior_trial/power_ups.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerScoreCounter : public Component {
public:
    Ref<Text> TextOverScore, TextOverHistory;

    // Set to false when the fight starts and settled by GameEnding() at its end.
    bool won = true;
    float timer = 0;  // seconds of the fight
    // A blow that a shield takes isn't counted, as TakeDamage() returns before reporting it.
    float damageDealt = 0, damageTaken = 0;
    // For both, 1 is best. The second is the share of health kept: 30 taken of 100 gives 0.7.
    float damageRatio = 0, damageTakenRatio = 0;
    float health = 0, enemyHealth = 0;  // at the start
    // Their quotient, at most 1, is the share of the zone points earned.
    float timeInZone = 0, totalZoneTime = 0;
    // Together the four come to 100000, which would take a win in no time at all.
    float maxScoreForTime = 50000, maxScoreForDealtDamage = 25000, maxScreForTakenDamage = 12500,
          maxScoreForStayingInPowerupZone = 12500, losingScoreMultiplier = 0.5f;
    Ref<SuperiorTrialPlayerPlayer> player;
    Ref<SuperiorTrialPlayerEnemy> enemy;
    float score = 0;

    void GameStarted();
    void GameEnded();
    void DamageTaken(float value) { damageTaken += value; }
    void DamageDealt(float value);
    void PowerZoneTotalTime(float value) { totalZoneTime += value; }
    void GameEnding(bool yes) { won = yes; }

    FIELDS(TextOverScore, TextOverHistory, maxScoreForTime, maxScoreForDealtDamage, maxScreForTakenDamage,
           maxScoreForStayingInPowerupZone, losingScoreMultiplier)
};

class SuperiorTrialPlayerGameManager : public Component, public SuperiorTrialPlayerIStartable {
public:
    bool gameEnded = true;  // false only during the fight
    Ref<Object> characterPlayer, characterEnemy;
    Ref<Object> PanelOver, PanelSet;
    Ref<Text> howToText, countdownText;
    Ref<Object> WinBG, LoseBG;
    // Counted down in place, so it is 0 once the fight begins.
    int countdownTime = 3;
    Ref<SuperiorTrialPlayerPlayer> player;
    Ref<SuperiorTrialPlayerEnemy> enemy;
    Ref<SuperiorTrialPlayerScoreCounter> scoreCounter;
    Ref<SuperiorTrialPlayerPowerUpManager> powerUps;
    // Needs two entries, the child's first and the computer's second.
    std::vector<Ref<Portrait>> portraits;  // of both, on the end page
    Sound count, go, wonSound, lostSound;
    float overAfter = 1.2f;  // seconds in which the beaten one goes under

    void StartGame() override;
    void DecreaseCountdown();
    void StartingGame();
    // Call it when both healths are final, since it reads the winner from the enemy's. Later calls
    // do nothing.
    void EndGame();
    void Replay();
    void ExitToMenu();
    void LoadScene(bool mian);
    void hold(bool still);  // while the settings are open

    void frame() override;
    FIELDS(characterPlayer, characterEnemy, PanelOver, PanelSet, howToText, countdownText, WinBG, LoseBG,
           countdownTime, portraits, count, go, wonSound, lostSound, overAfter, Replay, ExitToMenu, LoadScene,
           hold)

private:
    Routine countDown();
    void showEnd();
};

}  // namespace shooting::superior_trial
