#pragma once
#include "games/runners/ball_rescue/cars.h"

namespace runners::ball_rescue {

// All balls side by side: the free ones can be played with, the others cost coins.
class BallRescueSkinView : public RunnerCarousel {
public:
    Runner& runner() const override { return ballRescue(); }

    Ref<Object> lock;     // template: hangs on those that are not free
    Ref<Object> Message;  // that there are too few coins

    void NBuy();

    void laidOut(RunnerCharacter& ball) override;
    void bought(RunnerCharacter& ball) override;
    void frame() override;
    FIELDS_OF(RunnerCarousel, lock, Message, NBuy)
};

}  // namespace runners::ball_rescue
