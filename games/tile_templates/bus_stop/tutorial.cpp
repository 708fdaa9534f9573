/*
 * Leads the hand through a list of passengers. Initialise points at the first, a tap on the one
 * pointed at hides the hand and moves on, and the next submission points at the next one that can
 * be tapped.
 */
#include "games/tile_templates/bus_stop/tutorial.h"

namespace tile_templates::bus_stop {
namespace {
constexpr float pointerHeight = 1.5f;
}  // namespace

void BusStopTutorialCanvasController::Initialise() {
    Instance = this;
    mark = makeObject("Tutorial Mark");
}

void BusStopTutorialCanvasController::ActivatePointer(Vec3 position) {
    mark->setPosition(position);
    pointer->tap(*mark);
}

void BusStopTutorialCanvasController::SetParent(Object& page) {
    object().setParent(page, false);
    object().setFirst();
}

void BusStopLevelTutorial::Initialise(const std::vector<Ref<BusStopLevelElementBehavior>>& passengers) {
    steps.clear();
    for (auto& passenger : passengers) steps.push_back({passenger});
    stepIndex = 0;
    BusStopTutorialCanvasController::Instance->ResetPointer();
    if (!steps.empty()) pointAt(0);
}

bool BusStopLevelTutorial::pointAt(size_t index) {
    TutorialStepCase& step = steps[index];
    // On refusal stepIndex stays, so a later submission can try the same step again.
    if (!step.element || !step.element->isHighlighted || step.IsPicked) return false;
    const Vec3 place = step.element->object().position();
    BusStopTutorialCanvasController::Instance->ActivatePointer({place.x, pointerHeight, place.z});
    step.IsActive = true;
    stepIndex = index;
    return true;
}

void BusStopLevelTutorial::OnElementClicked(const Passenger& passenger) {
    // Passengers tapped out of turn are marked too, so the hand will pass over them.
    for (TutorialStepCase& step : steps)
        if (step.element == &passenger) step.IsPicked = true;
    if (stepIndex >= steps.size() || steps[stepIndex].element != &passenger || !steps[stepIndex].IsActive)
        return;
    BusStopTutorialCanvasController::Instance->ResetPointer();
    stepIndex++;
}

void BusStopLevelTutorial::OnElementSubmitted() {
    // Steps that were passed over are not tried again once a later one has been pointed at.
    for (size_t index = stepIndex; index < steps.size(); index++)
        if (pointAt(index)) return;
}

}  // namespace tile_templates::bus_stop
