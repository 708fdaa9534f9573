/*
 * Gives both duellists their figures, movement, shots, damage and end. A shot takes two steps: the
 * shooter turns and starts its animation, then Shoot() launches the bullet and the recoil pushes
 * the swimmer the other way. Damage goes through TakeDamage() to the score counter and the health
 * bar, and in a duel an empty health leads to the player's Stop(), which halts both and ends the
 * game. Health is filled a moment after the start, once both exist, and nothing may rely on it
 * sooner.
 */
#include "games/shooting/superior_trial/duellist.h"

#include "engine/base/heading.h"
#include "engine/device/input.h"
#include "engine/draw/particles.h"
#include "games/kit/in_world.h"
#include "games/kit/interval.h"
#include "games/shooting/superior_trial/duel.h"

namespace shooting::superior_trial {
namespace {
constexpr float turnsPerSecond = 60;
// At 60 turns a second this takes 0.9 off the speed each second.
constexpr float slowing = 0.015f;   // of the speed, at each turn
// That is 24 degrees a second, so a tilt of 90 is gone in just under four seconds.
constexpr float turnBack = 0.4f;    // degrees at each turn
constexpr float fullFill = -0.25f;  // scale of a full bar
constexpr float fullHealthAfter = 0.2f, shieldAgainAfter = 1;
constexpr float sideShots = 30;    // degrees to either side of the middle one
constexpr float emptySize = 0.7f;  // of a squirter
constexpr float quickShot = 0.1f;  // seconds until the second of two
}  // namespace

void aim(Object& swimmer, Vec2 direction) {
    // Past 90 degrees, say at 135, y is mirrored to keep the swimmer from lying on its back. The
    // sign of y is then what face() and ReturnRotation() go by. At exactly 90 or 180 the old turn
    // stays.
    const float angle = angleOf(direction);
    if (std::abs(angle) == 90 || std::abs(angle) == 180) return;
    swimmer.setAngles({0, 0, angle});
    swimmer.setLocalScale({1, std::abs(angle) > 90 ? -1 : 1, 1});
}

// ---- Both

void Duellist::takeFigures(const SuperiorTrialPlayerCharacter& one) {
    // Kept apart from takeBody() because the target of the tutorial takes these figures but keeps
    // its own body.
    maxHealth = one.maxHealth;
    speed = one.speed;
    maxSpeedX = one.maxSpeedX;
    maxSpeedY = one.maxSpeedY;
    bulletTemplate = one.bulletTemplate;
    bulletSpeed = one.bulletSpeed;
    bulletDamage = one.bulletDamage;
    fireRate = one.fireRate;
}

void Duellist::takeBody(const SuperiorTrialPlayerCharacter& one, int index) {
    healthRegenRate = one.healthRegenRate;
    bulletDamageAmplifier = one.bulletDamageAmplifier;
    cooldownReductor = one.cooldownReductor;
    firePoint->setLocalPosition({one.firePointX, one.firePointY, 0});
    shieldGraphics->setLocalPosition({one.shieldPositionX, one.shieldPositionY, 0});
    // The old ones go first, or each change of character would add another set.
    if (particles) destroy(particles);
    if (one.additionalStuff) particles = copy(one.additionalStuff, looks);
    // The animators must stand in the same order as the characters, as one index serves both.
    animator->machine = settings().animators[index];
    boxCollider2D->offset = {one.offsetX, one.offsetY};
    boxCollider2D->size = {one.sizeX, one.sizeY};
}

void Duellist::FindHealthSliders() { health = maxHealth; }

void Duellist::face(Vec2 direction) {
    aim(object(), direction);
    // Set against the mirroring of the swimmer: y of 1 gives the bar -1, and y of -1 gives it 1.
    healthBar->setLocalScale({-object().localScale().y, 1, 1});
}

void Duellist::refill() {
    // The cooldown counts up from the last shot. Halfway through the wait the squirter has a scale
    // of 0.85, between 0.7 and 1.
    const float part = std::min(cooldown / (fireRate * cooldownReductor), 1.0f);
    squirter->setLocalScale(glm::mix(emptySize, 1.0f, part));
}

void Duellist::fire() {
    const Vec2 from = flat(firePoint->position());
    if (isTripleShooting) TripleShotCallback(shootingDirection, from);
    else ShootCallback(shootingDirection, from);
    // One push for each shot, even a triple one, and equally strong however far away the target
    // was.
    Move(-normalized(shootingDirection));
    playOnce(squirt);
}

Ref<SuperiorTrialPlayerBullet> Duellist::ShootCallback(Vec2 direction, Vec2 from) {
    Ref<SuperiorTrialPlayerBullet> bullet =
        copyInLevel(bulletTemplate, from)->get<SuperiorTrialPlayerBullet>();
    if (!settings().in(level::selection)) {
        bullet->randomEvents = findObject("RandomEventsGenerator")->get<SuperiorTrialPlayerRandomEvents>();
        // An amplifier of 1.5 turns a damage of 10 into 15. In the selection the bullet keeps the
        // damage of its template.
        bullet->damage = bulletDamageAmplifier * bulletDamage;
    }
    // Bearing the shooter's tag, the bullet passes through the one who fired it.
    bullet->object().tag = object().tag;
    bullet->setColor(sideColor);
    if (bulletDamageAmplifier > 1) bullet->swell();
    bullet->fly(normalized(direction), bulletSpeed);
    return bullet;
}

void Duellist::TripleShotCallback(Vec2 direction, Vec2 from) {
    // An angle of 10 gives shots at 10, 40 and -20 degrees.
    const float angle = angleOf(direction);
    ShootCallback(direction, from);
    ShootCallback(wayAt(angle + sideShots), from);
    ShootCallback(wayAt(angle - sideShots), from);
}

void Duellist::Move(Vec2 direction) { rb2D->addForce(direction * speed); }

void Duellist::KnockBack(Vec2 direction, float blastForce) {
    // Normalized, so the distance to the blast doesn't change the force.
    rb2D->addForce(normalized(direction) * blastForce);
}

void Duellist::GetShield() {
    // Stays closed until a second after a shield was lost. Otherwise isGettingShield would bring
    // it back in the very next frame.
    if (!canGetShield) return;
    hasShield = true;
    canGetShield = false;
    shieldGraphics->setOn(true);
}

void Duellist::LoseShield() {
    hasShield = false;
    shieldGraphics->setOn(false);
    after(shieldAgainAfter, [this] { canGetShield = true; });
}

void Duellist::RefreshHealthUI() {
    // Damage may take health below zero, which would make the bar grow the other way. Half health
    // gives a scale of -0.125.
    const float left = std::max(health / maxHealth, 0.0f);
    healthSlider->setLocalScale(Vec3(left * fullFill, healthSlider->localScale().y, 1));
}

void Duellist::RegenerateHealth() {
    // The rate is for one turn, not one second: 0.01 gives 0.6 a second at 60 turns.
    health = std::min(health + healthRegenRate, maxHealth);
    RefreshHealthUI();
}

void Duellist::Deaccelerate() {
    const float fast = glm::length(rb2D->velocity);
    // Shortens the velocity and keeps its direction: 0.15 becomes 0.135. At or below 0.015 it is
    // set to zero, which avoids dividing by zero and drifting backwards.
    rb2D->velocity = fast <= slowing ? Vec2(0) : rb2D->velocity * (1 - slowing / fast);
}

void Duellist::ReturnRotation() {
    const float side = object().localScale().y;
    if (std::abs(side) != 1) return;
    // A mirrored swimmer is upright at -180, an unmirrored one at 0.
    const float goal = side > 0 ? 0 : -180;
    // The remainder gives the shorter way round. From 170 to -180 it is 10 degrees, not -350, so
    // the next angle is 170.4.
    const float way = std::remainder(goal - object().angles().z, 360.0f);
    const float angle = std::abs(way) <= turnBack ? goal : object().angles().z + std::copysign(turnBack, way);
    object().setAngles({0, 0, angle});
}

void Duellist::ClampSpeed() {
    // Each axis has its own limit, so a slanting course can be faster than either.
    const Vec2 most{maxSpeedX, maxSpeedY};
    rb2D->velocity = glm::clamp(rb2D->velocity, -most, most);
}

// Outside a duel isEnabled doesn't keep anyone from shooting or being hit.
bool Duellist::outOfPlay() const { return settings().in(level::duel) && !isEnabled; }

void Duellist::wince() {
    animator->trigger("PlayerHit");
    if (flinch) copyInLevel(flinch, flat(object().position()));
    playOnce(hurt);
}

void Duellist::lose(float damage) {
    health -= damage;
    RefreshHealthUI();
}

// The beaten one goes under.
void Duellist::vanish() {
    // They turn transparent but stay in the level, because EndGame() still reads the enemy's
    // health afterwards.
    for (const Ref<Sprite>& sprite : object().getAllBelow<Sprite>(true)) sprite->color = {1, 1, 1, 0};
    for (const Ref<Particles>& bubbles : object().getAllBelow<Particles>(true)) bubbles->stop();
    if (farewell) copyInLevel(farewell, flat(object().position()));
}

// ---- The child's

void SuperiorTrialPlayerPlayer::started() {
    // In the tutorial nothing is set up from here.
    if (settings().in(level::duel)) StartGame();
    else if (settings().in(level::selection)) StartCharacterSelect();
}

void SuperiorTrialPlayerPlayer::StartGame() {
    if (settings().in(level::duel)) {
        SetNewCharacter(chosenCharacter());
        scoreCounter = findOne<SuperiorTrialPlayerScoreCounter>();
    } else if (settings().in(level::tutorial)) {
        // The tutorial uses the first character and leaves scoreCounter empty, which TakeDamage()
        // allows for.
        SetNewCharacter(0);
    }
    object().setLocalScale(1);
    object().setAngles({0, 0, 0});
    healthBar->setLocalScale({-1, 1, 1});
    damageOverlay = findObject("DamageOverlay")->get<Animator>();
    object().tag = "Player";
    cooldown = fireRate;
    // The delay lets the other duellist be placed too, since the player is copied in first and
    // looks for the enemy then.
    after(fullHealthAfter, [this] { FindHealthSliders(); });
}

void SuperiorTrialPlayerPlayer::StartCharacterSelect() {
    object().setLocalScale(1);
    object().setAngles({0, 0, 0});
    healthBar->setOn(false);
    object().tag = "Player";
    cooldown = fireRate;
}

void SuperiorTrialPlayerPlayer::FindHealthSliders() {
    enemy = findOne<SuperiorTrialPlayerEnemy>();
    Duellist::FindHealthSliders();
}

void SuperiorTrialPlayerPlayer::SetNewCharacter(int index) {
    const SuperiorTrialPlayerCharacter& one = settings().scriptableCharacters[index];
    takeFigures(one);
    takeBody(one, index);
}

void SuperiorTrialPlayerPlayer::frame() {
    // No time passes while the game is held, and a tap must not count then.
    if (!isEnabled || frameTime() == 0) return;
    cooldown += frameTime();
    if (isGettingShield && !hasShield) GetShield();
    if (input.pointer.down && ready()) RotateToShoot(pointerInWorld());
    // Turns the time of a frame into even turns: a frame of 1/30 second gives two, so slowing and
    // healing don't depend on the frame rate.
    for (int turns = timesDue(sinceTurn, turnsPerSecond); turns > 0; turns--) {
        Deaccelerate();
        ReturnRotation();
        RegenerateHealth();
    }
    ClampSpeed();
    refill();
}

void SuperiorTrialPlayerPlayer::RotateToShoot(Vec2 mouseWorldPos) {
    // Cleared here so that another tap can't start a second shot during the animation, and again
    // in Shoot(), so that the wait counts from the shot itself.
    cooldown = 0;
    target = mouseWorldPos;
    shootingDirection = target - flat(firePoint->position());
    face(shootingDirection);
    animator->trigger("Shoot");
}

void SuperiorTrialPlayerPlayer::Shoot() {
    if (outOfPlay()) return;
    cooldown = 0;
    // The muzzle has moved with the turn: from there the shot goes exactly where the child tapped.
    const Vec2 way = target - flat(firePoint->position());
    // A tap between body and muzzle would send the shot backwards. With the body at 0, the muzzle
    // at 1 and the tap at 0.5, the product is -0.5 * 0.5, below zero, so the direction from before
    // the turn is kept.
    if (glm::dot(way, target - flat(object().position())) > 0) shootingDirection = way;
    fire();
}

Ref<SuperiorTrialPlayerBullet> SuperiorTrialPlayerPlayer::ShootCallback(Vec2 direction, Vec2 from) {
    Ref<SuperiorTrialPlayerBullet> bullet = Duellist::ShootCallback(direction, from);
    // This list is how the computer sees bullets coming. The enemy is looked up a moment after the
    // start, hence the check.
    if (settings().in(level::duel) && enemy) enemy->playerBullets.push_back(bullet);
    return bullet;
}

void SuperiorTrialPlayerPlayer::TakeDamage(float damage) {
    if (outOfPlay()) return;
    // The shield takes the whole blow, however strong, and is gone; neither score nor health
    // changes.
    if (hasShield) return LoseShield();
    damageOverlay->trigger("DamageOverlayTrigger");
    if (scoreCounter) scoreCounter->DamageTaken(damage);
    wince();
    lose(damage);
    // In the tutorial health may fall below zero and simply grows back.
    if (health <= 0 && !settings().in(level::tutorial)) Stop();
}

void SuperiorTrialPlayerPlayer::Stop() {
    for (Duellist* one : {static_cast<Duellist*>(enemy.get()), static_cast<Duellist*>(this)}) {
        // From here on outOfPlay() turns away every further shot and blow in a duel, so the
        // healths compared below are final.
        one->isEnabled = false;
        one->rb2D->type = BodyType::fixed;  // whatever still pushes
    }
    // Both can be beaten at once, and then both go under.
    if (enemy->health <= 0) enemy->vanishBeaten();
    if (health <= 0) vanish();
    // Last, because it halts the missiles and works out the score from the final healths.
    findOne<SuperiorTrialPlayerGameManager>()->EndGame();
}

// ---- The computer's

void SuperiorTrialPlayerEnemy::started() {
    if (settings().in(level::duel)) StartGame();
}

void SuperiorTrialPlayerEnemy::StartGame() {
    const int index = settings().enemyIndex;
    const SuperiorTrialPlayerCharacter& one = settings().scriptableCharacters[index];
    takeFigures(one);
    // The target of the tutorial gets no counter, zone or difficulty; without a counter
    // TakeDamage() stops after the wince.
    if (!settings().in(level::tutorial)) {
        takeBody(one, index);
        difficulty = settings().difficulty;
        scoreCounter = findOne<SuperiorTrialPlayerScoreCounter>();
        powerUpZone = findObject("PowerUpManager")->get<CircleCollider>();
        animator->set("Computer", true);
    }
    cooldown = fireRate;
    // Mirrored and turned by -180, it faces the child the right way up, in the very position
    // ReturnRotation() leads back to.
    object().setLocalScale({1, -1, 1});
    object().setAngles({0, 0, -180});
    healthBar->setLocalScale({1, 1, 1});
    after(fullHealthAfter, [this] { FindHealthSliders(); });
}

void SuperiorTrialPlayerEnemy::FindHealthSliders() {
    player = findOne<SuperiorTrialPlayerPlayer>();
    Duellist::FindHealthSliders();
}

// Runs once for each physics step, so the turns aren't counted by timesDue() as the child's are.
void SuperiorTrialPlayerEnemy::physicsStep() {
    if (!isEnabled) return;
    cooldown += frameTime();
    if (isGettingShield && !hasShield) GetShield();
    if (ready()) {
        // Cleared before the choice, so a turn that Easy skips has to be waited for again.
        cooldown = 0;
        PrepareToShoot();
    }
    ReturnRotation();
    Deaccelerate();
    ClampSpeed();
    RegenerateHealth();
    refill();
}

void SuperiorTrialPlayerEnemy::Shoot() {
    if (outOfPlay()) return;
    // Reads the flag and clears it, so the short wait holds for one shot. With a fire rate of 1
    // and a reductor of 0.8 the cooldown starts at 0.7 and lacks only 0.1 seconds.
    cooldown = std::exchange(hasToRefreshCooldown, false) ? fireRate * cooldownReductor - quickShot : 0;
    fire();
}

// The target of the tutorial only flinches.
void SuperiorTrialPlayerEnemy::TakeDamage(float damage) {
    if (outOfPlay()) return;
    if (hasShield) return LoseShield();
    wince();
    if (!scoreCounter) return;
    scoreCounter->DamageDealt(damage);
    lose(damage);
    // The player's Stop() ends it for both sides, so the enemy has no such step of its own.
    if (health <= 0) player->Stop();
}

void SuperiorTrialPlayerEnemy::vanishBeaten() {
    animator->setOn(false);
    vanish();
}

// ---- What hangs on them

void Upright::lateFrame() {
    // Runs after the holder has turned in this frame, and needs a parent.
    const Object& holder = *object().parent();
    const float side = holder.localScale().y < 0 ? -1 : 1;
    const float rest = side > 0 ? 0 : 180;
    const float aim = std::remainder(holder.localAngles().z - rest, 360.0f);
    // Takes back all but the lean share of the tilt: at 40 degrees and a lean of 0.25 it turns by
    // -30, and 10 remain. On a mirrored holder turns run the other way, hence the sign.
    object().setLocalAngles({0, 0, -side * aim * (1 - lean)});
}

}  // namespace shooting::superior_trial
