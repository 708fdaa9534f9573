/*
 * Moves a gift box to the front and back, and fills the popup that follows a level. OnShowing
 * clears the last gift, chooses the button and moves the bar; a gift that was won is then
 * unwrapped by the game's own PlayGiftAwardedAnimation, timed to start once the bar is full.
 */
#include "games/block_templates/block_kit/gift_popup.h"

#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {
namespace {
constexpr float breath = 0.25f;  // before the bar grows, and before the gift opens
constexpr float flightTime = 1, suspense = 0.5f;

using Animation = BlockPuzzleUIAnimation;
}  // namespace

void FlyingGiftBox::created() {
    originalParent = object().parent();
    originalScale = object().localScale();
    originalPosition = object().rectangle()->anchoredPosition();
}

Routine FlyingGiftBox::flyTo(Vec2 place) {
    Animation::PositionX(object(), {}, place.x, flightTime).styled(Style::Custom, animCurve).Play();
    Animation::PositionY(object(), {}, place.y, flightTime).styled(Style::Custom, animCurve).Play();
    Animation::ScaleX(object(), {}, 1, flightTime).styled(Style::Custom, animCurve).Play();
    Animation& last = Animation::ScaleY(object(), {}, 1, flightTime).styled(Style::Custom, animCurve);
    last.Play();
    // All four animations start together and last equally long, so waiting for one is enough.
    co_await last.finished();
    co_await seconds(suspense);
}

void FlyingGiftBox::putBack(std::initializer_list<Ref<Object>> parts) {
    // Routines and animations go first, since one still under way could move the box again after
    // it was put back.
    stopRoutines();
    Animation::DestroyAllAnimations(object());
    object().setParent(originalParent, false);
    object().setLocalScale(originalScale);
    object().rectangle()->setAnchoredPosition(originalPosition);
    for (const Ref<Object>& part : parts) {
        Animation::DestroyAllAnimations(*part);
        groupOf(*part).alpha = 1;
        part->rectangle()->setAnchoredPosition({0, 0});
    }
}

void GiftProgressPopup::OnShowing(const std::any& inData) {
    const auto& result = std::any_cast<const LevelResult&>(inData);
    stopRoutines();
    ResetUI();
    showPart(nextLevelButton, !result.isLastLevel);
    showPart(backToMenuButton, result.isLastLevel);

    const int interval = result.numLevelsForGift;
    showPart(giftProgress, interval > 0);
    // Also keeps the remainders below from dividing by 0.
    if (interval <= 0) return;
    const int from = result.completedBefore % interval;
    // With a gift every 5 levels, the fifth goes from 4 to 5 and not to 5 % 5 = 0, so the bar ends
    // full. A level done before leaves the bar where it stands.
    const int to = !result.firstTime ? from : result.giftAwarded ? interval : result.levelNumber % interval;
    giftProgressText->text = formatText("{0} / {1}", to, interval);
    if (!result.firstTime) return giftProgressBar->SetProgress(float(from) / float(interval));

    const float delay = timeBeforeBar(result) + animDuration + breath;
    giftProgressBar->SetProgressAnimated(float(from) / float(interval), float(to) / float(interval),
                                         GiftProgressAnimDuration, delay);
    if (result.giftAwarded) PlayGiftAwardedAnimation(delay + GiftProgressAnimDuration + breath, result);
}

}  // namespace block_templates
