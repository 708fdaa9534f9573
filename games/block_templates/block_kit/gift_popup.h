#pragma once
// The popup after a level, with a bar that counts towards the next gift. It is shown with a LevelResult; how
// the gift is unwrapped is the game's own.
#include "games/block_templates/block_kit/pack_game_manager.h"

namespace block_templates {

// A gift that waits small beside the bar, and comes forward to be opened.
class FlyingGiftBox : public Component {
public:
    KeyCurve animCurve;

    void created() override;
    FIELDS(animCurve)

protected:
    Routine flyTo(Vec2 place);  // grows to its full size, and keeps the child in suspense for a moment
    void putBack(std::initializer_list<Ref<Object>> parts);  // and its parts, wholly seen, in its middle
    bool wasShown() const { return bool(originalParent); }

private:
    Ref<Object> originalParent;
    Vec3 originalScale{1};
    Vec2 originalPosition{0};
};

class GiftProgressPopup : public BlockPuzzlePopup {
public:
    static constexpr float GiftProgressAnimDuration = 0.5f;

    Ref<Object> nextLevelButton;
    Ref<Object> backToMenuButton;  // in its place after a pack's last level; may be left out
    Ref<Object> giftProgress;      // all that tells of the gift
    Ref<BlockPuzzleProgressBar> giftProgressBar;
    Ref<Text> giftProgressText;

    FIELDS_OF(BlockPuzzlePopup, nextLevelButton, backToMenuButton, giftProgress, giftProgressBar,
              giftProgressText)

protected:
    void OnShowing(const std::any& inData) override;

    virtual void ResetUI() = 0;  // what is left of the last gift
    virtual Routine PlayGiftAwardedAnimation(float delay, LevelResult result) = 0;
    virtual float timeBeforeBar(const LevelResult& result) const { return 0; }  // for a star, say
};

}  // namespace block_templates
