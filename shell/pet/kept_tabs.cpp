#include "shell/pet/kept_tabs.h"

#include "engine/ui/fill_list.h"

namespace pet {

void KeptTab::ButOnClick() { object().getAbove<KeptTabs>()->tap(object().place()); }

void KeptTabs::refill(int count, const std::function<void(KeptTab&, int)>& fill) {
    fillList(object(), pattern, count, [&](Object& tab, int number) { fill(*tab.get<KeptTab>(), number); });
    choose(chosen_ < count ? chosen_ : 0);
}

void KeptTabs::tap(int number) {
    if (number == chosen_ && !choosesAgain) return;
    if (number != chosen_ && page) page->toTop();
    choose(number);
}

void KeptTabs::backToFirst() {
    chosen_ = 0;
    if (page) page->toTop();
}

void KeptTabs::choose(int number) {
    chosen_ = number;
    for (int i = 0; i < object().childCount(); i++)
        object().child(i).get<KeptTab>()->Chosen->setOn(i == number);
    onChoose();
}

}  // namespace pet
