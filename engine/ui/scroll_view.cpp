#include "engine/ui/scroll_view.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(ScrollView)

namespace {
constexpr float springTime = 0.1f;  // seconds in which it swings back from beyond an edge
constexpr float wheelStep = 120;
constexpr float standstill = 1;  // units a second

// The farther it is pulled beyond an edge, the less it follows.
float pulled(float beyond, float size) {
    if (size <= 0) return 0;
    return (1 - 1 / (std::abs(beyond) * 0.55f / size + 1)) * size * (beyond < 0 ? -1.0f : 1.0f);
}
}  // namespace

Rectangle* ScrollView::scrolled() const {
    Ref<Object> frame = content ? content->parent() : nullptr;
    return frame && frame->rectangle() ? content->rectangle() : nullptr;
}

Bounds2D ScrollView::view() const { return content->parent()->rectangle()->area(); }

// In the view's plane; a short content counts as large as the view, so that it stays in its place.
Bounds2D ScrollView::contentArea() const {
    Rectangle& rectangle = *content->rectangle();
    Vec2 scale = flat(content->localScale()), at = flat(content->localPosition());
    Bounds2D area{at + rectangle.area().min * scale, at + rectangle.area().max * scale};
    Vec2 missing = glm::max(view().size() - area.size(), Vec2(0));
    return {area.min - missing * rectangle.pivot(), area.max + missing * (Vec2(1) - rectangle.pivot())};
}

Vec2 ScrollView::excess(Vec2 moved) const {
    Vec2 back(0);
    if (edges == Edges::free) return back;
    Bounds2D area = contentArea(), seen = view();
    Vec2 low = seen.min - area.min - moved, high = seen.max - area.max - moved;
    if (horizontal) back.x = low.x < -0.001f ? low.x : high.x > 0.001f ? high.x : 0;
    if (vertical) back.y = high.y > 0.001f ? high.y : low.y < -0.001f ? low.y : 0;
    return back;
}

Vec2 ScrollView::position() const {
    if (!scrolled()) return {0, 1};
    Bounds2D area = contentArea(), seen = view();
    Vec2 hidden = area.size() - seen.size(), at = seen.min - area.min;
    return {hidden.x > 0.01f ? at.x / hidden.x : 0, hidden.y > 0.01f ? at.y / hidden.y : 1};
}

void ScrollView::setPosition(Vec2 position) {
    Rectangle* rectangle = scrolled();
    if (!rectangle) return;
    Bounds2D area = contentArea(), seen = view();
    Vec2 goal = seen.min - position * (area.size() - seen.size());
    rectangle->setAnchoredPosition(rectangle->anchoredPosition() + goal - area.min);
}

void ScrollView::reveal(const Object& row) {
    Rectangle* rectangle = scrolled();
    if (!rectangle || !row.rectangle()) return;
    const Object& frame = *content->parent();
    Bounds2D area = row.rectangle()->area(), seen = view();
    // At its full size, although it may still be popping in.
    const auto corner = [&](Vec2 point) {
        return localPoint(frame, *row.parent(), flat(row.localPosition()) + point);
    };
    Vec2 low = corner(area.min), high = corner(area.max), move(0);
    for (int axis = 0; axis < 2; axis++)
        if (axis ? vertical : horizontal)
            move[axis] = low[axis] < seen.min[axis]    ? seen.min[axis] - low[axis]
                         : high[axis] > seen.max[axis] ? seen.max[axis] - high[axis]
                                                       : 0;
    stop();
    rectangle->setAnchoredPosition(rectangle->anchoredPosition() + move);
}

void ScrollView::turnWheel(float steps) {
    Rectangle* rectangle = scrolled();
    if (!rectangle) return;
    Vec2 by = vertical ? Vec2(0, -steps * wheelStep) : Vec2(steps * wheelStep, 0);
    rectangle->setAnchoredPosition(rectangle->anchoredPosition() + by + excess(by));
}

void ScrollView::dragBegin(const Pointer& pointer) {
    Rectangle* rectangle = scrolled();
    if (!rectangle) return;
    stop();
    isDragging = true;
    cursorStart =
        localPoint(*content->parent(), pointer.pressPosition);  // a flick may take two frames in all
    contentStart = last = rectangle->anchoredPosition();
    dragBegan();
}

void ScrollView::drag(const Pointer& pointer) {
    Rectangle* rectangle = scrolled();
    if (!isDragging || !rectangle) return;
    Vec2 now = rectangle->anchoredPosition();
    Vec2 goal = contentStart + localPoint(*content->parent(), pointer.position) - cursorStart;
    if (!horizontal) goal.x = now.x;
    if (!vertical) goal.y = now.y;
    Vec2 back = excess(goal - now), size = view().size();
    goal += back;
    if (edges == Edges::elastic) goal -= Vec2(pulled(back.x, size.x), pulled(back.y, size.y));
    rectangle->setAnchoredPosition(goal);
}

void ScrollView::dragEnd(const Pointer&) {
    if (!isDragging) return;
    isDragging = false;
    dragEnded();
}

void ScrollView::disabled() {
    isDragging = false;
    stop();
}

void ScrollView::lateFrame() {
    Rectangle* rectangle = scrolled();
    float time = frameTimeReal();  // also while the game is held
    if (!rectangle || time <= 0) return;
    Vec2 place = rectangle->anchoredPosition(), back = excess({0, 0});
    if (!isDragging && (back != Vec2(0) || speed != Vec2(0))) {
        Vec2 goal = place;
        for (int axis = 0; axis < 2; axis++) {
            float& v = speed[axis];
            if (edges == Edges::elastic && back[axis] != 0) {
                goal[axis] = smoothTowards(place[axis], place[axis] + back[axis], v, springTime, time);
            } else {
                v = inertia ? v * std::pow(slowing, time) : 0;
                goal[axis] += v * time;
            }
            if (std::abs(v) < standstill) v = 0;
        }
        if (edges == Edges::clamped) goal += excess(goal - place);
        rectangle->setAnchoredPosition(goal);
    }
    place = rectangle->anchoredPosition();
    if (isDragging) speed = mix(speed, (place - last) / time, time * 10);
    if (place == last) return;
    last = place;
    onScroll(position());
}
