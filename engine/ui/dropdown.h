#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"

// One of several options, chosen from a list that opens below it, or above where there is no room.
class Dropdown : public Control {
public:
    std::vector<std::string> options;
    int chosen = 0;  // to read; set() changes it and tells
    Ref<Text> label;
    Ref<Object> list;     // off while it is closed
    Ref<Object> rows;     // in the list
    Ref<Object> row;      // template: a Button with a Text below it, and perhaps a "Mark" for the chosen one
    float highest = 620;  // of the list, in units
    Signal<int> onChange;

    void set(int number);  // tells when that changes something
    void setSilently(int number);
    void setOptions(std::vector<std::string> options);  // keeps the number of the chosen one

    void open();
    void close();
    bool isOpen() const { return bool(outside); }

    void created() override { showLabel(); }
    void fieldsWritten() override { setSilently(chosen); }
    void pointerClick(const Pointer&) override;
    void disabled() override;
    FIELDS_OF(Control, options, chosen, label, list, rows, row, highest, onChange, set, open, close)

private:
    void showLabel();
    void fillRows();

    Ref<Object> outside;  // catches taps beside the open list
};
FIELDS_IN_SOURCE(Dropdown)
