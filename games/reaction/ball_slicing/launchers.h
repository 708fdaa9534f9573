#pragma once
// The tins that throw balls and ink bombs, salvo by salvo.
#include "engine/media/sound.h"
#include "engine/world/component.h"
#include "engine/world/pool.h"
#include "engine/world/round.h"

namespace reaction::ball_slicing {

class BallSlicingObjectPoolScript : public Component {
public:
    Ref<Object> pooledObject;
    int pooledAmount = 20;
    bool willGrow = true;

    void created() override;
    Ref<Object> GetPooledObject(Vec3 place, Quat turn);  // empty when all are in use and it may not grow
    FIELDS(pooledObject, pooledAmount, willGrow)

private:
    Pool pool;
};

class BallSlicingBallLauncher : public Component {
public:
    float forceMin = 50, forceMax = 60;                             // units a second, upwards
    float minXValue = -0.1f, maxXValue = 0.1f;                      // of it, to the side
    std::vector<Ref<BallSlicingObjectPoolScript>> ballPoolScripts;  // one for each kind of ball
    Ref<BallSlicingObjectPoolScript> bombPoolScript;
    Sound cannonThud;

    void LoadAndFireRandomBall();
    void LoadAndFireBomb();
    FIELDS(forceMin, forceMax, minXValue, maxXValue, ballPoolScripts, bombPoolScript, cannonThud)

private:
    void fire(const Ref<Object>& thing);
};

class BallSlicingLauncherController : public Component {
public:
    std::vector<Ref<BallSlicingBallLauncher>> bottomBallLaunchers, sideBallLaunchers;
    float timeBetweenLaunches = 4;            // seconds from one salvo to the next
    float minWaitTime = 0, maxWaitTime = 1;   // before each throw of a salvo
    int bottomLauncherSalvoAmount = 1;        // balls in the next salvo without bombs
    int maximumSimultaneousBallLaunches = 7;  // once it has grown to this, it falls back
    int resetBallLauncherAmount = 2;          // to this
    int chillModeExtraBalls = 1;
    int BombSalvoAmount = 0, maxBombSalvoAmt = 4;  // of the next salvo with bombs

    void started() override;

    // Each frame while balls may be thrown. A chill game is against the clock.
    void ReduceLaunchTimersAndLaunchObjects(bool chill, float timeLeft);
    void RequestBallSalvoFromBottom(int numOfBall);
    void RequestBombSalvoFromBottomLauncher(int numOfBombs);
    void RequestBallSalvoFromSide(int numOfBalls);  // one launcher after the other
    void FirstBallLaunch(int amt);
    void ChangeToRelaxSettings();
    void CancelAllObjectLaunchers() { pending.end(); }

    FIELDS(bottomBallLaunchers, sideBallLaunchers, timeBetweenLaunches, minWaitTime, maxWaitTime,
           bottomLauncherSalvoAmount, maximumSimultaneousBallLaunches, resetBallLauncherAmount,
           chillModeExtraBalls, BombSalvoAmount, maxBombSalvoAmt, RequestBallSalvoFromSide, FirstBallLaunch,
           ChangeToRelaxSettings, CancelAllObjectLaunchers)

private:
    void launchMixedSalvo(int balls, int bombs);

    float untilNext = 0;
    size_t nextSideLauncher = 0;
    Round pending;
};

}  // namespace reaction::ball_slicing
