#pragma once
// The longer the finger stays, the farther the jump: from grass to grass over the traps, collecting cans.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/world/pool.h"
#include "games/kit/held_finger.h"
#include "games/vision/simultaneous/character_shop.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::can_jump {

// Its own object is the character's body, with its origin between the feet.
class GTCansManager : public SimultaneousVisionUI {
public:
    Ref<Body> RbPlayer;
    Ref<Object> PlayerSpr, CameraPos;
    Ref<Sprite> firstFloor;
    Ref<Object> FloorCol;  // the only thing that carries the character
    Ref<Object> Floor, BigThorn, Can;
    std::vector<Picture> GrasesSpr;  // grass, trap
    Ref<CharacterShop> ShopPanel;
    Sound ClipHurt, ClipShort, ClipLong, canSound;

    void GameStart() override;
    void frame() override;  // the settings don't stop this game
    void ended(bool won) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(SimultaneousVisionUI, RbPlayer, PlayerSpr, CameraPos, firstFloor, FloorCol, Floor, BigThorn,
              Can, GrasesSpr, ShopPanel, ClipHurt, ClipShort, ClipLong, canSound)

private:
    void OnPointerUp();  // jumps
    void SetFlood();
    void OneFlood();
    void collect(Object& can);

    HeldFinger finger;
    Pool Floors, Cans, thorns;
    Color canColor;
    float _wide = 0;
    float _nowPos = 0;  // where the floor ends so far
    float _force = 0;
    bool _isPanel = false;  // the last piece was grass
};

}  // namespace vision::can_jump
