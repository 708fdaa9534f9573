#pragma once
// Fast lines: the child draws tracks that lead a rider to its goal.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/hours.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/fast_lines/level.h"
#include "games/physics_drawing/fast_lines/riders.h"

namespace physics_drawing::fast_lines {

class FastLinesUIEvents : public KitGame {
public:
    Data<std::vector<Level>> Levels;
    Ref<Object> ball, truck, target, ledge, leg, thorn, hanging;  // templates of what levels are made of
    Ref<Object> Enviroment;                                       // where they go
    Ref<FastLinesCameraFollow> follower;
    Ref<LevelGrid> grid;
    Ref<Object> goButton;
    Ref<Hours> light;  // another one in each level
    Sound goSound, lostSound, arrivedSound;
    bool isOver = false, isLost = false;  // lost: the level begins anew in a moment

    void StartGame(int number);  // from 1
    void SimulateBall();
    void GameOver();
    void Restart();

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Levels, ball, truck, target, ledge, leg, thorn, hanging, Enviroment, follower, grid,
              goButton, light, goSound, lostSound, arrivedSound, StartGame, SimulateBall)

private:
    void build(const Level& level);
    void putOnLegs(Object& board, float width);

    int gameMode = 0;
    float Time = 0;
    Ref<Object> goal;
    Ref<FastLinesBall> waiting;  // the level's ball
};

}  // namespace physics_drawing::fast_lines
