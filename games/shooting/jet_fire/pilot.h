#pragma once
// The child and what it shoots.
#include "engine/base/json.h"
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/world/pool.h"

namespace shooting::jet_fire {

class JetFirePlayerController : public Component {
public:
    static inline Ref<JetFirePlayerController> Instance;

    struct Weapon {
        Ref<Object> bullet;     // or a group that spreads
        int count = 6;          // in flight at most
        float fireRate = 0.5f;  // seconds between two shots
        RECORD(bullet, count, fireRate)
    };

    std::vector<Picture> runtimes;  // one for each character
    Ref<Sprite> look;
    Ref<Body> rg2D;
    Ref<Animator> anim;
    std::vector<Weapon> bulletTypes;  // 1 to 6
    Ref<Object> bullets;
    float jumpForce = 5;       // units a second
    float distanceFactor = 1;  // units a second, too
    float speedBulletType1 = 8;
    Ref<Object> explosion, groundCheck, firePoint;
    Ref<Particles> smoke;
    int typeBullet = 1;
    Sound playerShootSound, hurtSound;

    int HP = 100;
    bool isJump = false, isFire = false;

    void JumpBtnDown() { isJump = true; }
    void JumpBtnUp() { isJump = false; }
    void FireBtnDown() { isFire = true; }
    void FireBtnUp() { isFire = false; }
    int distance() const;

    void created() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(runtimes, look, rg2D, anim, bulletTypes, bullets, jumpForce, distanceFactor, speedBulletType1,
           explosion, groundCheck, firePoint, smoke, typeBullet, playerShootSound, hurtSound, JumpBtnDown,
           JumpBtnUp, FireBtnDown, FireBtnUp)

private:
    void Shoot();
    void CheckGround();
    void HandleTypeFly(Object& item);
    void hurt(int amount, Vec3 place);
    void CheckDie();

    std::vector<Pool> stocks;
    double nextFire = 0;
    float distanceMove = 0;
};

// On every bullet. One that spreads belongs to a group and flies where it points.
class JetFireBullet : public Component {
public:
    int type = 0;           // 1 to 6, or 0 for an enemy's
    float spreadForce = 0;  // for a single step

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(type, spreadForce)
};

}  // namespace shooting::jet_fire
