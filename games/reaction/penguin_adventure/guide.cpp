#include "games/reaction/penguin_adventure/guide.h"

#include "games/kit/holding_hand.h"
#include "games/kit/interval.h"
#include "games/reaction/penguin_adventure/foresight.h"
#include "games/reaction/penguin_adventure/gadgets.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float looksEvery = 0.05f;
constexpr float timeToFollow = 0.3f;  // seconds that a child may press later than the hand
constexpr float allAlong = 1000;
constexpr float shownAfter = 0.25f;  // seconds that the hand stays once it has let go
}  // namespace

void Guide::started() {
    const bool won = highestLevel() > PA_GlobalValue::levelPlaying;
    if (won) lessons = 0;
    if (PA_GameManager::instance->isStuck()) lessons = allAlong;
}

void Guide::show(const Ref<Object>& button, float hold) {
    hand->hide();
    hand->pressTime = hold;
    hand->restTime = shownAfter;
    hand->tap(*button);
    left = hold + shownAfter;
}

Ref<PA_Canon> Guide::loadedCanon() const {
    for (Ref<PA_Canon>& canon : findAll<PA_Canon>())
        if (canon->isLoaded()) return canon;
    return {};
}

void Guide::frame() {
    const PA_GameManager& game = *PA_GameManager::instance;
    if (left > 0 && (left -= frameTime()) <= 0) hand->hide();
    if (!game.playing()) return hand->hide();
    if (left > 0 || !intervalOver(waited, looksEvery)) return;
    if (loadedCanon()) return show(jump, 0.2f);
    if (lessons <= 0) return;
    const Foresight ahead(*course);
    if (game.player->isUsingJetPack) {
        hand->way = {jump};
        return showHolding(*hand, ahead.holdsJet());
    }
    const auto deed = ahead.deed(0, timeToFollow);
    if (!deed) return;
    lessons--;
    show(deed->kind == Deed::jump ? jump : slide, deed->hold);
}

}  // namespace reaction::penguin_adventure
