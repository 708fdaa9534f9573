#include "games/runners/submarine/layers.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/world/time.h"

namespace runners::submarine {

namespace {
constexpr float particleTime = 2;  // seconds
constexpr int particlesReady = 4;
constexpr float afterObstacle = 0.25f, aboutThen = 0.05f;  // of the way from one to the next
constexpr float tooEarly = 0.1f;                           // seconds; none sets out during an extra speed
constexpr float besideWay = 1.5f;                          // units from a swordfish
}  // namespace

// ---- All that moves

void IRT_MovingLayer::started() {
    for (const Ref<Object>& element : elements) {
        pools.emplace_back(element, object(),
                           Pool::Rules{.empty = Pool::Empty::giveNothing, .cloneNames = false});
        pools.back().fill(copies);
    }
    if (generateInMiddle) SpawnElement(true);
}

void IRT_MovingLayer::StartGenerating() {
    generating = true;
    waiting = delayBeforeFirst;
    progress = 1;
}

void IRT_MovingLayer::Reset() {
    generating = false;
    canSpawn = true;
    for (Pool& pool : pools) pool.giveAllBack();
    activeElements.clear();
    if (generateInMiddle) SpawnElement(true);
}

void IRT_MovingLayer::advance(float multiplier) {
    const float time = frameTime();
    bool removeLast = false;
    for (const Ref<Object>& element : activeElements) {
        const Vec3 place = element->localPosition() - Vec3(startingSpeed * multiplier * time, 0, 0);
        element->setLocalPosition(place);
        removeLast |= place.x < resetAt;
    }
    if (removeLast) {
        Pool::giveBackToItsPool(activeElements.front());
        activeElements.erase(activeElements.begin());
    }

    if (!generating || (waiting -= time) > 0) return;
    progress += time / spawningRate * multiplier;
    if (progress < 1 || !hasRoom(multiplier)) return;
    progress = 0;
    if (canSpawn) SpawnElement();
}

void IRT_MovingLayer::SpawnElement(bool inMiddle) { enter(inMiddle ? 0 : startAt); }

Ref<Object> IRT_MovingLayer::enter(float x, std::optional<float> y) {
    std::vector<size_t> free;
    for (size_t i = 0; i < pools.size(); i++)
        if (int(pools[i].inUse().size()) < pools[i].size()) free.push_back(i);
    if (free.empty()) return {};
    const size_t drawn = free[size_t(randomInt(0, int(free.size())))];
    const Vec3 parked = elements[drawn]->localPosition();
    Ref<Object> element = pools[drawn].take([&](Object& one) {
        one.setLocalPosition({x, y.value_or(parked.y), parked.z});
    });
    if (element) activeElements.push_back(element);
    return element;
}

// ---- Pickups

void IRT_PowerupLayer::SpawnElement(bool inMiddle) {
    enter(inMiddle ? 0 : startAt, randomFloat(maxDepth, minDepth));
}

bool IRT_PowerupLayer::hasRoom(float) const {
    return std::abs(obstacles->progress - afterObstacle) < aboutThen;
}

void Bobbing::frame() {
    const Vec3 place = object().localPosition();
    const float lift = (std::sin(float(realTime()) * verticalSpeed) + 1) * 0.5f;
    object().setLocalPosition({place.x, originalPos + verticalDistance * lift, place.z});
}

// ---- Torpedoes

void IRT_TorpedoLayer::SpawnElement(bool) {
    if (!signs) signs.emplace(indicator, object());
    for (int i = randomInt(minTorpedoes, maxTorpedoes + 1); i > 0; i--) {
        const float y = drawHeight();
        const float edge = mainCamera()->halfSize().x - fromEdge;
        warnings.push_back({signs->take([&](Object& sign) {
                                sign.setLocalPosition({edge, y, 0});
                            }),
                            y, indicatorTime});
    }
}

// The warning ends when the next obstacle enters.
bool IRT_TorpedoLayer::hasRoom(float multiplier) const {
    const float next = (1 - obstacles->progress) * obstacles->spawningRate / multiplier;
    return next <= indicatorTime && next > indicatorTime - tooEarly;
}

// The way through an obstacle ends at its last coin.
float IRT_TorpedoLayer::drawHeight() const {
    Vec3 wayOut(-1000, 0, 0);
    if (!obstacles->active().empty())
        for (const Ref<Object>& thing : obstacles->active().back()->children())
            if (thing->name == "Coin" && thing->position().x > wayOut.x) wayOut = thing->position();
    const float below = std::max(wayOut.y - besideWay - minPosY, 0.0f);
    const float above = std::max(maxPosY - wayOut.y - besideWay, 0.0f);
    const float drawn = randomFloat(0, below + above);
    return drawn < below ? minPosY + drawn : maxPosY - (drawn - below);
}

void IRT_TorpedoLayer::advance(float multiplier) {
    IRT_MovingLayer::advance(multiplier);
    std::erase_if(warnings, [this](Warning& warning) {
        if ((warning.left -= frameTime()) > 0) return false;
        signs->giveBack(warning.sign);
        enter(startAt, warning.y);
        return true;
    });
}

void IRT_TorpedoLayer::Reset() {
    if (signs) signs->giveAllBack();
    warnings.clear();
    IRT_MovingLayer::Reset();
}

// ---- Scenery and sparks

void IRT_ScrollingLayer::advance(float multiplier) {
    const Vec3 place = object().localPosition();
    const float x = place.x - startingSpeed * multiplier * frameTime();
    object().setLocalPosition({x < -width ? x + width : x, place.y, place.z});
}

void IRT_ParticleLayer::started() {
    coins.emplace(coinTemplate, object());
    explosions.emplace(explosionTemplate, object());
    coins->fill(particlesReady);
    explosions->fill(particlesReady);
}

void IRT_ParticleLayer::add(std::optional<Pool>& pool, Vec3 place) {
    Ref<Object> effect = pool->take(place);
    effect->get<Particles>()->play();
    pool->giveBackAfter(effect, particleTime);
}

void IRT_ParticleLayer::advance(float multiplier) {
    const Vec3 way(-startingSpeed * multiplier * frameTime(), 0, 0);
    for (auto* pool : {&coins, &explosions})
        for (const Ref<Object>& effect : (*pool)->inUse()) effect->move(way);
}

void IRT_ParticleLayer::Reset() {
    coins->giveAllBack();
    explosions->giveAllBack();
}

}  // namespace runners::submarine
