#include "games/reaction/dungeon_explorer/explorer.h"

#include "engine/device/input.h"
#include "engine/draw/tile_map.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/name_has.h"
#include "games/kit/on_screen.h"
#include "games/reaction/dungeon_explorer/dungeon_explorer.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr float untilRespawn = 1;  // seconds
constexpr float hitTime = 0.4f;
constexpr float highJump = 2.6f;  // units

DungeonExplorerGameManager& game() { return *findOne<DungeonExplorerGameManager>(); }

// The one that is held: of two thumbs the later one counts, and each may slide from one button to the next.
Ref<Object> held(std::initializer_list<Ref<Object>> buttons) {
    if (gameIsCovered()) return {};
    Ref<Object> latest;
    for (const Finger& finger : input.real().held())
        for (const Ref<Object>& button : buttons)
            if (areaOnScreen(*button).contains(finger.position)) latest = button;
    return latest;
}
}  // namespace

// ---- Running and jumping

bool DungeonExplorerPlayerMovement::moves() const {
    return game().running() && !get<DungeonExplorerPlayerHealth>()->isDead;
}

void DungeonExplorerPlayerMovement::frame() {
    if (!moves()) return;
    const Ref<Object> way = held({leftButton, rightButton});
    moveInput = !way ? input.rawStick().x : way == leftButton ? -1 : 1;
    if (moveInput != 0) turn(moveInput > 0);

    coyoteTimeCounter = isGrounded ? coyoteTime : coyoteTimeCounter - frameTime();
    Vec2& velocity = get<Body>()->velocity;
    const bool pressed = bool(held({jumpButton}));
    const Press key = input.button("Jump");
    if ((pressed || key.down) && coyoteTimeCounter > 0) {
        if (velocity.y < jumpForce / 2) playOnce(jumpSound);
        velocity.y = jumpForce;
    }
    if (!pressed && !key.held && velocity.y > 0) velocity.y *= std::pow(jumpCutMultiplier, 60 * frameTime());

    animator->set("Speed", std::abs(moveInput));
    animator->set("IsJumping", !isGrounded);
}

void DungeonExplorerPlayerMovement::turn(bool right) {
    if (right == isFacingRight) return;
    isFacingRight = right;
    look->setLocalScale({right ? 1 : -1, 1, 1});
}

void DungeonExplorerPlayerMovement::physicsStep() {
    const auto near = collidersInCircle(flat(groundCheck->position()), groundCheckRadius);
    isGrounded = std::ranges::any_of(near, [](auto& one) { return bool(one->template get<TileMap>()); });
    get<Body>()->velocity.x = moves() ? moveSpeed * moveInput : 0;
}

void DungeonExplorerPlayerMovement::lateFrame() {
    const Vec2 here = look->position();
    const float before = sight->position().y;
    sight->setPosition(Vec2(here.x, isGrounded ? here.y : std::clamp(before, here.y - highJump, here.y)));
}

// ---- Health

void DungeonExplorerPlayerHealth::appear(Vec2 startPosition) {
    checkpointPosition = startPosition;
    object().setPosition(startPosition);
    get<Body>()->velocity = Vec2(0);
    isDead = false;
    currentHealth = maxHealth;
    UpdateHealth(currentHealth, maxHealth);
}

void DungeonExplorerPlayerHealth::UpdateHealth(float current, float max) {
    fillImage->amount = std::max(current, 0.0f) / max;
}

void DungeonExplorerPlayerHealth::overlapEnter(const Overlap& overlap) {
    if (!game().running()) return;
    if (nameHas(overlap.other, "Star")) {
        playOnce(pickup);
        game().stars->CollectStar(overlap.other);
    }
    if (overlap.other.name == "Checkpoint") reach(overlap.other);
    if (nameHas(overlap.other, "Enemy")) {
        playOnce(damage);
        TakeDamage(damageAmount);
    }
}

void DungeonExplorerPlayerHealth::reach(Object& checkpoint) {
    checkpointPosition = object().position();
    const Ref<Object> light = checkpoint.child(0);
    if (light->on()) return;
    light->setOn(true);
    playOnce(lantern);
}

void DungeonExplorerPlayerHealth::TakeDamage(float amount) {
    if (isDead) return;
    currentHealth -= amount;
    UpdateHealth(currentHealth, maxHealth);
    puff->play();
    if (currentHealth <= 0) Die();
    else punchScale(*look, {0, -0.3f, 0}, hitTime);
}

Routine DungeonExplorerPlayerHealth::Die() {
    isDead = true;
    const Ref<Animator> animator = get<DungeonExplorerPlayerMovement>()->animator;
    animator->set("IsJumping", false);
    animator->trigger("Die");
    co_await seconds(untilRespawn);
    object().setPosition(checkpointPosition);
    playOnce(respawn);
    get<Body>()->velocity = Vec2(0);
    currentHealth = maxHealth;
    UpdateHealth(currentHealth, maxHealth);
    isDead = false;
    animator->set("IsJumping", true);
}

}  // namespace reaction::dungeon_explorer
