/*
 * Lets canons, springs, bridges and water react to the penguin. Contacts start a sound, an
 * animation or a push, and flags with delayed calls keep one contact from acting twice. The canon
 * takes two stages: an overlap swallows the penguin, and a later touch, seen in frame, shoots it
 * out.
 */
#include "games/reaction/penguin_adventure/gadgets.h"

#include "core/tools/input_tool.h"
#include "engine/physics/events.h"
#include "games/reaction/penguin_adventure/screens.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float swallowSeconds = 0.1f;
}  // namespace

void PA_Canon::overlapEnter(const Overlap& overlap) {
    // From swallowing to firing isRotate stays true, so a second overlap meanwhile does nothing.
    if (!isPlayer(overlap) || isRotate || !PA_GameManager::instance->playing()) return;
    anim->set("Rotate", true);
    isRotate = true;
    penguin().anim->trigger("Reset");
    coll1->setOn(false);
    after(swallowSeconds, [this] {
        // The game may have ended during the delay; then the penguin isn't hidden and the canon
        // isn't loaded.
        if (!PA_GameManager::instance->playing()) return;
        penguinHead->setOn(true);
        penguin().object().setOn(false);
        loaded = true;
    });
}

void PA_Canon::frame() {
    const bool touched = input.anyKey().down || InputTool::TapDown();
    // Before loaded is set, a touch has no effect, because the penguin isn't inside yet.
    if (loaded && touched && PA_GameManager::instance->playing()) fire();
}

void PA_Canon::fire() {
    isRotate = loaded = false;
    PA_SoundManager::PlaySfx(soundFire);
    anim->set("Rotate", false);
    penguinHead->setOn(false);
    Object& swallowed = penguin().object();
    // Moved while still off, so it appears at the barrel's end and not where it was swallowed.
    swallowed.setPosition(flat(FirePoint->position()));
    swallowed.setOn(true);
    penguin().CannonFire();
    penguin().push(flat(FirePoint->right()) * force);
    copy(SmokeFx, FirePoint->position());
}

void PA_Springs::overlapEnter(const Overlap& overlap) {
    // Both must allow it: the penguin has left since the last push, and the pause is over. Back
    // after 0.2 seconds with a rate of 0.3, it gets no push.
    if (!isPlayer(overlap) || !allowPush || isJump) return;
    get<Animator>()->trigger("Push");
    PA_SoundManager::PlaySfx(sound);
    penguin().push({0, force});
    isJump = true;
    allowPush = false;
    after(rate, [this] { allowPush = true; });
}

void PA_Springs::overlapExit(const Overlap& overlap) {
    if (isPlayer(overlap)) isJump = false;
}

void PA_Bridge::Work() {
    // Later steps on the bridge neither restart the shaking nor put off the fall.
    if (std::exchange(shakes, true)) return;
    PA_SoundManager::PlaySfx(soundBridge);
    get<Animator>()->trigger("Shake");
    after(delayFalling, [this] {
        get<Body>()->type = BodyType::dynamic;
        setOn(false);
    });
}

void PA_Box::overlapEnter(const Overlap& overlap) {
    // Contacts within delayTime of a splash are passed over and don't prolong the pause.
    if (delay || !isPlayer(overlap)) return;
    PA_SoundManager::PlaySfx(soundWater);
    drops->play();
    delay = true;
    after(delayTime, [this] { delay = false; });
}

}  // namespace reaction::penguin_adventure
