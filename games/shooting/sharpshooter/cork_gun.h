#pragma once
#include "engine/media/sound.h"
#include "engine/world/component.h"

namespace shooting::sharpshooter {

// On a canvas. It turns to where the finger came down, and a cork flies there.
class CorkGun : public Component {
public:
    Ref<Object> cork;  // a template
    Sound pop;

    void shoot(Vec2 screenPoint);
    FIELDS(cork, pop)
};

}  // namespace shooting::sharpshooter
