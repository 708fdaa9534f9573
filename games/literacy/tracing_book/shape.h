#pragma once
// What is traced: a path is one line, arc or dot, a shape one letter, and a compound shape a word.
#include "engine/media/sound.h"
#include "games/kit/hint_hand.h"
#include "games/literacy/stroke_font/sheet.h"
#include "games/literacy/tracing_book/path_fill.h"

namespace literacy::tracing_book {

class ETB_Shape;

// Draws its own ink.
class ETB_Path : public Graphic {
public:
    ETB_Path() { touchable = false; }

    stroke_font::Piece piece;
    PathFill fill;
    bool goesOn = false;  // from the path before it, without lifting the pen
    Ref<ETB_Shape> shape;
    Ref<stroke_font::StrokeNumber> number;

    float fillAmount = 0;
    bool completed = false;
    bool startOpen = true;  // its start point can be pressed

    void AutoFill();
    void Reset();
    void SetNumbersStatus(bool on);
    void SetNumbersVisibility(bool visible) { number->object().setOn(visible); }

    void draw(Painter& painter, Bounds2D area) override;
    float overhang() const override { return 400; }
    FIELDS_OF(Graphic)

private:
    Routine flowTo(float goal);
};

class ETB_Shape : public Component {
public:
    std::vector<Ref<ETB_Path>> paths;  // in the order of writing
    Sound clip;
    int threeStarsTimePeriod = 10, twoStarsTimePeriod = 20;  // seconds
    bool completed = false;
    bool enablePriorityOrder = true;
    Ref<HintHand> tracingHand;
    float width = 0;

    // At the parent's origin lies the middle of the text's baseline. One shape for each letter.
    static std::vector<Ref<ETB_Shape>> write(const std::string& text, Object& parent);

    int GetCurrentPathIndex() const;  // -1 when all are completed
    bool IsCurrentPath(const Ref<ETB_Path>& path) const;
    void ShowPathNumbers(int index);
    void EnableTracingHand();
    void DisableTracingHand() { tracingHand->hide(); }
    void Spell() const { playOnce(clip); }

    FIELDS(EnableTracingHand)

private:
    void build(const stroke_font::Letter& letter);
};

class ETB_CompoundShape : public Component {
public:
    std::vector<Ref<ETB_Shape>> shapes;

    int GetCurrentShapeIndex() const;  // -1 when all are completed
    bool IsCompleted() const { return GetCurrentShapeIndex() < 0; }
    FIELDS()
};

}  // namespace literacy::tracing_book
