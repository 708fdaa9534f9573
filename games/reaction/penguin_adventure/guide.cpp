#include "games/reaction/penguin_adventure/guide.h"

#include "games/kit/holding_hand.h"
#include "games/kit/interval.h"
#include "games/reaction/penguin_adventure/foresight.h"
#include "games/reaction/penguin_adventure/gadgets.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float looksEvery = 0.05f;   // seconds
constexpr float timeToFollow = 0.6f;  // seconds that a child may press later than is possible at first
constexpr float notAtOnce = 0.08f;    // seconds: who lets go a little sooner than the hand gets across too
constexpr float shownAfter = 0.25f;   // seconds that the hand stays once it has let go
constexpr float standsLong = 0.6f;    // seconds
constexpr float passed = 3;           // units

bool canonWaits() {
    return std::ranges::any_of(findAll<PA_Canon>(), [](auto& canon) { return canon->isLoaded(); });
}
}  // namespace

void Guide::started() {
    hand->tap(*jump);  // sets out
    if (highestLevel() > PA_GlobalValue::levelPlaying) lessons = 0;
    if (lostIn != sceneName()) lostAt = 0, timesLost = 0;
    lostIn = sceneName();
}

void Guide::show(const Ref<Object>& button, float hold) {
    hand->hide();
    hand->waitFirst = notAtOnce;
    hand->pressTime = hold;
    hand->restTime = shownAfter;
    hand->tap(*button);
    left = notAtOnce + hold + shownAfter;
}

bool Guide::helps() {
    const float x = penguin().object().position().x;
    stands = x > lastX ? 0 : stands + looksEvery;
    lastX = x;
    return lessons > 0 || timesLost >= 2 || x < lostAt + passed || stands > standsLong;
}

void Guide::frame() {
    if (PA_GameManager::instance->waiting()) return;
    if (!PA_GameManager::instance->playing()) {
        if (!penguin().die) {
            lostAt = 0;
            timesLost = 0;
        } else if (!std::exchange(isLost, true)) {
            lostAt = std::max(lostAt, penguin().object().position().x);
            timesLost++;
        }
        return hand->hide();
    }
    if (left > 0 && (left -= frameTime()) <= 0) hand->hide();
    if (left > 0 || !intervalOver(waited, looksEvery)) return;
    if (canonWaits()) return show(jump, 0.2f);
    if (!helps()) return;
    const Foresight ahead(*course);
    if (penguin().isUsingJetPack) {
        hand->way = {jump};
        hand->waitFirst = 0;
        return showHolding(*hand, ahead.holdsJet());
    }
    const auto deed = ahead.deed(0, timeToFollow);
    if (!deed) return hand->hide();
    lessons--;
    show(deed->kind == Deed::jump ? jump : slide, deed->hold);
}

}  // namespace reaction::penguin_adventure
