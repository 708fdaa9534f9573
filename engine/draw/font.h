#pragma once
// Texts: letters of all scripts that the app uses, laid out in a box.
//
//     TextLayout text;
//     text.set("拼音 pīnyīn", {.size = 64}, {400, 0});
//     painter.text(text);
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/math.h"

enum class Align : unsigned char { left, center, right };
enum class VerticalAlign : unsigned char { top, middle, bottom };

// All measures in the units of whoever draws it: canvas units, or hundredths of a world unit.
struct TextStyle {
    std::string font;  // asked before the usual ones; see fonts.json
    float size = 40;   // of a Chinese sign's square
    Color color = Color::white;
    Align align = Align::center;
    VerticalAlign vertical = VerticalAlign::middle;
    float lineSpacing = 1, letterSpacing = 0;
    bool wrap = true;  // at the box's width
    bool tags = true;  // <color=FF8A1F>, <color=red>, <size=60>, each ended by </color>, </size>; <b> and <i>
                       // change nothing
    float outline = 0;  // width outside the letters, up to a quarter of the size
    Color outlineColor = Color::white;
    Vec2 shadow{0, 0};  // where it falls
    float shadowBlur = 0;
    Color shadowColor = Color::clear;
};

struct Glyph;

class TextLayout {
public:
    // Lays the text out around (0, 0), the middle of the box; cheap when nothing has changed. A box without a
    // width never wraps. True when letters moved.
    bool set(std::string_view text, const TextStyle& style, Vec2 box = {0, 0});

    const std::string& text() const { return source; }
    const TextStyle& style() const { return look; }
    Vec2 size() const { return extent; }       // of the text itself
    int letterCount() const { return count; }  // without tags
    int lineCount() const { return int(lines.size()); }

    // For input fields: the place before a letter at its line's middle, and back.
    Vec2 caret(int letter) const;
    int letterAt(Vec2 place) const;

    struct Letter {
        const Glyph* glyph;  // none for a space
        Vec2 place;          // on the baseline
        float size;
        int number;  // of the letter in the text
        Color color;
        bool colored;  // by a tag
    };
    const std::vector<Letter>& letters() const { return placed; }

private:
    struct Line {
        float top, bottom;
        int first, end;  // letters
    };
    void layOut();

    std::string source;
    TextStyle look;
    Vec2 box{0, 0}, extent{0, 0};
    int count = 0;
    std::vector<Line> lines;
    std::vector<Letter> placed;
    std::vector<float> carets;  // left edge of each letter, and the right one of each line's last
    friend class TextBuilder;
};

float preferredWidth(std::string_view text, const TextStyle& style);
float preferredHeight(std::string_view text, const TextStyle& style, float width);
