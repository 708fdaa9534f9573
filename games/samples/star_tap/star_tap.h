#pragma once
// Stars fall from the sky; each one that is tapped counts.
#include "engine/media/sound.h"
#include "games/kit/kit_game.h"

namespace samples::star_tap {

class StarTap : public KitGame {
public:
    Ref<Object> star;  // the template of all stars
    Sound caught;
    float left = 30;  // seconds

    void begin(int level) override;
    void frame() override;
    void addPoint();
    FIELDS_OF(KitGame, star, caught, left)

private:
    int score = 0;
};

class StarTapStar : public Component {
public:
    Ref<StarTap> game;
    float fallSpeed = 3, spin = 40;

    void frame() override;
    void pointerDown(const Pointer&) override;
    FIELDS(game, fallSpeed, spin)
};

}  // namespace samples::star_tap
