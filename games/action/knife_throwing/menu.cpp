/*
 * Shows one knife at a time to look at or buy, and hands out apples as a timed gift.
 * DetectOrUnlock redraws whatever depends on the knife shown and on the purse, so it follows a
 * change of either. updateGiftStatus does the same for the gift, once a second and after a gift is
 * taken. An owned knife goes into knifeInHand, where the game picks it up.
 */
#include "games/action/knife_throwing/menu.h"

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "games/action/knife_throwing/knife_throwing.h"
#include "games/kit/interval.h"
#include "games/kit/pops.h"
#include "games/kit/runner_gift.h"

namespace action::knife_throwing {

namespace {
// The stored time counts 10,000 ticks to a millisecond from 1601, so utc 0 is written as
// 116444736000000000.
constexpr int64_t fileEpoch = 11'644'473'600'000, ticks = 10'000;  // milliseconds from 1601 to 1970; each
constexpr float giftTime = 2, dimmed = 0.5f;                       // seconds, opacity

std::string writtenTime(int64_t utc) { return std::to_string((utc + fileEpoch) * ticks); }
int64_t readTime(std::string_view text) {
    // Text without a number reads as 0, which is the year 1601.
    return std::strtoll(std::string(text).c_str(), nullptr, 10) / ticks - fileEpoch;
}
}  // namespace

void BladetossMainMenu::started() {
    LocalPrefs::SetInt("BladetossUnlock0", 1);
    KnifeIndex = knives().chosen();
    updateGiftStatus();
    DetectOrUnlock();
}

void BladetossMainMenu::frame() {
    if (intervalOver(sinceUpdate, 1)) updateGiftStatus();
}

// ---- Knives

void BladetossMainMenu::TopOrNextImage(bool isNext) {
    KnifeIndex = knives().beside(KnifeIndex, isNext ? 1 : -1);
    DetectOrUnlock();
    growIn(KnifeImage->object(), 0.7f, 0.25f);
}

void BladetossMainMenu::DetectOrUnlock() {
    const bool owned = knives().owns(KnifeIndex);
    // A locked knife is only shown; the last owned one looked at stays in hand.
    if (owned) knifeInHand() = KnifeIndex;
    But_BugKnife->setOn(!owned);
    KnifeImage->picture = SkinPre[size_t(KnifeIndex)];
    // A locked knife is dimmed only while the purse cannot pay for it.
    KnifeImage->color.a = owned || knives().purse.covers(knifePrice) ? 1 : dimmed;
    AppleLblText->text = std::to_string(knives().purse.amount());
}

void BladetossMainMenu::PurchaseBugKnife() {
    if (!knives().buy(KnifeIndex)) return playOnce(RandomUnlockSfx);
    knives().choose(KnifeIndex);
    playOnce(onUnlocksfx);
    DetectOrUnlock();
    punchScale(KnifeImage->object(), Vec3(0.3f), 0.5f);
}

// ---- The gift

TimedReward BladetossMainMenu::gift() const {
    return {"BladetossLastBonusTime", int64_t(timeForNextGift) * 60'000, {writtenTime, readTime}};
}

void BladetossMainMenu::updateGiftStatus() {
    const int64_t left = gift().timeLeft();
    giftButton->usable = left <= 0;
    Ready_Text->text = giftButton->usable ? "惊喜礼包!" : countdownText(left / 1000);
    if (giftButton->usable) punchScale(giftButton->object(), Vec3(0.08f), 0.8f, 3);
}

void BladetossMainMenu::OnGiftClick() {
    if (gift().timeLeft() > 0) return;
    // Restarted before the apples are added, so a second click stops at the check above.
    gift().restart();
    knives().purse.add(randomInt(minGiftApple, maxGiftApple));
    playOnce(giftSfx);
    updateGiftStatus();
    // More apples may make the knife shown affordable, so its opacity needs a new look as well as
    // the count.
    DetectOrUnlock();
    giftBlackScreen->setOn(true);
    after(giftTime, [this] { giftBlackScreen->setOn(false); });
}

}  // namespace action::knife_throwing
