#pragma once
// Looks ahead for a child that doesn't yet see what to do.

namespace runner_templates_a::coin_hoarder {

struct Outlook {
    // How far off the middle of the road it is best to drive now: past dangers, to a piggy bank that can be
    // paid, and over coins.
    float bestPlace = 0;
    float freeWay = 100;  // to the next danger, if it goes straight on
};
Outlook lookAhead();

}  // namespace runner_templates_a::coin_hoarder
