/*
 * Runs a shot from the held button to what it hits. While isShooting is set, each frame asks for a
 * shot; the fire rate lets one through, and a routine pulls the barrel back, launches the drop and
 * returns the barrel. The drop then flies along its own up direction until its first real contact,
 * which sets its speed to 0, and what it met decides what happens next. Tanks that break blocks by
 * driving use the same kind of type list.
 */
#include "games/shooting/tank_battle/cannon.h"

#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/holds.h"
#include "games/kit/name_has.h"
#include "games/shooting/tank_battle/bases.h"
#include "games/shooting/tank_battle/battle.h"
#include "games/shooting/tank_battle/tanks.h"

namespace shooting::tank_battle {

namespace {
constexpr float nearEnough = 0.02f;
constexpr float returnFaster = 4;                // than it recoils
constexpr float heldTurn = 14, heldTime = 0.4f;  // of a block that holds

void setHeight(Object& part, float y) { part.setLocalPosition({part.localPosition().x, y, 0}); }
}  // namespace

// ---- The cannon

void BTB_TankCannonController::created() {
    controller = get<BTB_ControllerInput>();
    posBodyShot = bodyShot->localPosition().y;
}

void BTB_TankCannonController::frame() {
    if (isShooting) Shot();
}

void BTB_TankCannonController::Shot() {
    // The time counts from the start of a recoil, not from the launch. Starting at -1,
    // lastTimeShot lets a first shot pass even at time 0 with the default rate.
    if (!Battle::now->fights() || gameTime() - lastTimeShot <= fireRate) return;
    lastTimeShot = gameTime();
    shot.stop();  // it may not have come to its rest
    shot = TankShot();
}

Routine BTB_TankCannonController::TankShot() {
    // Speed() takes a 0 here as a real value, so the tank stands still until the reset at the end
    // of the routine.
    controller->ModifyMaxSpeed = 0;
    const float back = posBodyShot - shock;
    auto height = [this] { return bodyShot->localPosition().y; };
    // The last return may have ended up to nearEnough short or been stopped midway, so every shot
    // starts from the exact rest height.
    setHeight(*bodyShot, posBodyShot);
    // With the defaults, 0.48 of way at 2.5 a second takes about 0.19 seconds; the return, four
    // times as fast, takes about 0.05.
    while (height() > back + nearEnough) {
        setHeight(*bodyShot, std::max(height() - frameTime() * shockSpeed, back));
        co_await nextFrame();
    }
    fire();
    while (height() < posBodyShot - nearEnough) {
        setHeight(*bodyShot, std::min(height() + frameTime() * shockSpeed * returnFaster, posBodyShot));
        co_await nextFrame();
    }
    controller->ModifyMaxSpeed.reset();
}

void BTB_TankCannonController::fire() {
    if (!Battle::now->fights()) return;  // it ended during the recoil
    if (effectShot) effectShot->setOn(false), effectShot->setOn(true);
    const Object& body = controller->bodySprite->object();
    // Takes the angle of the body, because the tank object itself never turns.
    Ref<Object> drop = Battle::now->Spawn(bullet, flat(positionCanon->position()), body.angles().z);
    // Until this call the drop has speed 0: it neither moves nor reacts to contacts.
    drop->get<BTB_BulletController>()->IntialBullet(object());
    playOnce(shotSound);
}

// ---- What it shoots

void BTB_BulletController::IntialBullet(Object& owner) {
    objectBelong = owner;
    currentSpeed = speed;
}

void BTB_BulletController::frame() { object().move(object().up() * currentSpeed * frameTime()); }

bool BTB_BulletController::fliesOver(Object& thing) const {
    if (&thing == objectBelong.get() || nameHas(object(), thing.root().name) || nameHas(thing, "Water01"))
        return true;
    Ref<BTB_Block> block = thing.get<BTB_Block>();
    return block && block->typeBlock == BTB_TypeBlock::Water;
}

void BTB_BulletController::burst() {
    if (explosionTemplates) Battle::now->Spawn(explosionTemplates, flat(object().position()));
}

void BTB_BulletController::end() const { Battle::Despawn(object()); }

// Between two blocks it breaks both. Everything else it hits once.
void BTB_BulletController::overlapEnter(const Overlap& overlap) {
    // Speed 0 marks a drop that has already hit, so later contacts of the same drop do nothing.
    if (!object().on() || currentSpeed == 0 || !Battle::now->fights() || fliesOver(overlap.other)) return;
    std::vector<Ref<Object>> blocks;
    // Collected before hit(), which despawns the drop whose contacts are read here.
    for (const Ref<Collider>& touched : get<Collider>()->touching())
        if (touched->object().get<BTB_Block>() && !fliesOver(touched->object()) &&
            &touched->object() != &overlap.other && touched->meets(*get<Collider>()))
            blocks.emplace_back(touched->object());
    burst();
    playOnce(hitSound);
    currentSpeed = 0;
    const bool hitBlock = bool(overlap.other.get<BTB_Block>());
    hit(overlap.other);
    // Neighbours break only if the first thing met was a block; a tank beside a wall takes the hit
    // alone.
    if (!hitBlock) return;
    for (Ref<Object>& block : blocks)
        if (holds(typeBlockCanDestroys, block->get<BTB_Block>()->typeBlock))
            block->get<BTB_Block>()->Explosion();
}

void BTB_BulletController::hit(Object& thing) {
    end();
    if (nameHas(thing, "Star"))
        if (Ref<BTB_StarBase> star = thing.get<BTB_StarBase>()) return star->CallDestroyBase();
    if (thing.tag == "Marked") return burst();
    if (thing.tag == "Player" || thing.tag == "Finish") {
        BTB_TankObject& tank = *thing.get<BTB_TankObject>();
        // Armor goes first: with armor 1, one hit brings it to 0 and the next one costs health.
        if (tank.CurrentArmor() >= 1) tank.setCurrentArmor(tank.CurrentArmor() - 1);
        else tank.setCurrentHealth(tank.CurrentHealth() - 1);
        return;
    }
    if (thing.tag == "Respawn") return Battle::Despawn(thing);
    Ref<BTB_Block> block = thing.get<BTB_Block>();
    if (block && holds(typeBlockCanDestroys, block->typeBlock)) return block->Explosion();
    // Reached by what didn't break: a block of a type not listed gets a sound and a short turn.
    playOnce(heldSound);
    if (block) punchTurn(thing, {0, 0, heldTurn}, heldTime);
    if (thing.tag == "Untagged") burst();
}

void BTB_TankDestrollerController::overlapEnter(const Overlap& overlap) {
    Ref<BTB_Block> block = overlap.other.get<BTB_Block>();
    if (block && holds(typeBlockCanDestroys, block->typeBlock)) block->Explosion();
}

}  // namespace shooting::tank_battle
