#pragma once
#include "engine/world/component.h"

// The end of a game of two, on ui/winner-page. Who has lost to the computer is cheered on instead.
class WinnerPage : public Component {
public:
    Ref<Object> stars;
    std::vector<Ref<Object>> afterLoss;

    void show(bool lostToComputer);
    void hide();
    FIELDS(stars, afterLoss)
};
