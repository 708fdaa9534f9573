#pragma once
// For games whose player stays in place while the world rolls towards it, faster from level to level: a
// RollingGame, and WorldMover on everything that rolls.
#include "engine/media/sound.h"
#include "games/jump/rolling_world/level_clock.h"
#include "games/kit/game_shell.h"

namespace jump {

class RollingGame : public KitGame {
public:
    Sound levelAdvanceSfx;

    virtual float worldSpeed() const = 0;  // 0 while it stands still
    const LevelClock& levels() const { return clock; }
    FIELDS_OF(KitGame, levelAdvanceSfx)

protected:
    explicit RollingGame(const LevelClock& clock) : clock(clock) {}
    void hearKeys();  // in each frame: P pauses and goes on, R begins anew
    void passTime();  // in each frame of play

private:
    LevelClock clock;
};

class WorldMover : public Component {
public:
    float speed = 2;
    float destroyThreshold = -10;  // it has left the view

    void started() override { game = findOne<RollingGame>(); }
    void frame() override;
    FIELDS(speed, destroyThreshold)

protected:
    virtual void passed() { destroy(object()); }
    Ref<RollingGame> game;
};

// Holds the ground, in equal pieces one behind the other: it jumps ahead by a piece each time it has rolled
// by one. Each level gives what has no colour of its own there another one.
class RollingGround : public WorldMover {
public:
    float pieceLength = 6;
    std::vector<Color> levelColors;  // from the first level on, over and over
    void frame() override;
    FIELDS_OF(WorldMover, pieceLength, levelColors)

private:
    int shownLevel = 1;
};

}  // namespace jump
