#pragma once
// The two gulls that perch side by side on the mast. A tap sends them off it, one to each side, and the wind
// brings them back. They never rise or sink: the rigging moves past them.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"

namespace jump::colour_split {

class CS_PlayerController : public Component {
public:
    float side = 1;        // 1: flies to the right, -1: to the left
    float velocityX = -5;  // what its speed away from the mast changes by each second
    float jumpPower = 5;
    float reach = 3;  // there it leans on the ropes until it falls back
    int colorIndex = 0;
    Ref<Sprite> coloredObject;
    Ref<Object> look;
    Ref<Particles> puff;
    Sound soundJump;

    void Jump();
    void SetColor(int index);
    void Die();
    float away() const { return out; }  // from its perch

    void frame() override;
    FIELDS(side, velocityX, jumpPower, reach, colorIndex, coloredObject, look, puff, soundJump)

private:
    float out = 0, speed = 0;
    bool isDead = false;
};

}  // namespace jump::colour_split
