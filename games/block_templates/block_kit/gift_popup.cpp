#include "games/block_templates/block_kit/gift_popup.h"

#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {
namespace {
constexpr float breath = 0.25f;  // before the bar grows, and before the gift opens
}  // namespace

void GiftProgressPopup::OnShowing(const std::any& inData) {
    const auto& result = std::any_cast<const LevelResult&>(inData);
    stopRoutines();
    ResetUI();
    showPart(nextLevelButton, !result.isLastLevel);
    showPart(backToMenuButton, result.isLastLevel);

    const int interval = result.numLevelsForGift;
    showPart(giftProgress, interval > 0);
    if (interval <= 0) return;
    const int from = result.completedBefore % interval;
    const int to = !result.firstTime ? from : result.giftAwarded ? interval : result.levelNumber % interval;
    giftProgressText->text = formatText("{0} / {1}", to, interval);
    if (!result.firstTime) return giftProgressBar->SetProgress(float(from) / float(interval));

    const float delay = timeBeforeBar(result) + animDuration + breath;
    giftProgressBar->SetProgressAnimated(float(from) / float(interval), float(to) / float(interval),
                                         GiftProgressAnimDuration, delay);
    if (result.giftAwarded) PlayGiftAwardedAnimation(delay + GiftProgressAnimDuration + breath, result);
}

}  // namespace block_templates
