#pragma once
// Rows of biscuits, coins and fruit come down, one after the other.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/world.h"

namespace jump::space_adventure {

class SpaceAdventureUICanvas;

class SpaceAdventureObstacleLineSpawner : public Component {
public:
    Ref<SpaceAdventureUICanvas> game;
    int minObstacles = 1, maxObstacles = 2;
    float spawnPlace = 0.7f;              // the part of a row's way after which the next one sets out
    float randomizeObstaclesOffest = 1;   // upward
    float randomizeObstaclesXOffest = 3;  // to each side; also the outermost lane
    float coinSpawnRate = 0, FruitSpawnRate = 0;
    Ref<Object> lineTemplate;
    int lineIndex = 0;

    void spawnLine();

    void enabled() override;
    FIELDS(game, minObstacles, maxObstacles, spawnPlace, randomizeObstaclesOffest, randomizeObstaclesXOffest,
           coinSpawnRate, FruitSpawnRate, lineTemplate)
};

class SpaceAdventureObstaclesLine : public Component {
public:
    static inline float speed = 0;  // of all rows; 0 holds them

    std::vector<Ref<Object>> obstacles;
    Ref<Object> coin, Fruit;
    Ref<SpaceAdventureObstacleLineSpawner> LineSpawner;

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(obstacles, coin, Fruit, LineSpawner)

private:
    void put(const Ref<Object>& source, float x);

    float duration = 0;
    Vec3 startPos{0}, endPos{0};
    bool newLineSpawned = false;
};

// What the rocket meets once, with its front or its back.
class SpaceAdventurePiece : public Component {
public:
    Ref<SpaceAdventureUICanvas> game;
    Sound sound;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(game, sound)

protected:
    virtual void met() = 0;
    void vanish();
    bool crashed = false;
};

class SpaceAdventureCoin : public SpaceAdventurePiece {
public:
    FIELDS_OF(SpaceAdventurePiece)

protected:
    void met() override;
};

class SpaceAdventureObstacle : public SpaceAdventurePiece {
public:
    std::vector<Picture> list;
    Ref<Sprite> spriteRenderer;

    void started() override;
    void frame() override;
    FIELDS_OF(SpaceAdventurePiece, list, spriteRenderer)

protected:
    void met() override;

private:
    float speed = 0;  // degrees, 60 times a second
};

class SpaceAdventureFruit : public SpaceAdventureObstacle {
public:
    FIELDS_OF(SpaceAdventureObstacle)

protected:
    void met() override;
};

}  // namespace jump::space_adventure
