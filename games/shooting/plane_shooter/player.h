#pragma once
#include "engine/physics/events.h"
#include "engine/world/world.h"

namespace shooting::plane_shooter {

class PlaneGameManage;

// Flies along the track's axis by itself. The plane hangs below it, so that a roll carries it around the
// track.
class PlanePlayerControl : public Component {
public:
    Ref<PlaneGameManage> gm;
    Ref<Object> muzzleFlash, pickedUp, wreck, bullet;  // templates
    float speed = 12;                                  // units a second
    float speedAdd = 1, speedAddDist = 120;            // so much faster each time it has flown so far
    float speedRotate = 180;                           // degrees a second
    float smoothTime = 0.2f;                           // until it rolls so fast
    float fireCD = 0.1f;                               // seconds between shots; a shorter press fires nothing
    int bulletCount = 0;                               // at the start

    int bulletCountTemp = 0;  // left
    int fangxiang = 0;        // rolls to the left, -1, or to the right
    bool slideDO = false;     // it rolls
    bool fireDO = false, gameOverDO = false;

    void slideL() { slide(-1); }
    void slideR() { slide(1); }
    void slideOff();
    void fireOn();
    void fireOff() { fireDO = false; }

    void Begin();
    Vec3 place() const;  // of the plane, now

    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(gm, muzzleFlash, pickedUp, wreck, bullet, speed, speedAdd, speedAddDist, speedRotate, smoothTime,
           fireCD, slideL, slideR, slideOff, fireOn, fireOff)

private:
    void slide(int way);
    void hearKeys();
    void fly();
    void roll();
    void fire();
    void take(Object& thing);
    void GameOver();

    int keysWay = 0;  // and what they hold
    bool keyFires = false;
    std::vector<Ref<Object>> firePoint;
    float distTemp = 0;   // of the next step in speed
    double timeTemp = 0;  // of the next shot
    float speedTemp = 0;  // at the start
    float speedRotateTemp = 0, velocity = 0;
};

}  // namespace shooting::plane_shooter
