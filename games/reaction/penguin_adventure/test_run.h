/*
 * Plays levels automatically for tests and turns the outcome into a number of stars. proofOf hands
 * prove the ways to open, play and judge a level; run repeatedly looks ahead and presses or waits
 * until the hand stops playing. Both the foresight and the presses allow for how late and how
 * unsteady the hand is.
 */
#pragma once
// For this game's tests: hands that play a level with foresight.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/reaction/penguin_adventure/gadgets.h"
#include "games/reaction/penguin_adventure/screens.h"
#include "games/reaction/penguin_adventure/test_foresight.h"

namespace reaction::penguin_adventure {

class PenguinTest : public GameTest {
protected:
    static PA_GameManager& game() { return *PA_GameManager::instance; }
    static Vec2 place() { return flat(penguin().object().position()); }

    void openLevel(int world, int level) {
        PA_GlobalValue::forgetCheckpoint();
        open(sceneOf(world, level));
    }

    static bool canonWaits() {
        return std::ranges::any_of(findAll<PA_Canon>(), [](auto& canon) { return canon->isLoaded(); });
    }

    // Something of pieces.data, so many units before the penguin; it stands on the ground.
    static Ref<Object> put(char sign, float ahead, float above = 0) {
        // Takes the first kind whose sign begins with this character, and returns an empty
        // reference if there is none.
        for (const Course::Kind& kind : findOne<Course>()->kinds)
            if (kind.sign[0] == sign) return copy(kind.thing, deep(place() + Vec2(ahead, 0.1f + above)));
        return {};
    }

    // To the castle, or until it fails.
    static void run(PlayingHand& hand, Random& chance) {
        const Vec2 anywhere{1500, 600};
        const Vec2 slide = middleOnScreen(*findObject("Screen/Controller/BtnSlide"));
        HandKind kind = hand.kind;
        // The margin grows with the tremble: 30 gives 0.15 + 0.1 = 0.25 seconds. The random delay
        // before a press is then at most 0.15, so it fits within the margin.
        const float spare = 0.15f + kind.tremble / 300;  // seconds
        hand.tap(anywhere);
        while (hand.plays()) {
            if (canonWaits()) {
                hand.tap(anywhere);
                continue;
            }
            // Built anew each turn, because it holds what stood where when it was constructed.
            const Foresight ahead(*findOne<Course>());
            // In flight the choice is only to rise or not, made again after each short hold or
            // wait.
            if (penguin().isUsingJetPack) {
                if (ahead.holdsJet()) hand.hold(anywhere, 0.1f);
                else hand.wait(0.06f);
                continue;
            }
            if (const auto deed = ahead.deed(kind.late + 0.02f, spare)) {
                hand.wait(randomFloat(0, kind.tremble / 200, chance));
                hand.hold(deed->kind == Deed::jump ? anywhere : slide, deed->hold);
            } else {
                hand.wait(0.04f);
            }
        }
    }

    static std::optional<int> ended() {
        // A win is 1 plus the saved best stars, so it differs from a loss at 0 even without stars;
        // empty means still undecided.
        if (PA_MenuManager::instance->LevelComplete->on()) return 1 + bestStars();
        if (penguin().die) return 0;
        return {};
    }

    LevelProof proofOf(int world, int level, std::vector<HandKind> hands) {
        // The fixed seed repeats the same sequence of draws, and one generator serves all plays of
        // this proof.
        Random chance(1);
        return prove({.open = [&] { openLevel(world, level); },
                      .play = [&](PlayingHand& hand) { run(hand, chance); },
                      .stars = [&] { return ended(); },
                      .atMost = 120,
                      .hands = std::move(hands)});
    }
};

}  // namespace reaction::penguin_adventure
