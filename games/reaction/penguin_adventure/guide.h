#pragma once
// The hint hand of a level. It shows what the child should do next: for the first few times, until the
// penguin is beyond the place where it was last lost, and whenever it stands in front of something. Who has
// lost it twice is led all along.
#include "games/kit/hint_hand.h"
#include "games/reaction/penguin_adventure/course.h"

namespace reaction::penguin_adventure {

class Guide : public Component {
public:
    Ref<HintHand> hand;
    Ref<Object> jump, slide;  // buttons
    Ref<Course> course;
    int lessons = 4;  // until the level is won

    void started() override;
    void frame() override;
    FIELDS(hand, jump, slide, course, lessons)

private:
    bool helps();
    void show(const Ref<Object>& button, float hold);

    static inline std::string lostIn;  // the last scene in which it was lost
    static inline float lostAt = 0;
    static inline int timesLost = 0;
    bool isLost = false;
    float waited = 0, left = 0,
          stands = 0;  // seconds: since it looked, until it lets go, in front of something
    float lastX = 0;
};

}  // namespace reaction::penguin_adventure
