#pragma once
// The ruled paper that letters are traced on (the template stroke_font/paper), and what is printed on it.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/literacy/stroke_font/stroke_font.h"

namespace literacy::stroke_font {

constexpr float inkWidth = 25;

// Any number of lines with round ends, seen from the rectangle's pivot.
class Drawing : public Graphic {
public:
    Drawing() { touchable = false; }

    void add(const std::vector<Vec2>& points, float width, Color color);
    void addTracks(const Letter& letter);  // the hollow letter
    void addGuides(const Letter& letter);  // dots and arrows in it
    void clear() { lines.clear(); }

    void draw(Painter& painter, Bounds2D area) override;
    float overhang() const override { return reach; }
    FIELDS_OF(Graphic)

private:
    std::vector<std::vector<Painter::LinePoint>> lines;
    float reach = 0;
};

// An object with a rectangle, at this place of its parent.
Ref<Object> addPart(std::string name, Object& parent, Vec2 place = {0, 0});

// Tells where a stroke begins and when it is its turn.
class StrokeNumber : public Component {
public:
    Ref<Text> label;
    Ref<Image> face;

    // A later piece of a stroke has one too, which is seen only while it is selected.
    static Ref<StrokeNumber> make(Object& parent, const Letter& letter, int stroke, int piece = 0);
    void select(bool selected);

    void frame() override;
    FIELDS(label, face)

private:
    Vec2 start{0}, aside{0};  // it waits aside where an earlier stroke begins at the same place
    bool isSelected = false, midStroke = false;
};

// On the object that holds the letters, in the font's units. It glides to what is to be seen.
class Sheet : public Component {
public:
    Ref<Object> paper;  // takes the presses
    Ref<Drawing> ruling;
    bool still = false;  // must not slide away under a finger

    void open(std::string_view text);  // as large as it can be traced, from its beginning
    void showAround(float x);          // of a word that is wider than the paper
    void showWhole(float headroom);    // leaves so much of the paper's height free above

    bool pressed() const;  // in this frame, with nothing in between

    void frame() override;
    FIELDS(paper, ruling)

private:
    struct View {
        Vec2 middle{0};
        float scale = 1;
    };
    void pose();

    View now, goal, writing;
    float wordWidth = 0;
};

}  // namespace literacy::stroke_font
