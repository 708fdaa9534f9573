#pragma once
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// Cards side by side that slide until one stands in the middle, larger than the others. On the object of a
// horizontal scroll view without edges.
class Carousel : public Component {
public:
    int chosen = 0;             // to read; set() slides there
    float step = 570;           // from card to card
    float small = 0.72f;        // of the cards beside the middle one
    bool wraps = false;         // the arrows lead from the last card to the first, and back
    bool anyDragTurns = false;  // one card on, however short the way of the finger
    float longDrag = 0;         // above 0: half this way turns one card, each half step more another one
    Ref<Text> pageText;         // "2/6"
    Ref<Object> before, after;  // arrows
    Signal<int> onChange;       // another card stands in the middle
    Signal<bool> onDragged;     // whether that turned a card

    void set(int card);
    void go(int by);
    int cards() const;

    void created() override;
    void lateFrame() override;
    FIELDS(chosen, step, small, wraps, anyDragTurns, longDrag, pageText, before, after, onChange, set, go)

private:
    void place();
    int cardsFor(float drag) const;
    float dragStart = 0;  // of the content
};
