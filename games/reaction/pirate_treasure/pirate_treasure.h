#pragma once
// Pirate treasure: a ship circles a whirlpool, and a tap turns it round. Treasures come up, and rocks.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "games/kit/kit_game.h"

namespace reaction::pirate_treasure {

class PirateTreasureUIController : public KitGame {
public:
    int ScoreFactor = 1;
    std::vector<Picture> obstacles, scoreObjects;  // what comes up; each thing keeps its picture
    int obstacleCount = 12, scoreObjectCount = 8;  // used in turn
    Ref<Object> thing, orbit, figure;              // the figure hangs in the orbit
    Ref<Sprite> look;
    bool turnsRound = true;  // it looks where it goes
    Ref<Object> clickBtn;    // the first tap
    Ref<Object> crash, view;
    Ref<Object> pool;  // turns slowly
    std::vector<Sound> collected;
    Sound crashed, turned;

    void StartGame();  // the first tap

    struct Thing {
        Ref<Object> object;
        bool isTreasure = false;
        enum { away, drifting, flying } state = away;
        Vec2 direction{0};  // where it drifts to
        float age = 0;
        float reach() const;
    };
    std::vector<Thing> things;  // to read
    float speed() const { return rotationSpeed; }

    Task<> intro() override;
    void begin(int) override {}
    void frame() override;
    FIELDS_OF(KitGame, ScoreFactor, obstacles, scoreObjects, obstacleCount, scoreObjectCount, thing, orbit,
              figure, look, turnsRound, clickBtn, crash, view, pool, collected, crashed, turned, StartGame)

private:
    void Init();
    void spawn();
    void drift(float seconds);
    void fly(float seconds);
    void circle(float seconds);
    void meet();

    size_t nextObstacle = 0, nextTreasure = 0;
    float rotationSpeed = 0, angle = 0;  // degrees
    float minWaitTime = 0, maxWaitTime = 0, untilNext = 0;
    float played = 0;
    float shaking = -1;  // seconds left after the crash; below 0 there was none
    int playScore = 0;
    bool started = false;
};

}  // namespace reaction::pirate_treasure
