#pragma once
// The child steers the sight, on whose object this sits, onto wandering robots and fires.
#include "engine/media/sound.h"
#include "engine/ui/joystick.h"
#include "engine/world/pool.h"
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

    void ButtonHit();
    void fadedAway(EliteGunfightRobot& robot);

    void GameStart() override;
    void playFrame() override;
    void frame() override;
    FIELDS_OF(SimultaneousVisionUI, VirtualJoystick, Robot, Sprites, ClipScore, ClipNull, ClipGone, burst,
              ButtonHit)

private:
    void MovePosition();
    void GetRobot();
    void replace(EliteGunfightRobot& robot, int points);
    Ref<EliteGunfightRobot> robotInSight() const;

    Pool Robots;
    float untilNextRobot = 0;  // seconds of play
};

}  // namespace vision::robot_shooter
