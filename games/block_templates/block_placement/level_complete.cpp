/*
 * Plays the opening of the gift box and the popup's animation around it. The popup waits, shows
 * its container, runs the box's own animation to the end and then fades everything out. The two
 * ResetUI methods bring the parts back to their starting state, the popup's calling the box's.
 */
#include "games/block_templates/block_placement/level_complete.h"

#include "engine/device/input.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::block_placement {
namespace {
using Animation = BlockPuzzleUIAnimation;

const Vec2 openedAt{0, 100}, lidAside{120, 180};
constexpr float coinsRise = 95;
constexpr float openTime = 0.5f;
constexpr float fadeTime = 0.5f, timeToLook = 1;
}  // namespace

void BlockPuzzleGiftBox::created() {
    FlyingGiftBox::created();
    // Taken before the opening turns the lid, so that ResetUI can restore it.
    oringinalRotationGiftTop = giftTop->localAngles();
}

void BlockPuzzleGiftBox::frame() {
    if (input.key(Key::space).down) PlayOpenAnimation();
}

void BlockPuzzleGiftBox::ResetUI() {
    if (!wasShown()) return;
    putBack({giftBoxImage, giftContainer, giftCoinContainer, giftTop});
    giftTop->setLocalAngles(oringinalRotationGiftTop);
    giftContainer->setOn(false);
    giftCoinContainer->setOn(false);
    giftBoxImage->setOn(true);
}

Routine BlockPuzzleGiftBox::PlayOpenAnimation() {
    giftContainer->setOn(true);
    giftBoxImage->setOn(false);
    giftCoinContainer->setOn(false);

    co_await flyTo(openedAt);

    easedOut(Animation::PositionY(*giftTop, {}, lidAside.y, openTime));
    easedOut(Animation::PositionX(*giftTop, {}, lidAside.x, openTime));
    // The three movements start together and take equally long, so waiting for the last one covers
    // them all.
    co_await easedOut(Animation::RotationZ(*giftTop, {}, 0, openTime)).finished();

    giftCoinContainer->setOn(true);
    co_await easedOut(Animation::PositionY(*giftCoinContainer, {}, coinsRise, openTime)).finished();
}

void BlockPuzzleLevelCompletePopup::ResetUI() {
    giftBox->ResetUI();
    for (const Ref<Object>& part : {giftAnimContainer, giftAnimBkgFade}) {
        // Running animations go first, or a fade still under way could overwrite the alpha set
        // next.
        Animation::DestroyAllAnimations(*part);
        groupOf(*part).alpha = 1;
    }
    giftAnimContainer->setOn(false);
}

// Once the box has flown in, this takes 2.5 seconds: 0.5 for the lid, 0.5 for the coins, 1 to look
// and 0.5 to fade.
Routine BlockPuzzleLevelCompletePopup::PlayGiftAwardedAnimation(float delay, LevelResult result) {
    giftAmountText->text = formatText("+{0}", result.giftAmount);
    co_await seconds(delay);

    playSound("gift-awarded");
    giftAnimContainer->setOn(true);
    // Under the container, the box fades out together with it.
    giftBox->object().setParent(giftAnimContainer);
    Animation::Alpha(*giftAnimBkgFade, 0, 1, fadeTime).atOnce().Play();
    co_await giftBox->PlayOpenAnimation();
    co_await seconds(timeToLook);

    Animation& fade = Animation::Alpha(*giftAnimContainer, 1, 0, fadeTime).atOnce();
    fade.Play();
    co_await fade.finished();
    giftAnimContainer->setOn(false);
    // Restored only after the container is off, so it does not flash up, yet is opaque when next
    // shown.
    groupOf(*giftAnimContainer).alpha = 1;
}

}  // namespace block_templates::block_placement
