#include "games/kit/pad_hint.h"

#include "games/kit/game_hand.h"

void PadHint::frame() { look->setOn(GameHand::isDue()); }
