#pragma once
#include "engine/ui/button.h"

class ToggleGroup;

// On or off. Of those in one group only one is on.
class Toggle : public Control {
public:
    bool checked = false;  // to read; set() changes it and tells
    Ref<ToggleGroup> group;
    Ref<Graphic> mark, markOff;  // seen while it is on, while it is off
    Signal<bool> onChange;

    void set(bool on);  // tells when that changes something, and so do its mates that it turns off
    void setSilently(bool on);
    void flip() { set(!checked); }

    void created() override { showMark(); }
    void enabled() override;
    void lateFrame() override { showMark(); }
    void pointerClick(const Pointer&) override;
    FIELDS_OF(Control, checked, group, mark, markOff, onChange, set, flip)

private:
    void change(bool on, bool tell);
    void showMark();
};
FIELDS_IN_SOURCE(Toggle)

class ToggleGroup : public Component {
public:
    bool allowNone = false;  // else a tap leaves the one that is on as it is

    Ref<Toggle> checked() const;
    std::vector<Ref<Toggle>> members;  // joined by themselves

    FIELDS(allowNone)
};
FIELDS_IN_SOURCE(ToggleGroup)
