#pragma once
// After a level: the gift box grows, its lid flies off and the coins rise out of it.
#include "games/block_templates/block_kit/gift_popup.h"

namespace block_templates::block_placement {

class BlockPuzzleGiftBox : public FlyingGiftBox {
public:
    Ref<Object> giftBoxImage;   // wrapped
    Ref<Object> giftContainer;  // in its parts
    Ref<Object> giftCoinContainer, giftTop;

    void ResetUI();
    Routine PlayOpenAnimation();

    void created() override;
    void frame() override;
    FIELDS_OF(FlyingGiftBox, giftBoxImage, giftContainer, giftCoinContainer, giftTop)

private:
    Vec3 oringinalRotationGiftTop{0};
};

class BlockPuzzleLevelCompletePopup : public GiftProgressPopup {
public:
    Ref<Text> giftAmountText;
    Ref<BlockPuzzleGiftBox> giftBox;
    Ref<Object> giftAnimContainer, giftAnimBkgFade;

    FIELDS_OF(GiftProgressPopup, giftAmountText, giftBox, giftAnimContainer, giftAnimBkgFade)

private:
    void ResetUI() override;
    Routine PlayGiftAwardedAnimation(float delay, LevelResult result) override;
};

}  // namespace block_templates::block_placement
