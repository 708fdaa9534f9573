#include "games/vision/cake_baking/cake_baking.h"

namespace vision::cake_baking {

void BackCakeManager::open(size_t number) {
    step = number;
    for (size_t i = 0; i < steps.size(); i++) steps[i]->setOn(i == step);
}

void BackCakeManager::nextStep() {
    if (running() && step + 1 < steps.size()) open(step + 1);
}

void BackCakeManager::ended(bool won) { (won ? ImageGameOver_T : ImageGameOver_F)->setOn(true); }

}  // namespace vision::cake_baking
