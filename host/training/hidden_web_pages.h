#pragma once
#include "engine/world/object.h"

// Web pages would lie above the host's panels, so they are put away while one is open.
class HiddenWebPages {
public:
    void hide();  // all that are shown now
    void show();  // those again
    void forget() { pages.clear(); }

private:
    std::vector<Ref<Object>> pages;
};
