/*
 * Fills a list and a grid with copies of their templates, then shows one page at a time and turns
 * to the next by a timer.
 */
#include "engine/ui/fill_list.h"
#include "engine/ui/parts/toast.h"

namespace {
// Turns the pages of the gallery scene by itself.
class Gallery : public Component {
public:
    std::vector<Ref<Object>> pages;
    float time = 1;
    Ref<Object> list, row, grid, card;

    void next() { show(page + 1); }
    void started() override {
        fillList(*list, row, 12, [](Object&, int) {});
        fillList(*grid, card, 4, [](Object&, int) {});
        show(0);
        showToast("欢迎来看看所有的按钮");
        every(time, [this] { next(); });
    }
    FIELDS(pages, time, list, row, grid, card, next)

private:
    void show(int number) {
        // Starts again after the last page; the 1 avoids a division by zero without pages.
        page = number % std::max(int(pages.size()), 1);
        for (int i = 0; i < int(pages.size()); i++) pages[i]->setOn(i == page);
    }
    int page = 0;
};
}  // namespace
