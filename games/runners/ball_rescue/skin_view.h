#pragma once
#include "games/runners/ball_rescue/cars.h"

namespace runners::ball_rescue {

// All balls side by side: the free ones can be played with, the others cost coins.
class BallRescueSkinView : public RunnerCarousel {
public:
    Runner& runner() const override { return ballRescue(); }

    Ref<Object> Message;  // that there are too few coins

    void NBuy();
    FIELDS_OF(RunnerCarousel, Message, NBuy)
};

}  // namespace runners::ball_rescue
