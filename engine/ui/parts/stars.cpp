#include "engine/ui/parts/stars.h"

#include "engine/world/tween.h"

void Stars::enabled() {
    lateFrame();
    for (int i = 0; i < object().childCount(); i++) {
        Object& star = object().child(i);
        endTweens(star, true);
        Vec3 rest = star.localScale();
        if (won >= 0 && i >= won) continue;
        star.setLocalScale(0);
        scaleTo(star, rest, 0.3f).ease(Ease::OutBack, 2.2f).delay(0.25f + 0.2f * float(i)).unscaled();
    }
}

void Stars::lateFrame() {
    if (won < 0) return;
    for (int i = 0; i < object().childCount(); i++)
        if (Ref<Image> image = object().child(i).get<Image>()) image->picture = i < won ? star : missing;
}
