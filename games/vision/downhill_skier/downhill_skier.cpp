/*
 * Runs the slope: things rise from below towards the skier, and a finish line closes the minute.
 * GameStart sets up the wall, the side limit and the pool, then starts the timers. Each pooled
 * product gets its kind from Initialize, moves itself, and on contact switches itself off and
 * reports to collect or hurt in the manager. Monsters also fire bullets, whose hits the skier
 * reports himself.
 */
#include "games/vision/downhill_skier/downhill_skier.h"

#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::downhill_skier {

namespace {
// An entry's position is its ItemState and also its picture's place in ProductSp, so all three
// must keep the same order.
struct Kind {
    float weight;
    int points;  // 0: it sways, and costs a life
    float size;
};
// The weights add up to 1: gifts make up 0.6 of the draws, obstacles 0.3 and monsters 0.1.
constexpr Kind kinds[] = {
    {0.3f, 5, 1.3f}, {0.3f, 10, 1.8f}, {0.2f, 0, 1.3f}, {0.1f, 0, 1.9f}, {0.1f, 0, 1.7f}};

constexpr float edgeMargin = 0.5f;
constexpr float wallAboveView = 1, wallThickness = 0.1f;
constexpr float itemEvery = 2;
constexpr float startY = -5, startReach = 3;
constexpr float growSeconds = 0.3f;  // a tablet shows the place where they start
constexpr float riseSpeed = 1, swaySpeed = 2;
constexpr float fireEvery = 2, twinGap = 0.3f;
constexpr float bulletWay = 5, bulletSeconds = 2;
constexpr float finishAfter = 60, finishSeconds = 1.9f;
}  // namespace

void SkiAManager::GameStart() {
    const Vec2 corner = viewCorner();
    Wall->get<BoxCollider>()->size = {2 * corner.x, wallThickness};
    Wall->setPosition(Vec2(0, corner.y + wallAboveView));
    // The limit and the pool must be ready before the timers start, since the first product is due
    // at 0 seconds and reads MaxX as it moves.
    MaxX = pointInWorld(placeOnScreen(*RightPos)).x - edgeMargin;
    Player->get<Sprite>()->color = randomEyeColor();
    Products = Pool(Product, ProductPool);
    round.add(every(0, itemEvery, [this] { GetProduck(); }));
    round.add(after(finishAfter, [this] { GetTerminus(); }));
}

void SkiAManager::GetProduck() {
    const int kind = pickWeighted(kinds, &Kind::weight);
    Ref<Object> item = Products.take();
    item->get<Sprite>()->picture = ProductSp.at(kind);
    item->get<SkiAProduct>()->Initialize(SkiAProduct::ItemState(kind));
}

// The line reaches the skier just as the game ends.
void SkiAManager::GetTerminus() {
    Terminus->setOn(true);
    // It starts one unit below the view. The skier moves only sideways, so the height read here
    // still holds on arrival.
    round.add(moveTo(*Terminus, Axis::y, Player->position().y, finishSeconds).from(-viewCorner().y - 1));
    round.add(after(finishSeconds, [this] { GameOver(); }));
}

void SkiAManager::collect(int points) {
    // Contacts after the end of play must not change the result.
    if (!inPlay()) return;
    playOnce(ClipGet);
    sparks->emit(points);
    punchScale(*Player, Vec3(0.15f), 0.3f);
    setScore(Score() + points);
}

void SkiAManager::hurt() {
    if (!inPlay()) return;
    playOnce(ClipHurt);
    punchTurn(*Player, {0, 0, 25}, 0.5f);
    setBlood(Blood() - 1);
}

// Sets everything that depends on the kind, because a pooled object may still carry the state of
// its last use. A monster's first shot is due at once, and disabled() cancels the timer, so a
// reused object does not go on firing.
void SkiAProduct::Initialize(ItemState kind) {
    _itemState = kind;
    _movePos = kinds[int(kind)].points > 0 ? 0 : swaySpeed;
    get<Sprite>()->color = randomEyeColor();
    object().setPosition(Vec2(randomFloat(-startReach, startReach), startY));
    scaleTo(object(), kinds[int(kind)].size, growSeconds).from(0.2f).ease(Ease::OutBack);
    if (kind == ItemState::Monster) every(0, fireEvery, [this] { MonsterFire(); });
}

void SkiAProduct::frame() {
    if (Manager->IsPause()) return;
    // Always back inwards: after a long frame, a plain reversal would leave it trembling beyond the edge.
    if (const float x = object().position().x; std::abs(x) >= Manager->MaxX)
        _movePos = -std::copysign(_movePos, x);
    // For the reversal above: with MaxX at 4, x = 4.1 gives -2 and x = -4.1 gives 2. Gifts have a
    // sideways speed of 0 and rise straight.
    object().move(Vec3(_movePos, riseSpeed, 0) * frameTime());
}

void SkiAProduct::overlapEnter(const Overlap& overlap) {
    // Switched off first, whatever was touched, which also stops a monster's fire. Any object not
    // named Wall then counts as the skier.
    object().setOn(false);
    if (overlap.other.name == "Wall") return;
    if (const int points = kinds[int(_itemState)].points; points > 0) Manager->collect(points);
    else Manager->hurt();
}

void SkiAProduct::MonsterFire() {
    // The timer runs on in a pause; its shots are merely skipped.
    if (Manager->IsPause()) return;
    playOnce(fireSound);
    if (randomChance(0.5f)) return BulletMove(0, *copy(Bullet));
    // The twins start 0.3 to either side of the monster, so 0.6 apart.
    for (float offset : {-twinGap, twinGap}) BulletMove(offset, *copy(Bullet));
}

void SkiAProduct::BulletMove(float offset, Object& bullet) {
    const Vec3 monster = object().position();
    bullet.setPosition(monster + Vec3(offset, 0, 0));
    // The bullet takes the monster's colour, and so its eye, but always fully opaque.
    bullet.get<Sprite>()->color = get<Sprite>()->color.withAlpha(1);
    // 5 units in 2 seconds is 2.5 a second, faster than the monster's own 1, so the bullet draws
    // ahead of it.
    moveTo(bullet, Axis::y, monster.y + bulletWay, bulletSeconds).thenDestroy();
}

}  // namespace vision::downhill_skier
