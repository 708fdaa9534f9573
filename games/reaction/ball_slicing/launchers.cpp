/*
 * Throws balls and bombs in salvos that grow until they fall back to a smaller size. The
 * controller counts down from frame to frame, picks a kind of salvo and gives each throw a timer
 * of its own. When a timer runs out, a launcher takes a thing from a pool and sends it off. The
 * timers are kept together in `pending`, so that those still waiting can be called off at once.
 */
#include "games/reaction/ball_slicing/launchers.h"

#include "engine/base/random.h"
#include "engine/physics/body3d.h"

namespace reaction::ball_slicing {

namespace {
constexpr float lastThrow = 1.5f;     // seconds before the end of a chill game
constexpr float sideSalvoTakes = 5;   // seconds at most
constexpr float relaxedInterval = 4;  // seconds
constexpr int relaxedMaximum = 11;
}  // namespace

void BallSlicingObjectPoolScript::created() {
    pool = Pool(pooledObject, object(), {.empty = willGrow ? Pool::Empty::make : Pool::Empty::giveNothing});
    pool.fill(pooledAmount);
}

Ref<Object> BallSlicingObjectPoolScript::GetPooledObject(Vec3 place, Quat turn) {
    return pool.take(place, turn);
}

// ---- One launcher

void BallSlicingBallLauncher::LoadAndFireRandomBall() {
    fire(pick(ballPoolScripts)->GetPooledObject(object().position(), Quat(1, 0, 0, 0)));
}
void BallSlicingBallLauncher::LoadAndFireBomb() {
    fire(bombPoolScript->GetPooledObject(object().position(), object().turn()));
}

// An empty pool hands over nothing, and the throw is left out. The sideways speed is a share of
// the force: force 50 and aside 0.1 give (5, 50, 0), which is then turned with the launcher.
void BallSlicingBallLauncher::fire(const Ref<Object>& thing) {
    if (!thing) return;
    const float force = randomFloat(forceMin, forceMax), aside = randomFloat(minXValue, maxXValue);
    thing->get<Body3D>()->velocity = object().turn() * Vec3(aside * force, force, 0);
    playOnce(cannonThud);
}

// ---- All of them

void BallSlicingLauncherController::started() { untilNext = timeBetweenLaunches; }

void BallSlicingLauncherController::ReduceLaunchTimersAndLaunchObjects(bool chill, float timeLeft) {
    untilNext -= frameTime();
    // In the last moments of a chill game nothing more is thrown, though salvos already asked for
    // still come.
    if (untilNext > 0 || (chill && timeLeft <= lastThrow)) return;
    untilNext = timeBetweenLaunches;
    // A chill game always gets kind 0 and so no bombs. With BombSalvoAmount at 2, kind 1 throws 4
    // balls and 1 bomb, kind 2 throws 3 balls and 2 bombs. At 0, kind 1 asks for -1 bombs, and the
    // loop simply does not run.
    const int kind = chill ? 0 : randomInt(0, 3), extra = chill ? chillModeExtraBalls : 0;
    if (kind == 0) RequestBallSalvoFromBottom(bottomLauncherSalvoAmount++ + extra);
    else if (kind == 1) launchMixedSalvo(BombSalvoAmount + 2, BombSalvoAmount - 1);
    else launchMixedSalvo(BombSalvoAmount + 1, BombSalvoAmount);
    // The amount grows by one at a time and is compared for equality, so it has to start below the
    // maximum, and so does the value it falls back to.
    if (bottomLauncherSalvoAmount == maximumSimultaneousBallLaunches)
        bottomLauncherSalvoAmount = resetBallLauncherAmount + extra;
}

void BallSlicingLauncherController::launchMixedSalvo(int balls, int bombs) {
    RequestBallSalvoFromBottom(balls);
    RequestBombSalvoFromBottomLauncher(bombs);
    if (++BombSalvoAmount > maxBombSalvoAmt) BombSalvoAmount = randomInt(1, maxBombSalvoAmt);
}

void BallSlicingLauncherController::RequestBallSalvoFromBottom(int numOfBall) {
    for (int i = 0; i < numOfBall; i++)
        pending.add(after(randomFloat(minWaitTime, maxWaitTime),
                          [this] { pick(bottomBallLaunchers)->LoadAndFireRandomBall(); }));
}

void BallSlicingLauncherController::RequestBombSalvoFromBottomLauncher(int numOfBombs) {
    for (int i = 0; i < numOfBombs; i++)
        pending.add(after(randomFloat(minWaitTime, maxWaitTime),
                          [this] { pick(bottomBallLaunchers)->LoadAndFireBomb(); }));
}

void BallSlicingLauncherController::RequestBallSalvoFromSide(int numOfBalls) {
    for (int i = 0; i < numOfBalls; i++)
        pending.add(after(randomFloat(0, sideSalvoTakes), [this] {
            // The turn is taken when the ball flies, not when it is asked for, so the launchers
            // alternate in the order of the throws. The list must not be empty.
            sideBallLaunchers[nextSideLauncher++ % sideBallLaunchers.size()]->LoadAndFireRandomBall();
        }));
}

void BallSlicingLauncherController::FirstBallLaunch(int amt) {
    pending.add(after(1, [this, amt] { RequestBallSalvoFromBottom(amt); }));
}

void BallSlicingLauncherController::ChangeToRelaxSettings() {
    // The running countdown is set as well, or the new interval would only begin after the next
    // salvo.
    timeBetweenLaunches = untilNext = relaxedInterval;
    maximumSimultaneousBallLaunches = relaxedMaximum;
}

}  // namespace reaction::ball_slicing
