#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"

// One line that the player writes. It has the keyboard while it is the selected control.
class InputField : public Control {
public:
    std::string text;  // to read; set() changes it and tells
    Ref<Text> label;   // in a rectangle with a RectMask
    Ref<Object> hint;  // seen while it is empty
    Ref<Object> caret;
    int most = 0;           // characters; 0: any number
    bool password = false;  // shown as dots, and typed without an input method
    bool readable = false;  // the password is, in place of the dots
    bool digits = false;    // takes nothing else
    Signal<std::string> onChange, onEnd;

    void set(std::string text);
    void setSilently(std::string text);
    void focus();
    void leave();

    void created() override { showText(); }
    void selected() override;
    void deselected() override;
    void pointerDown(const Pointer& pointer) override;
    void frame() override;
    void lateFrame() override { showText(); }
    void disabled() override;
    FIELDS_OF(Control, text, label, hint, caret, most, password, digits, onChange, onEnd, focus, leave)

private:
    void type(const std::string& typed);
    void showText();

    bool focused = false;
    int at = 0;  // the caret stands before this character
    double since = 0;
};
FIELDS_IN_SOURCE(InputField)
