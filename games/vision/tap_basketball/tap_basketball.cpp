/*
 * Moves a ball by taps towards a hoop at one side of the view, while a time bar runs down.
 * GameStart() places ball and stand; a hit starts a cheer, during which the bar rests and no
 * second hit counts, and its end swaps the sides. MovePos carries the direction for all of it: the
 * stand's side, the ball's drift and the wall where it comes back. An empty bar ends the game.
 */
#include "games/vision/tap_basketball/tap_basketball.h"

#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::tap_basketball {

namespace {
constexpr int longestBar = 20, shortestBar = 1, pointsPerSecondLess = 5;
constexpr float throwUp = 10, slowSideways = 3;
constexpr float lowestStand = -1;
constexpr float cheerSeconds = 1;
constexpr float heardBounce = 2;  // a slower ball only rolls
constexpr const char* basketName = "Score";
}  // namespace

// The division drops the remainder: scores 0 to 4 give 20 seconds, 10 gives 18, and from 95 on it
// stays at 1.
float barSeconds(int score) { return float(std::max(longestBar - score / pointsPerSecondLess, shortestBar)); }

void BBasketballManager::GameStart() {
    const Vec2 corner = viewCorner();
    _wide = corner.x;
    _high = corner.y;
    Court->size.x = 2 * _wide;

    const auto [ballColor, hoopColor] = eyeColorPair();
    get<Sprite>()->color = ballColor;
    setUpThrow(hoopColor);
    _rigidbody = get<Body>();
    _rigidbody->velocity += MovePos;
}

void BBasketballManager::setUpThrow(Color hoopColor) {
    object().setPosition(Vec2(0, -0.5f * _high));
    BasketballStands->setPosition(Vec2(MovePos.x * _wide, randomFloat(lowestStand, 0.5f * _high)));
    // Mirrors the stand so that it faces the middle: unchanged on the left, where MovePos.x is -1,
    // and flipped on the right.
    BasketballStands->setLocalScale({-MovePos.x, 1, 1});
    for (auto& part : BasketballStands->getAllBelow<Sprite>()) part->color = hoopColor;
    setCheering(false);
}

// The rim's collider is a closed cup, so that no ball gets in from below. Off, it lets the ball drop through.
void BBasketballManager::setCheering(bool on) {
    cheering = on;
    Sign->picture = on ? Sign_2 : Sign_1;
    Net->picture = on ? Net_2 : Net_1;
    BasketballHoop->get<PolygonCollider>()->setOn(!on);
}

void BBasketballManager::playFrame() {
    if (cheering) return;
    if (Slider->value <= 0) return GameOver();
    // Takes the share of a full bar that this frame lasts, so a full one empties in barSeconds():
    // at score 10, 1/18 in each second.
    Slider->value = std::max(Slider->value - frameTime() / barSeconds(Score()), 0.0f);
}

void BBasketballManager::ButtonClick() {
    if (IsPause()) return;
    playOnce(throwSound);
    Vec2& velocity = _rigidbody->velocity;
    velocity = Vec2(0, throwUp) + MovePos;
    // With a MovePos of (-1, 0) the first line gives -1 sideways, slower than 3, so a throw goes
    // at -2. Setting the velocity anew keeps quick taps from adding up.
    if (std::abs(velocity.x) < slowSideways) velocity += MovePos;
    turnTowardsStand();
}

void BBasketballManager::turnTowardsStand() {
    if (MovePos.x * _rigidbody->velocity.x >= 0) return;
    // Replaces the whole velocity, so any rise or fall is lost as well.
    _rigidbody->velocity = MovePos;
    _rigidbody->spin = 0;  // it would roll back, and out of sight
}

void BBasketballManager::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name != basketName || !inPlay() || cheering) return;
    setScore(Score() + 1);
    playOnce(ClipScore);
    Slider->value = 1;
    // Stopped here, the ball falls straight down through the net, whose collider the cheer turns
    // off.
    _rigidbody->velocity = Vec2(0);
    Fireworks->play();
    setCheering(true);
    round.add(after(cheerSeconds, [this] {
        // The side has to change first, since setUpThrow() places the stand by it.
        MovePos = -MovePos;
        setUpThrow(randomEyeColor());
    }));
}

// The ball comes back inside the opposite wall: leaving that one doesn't count.
void BBasketballManager::overlapExit(const Overlap& overlap) {
    if (overlap.other.name == basketName || !inPlay()) return;
    // The flag flips at every exit and its old value decides: the first exit moves the ball
    // across, the next, out of the wall where it came in, only arms the flag again.
    if (!std::exchange(isTrue, !isTrue)) return;
    turnTowardsStand();
    // MovePos has no height by default, so the ball comes back at height 0 however high it left.
    // This also brings back one thrown out over the top of the wall.
    object().setPosition(-MovePos * _wide);
}

void BBasketballManager::contactEnter(const Contact& contact) {
    // Only the speed along the normal counts; a ball rolling along the floor has next to none.
    if (inPlay() && std::abs(glm::dot(contact.velocity, contact.normal)) > heardBounce) playOnce(bounceSound);
}

}  // namespace vision::tap_basketball
