#pragma once
// The hint hand of a level. It shows what the child should do next, for the first few times, and all along
// once a child is stuck.
#include "games/kit/hint_hand.h"
#include "games/reaction/penguin_adventure/course.h"

namespace reaction::penguin_adventure {

class Guide : public Component {
public:
    Ref<HintHand> hand;
    Ref<Object> jump, slide;  // buttons
    Ref<Course> course;
    int lessons = 4;

    void started() override;
    void frame() override;
    FIELDS(hand, jump, slide, course, lessons)

private:
    void show(const Ref<Object>& button, float hold);
    Ref<class PA_Canon> loadedCanon() const;
    float waited = 0, left = 0;  // seconds: since it looked, until it lets go
};

}  // namespace reaction::penguin_adventure
