#pragma once
// Crowd runner: a squad of small runners that grows at doors, shrinks at saws and rivals, and climbs the
// winners' stairs. SquadRun has the rules; here they are shown.
#include "engine/draw/particles.h"
#include "engine/ui/slider.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"
#include "games/runners/crowd_runner/road_view.h"
#include "games/runners/crowd_runner/sounds.h"
#include "games/runners/crowd_runner/squad_shop.h"

namespace runners::crowd_runner {

// Follows the squad, and steps back the more there is to see.
class CrowdCameraManager : public Component {
public:
    Vec3 offset{0, 6.9f, -8.5f};  // from a squad of one
    float smoothSpeed = 7;

    void follow(const SquadRun& run, bool nearby);
    void lateFrame() override;
    FIELDS(offset, smoothSpeed)

private:
    Vec3 wanted{0};
    bool there = false;
};

// The coins of a won level: they come out of the middle and fly into the counter.
class CrowdParticleControl : public Component {
public:
    Ref<Object> target;
    float pTime = 0.7f;  // seconds that a coin flies
    float waitBeforeMove = 1;
    Signal<> onCoinAdded;

    void PlayControlledParticles(int particleCount);
    int flying() const { return count - arrived; }

    void lateFrame() override;
    FIELDS(target, pTime, waitBeforeMove)

private:
    std::vector<Vec3> starts;
    float timer = 0;
    int count = 0, arrived = 0;
};

class CrowdUIManager : public KitGame {
public:
    Ref<CrowdRoadManager> road;
    Ref<Crowd> squad;
    Ref<Object> groupAmountBubble;
    Ref<WorldText> squadAmountText;
    Ref<CrowdCameraManager> cam;
    Ref<Particles> runnerSplashParticles, enemySplashParticles;

    Ref<Object> GamePanel;    // what can be done before the squad sets off
    Ref<Object> UpdatePanel;  // the offer of one more runner
    Ref<HintHand> HandAnim;   // shows how to slide until the squad has set off
    Ref<Object> Buttons;
    Ref<Text> againText;  // on the button that leads on
    Ref<ProgressBar> progressBar;
    Ref<Text> levelText;
    std::vector<Ref<Text>> coinsTexts;
    Ref<CrowdParticleControl> coinFlight;
    Ref<CrowdShopManager> shop;
    Ref<CrowdColorWheel> wheel;
    std::vector<Ref<Image>> portraits;  // of a runner
    Ref<Image> award;                   // beside the end page
    Picture wonAward;
    float moveCoefficient = 28;  // units for a finger's way across the whole screen

    const SquadRun& run() const { return *played; }
    void PurchaseSquadUpgrade();
    void dress();  // in the chosen skin

    void created() override;
    void started() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, road, squad, groupAmountBubble, squadAmountText, cam, runnerSplashParticles,
              enemySplashParticles, GamePanel, UpdatePanel, HandAnim, Buttons, againText, progressBar,
              levelText, coinsTexts, coinFlight, shop, wheel, portraits, award, wonAward, moveCoefficient,
              PurchaseSquadUpgrade, dress)

private:
    void slide();
    void StartGame();
    void happen(const SquadRun::Event& event);
    void showSquad();
    void showCoins();
    bool offersRunner() const;

    std::optional<SquadRun> played;
    float slidTo = 0;  // by the finger
    int prize = 0;
    float turned = 180;  // until play begins the squad looks at the child
};

}  // namespace runners::crowd_runner
