#include "engine/ui/kit/stars.h"

#include "engine/world/tween.h"

void Stars::enabled() {
    lateFrame();
    for (int i = 0; i < object().childCount(); i++) {
        Object& star = object().child(i);
        endTweens(star, true);
        Vec3 rest = star.localScale();
        if (i >= won) continue;
        star.setLocalScale(0);
        scaleTo(star, rest, 0.3f).ease(Ease::OutBack, 2.2f).delay(0.25f + 0.2f * float(i)).unscaled();
    }
}

void Stars::lateFrame() {
    for (int i = 0; i < object().childCount(); i++)
        if (Ref<Image> star = object().child(i).get<Image>()) {
            star->color = i < won ? Color::white : missing;
            star->flash = i < won ? 0 : 0.88f;
        }
}
