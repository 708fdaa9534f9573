#pragma once
#include "engine/ui/text.h"

// A result such as "本场得分：1280": what stands before the colon becomes a small line above a big number.
class ScoreText : public Text {
public:
    Color labelColor = Color::hex(0xA0764A);
    float labelSize = 56, gap = 12;

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Text, labelColor, labelSize, gap)

private:
    TextLayout label, number;
};
