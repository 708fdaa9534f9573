#include "games/puzzle/one_stroke/hints.h"

namespace puzzle::one_stroke {

namespace {
constexpr int stepsOfHint = 3;
constexpr Color pulseColor{0, 0, 1, 1};
}  // namespace

void OneLine_TextM::add(int number) {
    // A hint begins with the number that the one before ended with.
    if (numbers.empty() || numbers.back() != number) numbers.push_back(number);
    show(numbers.size() - 1);
}

void OneLine_TextM::frame() {
    if ((shownFor += frameTime()) >= duration) show((index + 1) % numbers.size());
}

void OneLine_TextM::show(size_t place) {
    index = place;
    shownFor = 0;
    text->text = toText(numbers[index]);
}

bool OneLine_TextManger::showNext(const Figure& figure) {
    const std::vector<Pass> solution = solutionOf(figure);
    const int first = stepsOfHint * showHint++;
    logInfo("showHint={}", showHint);
    for (int i = first; i < std::min(first + stepsOfHint, int(solution.size())); i++) {
        posforAnimation[i + 1] = solution[i].from;
        posforAnimation[i + 2] = solution[i].to;
    }
    pulseNext();
    return first < int(solution.size());
}

void OneLine_TextManger::physicsStep() {
    if (pulse->object().on() && pulse->swell(frameTime())) pulseNext();
}

void OneLine_TextManger::pulseNext() {
    if (posforAnimation.empty()) return pulse->object().setOn(false);
    const auto [number, dot] = *posforAnimation.begin();
    posforAnimation.erase(number);

    // The board lies half a unit lower, so a label stands above its dot, where no finger hides it.
    const Vec2 place = OneLine_GridManager::placeOf(dot);
    Ref<OneLine_TextM>& label = labels[dot];
    if (!label) {
        label = copy(labelTemplate, Ref<Object>(object()));
        label->object().setPosition(place);
    }
    label->add(number);
    pulse->showAt(place, pulseColor);
    playOnce(numberClip);
}

}  // namespace puzzle::one_stroke
