#pragma once
#include "engine/ui/button.h"

// A page or pop-up that scene files open and close: "onSettings: PanelSet.Page.open".
class Page : public Component {
public:
    Signal<> onOpen, onClose;

    void open();
    void close();
    void turnTo(Ref<Object> other);  // closes this one and shows the other

    FIELDS(onOpen, onClose, open, close, turnTo)
};
FIELDS_IN_SOURCE(Page)

// Hides what this screen has no use for in a template: a button that nothing listens to, a pill without a
// text.
class HideUnused : public Component {
public:
    static constexpr int startOrder = 1000;  // when everybody had a chance to listen
    void created() override;
    void started() override;
    FIELDS()
};
FIELDS_IN_SOURCE(HideUnused)
