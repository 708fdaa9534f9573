#include "games/vision/monster_shooter/monster_shooter.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::monster_shooter {

namespace {
constexpr float shotPeriod = 0.5f;  // seconds
constexpr float bulletSpeed = 5;    // units a second
constexpr float recoil = 0.08f;

constexpr float entryLine = 0.8f;  // of the way from the middle to the edge
constexpr int weakestPush = 5, strongestPush = 29;
constexpr float wallRoom = 0.1f;

// On the right, the left or at the top.
Vec2 entryPlace() {
    const Vec2 corner = viewCorner();
    const int side = randomInt(0, 3);
    if (side == 2) return {randomFloat(-corner.x, corner.x), entryLine * corner.y};
    return {(side == 0 ? entryLine : -entryLine) * corner.x, randomFloat(-corner.y, corner.y)};
}

// More sideways than up or down, and always towards the middle.
Vec2 pushFrom(Vec2 place) {
    Vec2 way = normalized(Vec2{randomFloat(-1, 1), randomFloat(-0.5f, 0.5f)});
    for (int axis : {0, 1})
        if (way[axis] * place[axis] > 0) way[axis] = -way[axis];
    return way * float(randomInt(weakestPush, strongestPush + 1));
}
}  // namespace

void AFireManager::created() {
    Bullets = Pool(Bullet, BulletPool);
    Monsters = Pool(Monster, MonsterPool);
}

void AFireManager::GameStart() {
    Bullets.giveAllBack();
    Monsters.giveAllBack();
    aim();
    round.add(every(0, shotPeriod, [this] { fire(); }));
    for (int i = 0; i < MonsterCount; i++) spawnMonster();
}

void AFireManager::aim() {
    const Vec2 handPosition = pointerInWorld();
    Crosshair->setPosition(handPosition);
    pointUpAlong(object(), handPosition - flat(object().position()));
}

void AFireManager::fire() {
    if (IsPause()) return;
    Ref<Object> bullet = Bullets.take(FirePos->position(), object().turn());
    bullet->get<Sprite>()->color = randomEyeColor();
    playOnce(ClipFire, 0.5f);  // softly: it sounds all through the game
    punchScale(object(), {recoil, -recoil, 0}, 0.2f, 2);
}

void AFireManager::spawnMonster() {
    Ref<Object> monster = Monsters.take(deep(entryPlace()));
    // One that began inside a wall could be pushed out on the far side, and never come back.
    keepInView(*monster, Vec2(2 * (monster->get<CircleCollider>()->radius + wallRoom)));
    monster->get<Body>()->addForce(pushFrom(flat(monster->position())));

    Sprite& look = *monster->getBelow<Sprite>();
    look.picture = pick(SpriteMonster);
    look.color = randomEyeColor();
    popUp(monster->child(0));  // not the collider, which would shove its neighbours
}

void AFireManager::hit(Object& monster) {
    if (!inPlay() || !monster.on()) return;
    burst->showAt(*monster.getBelow<Sprite>(), 1);
    monster.setOn(false);
    spawnMonster();
    setScore(Score() + 1);
    playOnce(ClipHit);
}

void AFireBullet::frame() {
    object().move(object().up() * bulletSpeed * frameTime());
    // A slow frame can carry it past a wall.
    if (!inView(object())) object().setOn(false);
}

void AFireBullet::overlapEnter(const Overlap& overlap) {
    if (!object().on()) return;
    object().setOn(false);
    if (overlap.other.name == "Monster(Clone)") Manager->hit(overlap.other);
}

}  // namespace vision::monster_shooter
