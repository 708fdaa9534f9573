#pragma once
// The child steers the sight, on whose object this sits, onto wandering robots and fires.
#include "engine/media/sound.h"
#include "engine/ui/joystick.h"
#include "engine/world/pool.h"
#include "games/kit/hint_hand.h"
#include "games/vision/arena/arena.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::robot_shooter {

class EliteGunfightRobot;

class EliteGunfightManager : public SimultaneousVisionUI {
public:
    Ref<Joystick> VirtualJoystick;
    Ref<Object> Robot;  // the template
    std::vector<Picture> Sprites;
    Sound ClipScore, ClipNull, ClipGone;
    Ref<Burst> burst;
    Ref<HintHand> hint;
    Ref<Object> fireButton;

    void ButtonHit();
    void fadedAway(EliteGunfightRobot& robot);
    bool isBeginning() const;  // robots stand still, and a hand shows the way

    void GameStart() override;
    void playFrame() override;
    void frame() override;
    FIELDS_OF(SimultaneousVisionUI, VirtualJoystick, Robot, Sprites, ClipScore, ClipNull, ClipGone, burst,
              hint, fireButton, ButtonHit)

private:
    void MovePosition();
    void GetRobot();
    void replace(EliteGunfightRobot& robot, int points);
    Ref<EliteGunfightRobot> robotInSight() const;
    void showNext();

    Pool Robots;
    float untilNextRobot = 0;  // seconds of play
    bool showsPush = false;
};

}  // namespace vision::robot_shooter
