#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/round.h"

namespace physics_drawing::archer_rescue {

// A friend who hangs from a kite and can't hold on for ever. Arrows that hit him make it worse; one through
// the rope frees him.
class RTMHangingCharacter : public Component {
public:
    float timeToDie = 30;  // seconds
    Ref<Object> TimerBar;  // in a frame, which is its parent
    Ref<Object> FXDead;
    int score = 500;  // for a rescue at full health
    std::vector<Sound> soundHurt;
    Sound soundDead, soundRescue;
    Ref<Object> body;
    Ref<Sprite> face;
    Picture worried, hurt, faint, happy;

    float health = 1;
    bool isDead = false, isRescued = false;

    void Damage();
    void Rescued();

    void started() override;
    void lateFrame() override;
    FIELDS(timeToDie, TimerBar, FXDead, score, soundHurt, soundDead, soundRescue, body, face, worried, hurt,
           faint, happy, Damage, Rescued)

private:
    void drain();
    void checkStatus();
    void die();

    Round draining;
    Timer pain;
};

}  // namespace physics_drawing::archer_rescue
