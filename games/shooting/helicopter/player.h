#pragma once
// The helicopter: it climbs while the tap is held and sinks when it is let go.
#include "engine/physics/body.h"
#include "engine/ui/image.h"
#include "games/shooting/helicopter/guns.h"

namespace shooting::helicopter {

class Helicopter_PlayerController : public Helicopter_Gun {
public:
    static inline Ref<Helicopter_PlayerController> Instance;

    int HP = 100;
    float flyForce = 2;  // units a second
    float highest = 5;   // y, above which holding doesn't lift it
    Ref<Helicopter_Drones> drones1, drones2;
    int maxUpgradedArmorLvl = 1, maxUpgradedGunLvl = 1, maxUpgradedDronesLvl = 1;
    Ref<Object> notifyRescued;
    Ref<Image> ImageHPBar;
    Ref<Object> look, parachute;  // what tilts; what carries it down at the end

    bool Dead = false;
    int CurrentHP = 0;  // a full bar

    void SetUp();
    void lock();

    void created() override { Instance = *this; }
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(Helicopter_Gun, HP, flyForce, highest, drones1, drones2, maxUpgradedArmorLvl, maxUpgradedGunLvl,
              maxUpgradedDronesLvl, notifyRescued, ImageHPBar, look, parachute)

protected:
    int level() const override;

private:
    void steer();
    void setHP(int value);
    void collect(Object& coin);
    void ram(Object& enemy);
    void catchFriend(Object& parachutist);
    void harm();
    Routine Die();

    float tilted = 0;  // degrees
};

}  // namespace shooting::helicopter
