#pragma once
// Leads the hand to the button that takes the fish to the next dot, around the animals, while the child finds
// none by itself. A sign beside the fish points the same way.
#include "games/kit/hint_hand.h"
#include "games/reaction/maze_eater/eater_maze.h"

namespace reaction::maze_eater {

class Guide : public Component {
public:
    Ref<HintHand> hand;
    std::vector<Ref<Object>> buttons;  // left, right, up, down
    Ref<Object> sign;

    void begin(const Ref<EaterMaze>& newMaze, const Ref<Object>& newFish);
    void hide();

    void frame() override;
    FIELDS(hand, buttons, sign)

private:
    std::optional<Cell> wayOn() const;
    void show(Cell way);

    Ref<EaterMaze> maze;
    Ref<Object> fish;
    size_t dots = 0, learntAt = 0;  // so many are left
    float sinceDot = 0;             // seconds
    bool helps = false;
    Cell shown{1, 0};  // the fish looks there
};

}  // namespace reaction::maze_eater
