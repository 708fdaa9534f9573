#pragma once
// The one hand of a game. It shows how one plays to a child who hesitates, makes room for a finger, comes
// back, and is gone for good at the child's first success in this scene since the app was opened. The game's
// shell has it and asks KitGame::gesture(); a game without that shell has its own:
//
//     hand.frame(page, plays, [this] { return gesture(); });
#include "games/kit/hint_hand.h"

class GameHand {
public:
    // In each frame. Only while the hand is due does it ask for the gesture; {} hides it meanwhile.
    void frame(const Ref<Object>& page, bool plays, const std::function<Gesture()>& gesture);
    // A score that grew, a game won: the shell tells. Where a first right move does neither, the game does.
    static void succeeded();
    static bool isDue();  // the child hesitates

private:
    Ref<HintHand> hand;
};
