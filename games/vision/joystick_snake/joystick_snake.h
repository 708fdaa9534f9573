#pragma once
// A snake that the joystick steers: fruit makes it longer, a trap or the wall ends the game.
#include "engine/world/pool.h"
#include "games/vision/arena/arena.h"
#include "games/vision/joystick_snake/snake.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::joystick_snake {

class HuIManager : public SimultaneousVisionUI {
public:
    std::vector<Picture> Sprites;  // of the food
    Ref<HuIPlayer> Player;
    Ref<Object> Food, Trap, FoodPool, TrapPool;  // templates, and where their copies go
    int FoodsCount = 5, TrapMaxNum = 4;
    Ref<Burst> burst;

    void eaten(Object& food);

    void GameStart() override;
    FIELDS_OF(SimultaneousVisionUI, Sprites, Player, Food, Trap, FoodPool, TrapPool, FoodsCount, TrapMaxNum,
              burst)

private:
    void placeFood();
    void placeTrap();

    Pool Foods, Traps;
};

}  // namespace vision::joystick_snake
