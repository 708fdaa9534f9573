#pragma once
// For the tests of the games on a road.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/road_runners/road_kit/ingame.h"

namespace road_runners {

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

}  // namespace road_runners
