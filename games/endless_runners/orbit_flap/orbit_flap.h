#pragma once
// Orbit flap: an animal flies around a planet, upwards while the child holds, and eats apples. Those it
// misses turn into crows.
#include "games/endless_runners/orbit_flap/orbit_player.h"
#include "games/endless_runners/orbit_flap/orbit_things.h"

namespace endless_runners::orbit_flap {

// The planet's middle is the world's origin. It stands still, and a frame with the player turns about it.
class OrbitFlapGameManager : public RunnerGame {
public:
    Runner& runner() const override { return orbitFlap(); }
    static inline Ref<OrbitFlapGameManager> Instance;

    float coinFrequency = 0.1f, magnetFrequency = 0.1f, starFrequency = 0.2f;  // chances, for each apple
    Vec3 startPlayerPosition{0};
    Ref<Object> generatorManager;  // off until play begins
    Ref<OrbitFlapTargetCameraController> targetCameraController;
    Ref<OrbitFlapCameraController> followCamera;
    Ref<Object> sparkle;  // where something was collected

    Ref<OrbitFlapPlayerController> playerController;
    bool isPlayerWalking = false;             // on grass
    std::vector<Ref<OrbitFlapEnemy>> enemys;  // the first one leads
    std::vector<Ref<Object>> foods, trees, items;

    bool alive() const { return playing() && !playerController->isDead; }
    void AddScore();
    void AddCoins(int amount) { runner().addCoins(amount); }
    void celebrate(Vec3 place);
    void DestroyEnemys();
    void CreateNewCharacter(int curChar);

    void created() override;
    void started() override;
    void StartGame() override;
    void GameOver() override;
    FIELDS_OF(RunnerGame, coinFrequency, magnetFrequency, starFrequency, startPlayerPosition,
              generatorManager, targetCameraController, followCamera, sparkle)
};

}  // namespace endless_runners::orbit_flap
