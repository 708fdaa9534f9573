/*
 * Moves the duck and other things by water, wind, belts and portals, and tells the canvas when the
 * duck reaches the tub. Water, wind and belts add forces, while portals set place and speed
 * directly. Things are told apart by name, tag and layer, and a portal changes a thing's name for
 * the length of its trip, so renaming an object alters what happens here.
 */
#include "games/physics_drawing/help_shower/things.h"

#include "engine/draw/sprite.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/search.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/help_shower/help_shower.h"

namespace physics_drawing::help_shower {
namespace {
constexpr int buriedBelow = 10;     // drops
constexpr float risesInStep = 2;    // of a step's length
constexpr float quackPause = 1.2f;  // or it would quack at each drop
constexpr float splashSpeed = 2;
constexpr float halfTurn = 0.22f;  // seconds, of the propeller
constexpr float fastestBelt = 20;  // for each unit of power
constexpr float slowestExit = 8;   // of a portal
constexpr float jumpHeight = 2, jumpSeconds = 0.5f;
constexpr std::string_view onItsWay = "ing-";

bool inPlay() { return HelpShowerUiCanvas::Instance->running(); }
}  // namespace

// ---- The duck

void HelpShowerDuck::physicsStep() {
    if (isSleep) return;
    std::vector<Ref<Collider>> water = triggerColler->touching();
    std::erase_if(water, [](const auto& one) { return one->object().layer != waterLayer; });
    // With waterForce 1, four drops push with 4, and thirty push no harder than ten.
    const int count = std::min(int(water.size()), buriedBelow);
    Body& body = *get<Body>();
    if (count == 0) {
        // Or it would hang in the air for ever once it has lost the water.
        if (body.gravity != 1) setBuried(false);
        return;
    }
    const Ref<Body> first = water[0]->object().get<Body>();
    // Ten drops or more, a duck all but still and a slow first drop count as buried. It is then
    // moved directly, 2 units a second, as this branch adds no force.
    if (count == buriedBelow && glm::length(body.velocity) < 0.1f && glm::length(first->velocity) < 1) {
        setBuried(true);
        return object().move({0, risesInStep * frameTime(), 0});
    }
    if (body.gravity != 1) setBuried(false);
    body.addForce({0, waterForce * float(count)});
}

// Stuck under water that lies still, it rises right through it.
void HelpShowerDuck::setBuried(bool buried) {
    // Gravity doubles as the mark of this state: physicsStep takes any value but 1 to mean that
    // the colliders are off.
    get<Body>()->gravity = buried ? 0 : 1;
    for (const Ref<Collider>& own : object().getAll<Collider>()) own->setOn(!buried);
}

void HelpShowerDuck::contactEnter(const Contact& contact) {
    // lastQuack starts at −10, so the first quack isn't held back. The tub is checked apart from
    // this, so a slow, silent touch still counts as arriving.
    if (inPlay() && contact.other.name != "DynamicParticle" && glm::length(get<Body>()->velocity) > 1 &&
        gameTime() > lastQuack + quackPause) {
        lastQuack = gameTime();
        HelpShowerCommon::PlaySoundEffect("SFX:ga");
    }
    if (nameHas(contact.other, "Bathtub")) HelpShowerUiCanvas::Instance->GameOver();
}

void HelpShowerDuck::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "Jieshu")) HelpShowerUiCanvas::Instance->GameOver2();
}

// The body goes off first, or physics would pull against the jump. Turning takes as long as
// jumping, so the duck lands upright. The tub is held by a Ref, since the landing code runs after
// this call has returned.
void HelpShowerDuck::bathe(HelpShowerBathtub& tub) {
    get<Body>()->setOn(false);
    look->picture = happy;
    jumpTo(object(), tub.seat->position(), jumpHeight, jumpSeconds)
        .then(*this, [this, tub = Ref<HelpShowerBathtub>(tub)] {
            tub->splash(object().position().x, 30);
            tub->qipao->play();
            HelpShowerCommon::PlaySoundEffect("SFX:intowater");
        });
    turnTo(object(), {0, 0, 0}, jumpSeconds);
}

// ---- The tub

void HelpShowerBathtub::splash(float x, int drops) const {
    intowater->object().setPosition(Vec2(x, object().position().y + OriginalScale.y / 2));
    intowater->emit(drops);
}

void HelpShowerBathtub::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "DynamicParticle"))
        return HelpShowerParticleGenerator::Inst->RemoveWaterPartical(overlap.other);
    if (overlap.other.tag == "Player") HelpShowerUiCanvas::Instance->GameOver();
    const Ref<Body> body = overlap.other.get<Body>();
    const bool drop = overlap.other.layer == waterLayer;
    if (body && glm::length(body->velocity) > splashSpeed) {
        splash(overlap.other.position().x, drop ? 1 : 20);
        HelpShowerCommon::PlaySoundEffect("SFX:intowater", drop ? 0.15f : 1);
    }
}

// ---- The fan

void HelpShowerFan::SetParameter(float newHeight, float newWidth, float atFan, float atEnd) {
    height = newHeight;
    width = newWidth;
    MaxForce = atFan;
    MinForce = atEnd;
}

void HelpShowerFan::created() {
    HelpShowerPrimitives::created();
    scaleTo(*object().find("feng1"), {-1, 1, 1}, halfTurn).ease(Ease::InOutSine).loop(-1, true);
}

void HelpShowerFan::physicsStep() {
    if (isSleep) return;
    const Vec2 up = flat(object().up());
    const ColliderSearch search{.layers = ~(1u << ropeLayer), .triggers = false};
    for (const CastHit& hit :
         castBox(flat(object().position()), {width / 2, 0.1f}, object().angles().z, up, height, search)) {
        const Ref<Body> body = hit.collider->bearer().get<Body>();
        if (!body) continue;
        // From 0 at the fan to 1 at the end of its wind. Halfway through a wind of 20 to 7, a
        // thing gets 13.5 for each unit of mass, so light and heavy things speed up alike.
        const float part = std::clamp(object().toLocal(hit.object().position()).y / height, 0.0f, 1.0f);
        body->addForce(up * mix(MaxForce, MinForce, part) * body->mass);
    }
}

void HelpShowerFan::Sleep() {
    HelpShowerPrimitives::Sleep();
    particle->stop();
}

void HelpShowerFan::SetTransform() {
    HelpShowerPrimitives::SetTransform();
    SetParticleRegion();
    if (isSleep) DrawRegion();
}

// Life grows with the wind, so that longer winds show longer trails: height 5 gives 0.5, and 15
// gives 1.5.
void HelpShowerFan::SetParticleRegion() { particle->life = {height / 10, height / 10}; }

void HelpShowerFan::DrawRegion() {
    Line_fan->object().setOn(true);
    const float side = width / 2;
    Line_fan->points = {
        {side, 0.1f, 0}, {-side, 0.1f, 0}, {-side, height, 0}, {side, height, 0}, {side, 0.1f, 0}};
}

// ---- The belt

void HelpShowerConveyor::SetIsRight(bool right) {
    isRight = right;
    arrow->flipX = !right;
}

void HelpShowerConveyor::SetTransform() {
    HelpShowerPrimitives::SetTransform();
    const float side = OriginalScale.x / 2;
    object().find("circleleft")->setLocalPosition({-side, 0, 0});
    object().find("circleright")->setLocalPosition({side, 0, 0});
    arrow->size.x = OriginalScale.x - 1;
    for (const char* name : {"TopCollider", "BottomCollider"})
        object().find(name)->get<BoxCollider>()->size.x = OriginalScale.x;
}

void HelpShowerConveyor::frame() {
    // Power 1 turns the wheels 960 degrees a second, which is 16 in a sixtieth.
    wheels += (isRight ? -power : power) * 16 * frameTime() * 60;
    for (const char* name : {"circleleft", "circleright"}) object().find(name)->setAngles({0, 0, wheels});
}

void HelpShowerConveyorCollider::contactStay(const Contact& contact) {
    const Ref<Body> body = contact.other.get<Body>();
    if (!body) return;
    // Makes up for the friction of a thing at rest and adds the power: friction 0.5, mass 2,
    // gravity 10 and power 3 give 13.
    const float grip =
        contact.collider.friction * std::abs(body->mass * gravity().y) + std::abs(conveyor->power);
    Vec2 force{grip * object().right().x, 0};
    // On a level belt that runs right, the upper side pushes right and the lower side left;
    // running left swaps both.
    if (Top != conveyor->IsRight()) force = -force;
    // Without this limit a thing would gain speed for as long as it lies on the belt.
    if (glm::dot(body->velocity, normalized(force)) < std::abs(conveyor->power) * fastestBelt)
        body->addForce(force);
}

// ---- The portal

void HelpShowerPortal::DeleOther() {
    if (other) destroy(Ref<Object>(other->object()));
}

// End 1 renames "Duck" to "ing-1Duck" before moving it, so that end 2 takes it for a traveller and
// doesn't send it straight back.
void HelpShowerPortalTransfer::overlapEnter(const Overlap& overlap) {
    Object& thing = overlap.other;
    const Ref<Body> body = thing.get<Body>();
    if (thing.name.starts_with(onItsWay) || !body) return;
    if (thing.tag == "Player") HelpShowerCommon::PlaySoundEffect("SFX:portal");

    const HelpShowerPortal& exit = *portal->other;
    Vec2 at = flat(exit.point->position());
    if (nameHas(thing, "DynamicParticle")) at.x += float(randomInt(-20, 20)) * 0.01f;
    thing.name = std::string(onItsWay) + toText(portal->transferType) + thing.name;
    // The speed is taken relative to the entry and reversed at the exit: what falls straight in at
    // 10 leaves at 10 along the exit's up axis. Anything slower than 8 is sent out at 8.
    const Vec2 speed = turned(body->velocity, -portal->object().localAngles().z);
    thing.setPosition(at);
    body->velocity = glm::length(speed) < slowestExit ? flat(exit.object().up()) * slowestExit
                                                      : turned(-speed, exit.object().localAngles().z);
}

// The end it came in by leaves the mark alone and the other end removes it, so "ing-1Duck" becomes
// "Duck" on leaving end 2 and can travel again. The erase allows one digit for the type.
void HelpShowerPortalTransfer::overlapExit(const Overlap& overlap) {
    std::string& name = overlap.other.name;
    if (name.starts_with(onItsWay) && !name.starts_with(std::string(onItsWay) + toText(portal->transferType)))
        name.erase(0, onItsWay.size() + 1);
}

}  // namespace physics_drawing::help_shower
