#pragma once
// The player clings to one of two walls, and each tap takes it to the other one.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/jump/watch_out_thorns/thorns.h"
#include "games/kit/hint_hand.h"

namespace jump::watch_out_thorns {

class WOTUIController;

class WOTPlayerManager : public Component {
public:
    Ref<Object> look;  // jumps over while its collider is there at once
    Ref<Particles> crashEffect;

    int side() const { return object().position().x > 0; }
    void InversePlayer();
    void fall();

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(look, crashEffect)
};

class WOTUIController : public KitGame {
public:
    Ref<WOTPlayerManager> player;
    Ref<WOTSpikeSpawner> spawner;
    Ref<Sprite> background;       // belongs to one eye, as the player does
    std::vector<Picture> places;  // one of them by chance
    Ref<Text> BonusText;
    Sound Click, Crash, Pick;
    Ref<HintHand> hint;

    void collect(Object& bonus);
    void crash();
    bool shouldCross() const;  // what a good player would do now

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, player, spawner, background, places, BonusText, Click, Crash, Pick, hint)

private:
    bool knowsHow() const;

    int Score = 0, crossings = 0;
    float timer = 0;
    Timer bonusShown;
};

}  // namespace jump::watch_out_thorns
