#include "engine/ui/kit/page.h"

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

void HideUnused::started() {
    Ref<Button> button = get<Button>();
    if (button && button->onClick.empty()) object().setOn(false);
}
