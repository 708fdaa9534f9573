#pragma once
// A page that fades in and out, but takes touches or lets them through at once. The shell's settings and end
// page need nothing more than this:
//
//     change:
//       Over: {PageFade: {}}
//       Settings: {PageFade: {}}
//       Settings/Panel/BtnClose: {Button: {onClick: Settings.PageFade.close}}
#include "engine/ui/graphic.h"
#include "engine/world/tween.h"

class PageFade : public Component {
public:
    float time = 0.6f;

    void open();
    void close();
    bool isOpen() const { return object().on() && !closing; }

    void created() override;
    FIELDS(time, open, close)

private:
    Tween fadeTo(float alpha);

    Ref<OpacityGroup> group;
    Tween fading;
    bool closing = false;
};
