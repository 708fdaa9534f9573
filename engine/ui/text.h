#pragma once
#include "engine/ui/layout.h"
#include "engine/world/tween.h"

// A text in its rectangle. `text->text = "…"` is all it takes to change it.
class Text : public Graphic, public Arranger {
public:
    Text() { touchable = false; }

    std::string text;  // with its tags
    bool tags = true;  // off for what users typed
    std::string font;  // asked before the usual ones
    float size = 56;
    float smallest = 0;  // may shrink to this size to fit its rectangle; 0: never
    Align align = Align::center;
    VerticalAlign vertical = VerticalAlign::middle;
    Vec4 padding{0};  // left, bottom, right, top: room that the text leaves free in its rectangle
    float lineSpacing = 1, letterSpacing = 0;
    bool wrap = true;
    float outline = 0;
    Color outlineColor = Color::white;
    Vec2 shadow{0, 0};
    float shadowBlur = 0;
    Color shadowColor = Color::clear;
    bool growX = false, growY = false;  // the rectangle becomes as large as the text
    float widest = 0;                   // growX: beyond this width it wraps; 0: never

    float preferredWidth() const;  // on one line
    float preferredHeight(float width) const;

    // For input fields: the place before a letter, as the rectangle sees it, and back.
    Vec2 caret(int letter);
    int letterAt(Vec2 place);

    int letterCount();  // without tags

    void enabled() override { join(*this); }
    bool arranges() const override { return growX || growY; }
    void arrange() override;
    void draw(Painter& painter, Bounds2D area) override;
    float overhang() const override { return std::max(size, layout.size().x); }  // a field's line is pushed
    FIELDS_OF(Graphic, text, tags, font, size, smallest, align, vertical, padding, lineSpacing, letterSpacing,
              wrap, outline, outlineColor, shadow, shadowBlur, shadowColor, growX, growY, widest)

private:
    TextStyle style() const;
    Bounds2D inside() const;
    const TextLayout& laidOut(Vec2 box);

    TextLayout layout;
    std::string fittedText;  // for which fittedSize was found
    Vec2 fittedBox{0};
    float fittedSize = 0, fittedFrom = 0;
};
FIELDS_IN_SOURCE(Text)
