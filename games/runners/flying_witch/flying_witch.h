#pragma once
// Flying witch: each tap lifts the figure, obstacles come towards it, and the stars in their gaps count.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/hint_hand.h"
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
    Ref<HintHand> hand;  // taps in time for the next gap
    Ref<Object> edges;   // above and below; harmless for the first stars
    Sound hit;
    Ref<Hours> hours;

    bool flying() const { return running() && _flying; }
    void star();
    void crash(const Object& into);

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, maxTime, Obstacles, SpritePlayer1, SpritePlayer2, SpritePlayer3, Player, hand, edges,
              hit, hours)

private:
    Routine animate();
    void makeObstacle();
    float nextGap();
    void showTap();

    bool _flying = false;  // from the first tap on
    float timer = 0;
    float bestBefore = 0;
    struct Gap {
        Ref<Object> obstacle;
        float height = 0;
    };
    std::deque<Gap> gaps;  // from the next one on
};

// Slides to the left. An obstacle goes at the end of its way, and scenery begins it anew.
class FlyingWitchMovement : public Component {
public:
    float speed = 3.6f, start = 0, end = -13;

    void frame() override;
    FIELDS(speed, start, end)
};

// A part of an obstacle. For a beginner it stands aside.
class FlyingWitchPart : public Component {
public:
    float aside = 0;  // units up
    float sway = 0;   // and it moves up and down for the others

    void stand(float skill);  // 0 to 1
    FIELDS(aside, sway)
};

}  // namespace runners::flying_witch
