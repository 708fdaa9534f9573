#pragma once
// Pages side by side on a scroll view. Buttons, arrow keys and flicks turn them, and it glides to a whole
// one.
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

namespace literacy::tracing_book {

class ETB_ScrollSlider : public Component {
public:
    Ref<Object> scrollContent;  // its children are the pages
    Ref<Grid> groupsGridLayout;
    Ref<Grid> pointersGridLayout;  // these and the rest may be left out
    Ref<Button> nextButton, previousButton;
    Ref<Text> currentGroupText;
    Ref<Object> callBackHolder;  // is told the page's index
    std::string changeGroupCallBack = "OnChangeGroup";

    float lerpSpeed = 8;
    float groupWidthRatio = 1, groupHeightRatio = 1, groupSpacingRatio = 0.3f;  // of the view
    float pointersWidthRatio = 0.036f, pointersHeightRatio = 1,
          pointersSpacingRatio = 0.002f;  // of their row
    bool loop = true;
    int currentGroupIndex = 0;

    void Init();  // when the pages stand
    void NextGroup();
    void PreviousGroup();
    void OnDragBegin() { isLerping = false; }
    void OnDragEnd();

    void frame() override;
    FIELDS(scrollContent, groupsGridLayout, pointersGridLayout, nextButton, previousButton, currentGroupText,
           callBackHolder, changeGroupCallBack, lerpSpeed, groupWidthRatio, groupHeightRatio,
           groupSpacingRatio, pointersWidthRatio, pointersHeightRatio, pointersSpacingRatio, loop, NextGroup,
           PreviousGroup, OnDragBegin, OnDragEnd)

private:
    void layOut();
    void GoToCurrentGroup();
    void glide(float part);
    float offCentre(int group) const;

    std::vector<Ref<Object>> groups;
    Vec2 laidOutFor{0};  // the view's size
    bool isLerping = false;
};

}  // namespace literacy::tracing_book
