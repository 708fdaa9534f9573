#pragma once
// Neon drift: a car drives up a street at night, and each neon sign that it circles gives it fuel.
#include "engine/draw/particles.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "games/kit/kit_game.h"
#include "games/runners/neon_drift/car.h"
#include "games/runners/neon_drift/garage.h"
#include "games/runners/neon_drift/rings.h"

namespace runners::neon_drift {

class NeonDrift_GameManager : public KitGame {
public:
    Ref<NeonDrift_Car> player;
    Ref<NeonDrift_Store> store;
    Ref<NeonDrift_Upgrade> upgrade;
    Ref<Text> coinText;
    Ref<ProgressBar> tankCapacityProgress;
    Ref<WorldText> increaseText;
    Ref<Object> leftArrow, rightArrow;  // light up while that side is held
    Ref<Particles> sparks, fireworks;
    Sound gamePaused, gameResumed, gameFinished, coinPickedUp, circleFilled;

    void Pause() { playOnce(gamePaused); }
    void Resume() { playOnce(gameResumed); }
    void Replay();  // as it opened: on the start page, or not

    // What the rings tell.
    void filled(NeonDrift_Circle& ring);
    void pickUp(const Object& coin);

    int GetPlayerCurrentPassedDistance() const { return int(playerPassedDistance); }

    void begin(int level) override;
    void frame() override;
    void physicsStep() override;
    void ended(bool won) override;
    void destroyed() override;
    FIELDS_OF(KitGame, player, store, upgrade, coinText, tankCapacityProgress, increaseText, leftArrow,
              rightArrow, sparks, fireworks, gamePaused, gameResumed, gameFinished, coinPickedUp,
              circleFilled, Pause, Resume, Replay)

private:
    void start();

    bool isGameStarted = false, isGameFinished = false;
    float playerPassedDistance = 0;
};

}  // namespace runners::neon_drift
