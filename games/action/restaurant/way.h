#pragma once
// What serves the customers next: for the hand that shows it to a child, and for the tests that play by it.
#include "engine/world/object.h"
#include "games/kit/hint_hand.h"

namespace action::restaurant {

struct Move {
    Ref<Object> from, to;
    bool operator==(const Move&) const = default;
};
std::optional<Move> nextMove();  // none: nobody waits, or something is still in the making

}  // namespace action::restaurant
