#pragma once
// Pages side by side on a ScrollView. Buttons, arrow keys, flicks and dots turn them, and it glides to a
// whole one. `games/literacy/tracing_book/ETB_Album.scene` shows how it hangs together.
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

class PagedSlider : public Component {
public:
    Ref<Object> scrollContent;  // its children are the pages
    Ref<Grid> groupsGridLayout;
    Ref<Grid> pointersGridLayout;             // for a dot of each page; this and the rest may be left out
    Ref<Object> pointerTemplate;              // a button with an image
    Picture pointerEnabled, pointerDisabled;  // the dot of the present page, and the others
    Ref<Button> nextButton, previousButton;
    Ref<Text> currentGroupText;
    Signal<int> onChangeGroup;

    float lerpSpeed = 8;
    float groupWidthRatio = 1, groupHeightRatio = 1, groupSpacingRatio = 0.3f;  // of the view
    float pointersWidthRatio = 0.036f, pointersHeightRatio = 1,
          pointersSpacingRatio = 0.002f;  // of their row
    float flickSpeed = 350;               // units a second that turn a page
    bool loop = true;
    int currentGroupIndex = 0;

    void Init();  // when the pages stand
    void NextGroup();
    void PreviousGroup();
    void GoTo(int group);
    void OnDragBegin() { isLerping = false; }
    void OnDragEnd();

    void frame() override;
    FIELDS(scrollContent, groupsGridLayout, pointersGridLayout, pointerTemplate, pointerEnabled,
           pointerDisabled, nextButton, previousButton, currentGroupText, onChangeGroup, lerpSpeed,
           groupWidthRatio, groupHeightRatio, groupSpacingRatio, pointersWidthRatio, pointersHeightRatio,
           pointersSpacingRatio, flickSpeed, loop, NextGroup, PreviousGroup, OnDragBegin, OnDragEnd)

private:
    void layOut();
    void makeDots();
    void glide(float part);
    float offCentre(int group) const;

    std::vector<Ref<Object>> groups;
    std::vector<Ref<Image>> dots;
    Vec2 laidOutFor{0};  // the view's size
    bool isLerping = false;
};
