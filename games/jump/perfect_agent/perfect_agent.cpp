#include "games/jump/perfect_agent/perfect_agent.h"

#include <cmath>

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "games/kit/in_world.h"
#include "games/kit/played_with.h"

namespace jump::perfect_agent {

namespace {
constexpr float height = 0.5f, start = 7;  // of what comes
constexpr float mazeShift = 1, ballSide = 3.2f;
constexpr float ballInterval = 0.35f;
constexpr float slimmest = -0.4f, widest = 0.1f;  // added to a ball's scale
constexpr int easyPieces = 4, easyBalls = 15;     // until the child leads the animal
constexpr float easySide = 0.8f;                  // where it catches them by itself
constexpr float widening = 0.04f;                 // from ball to ball, after that
constexpr int shownGaps = 5, shownBalls = 8;      // to which the hand leads
constexpr double knowsHow = 3000;                 // points of the best game: one gap is enough then
constexpr float kindFor = 10;                     // seconds: walls tumble that it runs into
constexpr int starLevel = 2;                      // earns stars
constexpr float longestTap = 0.5f;                // who did no more earns no stars
constexpr Vec2 blockSize{1.5f, 1.1f};
}  // namespace

void PerfectAgentGameController::begin(int level) {
    byPad = withPad() || inHeadset();
    gameMode = byPad ? Mode(randomInt(0, 2)) : Mode(std::clamp(level, 0, 1));
    if (gameMode == escape) round.add(sendMaze());
    else round.add(sendBalls());

    if (byPad) hand->tap(*padPlace);
}

void PerfectAgentGameController::frame() {
    hearKeys();
    setSilent(shell().settings->on());
    if (!running()) return;
    playedFor += frameTime();
    if (showsWay && gameMode == escape) showWay();
    else if (showsWay && !byPad) showBall();
    passTime();
}

// During a pause, until the child tries the sound switch there.
void PerfectAgentGameController::setSilent(bool now) {
    if (std::exchange(silent, now) != now) setAppVolume(!now && shell().sound->checked ? 1 : 0);
}

// Through the piece that comes next.
void PerfectAgentGameController::showWay() {
    const Vec3 from = player->object().position();
    Ref<MazePiece> next;
    for (auto& piece : findAll<MazePiece>())
        if (piece->end() > from.z && (!next || piece->end() < next->end())) next = piece;
    if (!next) return;
    const bool passed = lesson && next != lesson && player->steered > 0, first = !lesson;
    if (passed && ++mastered >= (shell().best() < knowsHow ? shownGaps : 1)) return succeeded();
    lesson = next;
    if (byPad) return;
    const Vec2 start = fingerFor(from.x), goal = fingerFor(next->nearestGap(from.x));
    if (passed) HintHand::succeeded();  // so that the next one is shown at once
    if (first || passed) hand->slide(start, goal);
    else hand->aim({start, goal});
}

// To the one that would be the first to get past.
void PerfectAgentGameController::showBall() {
    const Vec3 from = player->object().position();
    float x = from.x, soonest = INFINITY;
    for (auto& ball : findAll<PerfectAgentEnemyBallController>()) {
        const float time = (ball->object().position().z - ball->destroyThreshold) / ball->speed;
        if (time < soonest) soonest = time, x = ball->object().position().x;
    }
    const Vec2 start = fingerFor(from.x), goal = fingerFor(x);
    if (hand->object().on()) hand->aim({start, goal});
    else hand->slide(start, goal);
}

// Where it leads the animal to this place beside its own.
Vec2 PerfectAgentGameController::fingerFor(float x) const {
    return pointOnScreen({x, height, player->object().position().z}) - Vec2(0, player->fingerOffset);
}

void PerfectAgentGameController::caughtOne() {
    if (player->steered > 0 && ++mastered == shownBalls) succeeded();
}

bool PerfectAgentGameController::forgives() const { return playedFor < kindFor; }

void PerfectAgentGameController::succeeded() {
    showsWay = false;
    HintHand::succeeded();
    hand->hide();
}

// Nobody is beaten before they have seen what this is about.
Routine PerfectAgentGameController::sendMaze() {
    std::vector<Ref<Object>> straight = maze;
    std::erase_if(straight, [](auto& piece) { return piece->template get<MazePiece>()->nearestGap(0) != 0; });
    for (int sent = 0;; sent++) {
        const bool easy = sent < easyPieces && player->steered == 0;
        copy(pick(easy ? straight : maze), Vec3(randomFloat(-mazeShift, mazeShift), height, start));
        co_await seconds(levels().cloneInterval);
    }
}

Routine PerfectAgentGameController::sendBalls() {
    float side = easySide;
    for (int sent = 0;; sent++) {
        if (sent >= easyBalls || player->steered > 0) side = std::min(side + widening, ballSide);
        Ref<Object> ball =
            copy(pick(EnemyBall), Vec3(randomFloat(-side, side), height, start), turnAbout({0, 1, 0}, -180));
        ball->name = "EnemyBall";
        ball->setLocalScale(ball->localScale() + randomFloat(slimmest, widest));
        co_await seconds(ballInterval);
    }
}

void PerfectAgentGameController::lose() {
    playOnce(gameoverSfx);
    player->figure->setPose(Figure::Pose::fall);
    end(player->playerScore, player->steered > longestTap && levels().level >= starLevel);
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

float MazePiece::end() const { return object().position().z + float(rows.size()) * blockSize.y; }

float MazePiece::nearestGap(float x) const {
    const int width = int(rows.front().size());
    auto isOpen = [&](int column) {
        return column < width &&
               std::ranges::all_of(rows, [&](const std::string& row) { return row[column] == '.'; });
    };
    float best = 100;
    for (int column = 0; column < width; column++) {
        if (!isOpen(column) || !isOpen(column + 1)) continue;
        const float middle = object().position().x + (float(column + 1) - float(width) / 2) * blockSize.x;
        if (std::abs(middle - x) < std::abs(best - x)) best = middle;
    }
    return best;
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
