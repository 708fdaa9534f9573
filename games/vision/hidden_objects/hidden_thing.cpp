/*
 * Brings a thing in, plays its clips and takes the press that finds it, which it reports to the
 * controller.
 */
#include "games/vision/hidden_objects/hidden_thing.h"

#include "games/vision/hidden_objects/hidden_objects.h"

namespace vision::hidden_objects {

// Gives 0 without a player or clip, so that pointerDown() removes the thing without delay.
float HOGHiddenObject::play(const NamedClip& clip) {
    Ref<ClipPlayer> player = get<ClipPlayer>();
    if (!player || !clip.data) return 0;
    player->play(clip.name);
    return player->length();
}

Routine HOGHiddenObject::DelayAnimation(float delayValue) {
    const Vec3 scale = object().localScale();
    object().setLocalScale(0);
    co_await seconds(delayValue);
    object().setLocalScale(scale);
    ObjectIntro();
}

void HOGHiddenObject::SetIconRotation() { object().setAngles({0, 0, iconRotation}); }

// Its circle stays until it is gone, so a second press is neither another find nor a miss.
void HOGHiddenObject::pointerDown(const Pointer&) {
    Ref<HOGGameController> controller = findTagged("GameController")->get<HOGGameController>();
    if (!isHidden || !controller->searching()) return;
    isHidden = false;
    // Out of edgeTop, it can no longer be picked for a hint or thrown off with the rest.
    object().setParent({});
    controller->found(object().position());
    destroyAfter(object(), play(animationFind));
}

}  // namespace vision::hidden_objects
