#pragma once
// Swipes of the finger or the mouse. A game keeps a reader and asks it in every frame in which it takes
// input:
//
//     SwipeReader swipes{.threshold = 50};
//     if (auto swipe = swipes.read()) slide(swipe->step());
//
// A finger that was there before the reader is asked swipes from where it is then, so no swipe reaches over a
// pause. When it is taken away, there is none.
#include <cstdint>
#include <optional>

#include "games/kit/cell_board.h"
#include "games/kit/held_finger.h"

struct Swipe {
    enum Direction { right, upRight, up, upLeft, left, downLeft, down, downRight };

    Vec2 from{0}, way{0};  // in pixels, y up
    float seconds = 0;     // of game time that it took

    Direction ofFour() const;  // exactly between two it is up or down
    Direction ofEight() const;
    Cell step() const { return stepOf(ofFour()); }
    static Cell stepOf(Direction direction);  // y up
};

struct SwipeReader {
    enum class When {
        moving,    // as soon as it is long enough, once for each press
        repeated,  // and again each time the finger has gone as far from there
        released,  // when the finger lifts
    };
    enum class Along { any, x, y };  // what of its way is measured

    float threshold = 40;  // pixels; a swipe is longer
    When when = When::moving;
    Along along = Along::any;
    bool orEqual = false;  // exactly the threshold is enough
    float drift = 0;       // the most that it may go across `along`; 0: any

    std::optional<Swipe> read();

    // After read(), for games that follow the finger or have rules of their own.
    bool held() const { return state.held; }
    Swipe soFar() const;
    void again();  // measures from where the finger is now

    struct State {
        bool held = false, spent = false;
        Vec2 from{0};
        double since = 0;
    } state{};
    HeldFinger finger{};
};
