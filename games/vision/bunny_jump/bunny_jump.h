#pragma once
// A bunny hops over what stands in its way and ducks under what hangs there.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/vision/simultaneous/character_shop.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::bunny_jump {

class BunnyHProduct;

// Its own object is the bunny.
class BunnyHManager : public SimultaneousVisionUI {
public:
    Ref<Sprite> picture;
    Ref<Object> Product;
    Ref<CharacterShop> ShopPanel;
    Sound ClipHurt, ClipScore, jumpSound, squatSound;
    float Wide = 0;
    float Spend = 1;  // the speed of the obstacles to come
    float spawnInterval = 3;

    void ButJump();
    void ButSquatDown();
    void ButSquatUp();
    void passed();
    void hit();

    void GameStart() override;
    void ended(bool won) override;
    FIELDS_OF(SimultaneousVisionUI, picture, Product, ShopPanel, ClipHurt, ClipScore, jumpSound, squatSound,
              Spend, spawnInterval, ButJump, ButSquatDown, ButSquatUp)

private:
    Routine DynamicSpawn();
    void GetProduck();
    Routine jump();
    void setSquatting(bool down);
    void speedUpAtFives();

    Pool Products;
    bool _isDown = false, _isJump = false;
};

class BunnyHProduct : public Component {
public:
    Ref<BunnyHManager> Manager;
    Ref<Sprite> picture;
    std::vector<Picture> SpritesPro;  // the first one hangs, the others stand
    float Spend = 0;

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, picture, SpritesPro)
};

}  // namespace vision::bunny_jump
