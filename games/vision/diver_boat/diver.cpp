/*
 * Steers the diver and turns what he touches into events of the game. A frame reads the wanted
 * direction, moves and tilts him, and corrects his place before the camera follows it. Overlaps
 * end the game, pick up a treasure or deliver it, with _curReward telling whether he carries one.
 * Movement waits for the manager's IsGaming, overlaps for inPlay().
 */
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/vision/diver_boat/diver_boat.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::diver_boat {

namespace {
constexpr float deepest = -11.5f, highest = 0.4f, edgeMargin = 1;
constexpr float deepBelow = -4, deepView = -8;
const Vec3 carriedAt{-0.5f, -0.2f, 0};
constexpr float carriedSize = 0.7f;
constexpr float steepestTilt = 55;
}  // namespace

void DSDPlayer::frame() {
    if (!DSDGameManager::Instance->IsGaming) return;
    const Vec2 way = wantedWay();
    object().move(deep(way * MoveSpeed * frameTime()));
    face(way);
    PlayerPosConstaint();
    CameraFollow();
}

Vec2 DSDPlayer::wantedWay() const {
    Vec2 way = input.stick();
    if (way == Vec2(0))
        way = {ButtonRight->held() - ButtonLeft->held(), ButtonUp->held() - ButtonDown->held()};
    // Right and up together give (1, 1), which shrinks to (0.71, 0.71), so a diagonal is no
    // faster. Shorter ways stay as they are, and a zero way divides by 1.
    return way / std::max(glm::length(way), 1.0f);
}

void DSDPlayer::face(Vec2 way) {
    if (way.x != 0) picture->flipX = way.x < 0;
    // The share is capped at 1, so a long frame reaches the wanted tilt without overshooting.
    tilt = glm::mix(tilt, way.y * steepestTilt, std::min(1.0f, MoveSpeed * frameTime()));
    picture->object().setLocalAngles({0, 0, picture->flipX ? -tilt : tilt});
}

void DSDPlayer::PlayerPosConstaint() {
    const float _screenEdge = viewCorner().x - edgeMargin;
    Vec2 place = flat(object().position());
    // Past one side he comes in at the other: with an edge at 8, 8.1 becomes -8. Exactly on the
    // edge he stays, so the next frame does not throw him back.
    if (std::abs(place.x) > _screenEdge) place.x = -glm::sign(place.x) * _screenEdge;
    place.y = std::clamp(place.y, deepest, highest);
    object().setPosition(place);
}

void DSDPlayer::CameraFollow() {
    Object& camera = mainCamera()->object();
    const bool isDeep = object().position().y < deepBelow;
    const float goal = isDeep ? deepView : 0;
    camera.move({0, (goal - camera.position().y) * std::min(1.0f, MoveSpeed * frameTime()), 0});
}

void DSDPlayer::overlapEnter(const Overlap& overlap) {
    DSDGameManager& game = *DSDGameManager::Instance;
    if (!game.inPlay()) return;
    if (nameHas(overlap.other, "Obstacle")) {
        shake(picture->object(), 0.4f, {0.2f, 0.2f, 0});
        game.GameOver();
    } else if (nameHas(overlap.other, "Reward")) {
        carry(overlap.other);
        game.GetReward();
    } else if (nameHas(overlap.other, "Boat") && _curReward) {
        // Emptied in the same step, so touching the boat again scores nothing until another
        // treasure is carried.
        destroy(std::exchange(_curReward, {}));
        game.AddScore();
    }
}

void DSDPlayer::carry(Object& reward) {
    _curReward = reward;
    // With its collider off, the carried treasure sets off no more overlaps. Place and size are
    // set after the parent because they are relative to the diver.
    reward.get<Collider>()->setOn(false);
    reward.setParent(object());
    reward.setLocalPosition(carriedAt);
    reward.setLocalScale(carriedSize);
}

}  // namespace vision::diver_boat
