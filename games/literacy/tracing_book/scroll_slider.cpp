/*
 * Keeps one page centred in a scroll view. Buttons, keys and the end of a drag change
 * currentGroupIndex and pass through GoToCurrentGroup, which updates the controls and starts a
 * glide; frame then moves the content a part of the way each time. Init has to run once the pages
 * exist, since until then the list is empty and the other calls return at once.
 */
#include "games/literacy/tracing_book/scroll_slider.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"

namespace literacy::tracing_book {
namespace {
constexpr float flickSpeed = 350;  // units a second
constexpr float arrived = 5;
}  // namespace

void ETB_ScrollSlider::Init() {
    groups = scrollContent->children();
    if (groups.empty()) return logWarning("No groups found");
    layOut();
    GoToCurrentGroup();
    // The whole way in one step, without a visible glide.
    glide(1);  // the album opens on its page
}

void ETB_ScrollSlider::layOut() {
    const Vec2 view = laidOutFor = object().rectangle()->size();
    if (groupsGridLayout) {
        groupsGridLayout->spacing = {view.x * groupSpacingRatio, 0};
        groupsGridLayout->cell = view * Vec2(groupWidthRatio, groupHeightRatio);
    }
    if (pointersGridLayout) {
        const Vec2 row = pointersGridLayout->object().rectangle()->size();
        pointersGridLayout->spacing = {row.x * pointersSpacingRatio, 0};
        pointersGridLayout->cell = row * Vec2(pointersWidthRatio, pointersHeightRatio);
    }
    // Laid out at once, because offCentre measures where the pages stand now.
    layOutNow(object());
}

void ETB_ScrollSlider::frame() {
    if (groups.empty()) return;
    if (object().rectangle()->size() != laidOutFor) {
        layOut();
        // A new view size moves the pages, so the current one has to be centred again.
        isLerping = true;
    }
    // At speed 8 and 60 frames a second this is about 0.13 of the remaining way, so the glide
    // slows down as it nears. The limit of 1 keeps a long frame from overshooting.
    if (isLerping) glide(std::clamp(lerpSpeed * frameTimeSmooth(), 0.0f, 1.0f));
    if (input.key(Key::right).down) NextGroup();
    else if (input.key(Key::left).down) PreviousGroup();
}

float ETB_ScrollSlider::offCentre(int group) const {
    const Object& page = *groups[group];
    return localPoint(object(), page, page.rectangle()->area().center()).x -
           object().rectangle()->area().center().x;
}

void ETB_ScrollSlider::glide(float part) {
    const float way = -offCentre(currentGroupIndex);
    // Once no more than 5 units would remain, the content takes the whole way and the glide ends.
    // From 300 units a step of 0.13 leaves 261, so it goes on.
    isLerping = std::abs(way * (1 - part)) > arrived;
    Rectangle& content = *scrollContent->rectangle();
    content.setAnchoredPosition({content.anchoredPosition().x + (isLerping ? way * part : way), 0});
    // Otherwise the scroll view's own momentum would work against the glide.
    get<ScrollView>()->stop();
}

void ETB_ScrollSlider::GoToCurrentGroup() {
    const int count = int(groups.size());
    // Only the cells of the current page and its neighbours are on. The pages themselves are left
    // alone, so they keep their places in the row.
    for (int i = 0; i < count; i++)
        for (auto& cell : groups[i]->children()) cell->setOn(std::abs(i - currentGroupIndex) <= 1);
    if (previousButton) previousButton->usable = currentGroupIndex > 0;
    if (nextButton) nextButton->usable = currentGroupIndex + 1 < count;
    if (currentGroupText) currentGroupText->text = formatText("{}/{}", currentGroupIndex + 1, count);
    isLerping = true;
    if (callBackHolder && !changeGroupCallBack.empty())
        callBackHolder->call(changeGroupCallBack, currentGroupIndex);
}

void ETB_ScrollSlider::NextGroup() {
    if (groups.empty()) return;
    // At the last page without loop the index stays, but the call below still brings the content
    // back after a flick.
    if (currentGroupIndex + 1 < int(groups.size())) currentGroupIndex++;
    else if (loop) currentGroupIndex = 0;
    GoToCurrentGroup();
}

void ETB_ScrollSlider::PreviousGroup() {
    if (groups.empty()) return;
    if (currentGroupIndex > 0) currentGroupIndex--;
    else if (loop) currentGroupIndex = int(groups.size()) - 1;
    GoToCurrentGroup();
}

void ETB_ScrollSlider::OnDragEnd() {
    if (groups.empty()) return;
    const float speed = get<ScrollView>()->speed.x;
    // A negative speed means that the content moves left, towards the next page.
    if (speed < -flickSpeed) return NextGroup();
    if (speed > flickSpeed) return PreviousGroup();
    // After a slow drag the page nearest to the centre wins, and of two equally near the earlier
    // one.
    currentGroupIndex = 0;
    for (int i = 1; i < int(groups.size()); i++)
        if (std::abs(offCentre(i)) < std::abs(offCentre(currentGroupIndex))) currentGroupIndex = i;
    GoToCurrentGroup();
}

}  // namespace literacy::tracing_book
