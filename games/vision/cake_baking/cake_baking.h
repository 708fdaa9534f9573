#pragma once
// A cake is baked in four steps, a panel for each: picking, mixing, carrying and the oven.
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::cake_baking {

class BackCakeManager : public SimultaneousVisionUI {
public:
    std::vector<Ref<Object>> steps;
    Ref<Object> ImageGameOver_T, ImageGameOver_F;

    void nextStep();

    void GameStart() override { open(0); }
    void GameOver() override { end(0, false); }  // after too many wrong picks
    void ended(bool won) override;
    FIELDS_OF(SimultaneousVisionUI, steps, ImageGameOver_T, ImageGameOver_F, nextStep)

private:
    void open(size_t number);

    size_t step = 0;
};

}  // namespace vision::cake_baking
