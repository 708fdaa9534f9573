#pragma once
// Flying witch: each tap lifts the figure, obstacles come towards it, and the stars in their gaps count.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/hours.h"
#include "games/kit/kit_game.h"

namespace runners::flying_witch {

class FlyingWitchPlayerControl : public Component {
public:
    Ref<Body> rb;
    Ref<Sprite> looks;
    Ref<Particles> breeze, sparks;  // of a tap; of a star and the crash
    Sound audioSource, Fly;         // of a star, and of a tap
    int moneyAmout = 0;             // stars in this game

    void lift();
    void tumble();

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(rb, looks, breeze, sparks, audioSource, Fly)
};

class FlyingWitchGameManager : public KitGame {
public:
    float maxTime = 1.5f;                                 // from one obstacle to the next
    std::vector<Ref<Object>> Obstacles;                   // templates, where they appear
    Picture SpritePlayer1, SpritePlayer2, SpritePlayer3;  // in flight, and after the crash
    Ref<FlyingWitchPlayerControl> Player;
    Sound hit;
    Ref<Hours> hours;

    void star();
    void crash();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, maxTime, Obstacles, SpritePlayer1, SpritePlayer2, SpritePlayer3, Player, hit, hours)

private:
    Routine animate();

    float timer = 0;
};

// Slides to the left. An obstacle goes at the end of its way, and scenery begins it anew.
class FlyingWitchMovement : public Component {
public:
    float speed = 3.6f, start = 0, end = -13;

    void frame() override;
    FIELDS(speed, start, end)
};

}  // namespace runners::flying_witch
