#pragma once
// A round place in the middle of the arena that opens now and then, and makes whoever is inside stronger.
#include "engine/media/sound.h"
#include "games/shooting/superior_trial/duellist.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerPowerUpManager : public Component, public SuperiorTrialPlayerIStartable {
public:
    using PowerUpCall = void (SuperiorTrialPlayerPowerUpManager::*)(Object& character);

    float powerUpRadius = 2;
    float minPowerUpDuration = 7, maxPowerUpDuration = 10;  // seconds
    float minBreakDuration = 4, maxBreakDuration = 7;
    float healthRegenRate = 0.06f, damageIncreaseRate = 1.5f, cooldownReductionRate = 0.5f;
    bool canTripleShoot = true, canGetShield = false;
    Ref<Object> powerupZone;                // the picture
    std::vector<Ref<Object>> PowerupIcons;  // health, damage, cooldown, triple shot, shield
    std::vector<Sound> voices;              // in the same order
    Ref<SoundSource> speaker;               // in a duel; the tutorial tells by itself
    Sound opens;

    bool powerUpIsOn = false;
    std::vector<std::string> PowerUpNames;      // those that are switched on
    std::vector<Ref<Object>> GoodPowerupIcons;  // and their icons
    PowerUpCall powerUpCallback = &SuperiorTrialPlayerPowerUpManager::Empty;
    Ref<SuperiorTrialPlayerScoreCounter> scoreCounter;
    Ref<Object> player, enemy;
    int powerUpIndex = 0;

    void StartGame() override;
    void GetCharacters();
    void GeneratePowerUp();
    void EndPowerUp();
    void CheckPowerUpStatus();
    void CheckIfInTheZone();
    void RefreshStats(const Ref<Object>& obj);
    Routine ActivatePowerUp(float delay, int index, bool activate);

    void HealthRegeneration(Object& character);
    void DamageIncrease(Object& character);
    void CooldownReduction(Object& character);
    void TripleShooting(Object& character);
    void Shield(Object& character);
    void Empty(Object&) {}

    // For the tutorial.
    void StopPowerUps();
    void StartPowerUp(const std::string& powerUpName);
    void CancelPowerUp();

    bool holds(const Duellist& duellist) const;  // inside the open place

    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(powerUpRadius, minPowerUpDuration, maxPowerUpDuration, minBreakDuration, maxBreakDuration,
           healthRegenRate, damageIncreaseRate, cooldownReductionRate, canTripleShoot, powerupZone,
           PowerupIcons, voices, speaker, opens, GetCharacters, GeneratePowerUp, EndPowerUp)

private:
    void open();
    void close();
};

}  // namespace shooting::superior_trial
