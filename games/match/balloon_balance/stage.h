#pragma once
#include "games/match/balloon_balance/balloon.h"
#include "games/match/balloon_balance/level.h"

namespace match::balloon_balance {

// Puts a level's pieces together, as its children.
class Stage : public Component {
public:
    Ref<Object> barTemplate, post, chock, balloon, blade, wind;
    std::vector<Ref<Object>> loadTemplates;  // in the order of their kinds
    Ref<Object> finishLine;
    std::vector<Color> balloonColors;

    Ref<Object> bar;
    std::vector<Ref<BalanceMasterBalloon>> balloons;  // a burst one leaves its place empty
    int spareBalloons = 0;                            // that may burst

    void lay(const Level& level);  // in place of what stood there
    FIELDS(barTemplate, post, chock, balloon, blade, wind, loadTemplates, finishLine, balloonColors)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void layBar(const Level& level);
    void layLoad(const Load& load);
    void layWind(const Wind& zone);
};

}  // namespace match::balloon_balance
