/*
 * Turns hits into lost health, armour or levels for the tanks and the item car, and reports deaths
 * to Battle. A hit arrives through setCurrentHealth or setCurrentArmor; the new value is clamped,
 * and only at zero does the tank drop a level, explode or leave the field. The child's tank keeps
 * body, wheels, bullet, speed, fire rate and MaxHealth in step with its level, while its bodies
 * animate themselves in routines.
 */
#include "games/shooting/tank_battle/tanks.h"

#include "engine/device/input.h"
#include "engine/world/time.h"
#include "games/shooting/tank_battle/battle.h"
#include "games/shooting/tank_battle/progress.h"

namespace shooting::tank_battle {

namespace {
constexpr float levelUpShield = 0.5f;  // seconds
constexpr float fireRateStep = 0.2f;
constexpr float speedLevel2 = 2.6f, speedLevel3 = 2;
constexpr float slideSpeed = 2.5f, flySpeed = 10, fadeSpeed = 8;
constexpr float nearEnough = 0.02f, leastAlpha = 0.01f;
}  // namespace

// ---- All of them

void BTB_TankObject::takeHealth(int value) {
    // The sound is for a hit that is survived: from 3 to 2 it plays, while 0 or a rise in health
    // stays silent.
    if (value != 0 && value < health) playOnce(soundfx_getHit);
    health = std::clamp(value, 0, MaxHealth);
    if (health != 0 && FX_GetHit) Battle::now->spawnOn(object(), FX_GetHit);
}

void BTB_TankObject::explode() {
    if (FX_Explosion) Battle::now->Spawn(FX_Explosion, flat(object().position()));
}

// ---- The bodies of the child's tank

void BTB_BodyActive::created() {
    cannonOriginalPosY = cannonSprite->object().localPosition().y;
    bodyOriginalPosY = bodySprite->object().localPosition().y;
}

void BTB_BodyActive::Active() {
    stopRoutines();
    reset();
    ActiveEffect();
}

void BTB_BodyActive::Deactive() {
    stopRoutines();
    DeactiveEffect();
}

// Starts the halves offset apart and closes the gap by slideSpeed: from 0.5 to 0.02 at 2.5 a
// second takes about 0.19 seconds. The reset at the end closes what is left.
Routine BTB_BodyActive::ActiveEffect() {
    Object &cannon = cannonSprite->object(), &body = bodySprite->object();
    float apart = offset;
    while (apart > nearEnough) {
        cannon.setLocalPosition({0, cannonOriginalPosY + apart, 0});
        body.setLocalPosition({0, bodyOriginalPosY - apart, 0});
        co_await nextFrame();
        apart -= frameTime() * slideSpeed;
    }
    reset();
}

Routine BTB_BodyActive::DeactiveEffect() {
    Object &cannon = cannonSprite->object(), &body = bodySprite->object();
    for (float alpha = 1; alpha > leastAlpha;) {
        // The share is capped at 1 because a frame longer than 0.125 seconds would otherwise push
        // alpha below zero.
        alpha = mix(alpha, 0.0f, std::min(frameTime() * fadeSpeed, 1.0f));
        cannonSprite->color = bodySprite->color = Color::white.withAlpha(alpha);
        cannon.move(cannon.right() * flySpeed * frameTime());
        body.move(body.right() * -flySpeed * frameTime());
        co_await nextFrame();
    }
    object().setOn(false);
}

// LevelDown and ResetSpriteLevel turn a body on without calling Active, so a body that faded and
// flew apart has to be whole again by the time it is off.
void BTB_BodyActive::disabled() { reset(); }

void BTB_BodyActive::reset() {
    cannonSprite->color = bodySprite->color = Color::white;
    cannonSprite->object().setLocalPosition({0, cannonOriginalPosY, 0});
    bodySprite->object().setLocalPosition({0, bodyOriginalPosY, 0});
}

// ---- The child's tank

void BTB_TankPlayer::created() {
    cannon = get<BTB_TankCannonController>();
    tankControlSpeed = get<BTB_ControllerInput>();
    cannon->fireRate = startFireRate;
    Battle::now->playerBaseDead.add(*this, [this] { ResetLevelPlayer(); });
}

void BTB_TankPlayer::enabled() { tankControlSpeed->bodySprite->object().setLocalAngles({0, 0, 0}); }

void BTB_TankPlayer::disabled() { showShield(false); }

void BTB_TankPlayer::frame() {
    if (input.key(Key::space).down || input.key(Key::leftControl).held ||
        input.pad.button(PadButton::south).held)
        cannon->Shot();
    // The tag doubles as the flag that the shield is up, so the end time is compared only while it
    // reads Marked.
    if (object().tag == "Marked" && gameTime() >= shieldEnds) showShield(false);
}

void BTB_TankPlayer::StartActiveShield(float time) {
    if (!ShieldPlayer) return;
    // A shorter shield can't cut a longer one: with an end at 10, half a second more at time 8
    // gives 8.5, and 10 stays.
    shieldEnds = std::max(shieldEnds, gameTime() + time);
    showShield(true);
}

void BTB_TankPlayer::showShield(bool shown) {
    if (!shown) shieldEnds = 0;
    if (ShieldPlayer) ShieldPlayer->setOn(shown);
    object().tag = shown ? "Marked" : "Player";
}

// Moves one level per call, however far off the value is: 3 asked for at level 1 gives level 2.
void BTB_TankPlayer::setCurrentLevel(int value) {
    value = std::clamp(value, 1, highestLevel);
    if (value > level) LevelUp();
    else if (value < level) LevelDown();
}

// Levels count from 1 and the lists from 0, so until level++ the index level means the next body
// and bullet, and level - 1 the present one. From 1 to 2, body 1 comes, body 0 leaves and the fire
// rate goes from 0.7 to 0.5.
void BTB_TankPlayer::LevelUp() {
    StartActiveShield(levelUpShield);
    health = ++MaxHealth;
    cannon->fireRate -= fireRateStep;
    bodyTankLevels[size_t(level)]->object().setOn(true);
    bodyTankLevels[size_t(level)]->Active();
    bodyTankLevels[size_t(level - 1)]->Deactive();
    cannon->bullet = bulletLevels[size_t(level)];
    level++;
    tankControlSpeed->ModifyMaxSpeed = level == 2 ? speedLevel2 : speedLevel3;
    wheelLevels[0]->setOn(level < highestLevel);
    wheelLevels[1]->setOn(level == highestLevel);
}

void BTB_TankPlayer::LevelDown() {
    health = --MaxHealth;
    cannon->fireRate += fireRateStep;
    if (FX_DownLevel) Battle::now->spawnOn(object(), FX_DownLevel);
    // Lowered before the lists are used, so here level is the index of the old body: from 3 to 2,
    // body 2 flies apart and body 1 returns with bullet 1.
    level--;
    bodyTankLevels[size_t(level)]->Deactive();
    bodyTankLevels[size_t(level - 1)]->object().setOn(true);
    cannon->bullet = bulletLevels[size_t(level - 1)];
    if (level == 1) tankControlSpeed->ModifyMaxSpeed.reset();
    else tankControlSpeed->ModifyMaxSpeed = speedLevel2;
    wheelLevels[0]->setOn(true);
    wheelLevels[1]->setOn(false);
}

void BTB_TankPlayer::setCurrentHealth(int value) {
    takeHealth(value);
    if (health > 0) return;
    // A level is spent before the tank is: at level 3 with MaxHealth 3, health 0 leads to level 2
    // with health 2. Only at level 1 does it go on to the explosion and playerDead.
    if (level > 1) return setCurrentLevel(level - 1);
    if (object().on()) explode();
    object().setOn(false);
    Battle::now->playerDead();
}

void BTB_TankPlayer::ResetLevelPlayer() {
    // Level 1 has to be set before setCurrentHealth(0) below, which would otherwise take just one
    // level off instead of ending the tank.
    MaxHealth = level = 1;
    cannon->fireRate = startFireRate;
    cannon->bullet = bulletLevels[0];
    tankControlSpeed->ModifyMaxSpeed.reset();
    ResetSpriteLevel();
    setCurrentHealth(0);
}

void BTB_TankPlayer::ResetSpriteLevel() {
    for (size_t i = 0; i < bodyTankLevels.size(); i++) bodyTankLevels[i]->object().setOn(i == 0);
    for (size_t i = 0; i < wheelLevels.size(); i++) wheelLevels[i]->setOn(i == 0);
}

// ---- The others

void BTB_TankEnemy::Reset() {
    health = MaxHealth;
    armor = 0;
    shieldObj->setOn(false);
    specialSign->setOn(false);
}

void BTB_TankEnemy::ActiveShield(int strength) {
    shieldObj->setOn(true);
    armor = strength;
}

void BTB_TankEnemy::SetSpecialEnemy() {
    typeEnemy = TypeEnemy::Special;
    specialSign->setOn(true);
}

void BTB_TankEnemy::setCurrentArmor(int value) {
    if (value < armor) playOnce(soundfx_getHit);
    armor = std::max(value, 0);
    // With the shield already off there is nothing to burst, so its explosion comes once, when the
    // armour runs out.
    if (armor > 0 || !shieldObj->on()) return;
    if (FX_Shield_Explosion) Battle::now->spawnOn(object(), FX_Shield_Explosion);
    shieldObj->setOn(false);
}

void BTB_TankEnemy::setCurrentHealth(int value) {
    // A tank that is off ignores hits, so it can't be counted or scored a second time.
    if (!object().on()) return;
    takeHealth(value);
    if (health > 0) return;
    BTB_PersistentData& points = *BTB_PersistentData::now;
    if (typeEnemy == TypeEnemy::Normal) {
        Battle::now->enemyDead(object());
        points.setCurrentScore(points.CurrentScore() + Score);
    } else {
        // A special tank is announced by this event instead of enemyDead, and brings double: 20
        // for a Score of 10.
        Battle::now->enemySpecialDead(object());
        typeEnemy = TypeEnemy::Normal;
        points.setCurrentScore(points.CurrentScore() + 2 * Score);
    }
    explode();
    Battle::Despawn(object());
}

// Skips takeHealth, so a hit that the car survives has no sound or effect. Its end is reported
// twice, once for the item and once as a dead enemy, and brings no score.
void BTB_TankItems::setCurrentHealth(int value) {
    if (!object().on()) return;
    health = std::clamp(value, 0, MaxHealth);
    if (health > 0) return;
    explode();
    Battle::now->itemSpawn(object());
    Battle::now->enemyDead(object());
    Battle::Despawn(object());
}

}  // namespace shooting::tank_battle
