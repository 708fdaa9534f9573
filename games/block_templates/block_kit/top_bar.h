#pragma once
// Above all screens: the way back, and the number of the level. A game with more on its bar derives from it.
#include "games/block_templates/block_kit/catalogue.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

class PackTopBar : public Component {
public:
    static constexpr float headerSwapTime = 0.5f;

    Ref<Object> backButton;
    Ref<Text> headerText;
    Ref<Text> starAmountText;  // may be left out

    void created() override;
    void started() override;
    FIELDS(backButton, headerText, starAmountText)

protected:
    virtual void OnSwitchingScreens(const std::string& fromScreenId, const std::string& toScreenId);
    static void fade(Object& part, bool shown);  // what fades out takes no more touches
    static void setAtOnce(Object& part, bool shown);

    const BlockPuzzleBundleInfo* selectedBundleInfo = nullptr;

private:
    void OnLevelStarted();
    void showStars();
};

}  // namespace block_templates
