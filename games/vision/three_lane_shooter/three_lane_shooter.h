#pragma once
// A little knight changes between three lanes, gathers apples and throwing stars, and keeps clear of monsters
// and walls. One eye sees the knight and the other what comes. There is no clock: it lasts until he fails.
#include "engine/draw/particles.h"
#include "engine/ui/text.h"
#include "engine/world/pool.h"
#include "games/vision/simultaneous/lanes.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::three_lane_shooter {

class AIPlayer;
class AIProduct;

// Items set off from its own object.
class AIGameManager : public SimultaneousVisionUI {
public:
    Ref<Object> Product, Wall;
    Ref<AIPlayer> player;
    Ref<Text> TextWeapon;
    Ref<Particles> sparks;

    int Weapon() const { return _weapon; }  // charges
    void setWeapon(int charges);
    Ref<AIProduct> spawn();

    void created() override;
    void GameStart() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(SimultaneousVisionUI, Product, Wall, player, TextWeapon, sparks)

private:
    Pool PoolProduct;
    Color itemColor;
    int _weapon = 0;
};

class AIProduct : public Component {
public:
    enum class ItemState { Weapon, Barrier, EnemyBig, EnemySmall, Food };
    struct Products {
        std::vector<Picture> Sprites;  // by kind
        Picture dizzy;                 // the big enemy after its first hit
        RECORD(Sprites, dizzy)
    };

    Ref<AIGameManager> Manager;
    Products GetProducts;
    Ref<Sprite> looks;
    Sound ClipGetWeapon, ClipEat, ClipHurt, ClipCrash, ClipHit, ClipBlocked;

    void become(ItemState kind);
    ItemState kind() const { return _itemState; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, GetProducts, looks, ClipGetWeapon, ClipEat, ClipHurt, ClipCrash, ClipHit, ClipBlocked)

private:
    void meetPlayer();
    void takeHit();
    void burst();

    ItemState _itemState = ItemState::Weapon;
    bool isLate = false;  // a big enemy has taken its first hit
};

class AIPlayer : public LanePlayer {
public:
    Ref<AIGameManager> Manager;
    Ref<Object> Weapon;
    Sound ClipFireWeapon;

    void Attack();
    void clearShots();
    FIELDS_OF(LanePlayer, Manager, Weapon, ClipFireWeapon, Attack)

private:
    std::vector<Ref<Object>> shots;
};

}  // namespace vision::three_lane_shooter
