#pragma once
// On a play page. In a headset the numbers at its upper edge stand in one row above the game, in the middle:
// what lies in the outer eighth of an eye's picture is hidden from the other eye. Buttons are gone, since
// nobody touches the screen. What a scene ties to another edge stays there.
#include "engine/ui/layout.h"

class HeadsetNumbers : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    Vec2 at{0, 900};  // the middle of the row; an eye sees 1080 above and below that of its picture
    float size = 1.5f;
    Ref<Object> above;  // stands above the row

    void started() override;
    void arrange() override;
    FIELDS(at, size, above)

private:
    std::vector<Ref<Object>> row;
    Vec2 middle{0};  // as the canvas measures
    float scale = 1;
};
FIELDS_IN_SOURCE(HeadsetNumbers)
