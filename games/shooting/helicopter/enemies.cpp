/*
 * Moves the thieves, lets them fire and settles what happens when they are hit. Showing an object
 * starts it anew: enabled() restores its health and picks start and goal, frame() glides it there,
 * and arrived() starts the firing routines. The player's bullets come in through overlapEnter(),
 * and the hit that uses up the health counts the kill, drops coins and may win the level. Names of
 * objects tell bullets, leaders, towers and cars apart, so renaming one changes how it behaves.
 */
#include "games/shooting/helicopter/enemies.h"

#include "engine/base/random.h"
#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "games/kit/name_has.h"
#include "games/kit/played_with.h"
#include "games/shooting/helicopter/controller.h"
#include "games/shooting/helicopter/things.h"

namespace shooting::helicopter {

namespace {
constexpr float arrivedAt = 0.1f;                    // units before its goal
constexpr float burstPause = 2, rocketPause = 1.5f;  // seconds; the second on top of its fireRate
constexpr float outside = 0.5f, insideWithPad = 0.8f;
Helicopter_HGameController& game() { return *Helicopter_HGameController::Instance; }
}  // namespace

// ---- All of them

void Helicopter_Enemy::enabled() {
    HP = originalHP;
    if (hpBar) hpBar->setLocalScale(1);
    const Vec2 place = flat(object().position());
    // This goal serves the plain class; planes and leaders call enter() again with their own.
    enter(place, {game().endPosBigBoss, place.y});
}

void Helicopter_Enemy::enter(Vec2 from, Vec2 hoverAt) {
    object().setPosition(deep(from));
    firstTargetPos = deep(hoverAt);
    currentVelocity = Vec3(0);
    firstStage = true;
}

float Helicopter_Enemy::halfWidth() const {
    return object().localScale().x * get<Sprite>()->area().size().x / 2;
}

void Helicopter_Enemy::frame() {
    if (!firstStage) return;
    object().setPosition(
        smoothTowards(object().position(), firstTargetPos, currentVelocity, smoothTime, frameTime()));
    // Smoothing nears the goal without quite meeting it, hence the tolerance. Only x counts, and
    // only from the right: a start left of the goal would be taken as arrived at once.
    if (object().position().x - firstTargetPos.x >= arrivedAt) return;
    firstStage = false;
    arrived();
}

void Helicopter_Enemy::arrived() {
    for (auto& point : firePoints) Shoot(point);
}

Routine Helicopter_Enemy::Shoot(Ref<Object> firePoint) {
    while (!game().GameOver) {
        // Three shots at a fireRate of 0.1 fall at 0, 0.1 and 0.2 seconds, and the next burst
        // begins at 2.2.
        for (int count = 0; count < bulletLimit && !game().GameOver; count++) {
            if (count > 0) co_await seconds(fireRate);
            playOnce(game().sounds->enemyShootSpread);
            game().shoot(bulletTemplate, firePoint->position());
        }
        co_await seconds(burstPause);
    }
}

// ---- Hits

void Helicopter_Enemy::overlapEnter(const Overlap& overlap) {
    Object& bullet = overlap.other;
    // A bullet switched off by its first hit cannot count for a second thief, and a thief already
    // beaten takes no more hits.
    if (!nameHas(bullet, "PBullet") || !bullet.on() || !object().on()) return;
    game().CreateEffect(game().effectHitTemplate, bullet.position());
    bullet.setOn(false);
    if (!game().GameOver) hit(bullet.get<Helicopter_BulletMove>()->damage);
}

void Helicopter_Enemy::hit(int damage) {
    playOnce(game().sounds->shootHitEnemy);
    HP -= damage;
    // 70 of 100 gives a width of 0.7. Once beaten it is 0, since a negative scale would turn the
    // bar over.
    if (hpBar) hpBar->setLocalScale({HP < 1 ? 0 : float(HP) / float(originalHP), 1, 1});
    if (HP < 1) beaten();
}

void Helicopter_Enemy::beaten() {
    const bool leads = nameHas(object(), "Boss");
    const Helicopter_SoundManager& sounds = *game().sounds;
    playOnce(nameHas(object(), "Belvedere") ? sounds.explodeTower
             : leads                        ? sounds.enemyMediumExplode
                                            : sounds.enemySmallExplode);
    game().KilledEnemy++;
    game().CreateEffect(game().explosionTemplate, object().position());
    game().SpawnBounty(amountOfCoin, object().position());
    // endsLevel() also marks leaders as beaten, so it is asked once and for leaders only. One that
    // does not end the level earns no points.
    const bool wins = leads && endsLevel();
    if (wins) game().BossBonus += bonus;
    else if (!leads) game().EnemyBonus += bonus;
    if (wins || !leads) game().UpdateScore();
    whole().setOn(false);
    if (wins) game().Victory();
}

bool Helicopter_Enemy::endsLevel() {
    // Before the last two levels any leader wins. On the last but one, the first to fall sets
    // BossDead_1 and the second wins. On the last, the flags mark the first and second to fall,
    // whichever carrier it is, and BigBoss wins.
    if (object().name == "BigBoss" || game().mapLevel < lastLevel - 1) return true;
    if (!game().BossDead_1) {
        game().BossDead_1 = true;
        return false;
    }
    if (game().mapLevel < lastLevel) return true;
    game().BossDead_2 = true;
    return false;
}

// ---- Planes, towers and cars

bool Helicopter_EnemySoldier::isTower() const { return nameHas(object(), "Belvedere"); }
bool Helicopter_EnemySoldier::rolls() const { return isTower() || nameHas(object(), "ECar"); }

void Helicopter_EnemySoldier::created() {
    Helicopter_Enemy::created();
    ownPlace = object().position();
}

// Beyond the edge of the screen. With a gamepad they come and go a little further inside.
float Helicopter_EnemySoldier::margin() const { return halfWidth() + (withPad() ? -insideWithPad : outside); }

void Helicopter_EnemySoldier::enabled() {
    Helicopter_Enemy::enabled();
    secondStage = false;
    if (!looks.empty()) get<Sprite>()->picture = pick(looks);
    const float start = edges().right + margin();
    // Those that roll do not glide: frame() skips the base for them, and this position replaces
    // the one from the base call. Towers start at their own x, cars at the right edge.
    if (rolls()) {
        object().setPosition({isTower() ? ownPlace.x : start, ownPlace.y, 0});
        Shoot();
    } else {
        const float height = randomFloat(minPosSpawn, maxPosSpawn);
        enter({start, height}, {randomFloat(firstPosition1, firstPosition2), height});
    }
}

void Helicopter_EnemySoldier::arrived() {
    Helicopter_Enemy::arrived();
    StartSecondStage();
}

Routine Helicopter_EnemySoldier::StartSecondStage() {
    co_await seconds(waitTimeBeforeMove);
    secondStage = true;
}

void Helicopter_EnemySoldier::frame() {
    if (!rolls()) Helicopter_Enemy::frame();
    // Cars roll on after the end while towers stop; planes move once their wait is over.
    if (rolls() ? !isTower() || !game().GameOver : secondStage) object().move({-speed * frameTime(), 0, 0});
    if (object().position().x <= edges().left - margin()) object().setOn(false);
}

Routine Helicopter_EnemySoldier::Shoot() {
    playOnce(bulletLimit == 1 ? game().sounds->enemyShootSinger : game().sounds->enemyShootSpread);
    for (int count = 0; count < bulletLimit && !game().GameOver; count++) {
        if (count > 0) co_await seconds(fireRate);
        game().shoot(bulletTemplate, firePoints.front()->position());
    }
}

// ---- Leaders

void Helicopter_NormalBoss::created() {
    Helicopter_Enemy::created();
    anim = object().parent()->get<ClipPlayer>();
}

void Helicopter_NormalBoss::enabled() {
    Helicopter_Enemy::enabled();
    // The clip may have left the carrier off its place, so it is stopped and set back before the
    // height is read.
    anim->stop();
    whole().setLocalPosition(Vec3(0));
    const float edge = edges().right, beyond = halfWidth() + outside, height = object().position().y;
    // With the edge at 10 and a half width of 1.5 it glides from 12 to 8.
    enter({edge + beyond, height}, {edge - beyond, height});
}

void Helicopter_NormalBoss::arrived() {
    Helicopter_Enemy::arrived();
    ShootRocket();
    // During the glide frame() sets the position itself, so the clip has to wait until now.
    anim->play("");
}

Routine Helicopter_NormalBoss::ShootRocket() {
    while (!game().GameOver) {
        for (int count = 0; count < rocketLimit && !game().GameOver; count++) {
            if (count > 0) co_await seconds(rocketFireRate);
            playOnce(game().sounds->enemyShootRocket);
            game().shoot(rocketTemplate, object().position());
        }
        // The bullets' fireRate counts here, not rocketFireRate: 0.1 makes a pause of 1.6 seconds.
        co_await seconds(fireRate + rocketPause);
    }
}

}  // namespace shooting::helicopter
