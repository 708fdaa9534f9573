#pragma once
// What the tower stands on, with the cage in which the next ball waits.
#include "engine/draw/particles.h"
#include "games/runners/ball_rescue/layer.h"

namespace runners::ball_rescue {

class BallRescueLastPlatformObj : public Component {
public:
    Ref<BallRescueAnNuiObj> m_AnNuiObj;
    std::vector<Ref<Object>> showGameObjs;  // the cage, its button, and three locks
    Ref<Object> spawnPoint;                 // of the ball in it
    Ref<Object> c1, c2, c3;                 // parts of the cage, which fly off
    Ref<Particles> lockBurst;

    Signal<bool> pressed;  // whether that has freed the ball

    bool waits() const { return isWaiting; }  // for its button to be pressed
    void Show(const std::function<Ref<Object>(Ref<Object> place)>& makeBall);

    void created() override;
    void frame() override;
    FIELDS(m_AnNuiObj, showGameObjs, spawnPoint, c1, c2, c3, lockBurst)

private:
    void Hi();
    void open();

    Ref<Object> caged;
    bool isWaiting = false, turns = false;
};

}  // namespace runners::ball_rescue
