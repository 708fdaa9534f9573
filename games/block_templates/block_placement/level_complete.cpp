#include "games/block_templates/block_placement/level_complete.h"

#include "engine/device/input.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::block_placement {
namespace {
using Animation = BlockPuzzleUIAnimation;

const Vec2 openedAt{0, 100}, lidAside{120, 180};
constexpr float coinsRise = 95;
constexpr float flightTime = 1, suspense = 0.5f, openTime = 0.5f;
constexpr float fadeTime = 0.5f, timeToLook = 1;
}  // namespace

void BlockPuzzleGiftBox::created() {
    originalParent = object().parent();
    originalScale = object().localScale();
    originalPosition = object().rectangle()->anchoredPosition();
    oringinalRotationGiftTop = giftTop->localAngles();
}

void BlockPuzzleGiftBox::frame() {
    if (input.key(Key::space).down) PlayOpenAnimation();
}

void BlockPuzzleGiftBox::ResetUI() {
    if (!originalParent) return;  // it was never shown
    stopRoutines();
    Animation::DestroyAllAnimations(object());
    object().setParent(originalParent, false);
    object().setLocalScale(originalScale);
    object().rectangle()->setAnchoredPosition(originalPosition);
    for (const Ref<Object>& part : {giftBoxImage, giftContainer, giftCoinContainer, giftTop}) {
        Animation::DestroyAllAnimations(*part);
        groupOf(*part).alpha = 1;
        part->rectangle()->setAnchoredPosition({0, 0});
    }
    giftTop->setLocalAngles(oringinalRotationGiftTop);
    giftContainer->setOn(false);
    giftCoinContainer->setOn(false);
    giftBoxImage->setOn(true);
}

Routine BlockPuzzleGiftBox::PlayOpenAnimation() {
    giftContainer->setOn(true);
    giftBoxImage->setOn(false);
    giftCoinContainer->setOn(false);

    auto play = [this](Animation& animation, Style style) {
        animation.styled(style, animCurve).Play();
        return animation.finished();
    };
    play(Animation::PositionY(object(), {}, openedAt.y, flightTime), Style::Custom);
    play(Animation::PositionX(object(), {}, openedAt.x, flightTime), Style::Custom);
    play(Animation::ScaleX(object(), {}, 1, flightTime), Style::Custom);
    co_await play(Animation::ScaleY(object(), {}, 1, flightTime), Style::Custom);
    co_await seconds(suspense);

    play(Animation::PositionY(*giftTop, {}, lidAside.y, openTime), Style::EaseOut);
    play(Animation::PositionX(*giftTop, {}, lidAside.x, openTime), Style::EaseOut);
    co_await play(Animation::RotationZ(*giftTop, {}, 0, openTime), Style::EaseOut);

    giftCoinContainer->setOn(true);
    co_await play(Animation::PositionY(*giftCoinContainer, {}, coinsRise, openTime), Style::EaseOut);
}

void BlockPuzzleLevelCompletePopup::ResetUI() {
    giftBox->ResetUI();
    for (const Ref<Object>& part : {giftAnimContainer, giftAnimBkgFade}) {
        Animation::DestroyAllAnimations(*part);
        groupOf(*part).alpha = 1;
    }
    giftAnimContainer->setOn(false);
}

Routine BlockPuzzleLevelCompletePopup::PlayGiftAwardedAnimation(float delay, LevelResult result) {
    giftAmountText->text = formatText("+{0}", result.giftAmount);
    co_await seconds(delay);

    playSound("gift-awarded");
    giftAnimContainer->setOn(true);
    giftBox->object().setParent(giftAnimContainer);
    Animation::Alpha(*giftAnimBkgFade, 0, 1, fadeTime).atOnce().Play();
    co_await giftBox->PlayOpenAnimation();
    co_await seconds(timeToLook);

    Animation& fade = Animation::Alpha(*giftAnimContainer, 1, 0, fadeTime).atOnce();
    fade.Play();
    co_await fade.finished();
    giftAnimContainer->setOn(false);
    groupOf(*giftAnimContainer).alpha = 1;
}

}  // namespace block_templates::block_placement
