/*
 * Keeps the chosen card in the middle of a scroll view. go() and finished drags only pick a number
 * through set(); lateFrame() then slides the content towards it while no finger drags, and place()
 * derives the cards' places and sizes from where the content stands. At a step of 570, card 2 is
 * in the middle when the content's x is -1140.
 */
#include "engine/ui/parts/carousel.h"

namespace {
constexpr float slideTime = 0.12f;
constexpr float flick = 350;  // a faster swipe goes one card on
}  // namespace

int Carousel::cards() const {
    Ref<ScrollView> view = get<ScrollView>();
    int shown = 0;
    if (view && view->content)
        for (Object* card : view->content->childList()) shown += card->on() && !card->doomed();
    return shown;
}

// Numbers beyond the ends are clamped, so a drag doesn't wrap as go() can, and listeners hear only
// of real changes.
void Carousel::set(int card) {
    card = std::clamp(card, 0, std::max(cards() - 1, 0));
    if (card == chosen) return;
    chosen = card;
    onChange(chosen);
}

void Carousel::go(int by) {
    // Adding count keeps the remainder from being negative: from card 0 of 6, one back gives (-1 +
    // 6) % 6 = 5.
    int count = std::max(cards(), 1);
    set(wraps ? ((chosen + by) % count + count) % count : chosen + by);
}

// With longDrag 300 and step 400, a drag of 340 leaves 380 beyond and turns one card; 360 leaves
// 420 and turns two.
int Carousel::cardsFor(float drag) const {
    const float beyond = 2 * std::abs(drag) - longDrag;
    const int turned = beyond > 0 ? 1 + int(beyond / step) : 0;
    return drag > 0 ? turned : -turned;
}

void Carousel::created() {
    Ref<ScrollView> view = get<ScrollView>();
    view->inertia = false;
    view->edges = ScrollView::Edges::free;
    view->dragBegan.add(*this,
                        [this, view] { dragStart = view->content->rectangle()->anchoredPosition().x; });
    view->dragEnded.add(*this, [this, view] {
        const float at = view->content->rectangle()->anchoredPosition().x;
        const float moved = -at / step - float(chosen);
        const int last = chosen;
        if (anyDragTurns) set(chosen + (at < dragStart ? 1 : at > dragStart ? -1 : 0));
        else if (longDrag > 0) set(chosen + cardsFor(dragStart - at));
        else if (std::abs(view->speed.x) > flick) set(chosen + (view->speed.x < 0 ? 1 : -1));
        else set(chosen + int(std::round(moved)));
        // False as well when set() clamped the number back at an end.
        onDragged(chosen != last);
    });
    view->content->rectangle()->setAnchoredPosition({-float(chosen) * step, 0});
    place();
}

void Carousel::lateFrame() {
    Ref<ScrollView> view = get<ScrollView>();
    if (!view->dragging()) {
        Rectangle& content = *view->content->rectangle();
        float now = content.anchoredPosition().x, goal = -float(chosen) * step;
        if (std::abs(goal - now) > 0.3f)
            content.setAnchoredPosition({goal + (now - goal) * std::exp(-frameTimeReal() / slideTime), 0});
    }
    place();
}

void Carousel::place() {
    Ref<ScrollView> view = get<ScrollView>();
    float middle = -view->content->rectangle()->anchoredPosition().x;
    int number = 0;
    for (Object* card : view->content->childList()) {
        if (!card->on() || card->doomed() || !card->rectangle()) continue;
        float x = float(number++) * step;
        float size = mix(1, small, std::abs(x - middle) / step);
        card->rectangle()->setAnchoredPosition({x, 0});
        card->setLocalScale({size, size, 1});
    }
    if (before) before->setOn(wraps || chosen > 0);
    if (after) after->setOn(wraps || chosen + 1 < cards());
    if (pageText) pageText->text = std::to_string(chosen + 1) + "/" + std::to_string(cards());
}
