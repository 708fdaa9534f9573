#include "games/jump/fingertip_escape/fingertip_escape.h"

#include "engine/draw/camera.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/interval.h"
#include "games/kit/random_place.h"

namespace jump::fingertip_escape {

namespace {
// Parts of a piece's size.
constexpr float edgeMargin = 0.8f, obstacleMargin = 2.5f;
constexpr float leastGap = 2.5f, widestGapAcross = 6, widestGapAlong = 8;

// The buttons, the score and the course's clock cover the upper corners; so much of them, in units.
constexpr Vec2 leftCorner{2.1f, 2.1f}, rightCorner{3.9f, 3.2f};
constexpr int mostDraws = 30;

constexpr int pointsForKey = 1;
constexpr float ringEvery = 0.5f;  // seconds from one of a ring to the next
constexpr float effectTime = 0.9f;
constexpr float tumbleTime = 0.7f;

using enum FingertipEscapeEnemyType;

Pool poolOf(const Ref<Object>& source, const Ref<Object>& field, std::function<void(Object&)> made = {}) {
    Pool::Rules rules{.pick = Pool::Pick::lastReturned, .restore = false};
    if (made) rules.made = [made](Object& one, int) { made(one); };
    return Pool(source, field, rules);
}
int inUse(const Pool& pool) { return int(pool.inUse().size()); }

void tint(Object& piece) {
    for (auto& part : piece.getAllBelow<Sprite>(true)) part->color = eyeColor(randomInt(0, 10) < 6);
}
}  // namespace

Vec2 FingertipEscapeGameManager::view() const { return mainCamera()->halfSize(); }

void FingertipEscapeGameManager::created() {
    Instance = *this;
    player->object().setOn(false);
    auto dress = [this](Object& enemy, int picture, FingertipEscapeEnemyType kind) {
        enemy.get<Sprite>()->picture = EnemySpritesList.at(picture);
        enemy.get<Enemy>()->kind = kind;
    };
    followers = poolOf(EnemyPre, field, [=](Object& enemy) { dress(enemy, 0, Follow); });
    launchers = poolOf(EnemyPre, field, [=, this](Object& enemy) {
        dress(enemy, 1, Launch);
        Ref<BoxCollider> collider = enemy.get<BoxCollider>();
        collider->offset.x += launcherShift * collider->size.y;
    });
    keys = poolOf(KeyPre, field);
    obstacles = poolOf(obstaclePre, field);
}

void FingertipEscapeGameManager::begin(int) {
    score = 0;
    showScore(score);
    Object& hero = player->object();
    endTweens(hero);
    hero.setPosition(Vec2(0, 0));
    hero.setAngles({0, 0, 0});
    hero.setLocalScale(1);
    player->get<Sprite>()->picture = pick(PlayerSpritesList);
    player->speed = now.speed;
    if (!places.empty()) shell().place->picture = pick(places);
    tint(hero);
    hero.setOn(true);
}

void FingertipEscapeGameManager::clear() {
    for (Pool* pool : {&followers, &launchers, &keys, &obstacles}) pool->destroyAll();
    player->object().setOn(false);
}

void FingertipEscapeGameManager::frame() {
    if (!running()) return;
    createEnemy();
    createKey();
    createObstacle();
    if (intervalOver(sinceLevel, now.levelLasts)) now.rise();
}

// ---- What comes

void FingertipEscapeGameManager::createEnemy() {
    sinceEnemy += frameTime();
    if (sinceEnemy <= now.enemyEvery || inUse(launchers) >= now.mostEnemies) return;
    if (randomInt(0, 2) == 1 && inUse(followers) == 0) {
        followers.take([this](Object& enemy) { settle(enemy); });
        return;  // and another enemy comes with it, in the next frame
    }
    const bool ring = randomInt(0, 5) == 4;
    const int count = randomInt(2, 5), free = launchers.size() - inUse(launchers);
    if (ring && count + free < now.mostEnemies) round.add(launchRing(count));
    else launch();
    sinceEnemy = 0;
}

Ref<Enemy> FingertipEscapeGameManager::launch() {
    if (launchers.size() - inUse(launchers) >= now.mostEnemies) return {};
    return launchers.take([this](Object& enemy) { settle(enemy); })->get<Enemy>();
}

Routine FingertipEscapeGameManager::launchRing(int count) {
    const Vec2 from = freePlace();
    for (int i = 0; i < count; i++) {
        Ref<Enemy> enemy = launch();
        if (!enemy) co_return;
        enemy->object().setPosition(from);
        enemy->kind = LauchByAngle;
        enemy->angle = float(i * (360 / count));
        co_await seconds(ringEvery);
    }
}

void FingertipEscapeGameManager::createKey() {
    sinceKey += frameTime();
    if (sinceKey <= now.keyEvery || inUse(keys) >= now.mostKeys) return;
    keys.take([this](Object& key) { settle(key); });
    sinceKey = 0;
}

void FingertipEscapeGameManager::createObstacle() {
    sinceObstacle += frameTime();
    if (sinceObstacle <= now.obstacleEvery || inUse(obstacles) >= now.mostObstacles) return;
    obstacles.take([&](Object& obstacle) {
        const auto side = Obstacle::From(randomInt(0, 4));
        const bool sideways = side == Obstacle::From::left || side == Obstacle::From::right;
        const int across = sideways ? 1 : 0;
        const float size = player->get<Sprite>()->size[across];
        const float reach = view()[across] - obstacleMargin * enemyHeight();
        const float widest = sideways ? widestGapAcross : widestGapAlong;
        tint(obstacle);
        obstacle.get<Obstacle>()->setOut(side, drawGap(reach, leastGap * size, widest * size), view(),
                                         now.obstacleSpeed);
    });
    sinceObstacle = 0;
}

float FingertipEscapeGameManager::enemyHeight() const { return EnemyPre->get<Sprite>()->size.y; }
float FingertipEscapeGameManager::obstacleLength() const { return obstaclePre->get<Obstacle>()->length(); }

Vec2 FingertipEscapeGameManager::freePlace() const {
    Vec2 place{0};
    for (int draw = 0; draw < mostDraws; draw++) {
        place = randomWithin(view() - edgeMargin * enemyHeight());
        const Vec2 corner = place.x < 0 ? leftCorner : rightCorner, fromCorner = view() - glm::abs(place);
        if (place.y < 0 || fromCorner.x > corner.x || fromCorner.y > corner.y) break;
    }
    return place;
}

void FingertipEscapeGameManager::settle(Object& piece) const {
    piece.setPosition(freePlace());
    tint(piece);
}

void FingertipEscapeGameManager::giveBack(Object& piece) { Pool::giveBackToItsPool(piece); }

// ---- What happens

void FingertipEscapeGameManager::playEffect(Clip clip, Object& at) {
    playOnce(audioClips[clip]);
    Ref<Object> effect =
        copy(clip == keyIsTaken ? TakenPre : EffectPre, at.position(), Quat(1, 0, 0, 0), field);
    giveToEye(*effect, at.get<Sprite>()->color.withAlpha(1));
    destroyAfter(effect, effectTime);
}

void FingertipEscapeGameManager::take(Object& key) {
    playEffect(keyIsTaken, key);
    giveBack(key);
    showScore(score += pointsForKey);
}

void FingertipEscapeGameManager::playerHit() {
    playEffect(hit, player->object());
    end(score);
}

void FingertipEscapeGameManager::ended(bool) {
    turnBy(player->object(), {0, 0, 360}, tumbleTime);
    scaleTo(player->object(), 0, tumbleTime).ease(Ease::InBack);
}

}  // namespace jump::fingertip_escape
