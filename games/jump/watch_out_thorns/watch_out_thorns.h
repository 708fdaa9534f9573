#pragma once
// The player clings to one of two walls, and each tap takes it to the other one.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"

namespace jump::watch_out_thorns {

class WOTUIController;

class WOTPlayerManager : public Component {
public:
    Ref<Object> look;  // jumps over while its collider is there at once
    Ref<Particles> crashEffect;

    void InversePlayer();
    void fall();

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(look, crashEffect)
};

class WOTUIController : public KitGame {
public:
    Ref<WOTPlayerManager> player;
    Ref<Sprite> background;       // belongs to one eye, as the player does
    std::vector<Picture> places;  // one of them by chance
    Ref<Text> BonusText;
    Sound Click, Crash, Pick;

    void collect(Object& bonus);
    void crash();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, player, background, places, BonusText, Click, Crash, Pick)

private:
    int Score = 0;
    float timer = 0;
    Timer bonusShown;
};

}  // namespace jump::watch_out_thorns
