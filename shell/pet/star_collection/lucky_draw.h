#pragma once
// The wheel. The server has chosen the next prize already: a draw turns the wheel to it, and then claims it.
#include "engine/ui/button.h"
#include "shell/pet/star_collection/star_panel.h"

namespace pet::star_collection {

class StarLuckyDraw : public StarPanel {
public:
    Ref<Object> DrawConent;
    Ref<Text> TextFrame;
    Ref<Button> ButtonFrame;

    void ButStartDraw();
    void created() override { ButtonFrame->usable = false; }  // the kept answer may be from an earlier visit
    FIELDS_OF(StarPanel, DrawConent, TextFrame, ButtonFrame, ButStartDraw)

private:
    void PanelSet() override;
    Routine StartDraw(On scene, StarCollectionConfig::PanelResult prize);
    void setSpinning(bool on);

    bool spinning = false;
};

// A task beside the wheel. Some are done in the browser.
class StarLuckyItem : public StarItem {
public:
    void OnBtnClick() override;
    FIELDS_OF(StarItem)

private:
    void claim() override;
};

}  // namespace pet::star_collection
