#pragma once
// For the tests of the games on a road.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/runner_templates_a/road_kit/ingame.h"

namespace runner_templates_a {

template <class Manager>
class RoadTest : public GameTest {
protected:
    Manager& game() { return *findOne<Manager>(); }
    bool over() { return !shell()->running(); }
    std::optional<int> stars() {  // none while it is played
        if (!over()) return {};
        return game().state() == IngameState::CompleteLevel;
    }
};

}  // namespace runner_templates_a
