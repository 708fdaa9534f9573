#include "engine/ui/parts/page.h"

#include "engine/ui/text.h"

FIELDS_HERE(Page)
FIELDS_HERE(HideUnused)

void Page::open() {
    if (object().on()) return;
    object().setOn(true);
    onOpen();
}

void Page::close() {
    if (!object().on()) return;
    object().setOn(false);
    onClose();
}

void Page::turnTo(Ref<Object> other) {
    close();
    if (other) other->setOn(true);
}

// A page that opens later is right at once; in a new scene others still add their listeners.
void HideUnused::created() {
    if (sceneTime() > 0) started();
}

void HideUnused::started() {
    Ref<Button> button = get<Button>();
    Ref<Text> label = get<Text>();
    if (button ? button->onClick.empty() : label && label->text.empty()) object().setOn(false);
}
