#include "games/kit/page_fade.h"

#include "engine/ui/parts/takes_input.h"
#include "games/kit/group_of.h"

void PageFade::created() { group = groupOf(object()); }

void PageFade::open() {
    if (isOpen()) return;
    const bool wasHidden = !object().on();
    object().setOn(true);
    closing = false;
    if (!group) return;  // nothing above it is shown yet
    if (wasHidden) group->alpha = 0;
    fadeTo(1);
}

void PageFade::close() {
    if (!isOpen()) return;
    if (!group) return object().setOn(false);
    closing = true;
    ignoreSecondTap();  // on its buttons, which are still to be seen
    fadeTo(0).thenHide();
}

Tween PageFade::fadeTo(float alpha) {
    group->touchable = !closing;
    if (Ref<TakesInput> takesInput = get<TakesInput>()) takesInput->setOn(!closing);
    fading.end();
    return fading = change(*group, group->alpha, alpha, time).ease(Ease::InOutSine).unscaled();
}
