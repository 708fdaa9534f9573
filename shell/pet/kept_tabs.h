#pragma once
// Tabs that are filled anew with every answer of the server, while the chosen one stays chosen.
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

namespace pet {

class KeptTab : public Component {
public:
    Ref<Object> Chosen, SignObj;  // the badge: something waits there
    Ref<Text> TextName;

    void ButOnClick();
    FIELDS(Chosen, SignObj, TextName, ButOnClick)
};

// On the parent of the tabs.
class KeptTabs : public Component {
public:
    Ref<Object> pattern;
    Ref<ScrollView> page;       // begins at its top when another tab is tapped
    bool choosesAgain = false;  // a tap on the chosen tab tells, too
    Signal<> onChoose;          // after a tap, and after every filling, also with no tabs at all

    // Where the list has become too short for the chosen tab, the first one is chosen.
    template <class Entry, class Fill>
    void show(const std::vector<Entry>& entries, Fill fill) {
        refill(int(entries.size()), [&](KeptTab& tab, int number) { fill(tab, entries[number]); });
    }
    // The entry of the chosen tab; an empty one when there are none.
    template <class Entry>
    const Entry& chosenOf(const std::vector<Entry>& entries) const {
        static const Entry none;
        return chosen_ < int(entries.size()) ? entries[chosen_] : none;
    }
    int chosen() const { return chosen_; }
    void tap(int number);
    void backToFirst();  // with the next filling

    FIELDS(pattern, page, choosesAgain, onChoose)

private:
    void refill(int count, const std::function<void(KeptTab&, int)>& fill);
    void choose(int number);

    int chosen_ = 0;
};

}  // namespace pet
