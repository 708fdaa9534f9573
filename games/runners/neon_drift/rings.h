#pragma once
// The neon signs above the car. A full loop around one fills it.
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/ui/image.h"
#include "engine/world/pool.h"

namespace runners::neon_drift {

class NeonDrift_Circle : public Component {
public:
    Ref<Object> coin;    // template
    int coins = 10;      // in a circle around the middle
    float orbit = 1.9f;  // its radius
    Ref<Image> _circleImage;
    float _unfillAmountSpeed = 350;  // degrees a second, once the car has left
    Ref<Sprite> Glosssprite;         // the sign in its middle
    std::vector<Picture> GlossList;

    float filled() const { return std::abs(travelled); }  // degrees
    bool isFilled() const { return _isFilled; }
    int coinsTaken() const;

    void created() override;
    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapStay(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(coin, coins, orbit, _circleImage, _unfillAmountSpeed, Glosssprite, GlossList)

private:
    Vec2 towards(const Object& car) const;
    void fill();

    std::vector<Ref<Object>> _coins;
    bool _isFilled = false, _isPlayerInCircle = false;
    Vec2 last{0};         // towards the car, in the last step
    float travelled = 0;  // around the middle, counter-clockwise
};

class NeonDrift_Coin : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

// Lays them one above the other as the car climbs.
class NeonDrift_CirclesGenerator : public Component {
public:
    std::vector<Ref<Object>> CirclesGenerators;  // the templates
    float _distanceBetweenCircles = 9;
    float _startOffset = 7;
    Ref<Object> _player;

    void started() override;
    void frame() override;
    FIELDS(CirclesGenerators, _distanceBetweenCircles, _startOffset, _player)

private:
    void GenerateCircle();

    std::vector<Pool> pools;
    float _lastPlayerPositionY = 0, _nextCirclePositionY = 0;
};

}  // namespace runners::neon_drift
