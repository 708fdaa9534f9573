#include "games/physics_drawing/slingshot_birds/bird.h"

#include "engine/draw/camera.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/physics/physics.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/in_world.h"
#include "games/physics_drawing/slingshot_birds/game.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr float reach = 1.5f;        // a finger that comes down so near holds the bird
constexpr float backAt = 0.4f;       // from a bird's middle
constexpr float leastPull = 0.7f;    // a mere tap doesn't use it up
constexpr int springSteps = 5;       // 0.1 s, counted in steps: else no two shots were alike
constexpr float skillAfter = 0.15f;  // a tap right after the release is a double tap
constexpr float doneAfter = 5, boomSeconds = 0.8f;
constexpr float trailAtFirst = 2, trailLater = 0.5f, trailShrinks = 0.4f;  // seconds
constexpr float hopHeight = 1.5f, hopSeconds = 0.4f;
constexpr float hoversFor = 3;
constexpr float cameraEnd = 15;
constexpr float surelyInArea = 2;

Flight turnedBack(const Flight& flight) { return {flight.from, flight.velocity * Vec2(-1, 1)}; }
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
    const auto& finger = input.pointer;
    if (isClick) finger.held ? pull() : letGo();
    else if (finger.down && !overButton(finger.position) && SlingfowlUICanvas::instance->running()) {
        if (isGrabbed()) press();
        else if (isFly && flownFor >= skillAfter) ShowSkill();
    }
    if (isReleased) watch();
    follow();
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

// The spring takes over. When the finger was taken away by a page, or has hardly pulled, the bird stays.
void SlingfowlBird::letGo() {
    isClick = false;
    get<Body>()->type = BodyType::dynamic;
    sling->letGo();
    const Vec3 origin = SlingfowlGameManager::_instance->originPos;
    if (!input.pointer.up || glm::distance(origin, object().position()) < leastPull) return;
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

void SlingfowlBird::watch() {
    if (hovering) {
        hoveredFor += frameTime();
        if (hoveredFor > hoversFor) flyOn();
        return;
    }
    flownFor += frameTime();
    if (flownFor >= doneAfter) return Next();
    if (isFly && flownFor >= skillAfter && hoveredFor == 0 && !known.count(object().name) && isTimeToTap())
        hover();
}

void SlingfowlBird::hover() {
    Body& body = *get<Body>();
    hovering = body.velocity;
    body.velocity = {0, 0};
    body.gravity = 0;
}
void SlingfowlBird::flyOn() {
    if (!hovering) return;
    Body& body = *get<Body>();
    body.velocity = *std::exchange(hovering, {});
    body.gravity = 1;
}

void SlingfowlBird::follow() {
    Object& camera = mainCamera()->object();
    const Vec3 at = camera.position();
    const float goal = std::clamp(object().position().x, 0.0f, cameraEnd);
    camera.setPosition(Vec3(mix(at.x, goal, std::clamp(smooth * frameTime(), 0.0f, 1.0f)), at.y, at.z));
}

void SlingfowlBird::contactEnter(const Contact&) {
    if (!isReleased) return;
    isFly = false;
    flyOn();
    endTrail();
}

void SlingfowlBird::endTrail() { get<Trail>()->setOn(false); }

void SlingfowlBird::Hurt() { object().getBelow<Sprite>()->picture = hurt; }

void SlingfowlBird::ShowSkill() {
    isFly = false;
    flyOn();
    known.insert(object().name);
}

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

Flight SlingfowlBird::flight() const { return {flat(object().position()), get<Body>()->velocity}; }

void SlingfowlYellowBird::ShowSkill() {
    SlingfowlBird::ShowSkill();
    get<Body>()->velocity *= 2.0f;
}
bool SlingfowlYellowBird::isTimeToTap() const {
    const Flight now = flight();
    return Obstacles().blocksBefore({now.from, now.velocity * 2.0f}).has_value();
}

void SlingfowlGreenBird::ShowSkill() {
    SlingfowlBird::ShowSkill();
    get<Body>()->velocity.x *= -1;
}
bool SlingfowlGreenBird::isTimeToTap() const {
    const Obstacles all;
    return !all.blocksBefore(flight()) && all.blocksBefore(turnedBack(flight()));
}
std::optional<int> SlingfowlGreenBird::blocksOnWay(const Obstacles& all, const Flight& flight) const {
    if (std::optional<int> blocks = all.blocksBefore(flight)) return blocks;
    return all.blocksWithSkill(flight,
                               [&](const Flight& then) { return all.blocksBefore(turnedBack(then)); });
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

bool SlingfowlBlackBird::isTimeToTap() const {
    return std::ranges::any_of(blocks, [](const auto& block) { return block && block->isTarget; });
}
std::optional<int> SlingfowlBlackBird::blocksOnWay(const Obstacles& all, const Flight& flight) const {
    if (std::optional<int> blocks = all.blocksBefore(flight)) return blocks;
    const auto& clocks = SlingfowlGameManager::_instance->target;
    return all.blocksWithSkill(flight, [&](const Flight& then) -> std::optional<int> {
        const auto isNear = [&](const auto& clock) {
            return glm::distance(flat(clock->object().position()), then.from) < surelyInArea;
        };
        return std::ranges::any_of(clocks, isNear) ? std::optional(0) : std::nullopt;
    });
}

}  // namespace physics_drawing::slingshot_birds
