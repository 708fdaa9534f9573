/*
 * Declares the ship, which turns the joystick into flight and overlaps into hearts lost or won,
 * and tells the game when the last heart is gone; pointsAt sets how fast its score grows with the
 * level.
 */
#pragma once
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/ui/joystick.h"
#include "games/kit/quiz.h"

namespace jump::corridor_pilot {

class ESPGameController;

class ESPPlayerManager : public Component {
public:
    Ref<Joystick> joystick;
    float speed = 3;
    Ref<Model> look;
    Ref<Particles> sparks;
    Ref<QuizLives> healthIcons;
    Sound eatSfx, hitSfx;

    // monitorPlayerHealth holds the hearts within 0 to 3.
    int playerHealth = 3, playerScore = 0;
    bool reborn = false;  // nothing hurts it for two seconds after a hit

    void created() override;
    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(joystick, speed, look, sparks, healthIcons, eatSfx, hitSfx)

private:
    void steer();
    void monitorPlayerHealth();
    Routine blinkAfterHit();

    // Found in started, null before.
    Ref<ESPGameController> game;
    float lean = 0, leanSpeed = 0;
    float sincePoints = 0;
};

// Points, 60 times a second.
int pointsAt(int level);

}  // namespace jump::corridor_pilot
