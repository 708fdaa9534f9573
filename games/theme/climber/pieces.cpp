/*
 * Gives the pieces of the tower their behaviour: what they do in each frame and when the player or
 * a shot touches them. A piece is set up after it has been placed, works until it is used or the
 * floor has risen past it, and then goes back to its pool through the manager. Tiles make the
 * player jump, enemies end the game or fall to a rising shot, and a power-up lifts the player
 * itself until its time is over.
 */
#include "games/theme/climber/pieces.h"

#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "games/theme/climber/climber.h"

namespace theme::climber {

namespace {
constexpr float goneBelow = 1;  // the floor line
constexpr float fallingGravity = 1.5f, springFactor = 1.5f;
constexpr float dip = 0.18f, dipTime = 0.3f;
constexpr float shotImpulse = 12;
constexpr float flightSpeed = 12, glideTime = 0.5f;

Scribblehop_GameManager& game() { return *Scribblehop_GameManager::Instance; }

Ref<Scribblehop_Player> playerIn(const Overlap& overlap) {
    return overlap.other.tag == "Player" ? overlap.other.get<Scribblehop_Player>()
                                         : Ref<Scribblehop_Player>();
}
}  // namespace

// Walks to and fro around startPos and returns true in the frame of a turn. With a distance of 3
// it turns beyond +3 and then beyond -3. Measuring along the direction keeps it from turning again
// on its way back. At speed 0 it neither moves nor turns.
bool Patrol::step(Object& walker) {
    if (speed == 0) return false;
    walker.move(axis * direction * speed * frameTime());
    if (glm::dot(walker.position() - startPos, axis) * direction <= distance) return false;
    direction = -direction;
    return true;
}

void Piece::frame() {
    if (game().tower->floor->position().y > object().position().y + goneBelow) putBack();
}

void Piece::putBack() { game().AddInActiveObjectToPool(object(), type()); }

// ---- Tiles

void Scribblehop_Tile::setUp(TileKind kind, const TileSetting& setting) {
    tileType = kind;
    // The sprites have to stand in the order of TileKind.
    sr->picture = sprites.at(int(kind));
    const Vec3 axis = kind == TileKind::vertical ? Vec3(0, 1, 0) : Vec3(1, 0, 0);
    patrol = {axis, object().position(), setting.speed, setting.distance};
}

// Gravity is the only mark of a falling tile; landing on a broken or one-time tile sets it.
bool Scribblehop_Tile::falling() const { return get<Body>()->gravity > 0; }

void Scribblehop_Tile::frame() {
    patrol.step(object());
    Piece::frame();
}

void Scribblehop_Tile::overlapEnter(const Overlap& overlap) {
    Ref<Scribblehop_Player> player = playerIn(overlap);
    // A rising player passes through from below, and a tile that already falls gives no second
    // bounce.
    if (!player || !player->sinking() || falling()) return;

    if (tileType == TileKind::broken || tileType == TileKind::oneTime) get<Body>()->gravity = fallingGravity;
    // Leaves before the jump, so the player drops through.
    if (tileType == TileKind::broken) return playOnce(crumbling);
    player->Jump(tileType == TileKind::spring ? springFactor : 1);
    punch(sr->object(), {0, -dip, 0}, dipTime, 4);
}

// ---- Enemies, coins and shots

void Scribblehop_Enemy::setUp(int enemyType) {
    sr->picture = Sprites.at(enemyType);
    patrol = {{1, 0, 0}, object().position(), Speed.at(enemyType), Distance.at(enemyType)};
}

void Scribblehop_Enemy::frame() {
    if (patrol.step(object())) sr->flipX = !sr->flipX;
    Piece::frame();
}

void Scribblehop_Enemy::overlapEnter(const Overlap& overlap) {
    if (playerIn(overlap)) return game().EndGame();
    Object& shot = overlap.other;
    // A shot that has just beaten another enemy is already off and must not beat a second one. A
    // sinking shot does nothing.
    if (shot.tag != "Respawn" || !shot.on() || shot.get<Body>()->velocity.y < 0) return;
    playOnce(beaten);
    game().EnemyShot(object().position());
    game().AddInActiveObjectToPool(shot, Scribblehop_ObjectType::Bullet);
    putBack();
}

void Scribblehop_Coin::overlapEnter(const Overlap& overlap) {
    if (!playerIn(overlap)) return;
    game().CoinTaken(object().position());
    putBack();
}

void Scribblehop_Bullet::enabled() {
    // A shot from the pool may still have its last speed, which would add to the impulse.
    get<Body>()->velocity = Vec2(0);
    get<Body>()->addImpulse({0, shotImpulse});
}

// ---- Power-ups

void Scribblehop_PowerUp::setUp(int kind) {
    itemType = kind;
    sr->picture = sprites.at(kind);
    // A power-up that comes back from the pool must not lift its former taker.
    player = {};
}

void Scribblehop_PowerUp::frame() {
    // While it carries, it skips the floor check, so it cannot go back to the pool in the middle
    // of a ride.
    if (player) player->object().move({0, flightSpeed * frameTime(), 0});
    else Piece::frame();
}

// Of two on one tile only one is taken.
void Scribblehop_PowerUp::overlapEnter(const Overlap& overlap) {
    if (auto taker = playerIn(overlap); taker && !taker->carried()) carry(taker);
}

Routine Scribblehop_PowerUp::carry(Ref<Scribblehop_Player> taker) {
    player = taker;
    playOnce(takeOff);
    // Hides the picture only: the object has to stay on, as its frame does the lifting.
    sr->setOn(false);
    player->setCarried(true);
    player->used.at(itemType)->setOn(true);
    co_await seconds(powerTime.at(itemType));
    player->used.at(itemType)->setOn(false);
    // The lift goes on for another half second after the worn item is gone, which is 6 more in
    // height.
    co_await seconds(glideTime);
    player->setCarried(false);
    player = {};
}

}  // namespace theme::climber
