#pragma once
// Hints number the dots of the solution, three more steps each time.
#include "games/puzzle/one_stroke/board.h"

namespace puzzle::one_stroke {

// The label of one dot. Where the solution comes by more than once, it shows its numbers in turn.
class OneLine_TextM : public Component {
public:
    Ref<WorldText> text;
    float duration = 0.8f;

    void add(int number);

    void frame() override;
    FIELDS(text, duration)

private:
    void show(size_t place);

    std::vector<int> numbers;
    size_t index = 0;
    float shownFor = 0;
};

class OneLine_TextManger : public Component {
public:
    Ref<OneLine_TextM> labelTemplate;
    Ref<OneLine_DotAnimation> pulse;  // goes from label to label and brings each its number
    Sound numberClip;

    bool showNext(const Figure& figure);  // whether the solution had steps left to show

    void physicsStep() override;
    FIELDS(labelTemplate, pulse, numberClip)

private:
    void pulseNext();

    int showHint = 0;
    std::map<int, Ref<OneLine_TextM>> labels;  // by dot
    std::map<int, int> posforAnimation;        // the dots that wait for the pulse, by their number
};

}  // namespace puzzle::one_stroke
