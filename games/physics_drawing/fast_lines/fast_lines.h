#pragma once
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/hint_hand.h"
#include "games/kit/hours.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/fast_lines/level.h"
#include "games/physics_drawing/fast_lines/riders.h"

namespace physics_drawing::fast_lines {

// The child draws tracks that lead a rider to its goal.
class FastLinesUIEvents : public KitGame {
public:
    Data<std::vector<Level>> Levels;
    Ref<Object> ball, truck, target, ledge, leg, thorn, hanging,
        spot;                // templates of what levels are made of
    Ref<Object> Enviroment;  // where they go
    Ref<FastLinesCameraFollow> follower;
    Ref<LevelGrid> grid;
    Ref<Object> goButton, againButton;
    Ref<HintHand> hint;
    Ref<Hours> light;  // another one in each level
    Sound goSound, lostSound, arrivedSound;
    bool isOver = false, isLost = false;  // lost: the level begins anew in a moment

    void StartGame();              // where the child goes on
    void SelectLevel(int number);  // from 1
    void SimulateBall();
    void GameOver();
    void Restart();
    void NextLevel();
    void Replay();

    void begunDrawing();
    void drawn(const std::vector<Vec2>& points);

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Levels, ball, truck, target, ledge, leg, thorn, hanging, spot, Enviroment, follower,
              grid, goButton, againButton, hint, light, goSound, lostSound, arrivedSound, StartGame,
              SelectLevel, SimulateBall, Restart, NextLevel, Replay)

private:
    void build(const Level& level);
    void putOnLegs(Object& board, float width);
    bool helps() const;  // the hand doesn't wait
    void showWay(const std::vector<Vec2>& way);
    void hurryIfReady(const std::vector<Vec2>& points);

    int gameMode = 0, strokes = 0;
    float Time = 0;
    Ref<Object> goal;
    Ref<FastLinesBall> waiting;  // the level's ball
    Ref<FastLinesVechicle> driving;
    std::vector<bool> built;  // of the ways, those that a stroke of the child spans
};

}  // namespace physics_drawing::fast_lines
