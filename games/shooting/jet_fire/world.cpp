#include "games/shooting/jet_fire/world.h"

#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/world/time.h"
#include "games/kit/name_has.h"
#include "games/shooting/jet_fire/jet_fire.h"

namespace shooting::jet_fire {

namespace {
constexpr float enterX = 10.5f, lowest = -1.5f, highestEnemy = 5.5f, highestItem = 4.5f;
constexpr float flyerFaster = 3, itemFaster = 1.3f, runnerFaster = 1.5f;  // than the ground
constexpr float callsNext = 5;                                            // units before it leaves
constexpr int fullHP = 100;
constexpr float shootsWithin = 12;
constexpr int bulletsEach = 2;
constexpr float treeFrom = 11, treeChance = 0.7f;

JetFireGameController& game() { return *JetFireGameController::Instance; }
bool isEnemy(const Object& object) { return object.name == "EnemyFly"; }
bool isItem(const Object& object) { return nameHas(object, "TypeFly"); }
}  // namespace

void JetFireObstacleScript::created() { originalPos = object().localPosition(); }

void JetFireObstacleScript::enabled() {
    if (isEnemy(object())) HP = fullHP;
    if (isEnemy(object()) || object().name == "TypeFly")
        object().setPosition(
            Vec3(enterX, randomFloat(lowest, isItem(object()) ? highestItem : highestEnemy), 0));
}

void JetFireObstacleScript::frame() {
    const bool onGround = !isEnemy(object()) && !isItem(object());
    const float faster = onGround ? 0 : isItem(object()) ? itemFaster : flyerFaster;
    object().move({-(game().playerSpeed + faster) * frameTime(), 0, 0});
    const float x = object().position().x;
    if (onGround && x <= positionLimit.x + callsNext) game().RespawnObstacle();
    if (x <= positionLimit.x) leave();
}

void JetFireObstacleScript::leave() {
    object().setLocalPosition(originalPos);
    object().setOn(false);
    if (isEnemy(object()) || isItem(object())) return;
    game().IsRespawnObstacle = false;
    for (auto& part : object().children()) part->setOn(true);  // coins that were taken, parts shot away
}

// ---- Enemies that shoot

void JetFireEnemy::created() {
    originalPos = object().localPosition();
    bullets = Pool(templateBullet, bulletParent, {.empty = Pool::Empty::giveNothing, .restore = false});
    if (firePoint) bullets.fill(bulletsEach);
}

void JetFireEnemy::enabled() { HP = fullHP; }
void JetFireEnemy::disabled() { object().setLocalPosition(originalPos); }

void JetFireEnemy::frame() {
    if (object().parent() && object().parent()->name == "Run") {
        object().move({-(game().playerSpeed + runnerFaster) * frameTime(), 0, 0});
        if (object().position().x <= positionLimit.x) return object().setOn(false);
    }
    const Vec3 pilot = game().pilot->object().position();
    if (!firePoint || !game().running() || gameTime() < nextFire ||
        glm::distance(pilot, object().position()) > shootsWithin)
        return;
    if (!bullets.take(firePoint->position())) return;
    playOnce(enemyShootSound);
    nextFire = gameTime() + game().enemyFireRate;
}

// ---- Layers

void JetFireMoveToLeftSide::frame() {
    const float speed = speedMove > 0 ? speedMove : game().playerSpeed;
    object().move({-speed * frameTime(), 0, 0});
    const float x = object().position().x;
    if (x > positionLimit.x) return;
    Sprite& look = *object().get<Sprite>();
    if (TreeSprites.empty())
        return object().setPosition(Vec3(x + 2 * look.area().size().x, positionLimit.y, 0));
    object().setPosition(Vec3(treeFrom, positionLimit.y, 0));
    look.setOn(randomChance(treeChance));
    const float chance = randomFloat();
    look.picture = TreeSprites.at(chance <= 0.3f ? 0 : chance >= 0.4f && chance <= 0.6f ? 1 : 2);
}

void JetFireAdjustCameraRatio::started() {
    const float wider = screenSize().x / screenSize().y / (sizeScreenTarget.x / sizeScreenTarget.y);
    const float width = std::min(1 / wider, 1.0f), height = std::min(wider, 1.0f);
    get<Camera>()->part = {(1 - width) / 2, (1 - height) / 2, (1 + width) / 2, (1 + height) / 2};
}

}  // namespace shooting::jet_fire
