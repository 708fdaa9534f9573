/*
 * Plays the reward coins and fills the popup that follows a solved level. Play starts one fly
 * routine per coin, and each landing goes through countArrival, which raises the purse text step
 * by step. The coins share the counters and the callback that Play sets anew, so they serve one
 * burst at a time. Hiding the popup stops the coins as well as its own routines.
 */
#include "games/block_templates/block_escape/level_complete.h"

#include "core/tools/utility_tool.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/sounds.h"
#include "games/block_templates/block_kit/utilities.h"
#include "games/kit/score.h"

namespace block_templates::block_escape {
namespace {
using Animation = BlockPuzzleUIAnimation;

constexpr float burstSpread = 0.05f, flightSpread = 0.1f;  // seconds, so that the coins don't move as one

Wait easedIn(Animation& animation) {
    animation.styled(Style::EaseIn).Play();
    return animation.finished();
}
}  // namespace

void BlockEscapeCoinAnimationController::Play(Ref<Object> coinObject, int amount, Arrived callback) {
    amountPerCoin = std::max(amountPerCoin, 1);
    onCoinFinishedAnimating = std::move(callback);
    amountOfCoinsGiven = amount;
    numCoinsFinished = 0;
    playSound("coins_rewarded");
    // Rounded up, so the last coin may stand for less: 25 at 10 per coin makes (25 + 9) / 10 = 3
    // coins. An amount of 0 makes none, and the callback is then never called.
    const int total = (amount + amountPerCoin - 1) / amountPerCoin;
    for (int coin = 0; coin < total; coin++) fly(coinObject, total);
}

Routine BlockEscapeCoinAnimationController::fly(Ref<Object> coinObject, int total) {
    // A Ref of its own, not a reference into the list, which moves its elements as more coins are
    // added.
    Ref<Object> coin = animatingCoins.emplace_back(copy(coinObject, coinAnimationContainer));
    coin->setOn(true);
    Animation::DestroyAllAnimations(*coin);
    const Vec2 start = BlockPuzzleUtilities::SwitchToRect(*coinObject, *coinAnimationContainer);
    coin->rectangle()->setAnchors(Vec2(0.5f), Vec2(0.5f));
    coin->rectangle()->setSize(coinObject->rectangle()->size());
    coin->rectangle()->setAnchoredPosition(start);

    const Vec2 direction = normalized(Vec2{randomFloat(-1, 1), randomFloat(-1, 1)});
    const Vec2 out = start + direction * randomFloat(minExpodeForce, maxExpodeForce);
    // Each call draws a new time, from 0.35 to 0.45 seconds by default, so even the two axes of
    // one coin differ.
    auto burstTime = [this] { return explodeAnimationDuration + randomFloat(-burstSpread, burstSpread); };
    easedOut(Animation::PositionX(*coin, {}, out.x, burstTime()));
    co_await easedOut(Animation::PositionY(*coin, {}, out.y, burstTime())).finished();

    const Vec2 goal = BlockPuzzleUtilities::SwitchToRect(*animateToMarker, *coinAnimationContainer);
    // Drawn once for all four animations, so they end together and waiting for the last one is
    // enough.
    const float time = animationDuration + randomFloat(-flightSpread, flightSpread);
    easedIn(Animation::Width(*coin, {}, animateToMarker->rectangle()->width(), time));
    easedIn(Animation::Height(*coin, {}, animateToMarker->rectangle()->height(), time));
    easedIn(Animation::PositionX(*coin, {}, goal.x, time));
    co_await easedIn(Animation::PositionY(*coin, {}, goal.y, time));

    // Off the list before it is destroyed, so that ResetUI can't destroy it a second time.
    std::erase(animatingCoins, coin);
    destroy(coin);
    countArrival(total);
}

void BlockEscapeCoinAnimationController::countArrival(int total) {
    numCoinsFinished++;
    playSound("coin");
    if (onCoinFinishedAnimating) onCoinFinishedAnimating(numCoinsFinished, total);
    BlockPuzzleCurrencyManager& currency = *BlockPuzzleCurrencyManager::Instance();
    // The purse already holds the whole reward, so the share still in the air is taken off. For 25
    // in 3 coins a share is 8: the text trails by 16, then 8, then 0, and ends exact despite the
    // rounding.
    const int stillFlying = amountOfCoinsGiven / total * (total - numCoinsFinished);
    currency.UpdateCurrencyText(edition().coins, currency.GetAmount(edition().coins) - stillFlying);
}

void BlockEscapeCoinAnimationController::ResetUI() {
    // Routines stop first, or a waiting fly would resume with a destroyed coin.
    stopRoutines();
    for (const Ref<Object>& coin : std::exchange(animatingCoins, {})) destroy(coin);
}

// ---- The popup

void BlockEscapeLevelCompletePopup::OnShowing(const std::any& inData) {
    GiftProgressPopup::OnShowing(inData);
    const auto& result = std::any_cast<const LevelResult&>(inData);
    showPart(star, result.perfect || result.hadStar);
    showPart(blankStar, !result.perfect && !result.hadStar);

    // The score is the number that StarsAmountText shows at this moment, so it has to be filled in
    // before. Text that is no number counts as 0.
    const int score = parseInt(StarsAmountText->text).value_or(0);
    reportScore(score);
    scoreText->text = formatText("本场得分：{0}", score);
    // The key has to keep its spelling, or the best score stored under it is no longer found.
    bestText->text = formatText("历史最佳：{0}", keepBest("BlockEscapeHistroy", score));
}

void BlockEscapeLevelCompletePopup::OnHiding(bool cancelled) {
    GiftProgressPopup::OnHiding(cancelled);
    coinAnimation->ResetUI();
    // Ends a gift animation still waiting out its delay, which would otherwise switch on the
    // reward text after the popup has closed.
    stopRoutines();
}

Routine BlockEscapeLevelCompletePopup::PlayGiftAwardedAnimation(float delay, LevelResult result) {
    co_await seconds(delay);
    playSound("coins_rewarded");
    rewardText->text = formatText("+{0}", result.giftAmount);
    rewardText->object().setOn(true);
}

void BlockEscapeLevelCompletePopup::LoadScene() { UtilityTool::ScenesUtility::LoadLocalScene(false); }

// Sets the volume of the whole app, so sound effects fall silent together with the music.
void BlockEscapeLevelCompletePopup::Toggle_Music(bool isOn) { setAppVolume(isOn ? 1 : 0); }

}  // namespace block_templates::block_escape
