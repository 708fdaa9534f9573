/*
 * Plays the opening of the gift box and fills in the popup shown after a level. OnShowing reads
 * the LevelResult out of the std::any, picks one of two images by whether the game was perfect,
 * and shows the box only if a gift takes more than 0 levels. The award routine waits, plays its
 * sound and then hands over to the box's own animation.
 */
#include "games/block_templates/dot_connect/level_complete.h"

#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::dot_connect {
namespace {
using Animation = BlockPuzzleUIAnimation;

constexpr float lidRise = 100, contentsRise = 300;
constexpr float openTime = 0.5f, baseLingers = 0.15f;

Wait fadeAway(Object& part) { return easedOut(Animation::Alpha(part, 1, 0, openTime)).finished(); }
}  // namespace

void LinePuzzleGame_GiftBox::ResetUI() {
    if (!wasShown()) return;
    putBack({giftBase, giftTop, giftContainer});
    giftContainer->setOn(false);
    giftBase->setOn(true);
    giftTop->setOn(true);
}

Routine LinePuzzleGame_GiftBox::PlayOpenAnimation() {
    giftContainer->setOn(false);
    co_await flyTo({0, 0});

    easedOut(Animation::PositionY(*giftTop, {}, lidRise, openTime));
    // Rise and fade both last openTime, so waiting for the fade alone is enough before the lid is
    // switched off.
    co_await fadeAway(*giftTop);
    giftTop->setOn(false);

    giftContainer->setOn(true);
    easedOut(Animation::PositionY(*giftContainer, {}, contentsRise, openTime));
    easedOut(Animation::Alpha(*giftContainer, 0, 1, openTime).atOnce());
    // The base starts to fade 0.15 s into the rise of the contents.
    co_await seconds(baseLingers);
    co_await fadeAway(*giftBase);
    giftBase->setOn(false);
}

void LinePuzzleGame_LevelCompletePopup::OnShowing(const std::any& inData) {
    GiftProgressPopup::OnShowing(inData);
    const auto& result = std::any_cast<const LevelResult&>(inData);
    numMovesText->text =
        formatText("你完成了 <color=#{0}>{1}</color> 次移动!", hexText(numMovesColor), result.moves);
    ImageWin->setOn(result.perfect);
    ImageLose->setOn(!result.perfect);
    giftBox->object().setOn(result.numLevelsForGift > 0);
}

Routine LinePuzzleGame_LevelCompletePopup::PlayGiftAwardedAnimation(float delay, LevelResult) {
    co_await seconds(delay);
    playSound("gift-awarded");
    co_await giftBox->PlayOpenAnimation();
}

}  // namespace block_templates::dot_connect
