#pragma once
// Follow mum: a mother shows a way over a field, and the child leads her young along it, cell by cell.
#include "games/endless_runners/follow_mum/mum_animals.h"
#include "games/endless_runners/follow_mum/mum_parts.h"
#include "games/kit/swipe.h"

namespace endless_runners::follow_mum {

class FM_InputHandler : public Component {
public:
    Signal<Vec3> Swiped;  // the way in the world
    Signal<> Tapped;
    float swipeThresHold = 0.1f;  // of the screen's height

    void read();
    FIELDS(Swiped, Tapped, swipeThresHold)

private:
    SwipeReader swipes;
};

// Turn by turn. Whoever leaves the way is lost.
class FM_GameSessionController : public Component {
public:
    Signal<> GameOver;

    Ref<FM_EnvironmentManager> environmentManager;
    Ref<FM_FlockController> flock;
    Ref<FM_InputHandler> inputHandler;
    Ref<Object> heartsTemplate;  // over her when all have arrived
    int pregeneratedChunk = 1;
    Vec2 leaderInitPosition{3, 5};
    int initFlockCount = 4;

    // How long the ways are and how often they turn is stored, and rises every few turns.
    int initStepCount = 3, maxStepCount = 15, maxStepIncreasePerDifficulty = 1;
    float stepRandomPercentage = 0.2f;
    float initChangeDirRate = 0.3f, maxChangeDirRate = 0.8f, changeDirRateIncreasePerDifficulty = 0.1f;
    int turnPerDifficulty = 4;

    Ref<FM_LeaderController> leader;

    void Reset();
    void StartNewSession();
    bool hasBegun() const { return begun; }
    int PlayerUnlockedMaxStep() const;
    float PlayerChangeDirRate() const;
    Routine AutoInput();  // plays by itself, without a mistake

    void started() override;
    void frame() override;
    FIELDS(GameOver, environmentManager, flock, inputHandler, heartsTemplate, pregeneratedChunk,
           leaderInitPosition, initFlockCount, initStepCount, maxStepCount, maxStepIncreasePerDifficulty,
           stepRandomPercentage, initChangeDirRate, maxChangeDirRate, changeDirRateIncreasePerDifficulty,
           turnPerDifficulty, AutoInput)

private:
    Routine GameSessionLoop();
    void startTurn();
    void cheer();
    void raiseDifficulty();

    bool begun = false, sessionOver = false;
};

// Shows the family from the side until play begins, then from above: the mother and the first of her young,
// and what lies between them.
class FM_CameraController : public Component {
public:
    Ref<FM_GameSessionController> session;
    Vec2 anglesAtStart{20, -112}, angles{58, 0};  // down, and to the right
    float viewAtStart = 6, view = 7.5f;           // units from top to bottom, and more for a long way
    Vec3 asideAtStart{0, 0.6f, 0};                // it looks there, so far from them
    float margin = 2;                             // around them
    float swingTime = 0.9f, smoothTime = 0.35f;

    void lateFrame() override;
    FIELDS(session, anglesAtStart, angles, viewAtStart, view, asideAtStart, margin, swingTime, smoothTime)

private:
    Vec3 middle{0}, velocity{0};
    float height = 0, growth = 0;  // of what it shows
    float swung = 0;
};

class FM_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return followMum(); }

    Ref<FM_GameSessionController> gameSession;
    Ref<FM_CharacterScroller> characters;

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(RunnerGame, gameSession, characters)
};

}  // namespace endless_runners::follow_mum
