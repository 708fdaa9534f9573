#pragma once
#include "engine/draw/model.h"
#include "engine/physics/collider3d.h"
#include "games/endless_runners/crashy_racing/racing_parts.h"
#include "games/kit/swipe.h"

namespace endless_runners::crashy_racing {

class RAC_GameManager;

// The player's car.
class RAC_PlayerController : public Component {
public:
    static inline Signal<> PlayerDied;

    Ref<RAC_GameManager> game;
    Ref<Model> look;
    Ref<Object> particle;  // wind, while it is faster than usual
    float currentSpeed = 0;
    float maxAngularVelocity = 25;  // radians a second
    float initialHealth = 5;        // what is left of it; a slow hit takes some

    void TurnLeftButton();
    void TurnRightButton();
    void TurnSpeedButton();
    void dress(const RunnerCharacter& character);  // takes that car's looks

    void created() override;
    void started() override;
    void physicsStep() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    void contactEnter(const Contact& hit) override;
    FIELDS(game, look, particle, maxAngularVelocity, initialHealth, TurnLeftButton, TurnRightButton,
           TurnSpeedButton)

private:
    Routine IncreaseCurrentSpeed();
    void steer(float side);
    Routine Turn(float from, float to);
    void readSwipe();
    void die();
    Routine AddForce(Vec3 dir);

    bool finishTurn = true;  // no lane change is under way
    SwipeReader swipes{.threshold = 0,
                       .when = SwipeReader::When::released};  // the game has a limit for each axis
    double timeAtMouseUp = 0;
};

}  // namespace endless_runners::crashy_racing
