#pragma once
#include <deque>

#include "engine/draw/model.h"
#include "engine/draw/world_text.h"
#include "engine/world/pool.h"
#include "games/endless_runners/curvy_path/curvy_course.h"
#include "games/endless_runners/curvy_path/curvy_things.h"

namespace endless_runners::curvy_path {

class CurvyPath_GameManager;
class CurvyPath_PlayerBallController;

// The road, which leads towards +z and bends, with all that lies on it. Its pieces are used again and again.
class CurvyPath_PlayerController : public Component {
public:
    static inline Signal<> PlayerDied;

    Ref<CurvyPath_GameManager> game;
    Ref<CurvyPath_PlayerBallController> playerBall;
    Ref<Model> plane;                          // a piece of it
    std::vector<Ref<Model>> balls, ChangeTag;  // one for each colour; so are the slopes
    Ref<Object> coin;
    std::vector<Ref<Object>> scenery;  // what floats beside it
    Ref<WorldText> addScore, addCoin;
    Vec2 offsetShader{-1000, 819.13f};  // how it bends to the right and up

    void play();
    void Die();
    void AddScore(int score);
    void AddCoin();

    void started() override;
    void frame() override;
    FIELDS(game, playerBall, plane, balls, ChangeTag, coin, scenery, addScore, addCoin, offsetShader)

private:
    void ReUsePlane(Model& piece);
    void spawn(Vec3 place);
    void CreateBall(Vec3 place);
    void CreateMoveBall(Vec3 place);
    void CreateSlope(Vec3 place);
    void createScenery(float z);
    void takeBack(float limit);
    void bend();
    void popUp(const Ref<WorldText>& source, const std::string& text);
    Routine allowBalls();
    Routine Curved();

    std::deque<Ref<Model>> planes;  // the nearest first
    float nextPlane = 0;
    bool color = true;
    std::vector<Pool> ballPools, slopePools, sceneryPools;
    Pool coins;
    int scenerySide = 1;
    Course course;
    Spawn coming;
    bool isCreateBall = false;
};

}  // namespace endless_runners::curvy_path
