#pragma once
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"

class ImageSwiper;

// Below a carousel, one for each item. A tap on it brings its item.
class TipNode : public Component {
public:
    Ref<Image> selImg, unselImg;
    Ref<Object> refItem;
    Ref<ImageSwiper> imageSwiper;

    void Click();
    void Selected() { change(selImg, unselImg); }
    void Unselected() { change(unselImg, selImg); }
    FIELDS(selImg, unselImg, Click)

private:
    void change(const Ref<Image>& shown, const Ref<Image>& hidden);
};

// Shows the children of a scroll view's content one after the other, without an end. The content has a Row or
// Column and grows with it; it hangs at the left or at the top.
class ImageSwiper : public Component {
public:
    enum class SwipeDir { BottomToTop = 1, TopToBottom, LeftToRight, RightToLeft };

    SwipeDir swipeDir = SwipeDir::RightToLeft;
    bool enbaleAuto = true, enbaleDrag = true;  // by itself, by the user
    int ItemNum = 1;                            // so many items more than the view holds make it endless
    float swipeDura = 5;                        // seconds until the next item comes
    float swipeTime = 0.5f;
    Ref<TipNode> tipMod;  // the first dot, and the template of the others

    void SetKeepSwipe();  // goes on, after somebody held it
    void ClickTips(Ref<Object> item);

    void started() override;
    void enabled() override { schedule(); }
    void disabled() override { next.cancel(); }
    void pointerEnter(const Pointer&) override;
    void pointerExit(const Pointer&) override { SetKeepSwipe(); }
    void dragBegin(const Pointer&) override;
    void dragEnd(const Pointer&) override;
    FIELDS(swipeDir, enbaleAuto, enbaleDrag, ItemNum, swipeDura, swipeTime, tipMod, SetKeepSwipe)

private:
    void InitStates();
    void InitTips();
    void initItemsIndex();
    void doMoveToCenterNode(Ref<Object> item);
    void refreshTipsState();
    void startAutoSwipe();
    void rePosSwiperNodes();
    Ref<Object> getNextNode() const;
    Ref<Object> getNowCenterTran() const;

    void schedule();
    bool vertical() const { return swipeDir <= SwipeDir::TopToBottom; }
    bool forward() const { return swipeDir == SwipeDir::RightToLeft || swipeDir == SwipeDir::BottomToTop; }
    std::vector<Ref<Object>> items() const;  // that show
    float step() const;                      // from item to item
    Vec2 view() const { return object().rectangle()->size(); }

    Ref<ScrollView> scroll;
    Ref<Object> center;
    std::vector<Ref<TipNode>> tips;
    Vec2 startPlace{0}, padding{0};  // its left and its top
    float spacing = 0;
    Timer next;
};
