#include "games/runner_templates_b/curvy_path/curvy_game.h"

#include "engine/device/window.h"
#include "games/kit/game_shell.h"
#include "games/runner_templates_b/curvy_path/curvy_ball.h"
#include "games/runner_templates_b/curvy_path/curvy_road.h"

namespace runner_templates_b::curvy_path {

namespace {
constexpr float swipeHeight = 200;   // on the screen, where the hand shows it
constexpr float shortestSwipe = 75;  // that is worth showing
constexpr int knowsHow = 15;         // points of the best game
}  // namespace

void CurvyPath_GameManager::created() {
    RunnerGame::created();
    CurvyPath_PlayerController::PlayerDied.add(*this, [this] { GameOver(); });
}

void CurvyPath_GameManager::begin(int) {
    StartGame();
    firstBall = spacing * float(playerController->firstLane());
    playerController->play();
    round.add(every(timeIndex, [this] { SkyRandColor(); }));
}

int CurvyPath_GameManager::lessons() const { return shell().best() < knowsHow ? 5 : 1; }

void CurvyPath_GameManager::frame() {
    if (playing() && runner().score < lessons()) showSwipe();
    else hint->hide();
}

// The hand goes just as far as it takes to the next ball of the right colour.
void CurvyPath_GameManager::showSwipe() {
    const CurvyPath_PlayerBallController& ball = *playerController->playerBall;
    const float way = ball.pixelsFor(nextBall() - ball.object().position().x);
    const Vec2 from(screenSize().x / 2, swipeHeight), to = from + Vec2(way, 0);
    if (std::abs(way) < shortestSwipe) hint->hide();
    else if (hint->object().on()) hint->aim({from, to});
    else hint->slide(from, to);
}

float CurvyPath_GameManager::nextBall() const {
    const CurvyPath_PlayerBallController& ball = *playerController->playerBall;
    Ref<Object> next;
    for (auto& one : findAll<CurvyPath_BallController>()) {
        Object& there = one->object();
        if (there.tag != ball.object().tag || there.position().z < ball.object().position().z) continue;
        if (!next || there.position().z < next->position().z) next = there;
    }
    return next ? next->position().x : firstBall;
}

// The fog takes the colour of what lies behind.
void CurvyPath_GameManager::SkyRandColor() {
    if (!playing() || SkyColors.empty()) return;
    colorIndex %= SkyColors.size();
    const Color color = SkyColors[colorIndex++];
    Camera& camera = *mainCamera();
    round.add(change(camera, camera.background.top, color * color, timeIndex));  // fuller high up
    round.add(change(camera, camera.background.bottom, color, timeIndex));
}

}  // namespace runner_templates_b::curvy_path
