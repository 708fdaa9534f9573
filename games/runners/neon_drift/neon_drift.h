#pragma once
// Neon drift: a car drives up a street at night, and each neon sign that it circles gives it fuel.
#include "engine/draw/particles.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"
#include "games/runners/neon_drift/car.h"
#include "games/runners/neon_drift/garage.h"
#include "games/runners/neon_drift/rings.h"

namespace runners::neon_drift {

// Each half of the screen steers to its side, and so do arrow keys and a gamepad's stick.
class NeonDrift_TouchpadInput : public Component {
public:
    Signal<> onPress;

    Side held() const;
    void forgetPresses() { fingers.clear(); }  // those that lie there now steer no more

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    FIELDS(onPress)

private:
    struct Finger {
        int id;
        Side side;
    };
    std::vector<Finger> fingers;  // the one that came last steers
};

class NeonDrift_GameManager : public KitGame {
public:
    Ref<NeonDrift_Car> player;
    Ref<NeonDrift_TouchpadInput> gameInput;
    Ref<NeonDrift_Store> store;
    Ref<NeonDrift_Upgrade> upgrade;
    Ref<Text> coinText;
    Ref<ProgressBar> tankCapacityProgress;
    Ref<WorldText> increaseText;
    Ref<Object> leftArrow, rightArrow;  // light up while that side is held
    Ref<HintHand> hand;
    Ref<Particles> sparks, fireworks;
    Sound gamePaused, gameResumed, gameFinished, coinPickedUp, circleFilled;

    void Pause() { playOnce(gamePaused); }
    void Resume() { playOnce(gameResumed); }
    void press();

    // What the rings tell.
    void entered(NeonDrift_Circle& ring);
    void filled(NeonDrift_Circle& ring);
    void pickUp(const Object& coin);

    int GetPlayerCurrentPassedDistance() const { return int(playerPassedDistance); }

    void begin(int level) override;
    void frame() override;
    void physicsStep() override;
    void ended(bool won) override;
    void destroyed() override;
    FIELDS_OF(KitGame, player, gameInput, store, upgrade, coinText, tankCapacityProgress, increaseText,
              leftArrow, rightArrow, hand, sparks, fireworks, gamePaused, gameResumed, gameFinished,
              coinPickedUp, circleFilled, Pause, Resume, press)

private:
    void start();
    bool needsHelp() const;
    Side sideTowards(Vec2 way) const;
    Side missingSide(Side held);
    Side sideToNext() const;
    void ask(Side side);
    bool mustWait(Side held);
    void replayByTap();

    bool isGameStarted = false, isGameFinished = false;
    float playerPassedDistance = 0, lastFull = 0;  // lastFull: where a ring was filled
    int rings = 0, unfilled = 0;                   // unfilled: since the last full one
    Ref<NeonDrift_Circle> around;
    Side wayRound = Side::none, asked = Side::none;
    float patience = 0;
    float pageSeen = 0;
    bool tappedAfterEnd = false;
};

}  // namespace runners::neon_drift
