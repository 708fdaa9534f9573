#pragma once
// After a level: the moves, a star for a perfect game, and now and then a gift with a hint in it.
#include "games/block_templates/block_kit/gift_popup.h"

namespace block_templates::dot_connect {

class LinePuzzleGame_GiftBox : public FlyingGiftBox {
public:
    Ref<Object> giftBase, giftTop;
    Ref<Object> giftContainer;  // what is in it

    void ResetUI();
    Routine PlayOpenAnimation();
    FIELDS_OF(FlyingGiftBox, giftBase, giftTop, giftContainer)
};

class LinePuzzleGame_LevelCompletePopup : public GiftProgressPopup {
public:
    static constexpr float StarEarnedAnimDuration = 0.75f;

    Ref<Text> numMovesText;
    Color numMovesColor;
    Ref<LinePuzzleGame_GiftBox> giftBox;
    Ref<Object> ImageWin, ImageLose;  // a perfect game, any other

    FIELDS_OF(GiftProgressPopup, numMovesText, numMovesColor, giftBox, ImageWin, ImageLose)

private:
    void OnShowing(const std::any& inData) override;
    void ResetUI() override { giftBox->ResetUI(); }
    Routine PlayGiftAwardedAnimation(float delay, LevelResult result) override;
    float timeBeforeBar(const LevelResult& result) const override {
        return result.perfect ? StarEarnedAnimDuration : 0;
    }
};

}  // namespace block_templates::dot_connect
