/*
 * Gives coins, power-ups and pigs their behaviour from appearing to vanishing. Items and pigs both
 * wait for an overlap with the right tag, pass it to callAll() and play their sound on a tagged
 * object elsewhere. A pig also wanders between random targets, and two small components colour an
 * object and remove it after a time.
 */
#include "games/jump/coin_scramble/things.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/draw/animator.h"
#include "engine/draw/model.h"
#include "engine/physics/any_collider.h"
#include "engine/physics/events.h"
#include "games/kit/pops.h"

namespace jump::coin_scramble {

namespace {
constexpr float idleBlend = 0.2f;
constexpr float spawnTime = 1;
constexpr float arrived = 0.1f;
constexpr float turnSpeed = 28.65f;  // degrees a second

void playAt(const std::string& sourceTag, const Sound& sound) {
    Ref<Object> object = findTagged(sourceTag);
    // If the object, its source or the sound is missing, it stays silent.
    Ref<SoundSource> source = object ? object->get<SoundSource>() : Ref<SoundSource>();
    if (source && sound) source->playOnce(sound);
}
}  // namespace

// ---- Items

void CFGItem::created() {
    Ref<ClipPlayer> player = get<ClipPlayer>();
    if (!player) return;
    if (!spawnAnimation.empty()) player->play(spawnAnimation);
    if (idleAnimation.empty()) return;
    // The idle clip waits until the spawn clip has played through; without a spawn clip the wait
    // is 0.
    after(spawnAnimation.empty() ? 0 : player->length(),
          [this] { get<ClipPlayer>()->fadeTo(idleAnimation, idleBlend); });
}

void CFGItem::overlapEnter(const Overlap& overlap) {
    if (isPickedUp || overlap.other.tag != touchTargetTag) return;
    // Set before the functions run, so the item cannot count again, even if it is left lying
    // there.
    isPickedUp = true;
    callAll(touchFunctions, *this, overlap.other);
    if (pickupEffect) copy(pickupEffect, object().position());
    if (removeOnPickup) destroy(Ref<Object>(object()));
    // The item is already given up here, which is why the sound belongs to another object.
    playAt(soundSourceTag, soundPickup);
}

// ---- Enemies

void CFGEnemy::created() {
    changeTargetTimeCount = changeTargetTime;
    targetPosition = gameAreaLimits.place();
    // Until it has grown, a pig neither moves nor reacts to touches.
    growIn(animatorObject->object(), 0, spawnTime).then(*this, [this] { isSpawning = false; });
}

void CFGEnemy::frame() {
    if (isSpawning) return;
    const Vec3 way = targetPosition - object().position();
    const bool walks = length(way) > arrived;
    animatorObject->setPose(walks ? Figure::Pose::walk : Figure::Pose::idle);
    if (walks) {
        // It steps the way it faces, not straight at the target, and so walks in curves. At speed
        // 1 and half a radian a second their radius is 2.
        object().setPosition(
            gameAreaLimits.nearest(object().position() + object().forward() * moveSpeed * frameTime()));
        // Angles count from the z axis: a target straight along x lies at 90 degrees.
        const float goal = degrees(std::atan2(way.x, way.z));
        object().setAngles({0, stepTowardsAngle(object().angles().y, goal, turnSpeed * frameTime()), 0});
    }
    // A target is given up when its time is over, reached or not, so a pig cannot circle one
    // forever.
    if ((changeTargetTimeCount -= frameTime()) > 0) return;
    changeTargetTimeCount = changeTargetTime;
    targetPosition = gameAreaLimits.place();
}

void CFGEnemy::overlapEnter(const Overlap& overlap) {
    if (isSpawning || overlap.other.tag != touchTargetTag) return;
    // A false answer means that some function had no target tag; the others were called all the
    // same.
    if (!callAll(touchFunctions, *this, overlap.other)) logError("CFGEnemy.OnTriggerEnter: SendMessageFail");
    playAt(soundSourceTag, soundHitTarget);
}

// ---- Both

void CFGRandomizeColor::started() {
    // Picked once, before the loop, so that the parts match.
    const Color color = pick(colorList);
    for (auto& model : object().getAllBelow<Model>()) model->own().color = color;
}

void CFGRemoveAfterTime::created() { remove(); }

Routine CFGRemoveAfterTime::remove() {
    const float length = removeAnimation.empty() ? 0 : NamedClip(removeAnimation).data->length();
    // The clip counts towards the whole time: with 10 seconds and a clip of 2, it starts after 8.
    co_await seconds(removeAfterTime - length);
    if (length > 0) {
        get<ClipPlayer>()->play(removeAnimation);
        co_await seconds(length);
    }
    if (removeEffect) copy(removeEffect, object().position());
    destroy(Ref<Object>(object()));
}

}  // namespace jump::coin_scramble
