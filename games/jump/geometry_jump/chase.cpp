/*
 * Moves the chasing edge and the camera, both driven by signals of the game and the player. The
 * edge starts with a game or a jump and stops at game over; what it touches either falls or ends
 * the run. The camera glides to the landing place when a jump starts, and after game over it
 * widens until the edge is in view.
 */
#include "games/jump/geometry_jump/chase.h"

#include "engine/physics/events.h"
#include "games/jump/geometry_jump/player.h"
#include "games/kit/played_with.h"

namespace jump::geometry_jump {

namespace {
constexpr float leastPace = 5;  // units a second at full speed, when the player is right before the edge
constexpr float widenRate = 10, narrowRate = 4;
}  // namespace

void GJ_ContinuousMove::enabled() {
    listen(GJ_GameManager::OnGameStart, [this] { DoMove(); });
    listen(GJ_PlayerManager::OnPlayerJumpStarted, [this] { DoMove(); });
    listen(GJ_GameManager::OnGameOverStarted, [this] { StopMove(); });
}

void GJ_ContinuousMove::started() {
    Reposition();
    sr->color = randomEyeColor();
}

void GJ_ContinuousMove::Reposition() {
    Vec3 place = object().position();
    // The camera's size is half the view's height, so size times aspect is half its width.
    place.x = Cam()->object().position().x - Cam()->size * Cam()->aspect();
    object().setPosition(place);
}

void GJ_ContinuousMove::frame() {
    if (!isMoving || PanelSet->on()) return;
    Vec3 place = object().position();
    // With MoveSpeed 1 and speed 1, a player 10 units ahead is chased at 10 + 5 + 0.01 units a
    // second. The constant keeps the edge coming when the distance is 0.
    place.x += MoveSpeed * frameTime() * (GetDistance() + leastPace + speed / 100);
    place.y = mix(place.y, PlayerManager()->object().position().y, frameTime());
    place.z = 0;
    object().setPosition(place);
}

float GJ_ContinuousMove::GetDistance() {
    return PlayerManager()->object().position().x - object().position().x;
}

void GJ_ContinuousMove::overlapEnter(const Overlap& overlap) {
    if (auto step = overlap.other.get<GJ_PlatformLogic>()) step->DoMove();
    else if (auto player = overlap.other.get<GJ_PlayerManager>()) player->LaunchGameOver();
}

void GJ_MainCameraManager::enabled() {
    listen(GJ_PlayerManager::OnPlayerJumpStarted, [this] { isGameOver = false; });
    listen(GJ_PlayerManager::OnPlayerJumpEnded, [this] { isGameOver = false; });
    listen(GJ_GameManager::OnGameOverStarted, [this] { isGameOver = true; });
}

void GJ_MainCameraManager::UpdatePos(Vec3, Vec3 finalPos) {
    Vec3 goal = {finalPos.x, finalPos.y + yDecal, object().position().z};
    moveTo(object(), goal, PlayerManager()->animTime).ease(Ease::OutQuad).alone();
}

void GJ_MainCameraManager::frame() {
    if (!isGameOver || inHeadset()) return;
    float& size = Cam()->size;
    // An edge 10 units left of the camera's middle asks for a size of 20; one 6 units away would
    // give 12 and is raised to 15.
    float goal = std::max(maxZoomIn, GetDistance());
    size = mix(size, goal, (size < goal ? widenRate : narrowRate) * frameTime());
}

float GJ_MainCameraManager::GetDistance() {
    return 2 * (object().position().x - ContinuousMove()->object().position().x);
}

}  // namespace jump::geometry_jump
