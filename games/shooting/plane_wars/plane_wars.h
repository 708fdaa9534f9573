#pragma once
// Plane wars: the child's plane follows the finger sideways and fires by itself. Every plane is drawn twice
// at one place, in red and in blue, so that each eye sees all of it.
#include "engine/draw/camera.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/shooting/plane_wars/planes.h"

namespace shooting::plane_wars {

class PlaneWars_GameManager : public KitGame {
public:
    float BulletFlySpeed = 1;  // units a second, for all bullets
    Ref<PlaneWars_Player> planeWars;
    Sound BoomClip;
    std::vector<Sound> LoseCliplist;  // spoken at the end
    Ref<Object> PerfabManager;        // holds all copies
    Ref<Object> Enemy1, Enemy2, Enemy3, Boss1, Boss2;
    Ref<Object> Boom;

    Vec2 halfView() const;  // what the child sees, which in a headset is more than the camera shows

    void AddScore(int score);
    void TransBoom(Vec3 point);
    void BulletFire(const Object& point, PlaneWars_BullettType type, Ref<Object> bullet);
    void GameOver();

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, BulletFlySpeed, planeWars, BoomClip, LoseCliplist, PerfabManager, Enemy1, Enemy2,
              Enemy3, Boss1, Boss2, Boom)

private:
    void comeEvery(const Ref<Object>& enemy, float first, float period);

    Pool booms;
    std::vector<Pool> enemies;
    std::map<PlaneWars_BullettType, Pool> bullets;
    int points = 0;
};

}  // namespace shooting::plane_wars
