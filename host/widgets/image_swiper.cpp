/*
 * Turns a scroll view into a carousel that steps one item at a time. started() reads the layout
 * and makes the dots; from then on a timer runs startAutoSwipe(), which rotates the items when
 * needed, slides to the one after center and sets the timer again. Pointer and drag events stop
 * that timer and start it later. Timer, drag and dot all end in doMoveToCenterNode(), which sets
 * center, the dots and the content's goal together.
 */
#include "host/widgets/image_swiper.h"

#include "engine/ui/layout.h"

// ---- Dots

void TipNode::Click() {
    if (imageSwiper) imageSwiper->ClickTips(refItem);
}

void TipNode::change(const Ref<Image>& shown, const Ref<Image>& hidden) {
    float time = imageSwiper ? imageSwiper->swipeTime : 0.4f;
    // Earlier tweens end first: one still shrinking this image would go on to hide it after it was
    // shown.
    endTweens(shown->object());
    endTweens(hidden->object());
    shown->object().setOn(true);
    if (shown->object().localScale() != Vec3(1)) scaleTo(shown->object(), 1, time);
    scaleTo(hidden->object(), 0, time).thenHide();
}

// ---- The carousel

void ImageSwiper::started() {
    tipMod->imageSwiper = *this;
    tipMod->object().setOn(false);
    tips = {tipMod};
    scroll = get<ScrollView>();
    if (auto row = scroll->content->get<Row>()) spacing = row->spacing;
    if (auto column = scroll->content->get<Column>()) spacing = column->spacing;
    if (auto layout = scroll->content->get<Layout>()) padding = {layout->padding.x, layout->padding.w};
    startPlace = scroll->content->rectangle()->anchoredPosition();
    InitStates();
}

void ImageSwiper::InitStates() {
    initItemsIndex();
    scroll->setOn(false);
    schedule();
    InitTips();
    auto shown = items();
    if (!shown.empty()) doMoveToCenterNode(forward() ? shown.front() : shown.back());
}

// Undoes the rotation: an item goes back to the place its dot has among the dot's siblings.
void ImageSwiper::initItemsIndex() {
    for (auto& tip : tips)
        if (tip->refItem) tip->refItem->setPlace(tip->object().place());
}

void ImageSwiper::InitTips() {
    auto children = scroll->content->children();
    for (size_t i = 0; i < children.size(); i++) {
        if (i == tips.size()) {
            tips.push_back(copy(tipMod, tipMod->object().parent()));
            tips.back()->imageSwiper = *this;
        }
        tips[i]->refItem = children[i];
    }
    refreshTipsState();
}

void ImageSwiper::refreshTipsState() {
    for (auto& tip : tips) {
        tip->object().setOn(tip->refItem && tip->refItem->on());
        tip->refItem && tip->refItem == center ? tip->Selected() : tip->Unselected();
    }
}

std::vector<Ref<Object>> ImageSwiper::items() const {
    auto shown = scroll->content->children();
    std::erase_if(shown, [](auto& item) { return !item->on(); });
    return shown;
}

// The first child's size stands for all, so the items must be equally large along the axis.
float ImageSwiper::step() const {
    if (scroll->content->childCount() == 0) return 0;
    Vec2 size = scroll->content->child(0).rectangle()->size();
    return (vertical() ? size.y : size.x) + spacing;
}

// The goal follows from where the item ends: with 400 wide items in a 400 wide view, without
// spacing or padding, the second ends at 800 and the content goes to 400 - 800 = -400. An item
// that is off becomes center, but nothing slides.
void ImageSwiper::doMoveToCenterNode(Ref<Object> item) {
    center = item;
    refreshTipsState();
    auto shown = items();
    auto found = std::find(shown.begin(), shown.end(), item);
    if (found == shown.end()) return;
    float end = step() * float(found - shown.begin() + 1);
    Vec2 goal = vertical() ? Vec2(startPlace.x, end + padding.y - view().y)
                           : Vec2(view().x - padding.x - end, startPlace.y);
    endTweens(*scroll->content);
    slideTo(*scroll->content, goal, swipeTime);
}

// ---- By itself

void ImageSwiper::schedule() {
    next.cancel();
    if (enbaleAuto) next = after(swipeDura, [this] { startAutoSwipe(); });
}

void ImageSwiper::startAutoSwipe() {
    // Rotating comes first, since getNextNode() finds nothing after the last item.
    rePosSwiperNodes();
    if (Ref<Object> item = getNextNode()) doMoveToCenterNode(item);
    schedule();
}

Ref<Object> ImageSwiper::getNextNode() const {
    auto shown = items();
    if (!forward()) std::reverse(shown.begin(), shown.end());
    if (!center) return shown.empty() ? Ref<Object>() : shown.front();
    auto found = std::find(shown.begin(), shown.end(), center);
    return found == shown.end() || ++found == shown.end() ? Ref<Object>() : *found;
}

// What went out at one end comes in again at the other.
void ImageSwiper::rePosSwiperNodes() {
    Rectangle& content = *scroll->content->rectangle();
    auto shown = items();
    int axis = vertical() ? 1 : 0;
    float by = step(), place = content.anchoredPosition()[axis];
    // Rotation needs content at least ItemNum steps longer than the view, or a gap would show at
    // one end.
    if (by <= spacing || shown.empty() || content.size()[axis] < view()[axis] + by * float(ItemNum)) return;
    float way = swipeDir == SwipeDir::RightToLeft || swipeDir == SwipeDir::TopToBottom ? by : -by;
    bool due = swipeDir == SwipeDir::RightToLeft   ? place <= -by
               : swipeDir == SwipeDir::LeftToRight ? place >= -by
               : swipeDir == SwipeDir::BottomToTop ? place >= by
                                                   : place <= by;
    if (!due) return;
    // RightToLeft with steps of 400: at -400 the first item is out of view, so it becomes the last
    // and the content moves to 0. The two changes cancel out, and the item in view stays where it
    // was.
    forward() ? shown.front()->setLast() : shown.back()->setFirst();
    Vec2 moved = content.anchoredPosition();
    moved[axis] += way;
    content.setAnchoredPosition(moved);
}

// ---- By the user

void ImageSwiper::pointerEnter(const Pointer&) {
    scroll->setOn(enbaleDrag);
    next.cancel();
}

void ImageSwiper::SetKeepSwipe() {
    scroll->setOn(false);
    schedule();
}

void ImageSwiper::dragBegin(const Pointer&) {
    if (enbaleDrag) {
        // A slide still running would pull the content against the user's hand.
        endTweens(*scroll->content);
        scroll->setOn(true);
    }
    next.cancel();
}

void ImageSwiper::dragEnd(const Pointer&) {
    scroll->setOn(false);
    if (Ref<Object> item = getNowCenterTran()) doMoveToCenterNode(item);
    scroll->setOn(enbaleDrag);
    schedule();
}

// Rounds to the nearest item, counted from 1: at y = 390 in a 400 high view, with steps of 400 and
// no padding, 790 / 400 gives 2.
Ref<Object> ImageSwiper::getNowCenterTran() const {
    Vec2 place = scroll->content->rectangle()->anchoredPosition();
    float end = vertical() ? place.y + view().y - padding.y : view().x - place.x + padding.x;
    auto shown = items();
    float number = std::nearbyint(std::abs(end / step()));
    // A step of 0 makes the quotient infinite or NaN; both fail the range test below and give no
    // item.
    if (!std::isfinite(number)) logWarning("获取当前对象异常：{}", "items without a size");
    return number >= 1 && number <= float(shown.size()) ? shown[size_t(number) - 1] : Ref<Object>();
}

void ImageSwiper::ClickTips(Ref<Object> item) {
    if (!item) return;
    // The order is restored before the goal is worked out, because the goal depends on the item's
    // index.
    initItemsIndex();
    doMoveToCenterNode(item);
}
