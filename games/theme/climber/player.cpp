/*
 * Steers a character that bounces by itself, and lets the camera rise after it. The buttons and
 * the keys both end in steer(), which sets the heading that frame() turns into sideways movement.
 * Upward movement comes from the physics body instead: an overlap met while sinking launches the
 * character again, and one tagged "Finish" ends the game.
 */
#include "games/theme/climber/player.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/kit/played_with.h"
#include "games/theme/climber/climber.h"

namespace theme::climber {

namespace {
constexpr float jumpImpulse = 10;
constexpr float shotPause = 0.25f;
constexpr float longestStep = 0.1f;  // seconds of steering in one frame
constexpr Vec3 squash{0.2f, -0.2f, 0};
constexpr float squashTime = 0.3f;

Scribblehop_GameManager& game() { return *Scribblehop_GameManager::Instance; }
}  // namespace

void Scribblehop_Player::SetInitConfig(Poses given) {
    poses = std::move(given);
    steer(heading);
}

void Scribblehop_Player::frame() {
    if (!game().running()) return;
    const int way = InputTool::LeftArrow() ? -1 : InputTool::RightArrow() ? 1 : 0;
    // Only a change of the keys steers. Idle keys yield 0 in each frame, and passing that on would
    // cancel a heading set by a button.
    if (std::exchange(byKeys, way) != way) steer(way);
    if (InputTool::Tap() && inHeadset()) Fire();
    if (heading != 0) move();
}

void Scribblehop_Player::steer(int way) {
    heading = way;
    PlayerSR->picture = way == 0 ? poses.normal : way < 0 ? poses.left : poses.right;
    if (way != 0) PlayerSR->flipX = poses.mirrored && way < 0;
}

// Out at one edge of the view, in at the other.
void Scribblehop_Player::move() {
    const float leftBorder = view->fromPart(Vec3(0)).x, rightBorder = view->fromPart({1, 0, 0}).x;
    Vec3 place = object().position();
    // After a stalled frame the step stays at 0.1 s, which is 0.7 units at speed 7.
    place.x += float(heading) * MoveSpeed * std::min(frameTime(), longestStep);
    if (place.x < leftBorder) place.x = rightBorder;
    else if (place.x > rightBorder) place.x = leftBorder;
    object().setPosition(place);
}

void Scribblehop_Player::Fire() {
    if (!IsFire || !game().running()) return;
    game().tower->shoot(bulletSpawnPos->position());
    game().PlaySound(Scribblehop_GameManager::shotSound);
    coolDown();
}

Routine Scribblehop_Player::coolDown() {
    IsFire = false;
    co_await seconds(shotPause);
    IsFire = true;
}

void Scribblehop_Player::Jump(float factor) {
    game().PlaySound(Scribblehop_GameManager::jumpSound);
    // The fall speed must go first, or it would eat up part of the impulse and the height would
    // depend on the depth of the fall.
    get<Body>()->velocity = Vec2(0);
    get<Body>()->addImpulse({0, jumpImpulse * factor});
    punchScale(PlayerSR->object(), squash, squashTime, 4);
}

void Scribblehop_Player::setCarried(bool on) {
    get<Body>()->velocity = Vec2(0);
    // carried() reads this body type, so the two must change together.
    get<Body>()->type = on ? BodyType::kinematic : BodyType::dynamic;
    get<BoxCollider>()->setOn(!on);
}

void Scribblehop_Player::overlapStay(const Overlap& overlap) {
    // The test for sinking lets it rise through a tile from below, and stops further launches
    // while it still overlaps the tile it has just left.
    if (nameHas(overlap.other, "PlatForm") && sinking()) Jump(1);
    if (overlap.other.tag == "Finish") game().EndGame();
}

void Scribblehop_FollowTarget::lateFrame() {
    Vec3 place = object().position();
    if (const float goal = Target->position().y; goal > place.y) {
        place.y = smoothTowards(place.y, goal, velocity, damoTime, frameTime());
        object().setPosition(place);
    }
    // The larger distance wins: with a camera size of 5 and a depth of 6, the floor lies 6 below
    // the middle.
    floor->setPosition(Vec2(0, place.y - std::max(get<Camera>()->size, floorDepth)));
}

}  // namespace theme::climber
