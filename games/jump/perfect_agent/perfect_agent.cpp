#include "games/jump/perfect_agent/perfect_agent.h"

#include <cmath>

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "games/kit/played_with.h"

namespace jump::perfect_agent {

namespace {
constexpr float height = 0.5f, start = 7;  // of what comes
constexpr float mazeShift = 1, ballSide = 3.2f;
constexpr float ballInterval = 0.35f;
constexpr float slimmest = -0.4f, widest = 0.1f;  // added to a ball's scale
}  // namespace

void PerfectAgentGameController::begin(int level) {
    gameMode = withPad() || inHeadset() ? Mode(randomInt(0, 2)) : Mode(std::clamp(level, 0, 1));
    if (gameMode == escape) round.add(sendMaze());
    else round.add(sendBalls());
}

void PerfectAgentGameController::frame() {
    hearKeys();
    setSilent(shell().settings->on());
    PauseOnce |= silent;
    if (running()) passTime();
}

// During a pause, until the child tries the sound switch there.
void PerfectAgentGameController::setSilent(bool now) {
    if (std::exchange(silent, now) != now) setAppVolume(!now && shell().sound->checked ? 1 : 0);
}

// After a pause the way is free for longer, once.
Routine PerfectAgentGameController::sendMaze() {
    while (true) {
        copy(pick(maze), Vec3(randomFloat(-mazeShift, mazeShift), height, start));
        if (PauseOnce) co_await seconds(levels().cloneInterval);
        PauseOnce = false;
        co_await seconds(levels().cloneInterval);
    }
}

Routine PerfectAgentGameController::sendBalls() {
    while (true) {
        Ref<Object> ball = copy(pick(EnemyBall), Vec3(randomFloat(-ballSide, ballSide), height, start),
                                turnAbout({0, 1, 0}, -180));
        ball->name = "EnemyBall";
        const float wider = randomFloat(slimmest, widest);
        ball->setLocalScale(ball->localScale() + Vec3(wider, 0, wider));
        co_await seconds(ballInterval);
    }
}

void PerfectAgentGameController::lose() {
    playOnce(gameoverSfx);
    player->figure->setPose(Figure::Pose::fall);
    end(player->playerScore);
}

void PerfectAgentGameController::ended(bool) { LocalPrefs::SetInt(lastKey, player->playerScore); }

// ---- What comes

void MazePiece::created() {
    for (int row = 0; row < int(rows.size()); row++)
        for (int column = 0; column < int(rows[row].size()); column++) {
            if (rows[row][column] != '#') continue;
            Ref<Object> block = copy(pick(blocks), object());
            block->name = "MazeChild";
            block->setLocalPosition({(float(column) + 0.5f - float(rows[row].size()) / 2) * blockSize.x, 0,
                                     (float(row) + 0.5f) * blockSize.y});
        }
}

void PerfectAgentEnemyBallController::started() {
    WorldMover::started();
    speed = randomFloat(0.6f, 2);
}

void PerfectAgentEnemyBallController::frame() {
    WorldMover::frame();
    if (Ref<Object> look = object().find("Look"))
        look->rotate({frameTime() * speed * game->worldSpeed() * 90, 0, 0});
}

void PerfectAgentEnemyBallController::passed() {
    if (game->running()) static_cast<PerfectAgentGameController&>(*game).lose();
    WorldMover::passed();
}

// ---- The menu

void PerfectAgentMenuManager::choose(int mode) {
    constexpr float startDelay = 0.5f;
    if (!std::exchange(canTap, false)) return;
    playOnce(menuTap);
    LocalPrefs::SetInt("PerfectAgentGameMode", mode);
    after(startDelay, [this] { loadScene(gameScene); });
}

}  // namespace jump::perfect_agent
