#include "games/physics_drawing/slingshot_birds/bird.h"

#include "engine/draw/camera.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/physics/physics.h"
#include "games/kit/in_world.h"
#include "games/physics_drawing/slingshot_birds/slingshot_birds.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr float reach = 1.5f;   // a finger that comes down so near holds the bird
constexpr float backAt = 0.4f;  // from a bird's middle
constexpr int springSteps = 5;  // 0.1 s, counted in steps: else no two shots were alike
constexpr float doneAfter = 5, boomSeconds = 0.8f;
constexpr float trailAtFirst = 2, trailLater = 0.5f, trailShrinks = 0.4f;  // seconds
constexpr float hopHeight = 1.5f, hopSeconds = 0.4f;
constexpr float cameraEnd = 15;
}  // namespace

// ---- In the sling

// Behind its back.
void Sling::holds(Vec2 bird) {
    slack->setOn(false);
    const Vec2 way = bird - flat(object().position());
    bird += way * (backAt / std::max(glm::length(way), backAt));
    for (auto [band, end] : {std::pair(right, rightPos), {left, leftPos}}) {
        band->object().setOn(true);
        band->points = {end->position(), deep(bird)};
    }
}

void Sling::letGo() {
    slack->setOn(true);
    for (const Ref<Line>& band : {right, left}) band->object().setOn(false);
}

void SlingfowlBird::created() { awake = object().getBelow<Sprite>()->picture; }

// In bed they sleep.
void SlingfowlBird::wait(bool inSling) {
    object().getBelow<Sprite>()->picture = inSling ? awake : hurt;
    setOn(inSling);
    get<SpringJoint>()->setOn(inSling);
    canMove = inSling;
}

// It can be pulled at once; only its picture takes the time.
void SlingfowlBird::hopTo(Vec3 place) {
    Object& look = object().getBelow<Sprite>()->object();
    const Vec3 before = object().position();
    object().setPosition(place);
    if (before == place) return;
    look.setPosition(before);
    jumpLocalTo(look, {0, 0, 0}, hopHeight, hopSeconds);
}

bool SlingfowlBird::isGrabbed() const {
    return canMove && glm::distance(pointerInWorld(), flat(object().position())) < reach;
}

void SlingfowlBird::frame() {
    if (SlingfowlUICanvas::instance->running()) {
        const Press now = finger.read();
        if (isClick) now.held ? pull() : letGo(now.up);
        else if (now.down && isGrabbed()) press();
        else if (input.pointer.down && isFly) ShowSkill();
    }
    follow();
    if (isReleased && (flownFor += frameTime()) >= doneAfter) Next();
}

void SlingfowlBird::press() {
    playOnce(select);
    isClick = true;
    get<Body>()->type = BodyType::kinematic;
    pull();
}

void SlingfowlBird::pull() {
    const Vec2 middle = flat(sling->rightPos->position()), way = pointerInWorld() - middle;
    const float length = glm::length(way);
    object().setPosition(middle + (length > maxDis ? way * (maxDis / length) : way));
    sling->holds(flat(object().position()));
}

// The spring takes over. When the finger was taken away, the bird stays.
void SlingfowlBird::letGo(bool shoots) {
    isClick = false;
    get<Body>()->type = BodyType::dynamic;
    sling->letGo();
    if (!shoots) return;
    canMove = false;
    pulled = springSteps + 1;
}

void SlingfowlBird::physicsStep() {
    if (pulled > 0 && --pulled == 0) Fly();
}

void SlingfowlBird::Fly() {
    isFly = isReleased = true;
    playOnce(fly);
    get<SpringJoint>()->setOn(false);
    Trail& ribbon = *get<Trail>();
    ribbon.setOn(true);
    change(ribbon, ribbon.seconds, trailLater, trailShrinks).from(trailAtFirst);
}

// ---- In flight

void SlingfowlBird::follow() {
    Object& camera = mainCamera()->object();
    const Vec3 at = camera.position();
    const float goal = std::clamp(object().position().x, 0.0f, cameraEnd);
    camera.setPosition(Vec3(mix(at.x, goal, std::clamp(smooth * frameTime(), 0.0f, 1.0f)), at.y, at.z));
}

void SlingfowlBird::contactEnter(const Contact&) {
    if (!isReleased) return;
    isFly = false;
    endTrail();
}

void SlingfowlBird::endTrail() { get<Trail>()->setOn(false); }

void SlingfowlBird::Hurt() { object().getBelow<Sprite>()->picture = hurt; }

void SlingfowlBird::ShowSkill() { isFly = false; }

void SlingfowlBird::leave() {
    SlingfowlGameManager& level = *SlingfowlGameManager::_instance;
    std::erase(level.birds, Ref<SlingfowlBird>(*this));
    destroy(Ref<Object>(object()));
}

void SlingfowlBird::Next() {
    leave();
    destroyAfter(copy(boom, object().position()), boomSeconds);
    SlingfowlGameManager::_instance->NextBird();
}

void SlingfowlYellowBird::ShowSkill() {
    SlingfowlBird::ShowSkill();
    get<Body>()->velocity *= 2.0f;
}
void SlingfowlGreenBird::ShowSkill() {
    SlingfowlBird::ShowSkill();
    get<Body>()->velocity.x *= -1;
}

// ---- The one that bursts

void SlingfowlBlackBird::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag != "Respawn") return;
    if (Ref<SlingfowlTarget> block = overlap.other.get<SlingfowlTarget>()) blocks.push_back(block);
}
void SlingfowlBlackBird::overlapExit(const Overlap& overlap) {
    std::erase(blocks, overlap.other.get<SlingfowlTarget>());
}

void SlingfowlBlackBird::ShowSkill() {
    SlingfowlBird::ShowSkill();
    playOnce(yawn);
    for (const Ref<SlingfowlTarget>& block : std::exchange(blocks, {}))
        if (block) block->Dead();
    get<Body>()->velocity = {0, 0};
    get<Body>()->gravity = 0;
    destroyAfter(copy(boom, object().position()), boomSeconds);
    object().getBelow<Sprite>()->setOn(false);
    for (Ref<CircleCollider>& circle : object().getAllBelow<CircleCollider>()) circle->setOn(false);
    endTrail();
}

void SlingfowlBlackBird::Next() {
    leave();
    SlingfowlGameManager::_instance->NextBird();
}

}  // namespace physics_drawing::slingshot_birds
