#include "games/shooting/helicopter/player.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/shooting/helicopter/controller.h"
#include "games/shooting/helicopter/enemies.h"

namespace shooting::helicopter {

namespace {
constexpr int armorHP = 100, harmHP = 10, rescueHP = 10, rescueBonus = 10;
constexpr float dieTime = 1.5f, sinkDepth = 2.5f, ground = -4.2f;
constexpr float tilt = 3.5f, tiltTime = 0.12f;  // degrees for each unit a second
constexpr float hitShake = 0.3f;
}  // namespace

int Helicopter_PlayerController::level() const {
    return LocalPrefs::GetInt(Helicopter_Const::PLAYER_GUN_LEVEL, 1);
}

void Helicopter_PlayerController::SetUp() {
    const int drones = LocalPrefs::GetInt(Helicopter_Const::DRONES_LEVEL);
    drones1->object().setOn(drones > 0);
    drones2->object().setOn(drones >= maxUpgradedDronesLvl);
    CurrentHP = HP + armorHP * std::clamp(LocalPrefs::GetInt(Helicopter_Const::ARMOR_LEVEL, 1), 1,
                                          maxUpgradedArmorLvl);
    setHP(CurrentHP);
}

void Helicopter_PlayerController::setHP(int value) {
    HP = value;
    ImageHPBar->amount = std::clamp(float(HP) / float(CurrentHP), 0.0f, 1.0f);
}

// ---- Up and down

void Helicopter_PlayerController::frame() {
    Helicopter_Gun::frame();
    steer();
    tilted = mix(tilted, get<Body>()->velocity.y * tilt, std::min(frameTime() / tiltTime, 1.0f));
    look->setLocalAngles({0, 0, tilted});
}

void Helicopter_PlayerController::steer() {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    if (!game.helicopteCanTouch || !InputTool::Tap()) return;
    if (!std::exchange(game.StartFire, true)) {
        game.StartLevel();
        get<Body>()->freezeY = false;
    }
    if (object().position().y <= highest) get<Body>()->velocity = {0, flyForce};
}

void Helicopter_PlayerController::lock() {
    get<Body>()->velocity = Vec2(0);
    get<Body>()->freezeY = true;
    Helicopter_HGameController::Instance->helicopteCanTouch = false;
}

// ---- What it meets

void Helicopter_PlayerController::overlapEnter(const Overlap& overlap) {
    Object& other = overlap.other;
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    if (!other.on()) return;
    if (nameHas(other, "EBullet")) {
        if (nameHas(other, "Thistle")) game.CreateEffect(game.explosionTemplate, other.position());
        other.setOn(false);
        playOnce(game.sounds->takeDamage);
        harm();
    } else if (game.GameOver) {
        return;
    } else if (nameHas(other, "Coin")) {
        collect(other);
    } else if (nameHas(other, "Parachutist")) {
        catchFriend(other);
    } else if (nameHas(other, "Enemy") || nameHas(other, "ECar") || nameHas(other, "Belvedere")) {
        ram(other);
    }
}

void Helicopter_PlayerController::collect(Object& coin) {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    playOnce(game.sounds->click);
    game.CreateEffect(game.effectCoinTemplate, coin.position());
    coin.setOn(false);
    game.UpdateCoin();
}

void Helicopter_PlayerController::ram(Object& enemy) {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    playOnce(nameHas(enemy, "Belvedere") ? game.sounds->explodeTower : game.sounds->enemySmallExplode);
    game.KilledEnemy++;
    game.EnemyBonus += enemy.get<Helicopter_Enemy>()->bonus;
    game.CreateEffect(game.explosionTemplate, enemy.position());
    enemy.setOn(false);
    harm();
}

// A level that is won stays won.
void Helicopter_PlayerController::harm() {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    if (game.Win || game.GameOver) return;
    setHP(HP - harmHP);
    shake(*look, hitShake, {0.15f, 0.1f, 0});
    if (HP >= 1) return;
    game.CreateEffect(game.explosionTemplate, object().position());
    drones1->object().setOn(false);
    drones2->object().setOn(false);
    Die();
}

void Helicopter_PlayerController::catchFriend(Object& parachutist) {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    setHP(HP + rescueHP * game.mapLevel);
    playOnce(game.sounds->rescue);
    notifyRescued->setOn(true);
    game.parachutistAmount++;
    game.RescueBonus += rescueBonus;
    game.UpdateScore();
    parachutist.setOn(false);
}

// It comes down gently, by parachute.
Routine Helicopter_PlayerController::Die() {
    Helicopter_HGameController& game = *Helicopter_HGameController::Instance;
    playOnce(game.sounds->playerExplode);
    game.sounds->chopGoingLoop->stop();
    Dead = true;
    game.stopLevel();
    lock();
    game.GameOver = true;
    parachute->setOn(true);
    moveBy(*look, {0, -std::clamp(object().position().y - ground, 0.0f, sinkDepth), 0}, dieTime)
        .ease(Ease::InOutSine);
    co_await seconds(dieTime);
    game.onLevelEnd();
}

}  // namespace shooting::helicopter
