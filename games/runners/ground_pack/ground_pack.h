#pragma once
// Ground pack: a sugar cube goes over chocolate tiles in the milk by itself, and each tap switches between
// its two ways.
#include "engine/ui/image.h"
#include "games/runners/ground_pack/ground.h"
#include "games/runners/ground_pack/player.h"
#include "games/runners/ground_pack/things.h"

namespace runners::ground_pack {

class ER_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return groundPack(); }

    Ref<ER_PlayerController> parentPlayerController;
    Ref<ER_Ground> ground;

    // At a tap while the score is a multiple of this, all becomes a little harder, up to a limit.
    int scoreToUpdateValue = 100;
    float increaseTrapFrequencyValue = 0.01f, limitedTrapFrequencyValue = 1;
    float increaseObstacleFrequencyValue = 0.01f, limitedObstacleFrequencyValue = 1;
    float increaseHiddenGroundFrequencyValue = 0.01f, limitedHiddenGroundFrequencyValue = 1;
    void DifficultyConfig();

    void StartGame() override;
    void GameOver() override;
    void created() override;
    FIELDS_OF(RunnerGame, parentPlayerController, ground, scoreToUpdateValue, increaseTrapFrequencyValue,
              limitedTrapFrequencyValue, increaseObstacleFrequencyValue, limitedObstacleFrequencyValue,
              increaseHiddenGroundFrequencyValue, limitedHiddenGroundFrequencyValue)
};

class ER_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return groundPack(); }
    Ref<Object> InvicibleUI;
    Ref<Image> InvicibleTimeImg;

    void ShowInvicibleTimeImg();
    void SetAmount(float amount) { InvicibleTimeImg->amount = amount; }
    void HideInvicibleTimeImg() { InvicibleUI->setOn(false); }

    FIELDS_OF(RunnerScreens, InvicibleUI, InvicibleTimeImg)
};

// Goes along the way, the faster, the farther the player is ahead.
class ER_CameraController : public Component {
public:
    Ref<ER_GameManager> gameManager;
    Ref<ER_PlayerController> parentPlayer;
    float aside = 0;  // it also follows the player's way from the middle, by this part

    void started() override { firstDistance = distance(); }
    void lateFrame() override;
    FIELDS(gameManager, parentPlayer, aside)

private:
    float distance() const;  // along the way, squared
    float firstDistance = 1;
};

}  // namespace runners::ground_pack
