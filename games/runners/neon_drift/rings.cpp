/*
 * Measures how far the car has driven around a ring and lays new rings ahead of it. While the car
 * overlaps a ring, the changes in its direction from the middle add up in travelled; once it has
 * left, frame() lets that sum run back to zero. A filled ring reports to the game manager, as a
 * picked coin does. The generator takes its rings from one pool for each template and gives them
 * back far below the car.
 */
#include "games/runners/neon_drift/rings.h"

#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "games/runners/neon_drift/neon_drift.h"

namespace runners::neon_drift {

namespace {
constexpr float full = 355;           // degrees
constexpr float forgottenBelow = 20;  // the car

NeonDrift_GameManager& game() { return *findOne<NeonDrift_GameManager>(); }
bool isCar(const Overlap& overlap) { return bool(overlap.other.getAbove<NeonDrift_Car>()); }
}  // namespace

// ---- A ring

void NeonDrift_Circle::created() {
    for (int i = 0; i < coins; i++) {
        _coins.push_back(copy(coin, Ref<Object>(object())));
        _coins.back()->setLocalPosition(deep(turned({orbit, 0}, 360.0f * float(i) / float(coins))));
    }
}

void NeonDrift_Circle::enabled() {
    // A ring can come from the pool with the state of its last use, so loop, image and coins start
    // afresh here.
    _isFilled = _isPlayerInCircle = false;
    travelled = 0;
    for (auto& coin : _coins) coin->setOn(true);
    _circleImage->amount = 0;
    if (!GlossList.empty()) Glosssprite->picture = GlossList[randomInt(0, int(GlossList.size()))];
}

int NeonDrift_Circle::coinsTaken() const {
    return int(std::ranges::count_if(_coins, [](auto& coin) { return !coin->on(); }));
}

Vec2 NeonDrift_Circle::towards(const Object& car) const { return flat(car.position() - object().position()); }

void NeonDrift_Circle::overlapEnter(const Overlap& overlap) {
    if (_isFilled || !isCar(overlap)) return;
    _isPlayerInCircle = true;
    last = towards(overlap.other);
    travelled = 0;
    _circleImage->startAngle = signedAngle({1, 0}, last);
}

void NeonDrift_Circle::overlapStay(const Overlap& overlap) {
    if (_isFilled || !_isPlayerInCircle || !isCar(overlap)) return;
    const Vec2 now = towards(overlap.other);
    // Small signed steps keep the sum right across the half turn: from 170 to -170 degrees adds
    // 20, not -340. Driving back takes away what was gained.
    travelled += signedAngle(std::exchange(last, now), now);
    _circleImage->clockwise = travelled < 0;
    _circleImage->amount = filled() / 360;
    if (filled() > full) fill();
}

void NeonDrift_Circle::overlapExit(const Overlap& overlap) {
    if (isCar(overlap)) _isPlayerInCircle = false;
}

void NeonDrift_Circle::fill() {
    _isFilled = true;
    _circleImage->amount = 1;
    // The game must hear of it before the coins go off: coinsTaken() counts those that are off,
    // and would then count them all.
    game().filled(*this);
    for (auto& coin : _coins) coin->setOn(false);
}

void NeonDrift_Circle::frame() {
    if (_isFilled || _isPlayerInCircle || travelled == 0) return;
    travelled = stepTowards(travelled, 0, _unfillAmountSpeed * frameTime());
    _circleImage->amount = filled() / 360;
}

void NeonDrift_Coin::overlapEnter(const Overlap& overlap) {
    if (!isCar(overlap) || !object().on()) return;
    object().setOn(false);
    game().pickUp(object());
}

// ---- All of them

void NeonDrift_CirclesGenerator::started() {
    for (auto& ring : CirclesGenerators) pools.emplace_back(ring);
    // With the car at 0 the first two rings lie at 7 and 16; once it has passed 9, frame() adds
    // the one at 25.
    _nextCirclePositionY = _player->position().y + _startOffset;
    GenerateCircle();
    GenerateCircle();
}

void NeonDrift_CirclesGenerator::frame() {
    const float y = _player->position().y;
    if (_lastPlayerPositionY + _distanceBetweenCircles < y) GenerateCircle();
    for (Pool& pool : pools)
        for (auto& ring : pool.inUse())
            if (ring->position().y + forgottenBelow < y) pool.giveBack(ring);
}

void NeonDrift_CirclesGenerator::GenerateCircle() {
    pools[randomInt(0, int(pools.size()))].take(Vec3(0, _nextCirclePositionY, 0));
    _lastPlayerPositionY = _player->position().y;
    _nextCirclePositionY += _distanceBetweenCircles;
}

}  // namespace runners::neon_drift
