#include "games/shooting/jet_fire/pilot.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/device/input.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "engine/ui/image.h"
#include "engine/world/single.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/shooting/jet_fire/jet_fire.h"
#include "games/shooting/jet_fire/world.h"

namespace shooting::jet_fire {

namespace {
constexpr float feet = 0.5f;  // units around them in which the ground counts
constexpr float bulletEnd = 9.5f;
constexpr int healthItem = 20, bulletHurts = 10, hurts = 20;
constexpr int hitTakes = 50;

JetFireGameController& game() { return *JetFireGameController::Instance; }

bool isTarget(const Object& object) {
    return object.name == "Hurt" || object.name == "EnemyFly" || nameHas(object, "EGunStay");
}

// What has more than a hit's worth of health left loses it, and true is given.
bool withstands(Object& target) {
    int* health = nullptr;
    if (Ref<JetFireEnemy> enemy = target.get<JetFireEnemy>()) health = &enemy->HP;
    else if (Ref<JetFireObstacleScript> other = target.get<JetFireObstacleScript>()) health = &other->HP;
    if (!health || *health <= hitTakes) return false;
    *health -= hitTakes;
    return true;
}
}  // namespace

void JetFirePlayerController::created() {
    if (!claim(Instance, *this, Newcomer::leaves)) return;
    const int chosen = LocalPrefs::GetInt("JetFireCharacterSelect", 1);
    look->picture = runtimes.at(std::clamp(chosen, 1, int(runtimes.size())) - 1);
    for (const Weapon& weapon : bulletTypes) {
        // A group that spreads is free once none of it flies any more.
        const auto isFree = [](Object& one) {
            return !one.on() || (one.childCount() > 0 && std::ranges::none_of(one.childList(), &Object::on));
        };
        stocks.emplace_back(
            weapon.bullet, bullets,
            Pool::Rules{.empty = Pool::Empty::giveNothing, .restore = false, .isFree = isFree});
        stocks.back().fill(weapon.count);
    }
}

int JetFirePlayerController::distance() const { return rounded(distanceMove); }

void JetFirePlayerController::frame() {
    if (!game().running()) return;
    if (isJump || InputTool::UpArrow()) {
        rg2D->velocity = {0, jumpForce};
        anim->set("Fly", 1);
        smoke->object().setOn(true);
    }
    if (isFire || InputTool::Space()) Shoot();
    CheckGround();
    distanceMove += frameTime() * distanceFactor;
}

void JetFirePlayerController::Shoot() {
    if (typeBullet < 1 || typeBullet > int(stocks.size()) || gameTime() < nextFire) return;
    const Ref<Object> shot = stocks[typeBullet - 1].take([&](Object& one) {
        one.setPosition(firePoint->position());
        for (auto& bullet : one.children()) bullet->setOn(true);
    });
    if (!shot) return;
    playOnce(playerShootSound);
    nextFire = gameTime() + bulletTypes[typeBullet - 1].fireRate;
}

void JetFirePlayerController::CheckGround() {
    for (auto& collider : collidersInCircle(flat(groundCheck->position()), feet)) {
        if (collider->object().name != "GroundCollider") continue;
        anim->set("Fly", 0);
        smoke->object().setOn(false);
    }
}

// ---- What it meets

void JetFirePlayerController::overlapEnter(const Overlap& overlap) {
    if (!game().running()) return;
    Object& other = overlap.other;
    const Vec3 place = other.position();
    if (nameHas(other, "Coin")) {
        game().CreateCoinEffect(place);
        return other.setOn(false);
    }
    if (nameHas(other, "TypeFly")) return HandleTypeFly(other);
    if (nameHas(other, "EBullet")) hurt(bulletHurts, place);
    else if (other.name == "Hurt" || other.name == "EnemyFly") hurt(hurts, place);
    else if (nameHas(other, "Trap")) return hurt(hurts, object().position());  // it stays
    else return;
    other.setOn(false);
}

void JetFirePlayerController::HandleTypeFly(Object& item) {
    const int kind = std::atoi(item.get<JetFireObstacleScript>()->TypeFlyName.c_str());
    if (kind >= 1 && kind <= int(bulletTypes.size())) {
        typeBullet = kind;
        game().fireButton->get<Image>()->picture =
            bulletTypes[kind - 1].bullet->getBelow<Sprite>(true)->picture;
    }
    if (kind == 7) {
        HP += healthItem;
        game().UpdatePlayerHP(healthItem);
    }
    game().CreateCoinEffect(item.position());
    item.setOn(false);
}

void JetFirePlayerController::hurt(int amount, Vec3 place) {
    HP -= amount;
    game().UpdatePlayerHP(-amount);
    game().CreateExplosion(true, place);
    if (HP < 1) return CheckDie();
    playOnce(hurtSound);
    shake(look->object(), 0.4f, {0.15f, 0.08f, 0});
}

void JetFirePlayerController::CheckDie() {
    explosion->setPosition(object().position());
    explosion->find("Child")->get<Sprite>()->picture = look->picture;
    explosion->setOn(true);
    game().GameOver(distance());
    object().setOn(false);
}

// ---- Bullets

void JetFireBullet::enabled() {
    if (spreadForce <= 0) return;
    object().setLocalPosition(Vec3(0));
    get<Body>()->addForce(flat(object().right()) * spreadForce);
}

void JetFireBullet::frame() {
    const float step = game().pilot->speedBulletType1 * frameTime();
    if (spreadForce <= 0) object().move({type == 0 ? -step : step, 0, 0});
    const float x = object().position().x;
    if (type == 0 ? x <= -bulletEnd : x >= bulletEnd) object().setOn(false);
}

void JetFireBullet::overlapEnter(const Overlap& overlap) {
    Object& other = overlap.other;
    if (type == 0 || !game().running()) return;
    const Vec3 place = other.position();
    if (isTarget(other)) {
        object().setOn(false);
        if (type <= 4 && withstands(other)) return game().CreateExplosion(true, place);
        game().CreateExplosion(false, place);
        other.setOn(false);
    } else if (nameHas(other, "EBullet")) {
        game().CreateExplosion(true, object().position());
        other.setOn(false);
        if (type != 5) object().setOn(false);
    }
}

}  // namespace shooting::jet_fire
