#pragma once
// What comes towards the submarine. Each layer has a ready stock of its pieces; they enter at the right, move
// left and go back into the stock.
#include "engine/draw/sprite.h"
#include "engine/world/pool.h"

namespace runners::submarine {

class IRT_MovingLayer : public Component {
public:
    std::vector<Ref<Object>> elements;  // templates, each where it enters by its height
    int copies = 1;                     // of each
    float startingSpeed = 3.5f;         // units a second, at the first speed of the world
    float startAt = 14, resetAt = -14;  // x
    float spawningRate = 3;             // seconds, at the first speed
    float delayBeforeFirst = 0;         // seconds, at any speed
    bool generateInMiddle = false;      // one is there from the start
    bool canSpawn = true;               // not while a crashed submarine brings the world to a stop
    float progress = 0;                 // 0 to 1, on the way to its next piece

    void started() override;
    void StartGenerating();
    virtual void Reset();
    virtual void advance(float multiplier);
    virtual void SpawnElement(bool inMiddle = false);
    const std::vector<Ref<Object>>& active() const { return activeElements; }
    FIELDS(elements, copies, startingSpeed, startAt, resetAt, spawningRate, delayBeforeFirst,
           generateInMiddle)

protected:
    // What is due still waits for this.
    virtual bool hasRoom(float /*multiplier*/) const { return true; }

    // A free one, drawn by chance; empty when all are on their way.
    Ref<Object> enter(float x, std::optional<float> y = {});

private:
    std::vector<Pool> pools;  // one for each template
    std::vector<Ref<Object>> activeElements;
    float waiting = 0;
    bool generating = false;
};

// What comes between the obstacles.
class LayerBetween : public IRT_MovingLayer {
public:
    Ref<IRT_MovingLayer> obstacles;
    FIELDS_OF(IRT_MovingLayer, obstacles)
};

// Pickups, at any height: halfway between an obstacle and the coins after it.
class IRT_PowerupLayer : public LayerBetween {
public:
    float minDepth = 2.5f, maxDepth = -2.5f;  // highest and lowest y

    void SpawnElement(bool inMiddle = false) override;
    FIELDS_OF(LayerBetween, minDepth, maxDepth)

protected:
    bool hasRoom(float multiplier) const override;
};

// A sign at the edge of the screen tells where the next one comes from. It swims in front of an obstacle, and
// meets the submarine when that has just left the one before, at another height than its way.
class IRT_TorpedoLayer : public LayerBetween {
public:
    Ref<Object> indicator;  // template
    float minPosY = -2.5f, maxPosY = 2.5f;
    float indicatorTime = 1.5f;  // seconds of warning
    int minTorpedoes = 1, maxTorpedoes = 1;
    float fromEdge = 0.9f;  // the sign's place, units

    void Reset() override;
    void advance(float multiplier) override;
    void SpawnElement(bool inMiddle = false) override;
    FIELDS_OF(LayerBetween, indicator, minPosY, maxPosY, indicatorTime, minTorpedoes, maxTorpedoes, fromEdge)

protected:
    bool hasRoom(float multiplier) const override;

private:
    float drawHeight() const;
    struct Warning {
        Ref<Object> sign;
        float y, left;
    };
    std::vector<Warning> warnings;
    std::optional<Pool> signs;
};

// A picture that repeats, with the next piece always ready.
class IRT_ScrollingLayer : public Component {
public:
    float startingSpeed = 1;  // units a second
    float width = 20;         // units, after which it looks the same

    void advance(float multiplier);
    FIELDS(startingSpeed, width)
};

// Sparks that stay where they arose while the world goes by.
class IRT_ParticleLayer : public Component {
public:
    Ref<Object> coinTemplate, explosionTemplate;
    float startingSpeed = 3.5f;

    void started() override;
    void AddCoinParticle(Vec3 place) { add(coins, place); }
    void AddExplosion(Vec3 place) { add(explosions, place); }
    void advance(float multiplier);
    void Reset();
    FIELDS(coinTemplate, explosionTemplate, startingSpeed)

private:
    static void add(std::optional<Pool>& pool, Vec3 place);
    std::optional<Pool> coins, explosions;
};

// Goes up and down above the height at which it came, also behind the settings.
class Bobbing : public Component {
public:
    float verticalSpeed = 3, verticalDistance = 0.6f;

    void enabled() override { originalPos = object().localPosition().y; }
    void frame() override;
    FIELDS(verticalSpeed, verticalDistance)

private:
    float originalPos = 0;
};

// A thing to pick up.
class IRT_Powerup : public Bobbing {
public:
    std::string kind;  // "ExtraSpeed", "Shield", "SonicBlast" or "Revive"
    FIELDS_OF(Bobbing, kind)
};

}  // namespace runners::submarine
