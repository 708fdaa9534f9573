#pragma once
// The writing board: one character after the other is drawn freehand, stroke by stroke.
#include "engine/media/sound.h"
#include "engine/ui/lines.h"
#include "games/kit/held_finger.h"
#include "games/literacy/letter_tracing/traced_letter.h"
#include "games/literacy/stroke_font/sheet.h"

namespace literacy::letter_tracing {

class Alphabet_GameManager;

// One line of ink.
class Alphabet_LineRendererAttributes : public Polyline {
public:
    std::vector<Color> colors;

    void SetRandomColor();
    FIELDS_OF(Polyline, colors)
};

class Alphabet_WritingHandler : public Component {
public:
    std::string letters;  // in the order of the grid
    Ref<stroke_font::Sheet> sheet;
    Ref<Alphabet_LineRendererAttributes> lineRendererTemplate;
    Ref<Object> Hand;
    Ref<Text> model;           // the character in print
    Ref<Object> shelf, stars;  // where the last one written is put; what flies up then
    Sound cheeringSound, positiveSound, wrongSound;

    int currentLetterIndex = 0;
    int currentLetterDidex = 0;  // the level
    TracedLetter letter;
    Ref<Object> character;  // its picture and its ink

    void started() override;
    void frame() override;
    FIELDS(letters, sheet, lineRendererTemplate, Hand, model, shelf, stars, cheeringSound, positiveSound,
           wrongSound)

private:
    void LoadLetter();
    void LoadNextLetter();
    void TouchLetterHandle(bool began, Vec2 position);
    void EndTouchLetterHandle();
    void forgetStroke();
    void CheckLetterDone();
    void record(const Alphabet_TracingPoint& point);
    void showNextStroke();
    void putOnShelf();

    Ref<Alphabet_GameManager> game;
    Ref<Object> ink;
    std::vector<Ref<stroke_font::StrokeNumber>> numbers;
    Ref<Alphabet_LineRendererAttributes> currentLineRender;
    std::vector<int> currentTracingPoints;
    HeldFinger pen;
    Vec2 currentPosition{0};
    bool letterDone = false, setRandomColor = true;
};

}  // namespace literacy::letter_tracing
