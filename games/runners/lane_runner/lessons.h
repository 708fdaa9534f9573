#pragma once
// Shows each move when it is needed: the panda stops before an obstacle until the child has found out how to
// pass it. What was learned holds while the app runs, unless the child runs into such a thing without a move.
#include "games/kit/hint_hand.h"
#include "games/runners/lane_runner/road.h"
#include "games/runners/lane_runner/runner.h"

namespace runners::lane_runner {

class Lessons : public Component {
public:
    enum Move { aside, jump, roll };

    Ref<ER_Controller> runner;
    Ref<ER_PatternSystem> road;
    Ref<HintHand> hand;
    Ref<Object> handPlace;  // the middle of its way
    Ref<Object> arrow;      // beside the runner; with a gamepad nobody looks for a hand

    bool waits() const { return waiting; }
    void moved();  // the child did something
    void crashed(const ER_Item& item);

    void frame() override;
    FIELDS(runner, road, hand, handPlace, arrow)

private:
    using Direction = ER_Controller::DirectionInput;
    bool isAhead(Move move) const;
    bool isNew(const ER_Item& item) const;
    float helpBefore(const ER_Item& item) const;
    Direction wanted();
    Direction firstCoins() const;
    bool coinsIn(float lane) const;
    Direction sideToGo(float z) const;
    void show(Direction direction);

    Ref<ER_Item> next;
    Direction shown = Direction::Null;
    bool waiting = false, followed = false;  // followed: what is next was passed as the hand showed
    float sinceMove = 0, shownFor = 0;
    static inline std::array<int, 3> passed{}, alone{};  // so many things in the way that they ask for
};

}  // namespace runners::lane_runner
