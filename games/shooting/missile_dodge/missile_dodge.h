#pragma once
// Steer a plane that never stops away from the rockets that follow it.
#include "engine/world/pool.h"
#include "games/shooting/missile_dodge/dodge_parts.h"
#include "games/shooting/missile_dodge/missile.h"
#include "games/shooting/missile_dodge/things.h"

namespace shooting::missile_dodge {

// Sends missiles after the plane, and lays out what lies ahead of it. Each second of flight is a point.
class E_M_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return skyduel(); }
    static inline Ref<E_M_GameManager> Instance;

    int maxActiveMissile = 5, maxActiveCoins = 5, maxActiveShields = 5, maxActiveClouds = 5;
    float coinFrequency = 0.6f;    // chances
    float shieldFrequency = 0.2f;  // where no coin comes
    float colorLerpTime = 20;      // from one colour of the night to the next
    float minSpamMissileDelay = 0.5f, maxSpamMissileDelay = 2;
    int timeToAddMissiles = 30;  // points for each further tier
    std::vector<Color> backgroundColors;
    Ref<Object> missileExplosionTemplate, coinTemplate, shieldTemplate;
    std::vector<Ref<E_M_MissileController>> missiles;  // templates, one for each tier
    std::vector<Ref<Object>> cloudTemplates;
    Ref<Object> coinImg;  // where the coins are counted

    void PlayMissileExplosion(Vec3 place);
    Vec2 GetCoinImgPos() const;                // in the world
    std::array<Vec3, 4> ListPosition() const;  // where missiles come from: beyond the view's corners

    void Revive() { runner().enter(E_M_GameState::Revive); }
    void SetContinueGame() { PlayingGame(); }

    void created() override;
    void StartGame() override { PlayingGame(); }
    void GameOver() override;
    FIELDS_OF(RunnerGame, maxActiveMissile, maxActiveCoins, maxActiveShields, maxActiveClouds, coinFrequency,
              shieldFrequency, colorLerpTime, minSpamMissileDelay, maxSpamMissileDelay, timeToAddMissiles,
              backgroundColors, missileExplosionTemplate, coinTemplate, shieldTemplate, missiles,
              cloudTemplates, coinImg, Revive, SetContinueGame)

private:
    void PlayingGame();
    Routine SpamMissiles();
    Routine SpamItems();
    Routine CountScore();
    Routine CreateClouds();
    Routine LerpBackgroundColor();
    void sendMissile();
    void layItem();
    Vec3 pointAhead() const;

    std::vector<Pool> missilePools, clouds;  // as their templates
    Pool explosions, coins, shields;
    size_t cloudIndex = 0;
    Round flight;  // until it is interrupted
    Routine night;
};

}  // namespace shooting::missile_dodge
