/*
 * Draws a jar's units as layers of colour and moves the jar: up when chosen, down when dropped,
 * and over to another jar to pour. A pour goes beside the target, tips, shifts the liquid and
 * returns, and each step waits for the one before. Every change of place goes through MoveTo(),
 * which ends the last one. Init() must come first, as the jar returns to OriginalPoint.
 */
#include "games/match/water_sort/holder.h"

namespace match::water_sort {

namespace {
constexpr float liftHeight = 0.5f, liftSeconds = 0.2f, liftVolume = 0.35f;
constexpr float travelSpeed = 5, longestTravel = 1 / 3.0f;
constexpr float tilt = 82, tiltSeconds = 0.5f, pourSeconds = 0.5f;
constexpr Vec3 deliveryPoint{0, 5, 0};  // over the target
constexpr float volumePerUnit = 0.2f;
}  // namespace

void WSPHolder::Init(const pouring::Tube& units) {
    OriginalPoint = flat(object().position());
    show(units);
}

void WSPHolder::show(const pouring::Tube& units) {
    auto& blocks = glass->layers;
    blocks.clear();
    // Units run from the bottom up, and equal neighbours share a layer: 1, 1, 2 becomes two units
    // of 1 under one of 2.
    for (int color : units) {
        if (blocks.empty() || blocks.back().color != color) blocks.push_back({color, 0});
        blocks.back().units++;
    }
}

void WSPHolder::StartPending() {
    IsPending = true;
    glass->setFront(true);
    MoveTo(OriginalPoint + Vec2(0, liftHeight), liftSeconds);
    playOnce(popClip, liftVolume);
}

void WSPHolder::ClearPending() {
    IsPending = false;
    glass->setFront(false);
    MoveTo(OriginalPoint, liftSeconds);
    playOnce(putClip, liftVolume);
}

Routine WSPHolder::MoveAndTransferLiquid(Ref<WSPHolder> target, int amount,
                                         std::function<void()> onTransferred) {
    IsPending = false;
    const Object& other = target->object();
    // Which side of the target the jar is on; it mirrors the offset, the tilt and the corner to
    // pour from.
    const float side = object().position().x > other.position().x ? 1 : -1;
    const Vec2 beside = flat(other.toWorld({side * transferNearOffset.x, transferNearOffset.y, 0}));
    co_await travelTo(beside);

    // It tips until the lower corner of its mouth is right over the target.
    const Vec2 delivery = flat(other.toWorld(deliveryPoint));
    const Vec2 spout = flat((side > 0 ? leftSideDeliverPoint : rightSideDeliverPoint)->position());
    // The foot's offset from the spout is turned with the jar, which tells where the foot must go.
    // It has to be measured while the jar still stands upright beside the target.
    co_await tiltTo(delivery + turned(beside - spout, side * tilt), side * tilt);

    audio->volume = volumePerUnit * amount;
    audio->play(liquidTransferClip);
    co_await transfer(target, amount, delivery);
    audio->stop();
    glass->endStream();
    onTransferred();

    co_await tiltTo(beside, 0);
    co_await travelTo(OriginalPoint);
    glass->setFront(false);
}

Tween WSPHolder::MoveTo(Vec2 point, float seconds) {
    move.end();
    return move = moveTo(object(), point, seconds);
}

Tween WSPHolder::travelTo(Vec2 point) {
    const float distance = glm::distance(flat(object().position()), point);
    // A distance of 1 takes 0.2 seconds; far ways are held to a third of a second.
    return MoveTo(point, std::min(distance / travelSpeed, longestTravel));
}

Tween WSPHolder::tiltTo(Vec2 point, float angle) {
    turnTo(object(), Vec3(0, 0, angle), tiltSeconds);
    return MoveTo(point, tiltSeconds);
}

Tween WSPHolder::transfer(Ref<WSPHolder> target, int amount, Vec2 spout) {
    const pouring::LiquidGlass::Layer poured = glass->layers.back();
    // The target's top layer grows whatever its colour, so the caller must pick a matching jar and
    // an amount no larger than the poured layer.
    if (target->glass->layers.empty()) target->glass->layers.push_back({poured.color, 0});
    const float before = target->glass->layers.back().units;
    return count(*this, 0, float(amount), pourSeconds, [=, this](float moved) {
        glass->layers.back().units = poured.units - moved;
        target->glass->layers.back().units = before + moved;
        glass->streamInto(*target->glass, spout, poured.color);
    });
}

}  // namespace match::water_sort
