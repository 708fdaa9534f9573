#pragma once
// The child steers a skier for a minute, into gifts and past obstacles and monsters.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::downhill_skier {

class SkiAManager : public SimultaneousVisionUI {
public:
    std::vector<Picture> ProductSp;  // one for each kind
    Ref<Object> Product, ProductPool, Terminus, Wall, Player;
    Ref<Object> RightPos;  // on the canvas: the slope's right edge
    Sound ClipGet, ClipHurt;
    Ref<Particles> sparks;
    float MaxX = 0;

    void collect(int points);
    void hurt();

    void GameStart() override;
    FIELDS_OF(SimultaneousVisionUI, ProductSp, Product, ProductPool, Terminus, Wall, Player, RightPos,
              ClipGet, ClipHurt, sparks)

private:
    void GetProduck();
    void GetTerminus();

    Pool Products;
};

class SkiAProduct : public Component {
public:
    enum class ItemState { Gift, GiftBig, Obstacle, ObstacleBig, Monster };

    Ref<SkiAManager> Manager;
    Ref<Object> Bullet;
    Sound fireSound;

    void Initialize(ItemState kind);
    ItemState kind() const { return _itemState; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void disabled() override { cancelTimers(); }
    FIELDS(Manager, Bullet, fireSound)

private:
    void MonsterFire();
    void BulletMove(float offset, Object& bullet);

    ItemState _itemState = ItemState::Gift;
    float _movePos = 0;  // sideways, units a second
};

}  // namespace vision::downhill_skier
