#pragma once
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace puzzle::hole_rolling {

// The level's time runs for as long as this is shown.
class FindHoleTimerCountDown : public Component {
public:
    Ref<Text> timerText;
    Ref<Image> timerImage;
    Signal<> onTimeUp;

    void frame() override;
    FIELDS(timerText, timerImage, onTimeUp)
};

// Counts the seconds that were left, and lights the stars as it passes their marks.
class FindHoleScoreCounting : public Component {
public:
    std::vector<Ref<Image>> stars;
    std::vector<Ref<Object>> starFrames;
    Ref<Text> scoreText;
    Sound starSound;
    int score = 0;

    void frame() override;
    FIELDS(stars, starFrames, scoreText, starSound)

private:
    float timer = 0;
};

// The title slowly swells and shrinks.
class FindHoleTittleAnimation : public Component {
public:
    void frame() override;
    FIELDS()

private:
    float time = 0;
};

}  // namespace puzzle::hole_rolling
