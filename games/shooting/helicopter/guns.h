#pragma once
// Guns that fire by themselves once a level has begun, each upgrade with a bullet and a rate of its own.
#include "engine/world/pool.h"
#include "engine/world/routine.h"
#include "games/kit/purse.h"

namespace shooting::helicopter {

// Levels of what the collected coins have bought. They are stored.
struct Helicopter_Const {
    static constexpr const char* ARMOR_LEVEL = "H_ARMOR_LEVEL";
    static constexpr const char* PLAYER_GUN_LEVEL = "H_PLAYER_GUN_LEVEL";
    static constexpr const char* DRONES_LEVEL = "H_DRONES_LEVEL";
    static constexpr const char* COIN = "H_COIN";
};

inline Purse bank() { return Purse::withDecimals(Helicopter_Const::COIN); }

class Helicopter_Gun : public Component {
public:
    Ref<Object> firePoint, bulletsHolder;
    std::vector<Ref<Object>> bulletTypes;  // by level, from 1
    std::vector<float> fireRateTypes;      // seconds

    void frame() override;
    FIELDS(firePoint, bulletsHolder, bulletTypes, fireRateTypes)

protected:
    virtual int level() const = 0;

private:
    Routine Shoot();
    bool activateGun = false;
};

// Keeps beside the helicopter. It has one bullet less than levels.
class Helicopter_Drones : public Helicopter_Gun {
public:
    Ref<Object> targetPosition;
    float smoothTime = 0.3f;

    void frame() override;
    FIELDS_OF(Helicopter_Gun, targetPosition, smoothTime)

protected:
    int level() const override;

private:
    Vec3 currentVelocity{0};
};

}  // namespace shooting::helicopter
