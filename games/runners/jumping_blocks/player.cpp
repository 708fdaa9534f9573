#include "games/runners/jumping_blocks/player.h"

#include "core/tools/input_tool.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/runners/jumping_blocks/jumping_blocks.h"

namespace runners::jumping_blocks {

namespace {
constexpr float swipeLength = 10, tapLength = 1;  // pixels, up or down
constexpr float stepSeconds = 0.02f;
constexpr float nudge = 0.6f;   // units a second, for a runner that got stuck
constexpr float riseSpeed = 1;  // from here on it is on its way up

JumpBGameManager& game() { return *findOne<JumpBGameManager>(); }
}  // namespace

void JumpBPlayer::Reset(Vec2 place) {
    object().setPosition(place);
    get<Body>()->velocity = Vec2(0);
    prevPos = place;
    bottom = grounded = dead = false;
    speed = moveSpeed;
    giveToEye(*looks, randomEyeColor());
    show();
}

void JumpBPlayer::show() {
    looks->setLocalScale({1, up(), 1});
    looks->child(0).setOn(disableOnDeath != dead);
    looks->child(1).setOn(disableOnDeath == dead);
}

void JumpBPlayer::frame() {
    if (!game().running()) return;
    const Move move = command();
    if (grounded && move == Move::swap) Swap();
    else if (grounded && move == Move::jump && enableJump) Jump();
    if (velocity == 0) object().move({nudge * frameTime(), 0, 0});
    animator->set("Grounded", grounded);
}

// Towards the beam swaps, away from it jumps.
Move JumpBPlayer::command() {
    float way = InputTool::UpArrowDown() ? up() : InputTool::DownArrowDown() ? -up() : 0;
    if (const auto swipe = swipes.read()) {
        if (JumpOnTap && std::abs(swipe->way.y) <= tapLength) return Move::jump;
        if (std::abs(swipe->way.y) > swipeLength) way = swipe->way.y * up();
    }
    if (way < 0) return Move::swap;
    return way > 0 && !JumpOnTap ? Move::jump : Move::none;
}

void JumpBPlayer::Swap() {
    playOnce(swapSFX);
    object().move({0, -up() * (get<BoxCollider>()->size.y + game().PlatformHeight()), 0});
    bottom = !bottom;
    show();
}

void JumpBPlayer::Jump() {
    playOnce(jumpSFX);
    get<Body>()->addImpulse({0, jumpForce * up()});
    grounded = false;
}

void JumpBPlayer::physicsStep() {
    const Ref<Body> body = get<Body>();
    body->gravity = up();
    body->addForce({0, -gravity * up()});
    const Vec2 place = flat(object().position());
    velocity = glm::distance(place, prevPos) / stepSeconds;
    prevPos = place;
    if (speed < maxMoveSpeed) speed += increaseValue * stepSeconds;
    body->velocity.x = dead ? 0 : speed * 10 * stepSeconds;
}

void JumpBPlayer::contactEnter(const Contact& contact) {
    // A jump that begins at a joint of the beam still touches its next part.
    if (get<Body>()->velocity.y * up() < riseSpeed) grounded = true;
    if (dead || !nameHas(contact.other, "Obstacle") || !game().running()) return;
    dead = true;
    deathEffect->object().setPosition(Vec2(contact.point.x, object().position().y));
    deathEffect->play();
    show();
    game().SetGameOver();
}

}  // namespace runners::jumping_blocks
