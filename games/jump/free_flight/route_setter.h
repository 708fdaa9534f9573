#pragma once
#include "engine/ui/joystick.h"
#include "engine/world/content.h"
#include "games/jump/free_flight/route.h"
#include "games/kit/hint_hand.h"

namespace jump::free_flight {

class FK_AirplaneUserControl;
class FK_PickupSphere;

// Hangs another route into the sky at each opening. A completed one leads to longer ones, until the app
// closes.
class RouteSetter : public Component {
public:
    Data<std::vector<Route>> routes;
    Ref<Object> pickup, flock;  // templates

    static inline std::optional<Route> asked;  // by tests: this one comes next

    static void flightEnded(bool completed);

    void created() override;
    FIELDS(routes, pickup, flock)

private:
    Route draw() const;
};

// Shows where the next sphere is: an arrow above the aeroplane while it is out of sight, and a hand that
// pushes the stick, at first and whenever the child lets the aeroplane fly past it all.
class FlightGuide : public Component {
public:
    Ref<FK_AirplaneUserControl> control;
    Ref<Object> arrow;
    Ref<HintHand> hand;

    Ref<FK_PickupSphere> next() const { return goal; }
    Vec2 wantedStick() const;  // that leads there

    void started() override;
    void lateFrame() override;
    FIELDS(control, arrow, hand)

private:
    void choose();
    float turnAround(Vec3 way) const;
    float turnTo(const FK_PickupSphere& sphere) const;
    std::vector<HintHand::Spot> push() const;

    Ref<FK_PickupSphere> goal;
    bool flying = false;
    float idle = 0;  // seconds without steering
};

}  // namespace jump::free_flight
