#include "games/kit/paged_slider.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"

namespace {
constexpr float arrived = 5;
constexpr float otherDot = 0.3f;  // how clearly it shows
}  // namespace

void PagedSlider::Init() {
    groups = scrollContent->children();
    if (groups.empty()) return logWarning("No groups found");
    makeDots();
    layOut();
    GoTo(currentGroupIndex);
    glide(1);  // it opens on its page
}

void PagedSlider::makeDots() {
    for (const Ref<Image>& dot : dots) destroy(dot->object());
    dots.clear();
    if (!pointerTemplate) return;
    for (int i = 0; i < int(groups.size()); i++) {
        const Ref<Object> dot = copy(pointerTemplate, pointersGridLayout->object());
        dot->name = "Pointer-" + toText(i + 1);
        dot->get<Button>()->onClick.add(*this, [this, i] { GoTo(i); });
        dots.push_back(dot->get<Image>());
    }
}

void PagedSlider::layOut() {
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
    layOutNow(object());
}

void PagedSlider::frame() {
    if (groups.empty()) return;
    if (object().rectangle()->size() != laidOutFor) {
        layOut();
        isLerping = true;
    }
    if (isLerping) glide(std::clamp(lerpSpeed * frameTimeSmooth(), 0.0f, 1.0f));
    if (input.key(Key::right).down) NextGroup();
    else if (input.key(Key::left).down) PreviousGroup();
}

float PagedSlider::offCentre(int group) const {
    const Object& page = *groups[group];
    return localPoint(object(), page, page.rectangle()->area().center()).x -
           object().rectangle()->area().center().x;
}

void PagedSlider::glide(float part) {
    const float way = -offCentre(currentGroupIndex);
    isLerping = std::abs(way * (1 - part)) > arrived;
    Rectangle& content = *scrollContent->rectangle();
    content.setAnchoredPosition({content.anchoredPosition().x + (isLerping ? way * part : way), 0});
    get<ScrollView>()->stop();
}

void PagedSlider::GoTo(int group) {
    const int count = int(groups.size());
    if (count == 0) return;
    currentGroupIndex = std::clamp(group, 0, count - 1);
    for (int i = 0; i < count; i++)
        for (auto& cell : groups[i]->children()) cell->setOn(std::abs(i - currentGroupIndex) <= 1);
    if (previousButton) previousButton->usable = currentGroupIndex > 0;
    if (nextButton) nextButton->usable = currentGroupIndex + 1 < count;
    if (currentGroupText) currentGroupText->text = formatText("{}/{}", currentGroupIndex + 1, count);
    for (int i = 0; i < int(dots.size()); i++) {
        dots[i]->picture = i == currentGroupIndex ? pointerEnabled : pointerDisabled;
        dots[i]->color.a = i == currentGroupIndex ? 1 : otherDot;
    }
    isLerping = true;
    onChangeGroup(currentGroupIndex);
}

void PagedSlider::NextGroup() {
    const bool last = currentGroupIndex + 1 >= int(groups.size());
    GoTo(last && loop ? 0 : currentGroupIndex + 1);
}

void PagedSlider::PreviousGroup() {
    GoTo(currentGroupIndex == 0 && loop ? int(groups.size()) - 1 : currentGroupIndex - 1);
}

void PagedSlider::OnDragEnd() {
    if (groups.empty()) return;
    const float speed = get<ScrollView>()->speed.x;
    if (speed < -flickSpeed) return NextGroup();
    if (speed > flickSpeed) return PreviousGroup();
    int nearest = 0;
    for (int i = 1; i < int(groups.size()); i++)
        if (std::abs(offCentre(i)) < std::abs(offCentre(nearest))) nearest = i;
    GoTo(nearest);
}
