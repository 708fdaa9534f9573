#pragma once
// What is on the board: tiles, the ball, and the marks of a hint.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/puzzle/ball_sliding/tile_board.h"

namespace puzzle::ball_sliding {

constexpr float pixelsToUnits = 100;  // speeds are in units

class BS_Tile : public Component {
public:
    Ref<Image> base, track;
    Ref<Object> star, house;
    float movSpeed = 15, rotationSpeed = 900;

    void show(const Tile& tile);
    Tween slideTo(Vec2 place);
    Tween BeginRotation();
    void refuse();  // to be moved
    void flyOff();

    FIELDS(base, track, star, house, movSpeed, rotationSpeed)

private:
    void ScaleAnim();
};

class BS_Ball : public Component {
public:
    float movSpeed = 6;
    Ref<Object> body;  // spins as it rolls
    Sound scoreSound;
    Ref<Object> sparks;
    Signal<> onStar, onGoal;

    void AddWaypoint(BS_Tile& tile) { waypoints.push_back(tile); }  // it sets off with the first one

    void frame() override { FollowPath(); }
    FIELDS(movSpeed, body, scoreSound, sparks)

private:
    void FollowPath();
    void pickUp(Object& star);

    std::deque<Ref<BS_Tile>> waypoints;
};

// Lays the solution's track over the board, cell by cell, until the next touch.
class BS_Hint : public Component {
public:
    Ref<Object> marker;
    Ref<Text> buttonText;
    Sound hintSound;
    float timeStep = 0.1f;
    Color hintColor{1, 1, 1, 0.65f};

    void layPath(const TileBoard& solved, const CellLayout& layout);
    void ShowHint();  // each time for one of the stock

    void frame() override;
    FIELDS(marker, buttonText, hintSound, timeStep, hintColor, ShowHint)

private:
    void SetHintCountText();
    void Reset();

    std::vector<Ref<Object>> hints;
    size_t counter = 0;  // of those that are seen
    bool show = false;
    float timer = 0;
};

}  // namespace puzzle::ball_sliding
