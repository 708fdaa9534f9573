#pragma once
#include "engine/draw/drawn.h"

// A text that stands in the world. Its measures are hundredths of a unit, as a picture's pixels are.
class WorldText : public Drawn {
public:
    std::string text;
    std::string font;  // asked before the usual ones
    float size = 60;
    Color color = Color::white;
    Align align = Align::center;
    VerticalAlign vertical = VerticalAlign::middle;
    float width = 0;  // where lines break; 0: only at line ends
    float lineSpacing = 1;
    float outline = 0;
    Color outlineColor = Color::white;

    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override;

    FIELDS_OF(Drawn, text, font, size, color, align, vertical, width, lineSpacing, outline, outlineColor)

private:
    void layOut() const;
    mutable TextLayout layout;
};
FIELDS_IN_SOURCE(WorldText)
