/*
 * Opens a speech bubble for each new text and closes it by a timer; say() cancels the old timer
 * first, which could close the new bubble early.
 */
#include "engine/ui/parts/companion.h"

void Companion::created() {
    if (bubble) bubble->setOn(words && !words->text.empty());
}

void Companion::say(std::string text) {
    cancelTimers("hush");
    if (!bubble || !words) return;
    words->text = std::move(text);
    bubble->setOn(false);  // pops in anew
    bubble->setOn(!words->text.empty());
    if (time > 0) after(time, "hush");
}

void Companion::hush() {
    if (bubble) bubble->setOn(false);
}
