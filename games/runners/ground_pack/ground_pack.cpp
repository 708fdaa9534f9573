/*
 * Ends the run when the player signals a death, and at taps on round scores moves the ground's
 * frequencies and the player's pace towards their limits. The camera goes along the diagonal by
 * the squared lead of the player, and closes sideways on a part of the player's offset.
 */
#include "games/runners/ground_pack/ground_pack.h"

namespace runners::ground_pack {

namespace {
constexpr Vec3 across{1, 0, -1};
constexpr float asidePull = 3;  // of the way left, a second
}  // namespace

void ER_GameManager::created() {
    RunnerGame::created();
    ER_PlayerController::PlayerDied.add(*this, [this] { GameOver(); });
}

void ER_GameManager::StartGame() {
    parentPlayerController->RefreshCharacter();
    RunnerGame::StartGame();
}

void ER_GameManager::GameOver() {
    if (playing()) finish();
}

void ER_GameManager::DifficultyConfig() {
    const int score = runner().score;
    if (score < 1 || scoreToUpdateValue == 0 || score % scoreToUpdateValue != 0) return;
    // A value can pass its limit by part of a step, and the next call sets it back: with limit 0.5
    // and step 0.01, 0.495 becomes 0.505, then 0.5.
    auto raise = [](float& value, float by, float limit) { value = value >= limit ? limit : value + by; };
    raise(ground->trapFrequency, increaseTrapFrequencyValue, limitedTrapFrequencyValue);
    raise(ground->obstacleFrequency, increaseObstacleFrequencyValue, limitedObstacleFrequencyValue);
    raise(ground->hiddenGroundFrequency, increaseHiddenGroundFrequencyValue,
          limitedHiddenGroundFrequencyValue);
    ER_PlayerController& player = *parentPlayerController;
    player.movingTime = player.movingTime <= player.limitedMovingTime
                            ? player.limitedMovingTime
                            : player.movingTime - player.decreaseMovingTimeValue;
}

// ---- The screen

void ER_UIManager::ShowInvicibleTimeImg() {
    InvicibleUI->setOn(true);
    SetAmount(1);
}

// ---- The view

float ER_CameraController::distance() const {
    const float along = glm::dot(parentPlayer->object().position() - object().position(), ahead);
    return along * along / glm::dot(ahead, ahead);
}

void ER_CameraController::lateFrame() {
    if (!gameManager->steerable() || !parentPlayer->startRun) return;
    object().move(ahead * (distance() / firstDistance) * frameTime());
    // The squared length of across is 2, so half the dot product is the factor that gives the
    // sideways position back.
    const float now = glm::dot(object().position(), across) / 2,
                goal = glm::dot(parentPlayer->object().position(), across) / 2 * aside;
    // The cap at 1 keeps a frame longer than a third of a second from overshooting the goal.
    object().move(across * (goal - now) * std::min(asidePull * frameTime(), 1.0f));
}

}  // namespace runners::ground_pack
