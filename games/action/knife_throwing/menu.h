#pragma once
// The menu of the knife throwing: knives to look at and to buy, and apples as a gift every eight hours.
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/timed_reward.h"

namespace action::knife_throwing {

class BladetossMainMenu : public Component {
public:
    std::vector<Picture> SkinPre;
    Ref<Image> KnifeImage;
    Ref<Object> But_BugKnife;
    Ref<Text> AppleLblText, Ready_Text;
    Ref<Button> giftButton;
    Ref<Object> giftBlackScreen;
    Sound giftSfx, onUnlocksfx, RandomUnlockSfx;
    int timeForNextGift = 480;  // minutes
    int minGiftApple = 40, maxGiftApple = 70;

    void TopOrNextImage(bool isNext);
    void PurchaseBugKnife();
    void OnGiftClick();

    void started() override;
    void frame() override;
    FIELDS(SkinPre, KnifeImage, But_BugKnife, AppleLblText, Ready_Text, giftButton, giftBlackScreen, giftSfx,
           onUnlocksfx, RandomUnlockSfx, timeForNextGift, minGiftApple, maxGiftApple, TopOrNextImage,
           PurchaseBugKnife, OnGiftClick)

private:
    void DetectOrUnlock();
    TimedReward gift() const;
    void updateGiftStatus();

    int KnifeIndex = 0;
    float sinceUpdate = 0;
};

}  // namespace action::knife_throwing
