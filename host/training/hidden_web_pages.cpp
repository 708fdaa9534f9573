#include "host/training/hidden_web_pages.h"

#include "engine/media/web_view.h"

void HiddenWebPages::hide() {
    for (auto& page : findAll<WebView>()) {
        pages.emplace_back(page->object());
        page->object().setOn(false);
    }
}

void HiddenWebPages::show() {
    for (auto& page : std::exchange(pages, {}))
        if (page) page->setOn(true);
}
