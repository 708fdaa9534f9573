#pragma once
// Ball evasion: a ball rolls diagonally up through a zigzag tunnel, and each tap turns it to the other side.
#include <array>
#include <deque>

#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/runners/ball_evasion/player_select.h"
#include "games/runners/ball_evasion/tunnel.h"

namespace runners::ball_evasion {

// A bar of a wall; ends the game when the ball touches it.
class BallEvasionGun : public Component {
public:
    int number = 0;
    float length = 0;
    Ref<Sprite> pole, leaves;  // what grows behind it, outside the tunnel
    Ref<Object> knot;          // at its upper end

    void created() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(length, pole, leaves, knot)
};

class BallEvasionCoin : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

// The land that the tunnel leads through.
struct Grove {
    Picture leaves;
    Color mist;
    RECORD(leaves, mist)
};

class BallEvasionGameManager : public KitGame {
public:
    Ref<Camera> cam;
    Ref<BallEvasionPlayerSelectUI> players;
    std::vector<Ref<BallEvasionGun>> _gunTemplates;  // three lengths of bars
    Ref<Object> _coinTemplate;
    Ref<Object> scenery;        // far away, it moves more slowly
    float sceneryTile = 50;     // after which it repeats
    Ref<Sprite> mist;           // a part of it
    std::vector<Grove> groves;  // one above the other
    std::vector<Sound> _clips;  // coin, crash, turn
    float moveSpeed = 1.3f;     // along x and y, in a sixtieth of a second
    Ref<Particles> sparks, leaves;

    const Tunnel& tunnel() const { return way; }
    Object& ball() const { return *player; }
    bool goesRight() const { return isLeftMove; }

    void collect(Object& coin);
    void crash();
    void RemoveGun(int number);  // the pair with this bar, or with -1 the lowest one

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, cam, players, _gunTemplates, _coinTemplate, scenery, sceneryTile, mist, groves, _clips,
              moveSpeed, sparks, leaves)

private:
    void build();
    void CreatePlayer();
    void CreateSingleRoad();
    Ref<Object> CreateCoin(const BarPair& pair, const std::array<Ref<Object>, 2>& bars);
    Routine RefreshMap();
    void turn();
    void roll(float steps);
    void follow();

    Tunnel way;
    std::deque<std::array<Ref<Object>, 2>> walls;  // the right and the left bar of each pair
    Pool coins;
    Pace pace;
    Ref<Object> map, player;
    Vec3 cameraOffset{0};
    int number = 0, CurrentScore = 0;
    float owed = 0;          // of a step, to the pace
    bool isLeftMove = true;  // towards +x, as the tunnel begins
    bool waits = true;       // for the first touch
};

}  // namespace runners::ball_evasion
