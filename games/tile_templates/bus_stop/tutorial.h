#pragma once
// The hand that leads through a level's first taps.
#include "games/kit/hint_hand.h"
#include "games/tile_templates/bus_stop/passenger.h"

namespace tile_templates::bus_stop {

// The layer that the hand is on.
class BusStopTutorialCanvasController : public Component {
public:
    static inline Ref<BusStopTutorialCanvasController> Instance;
    Ref<HintHand> pointer;

    void Initialise();
    void ActivatePointer(Vec3 position);
    void ResetPointer() { pointer->hide(); }
    void SetParent(Object& page);  // below all else on it
    FIELDS(pointer)

private:
    Ref<Object> mark;  // in the world, so that the hand stays on it when the camera moves
};

class BusStopLevelTutorial {
public:
    void Initialise(const std::vector<Ref<BusStopLevelElementBehavior>>& passengers);  // one for each step
    void OnElementClicked(const Passenger& passenger);
    void OnElementSubmitted();

private:
    struct TutorialStepCase {
        Ref<BusStopLevelElementBehavior> element;
        bool IsActive = false, IsPicked = false;
    };
    bool pointAt(size_t step);  // if it can be tapped now

    std::vector<TutorialStepCase> steps;
    size_t stepIndex = 0;
};

}  // namespace tile_templates::bus_stop
