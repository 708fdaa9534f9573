#pragma once
#include "engine/draw/particles.h"
#include "games/kit/figure.h"
#include "games/tile_templates/bus_stop/elements.h"

namespace tile_templates::bus_stop {

// A passenger: each colour is an animal of its own. On the map it looks at the child, and stands up when its
// way is free.
class BusStopHumanoidCharacterBehavior : public BusStopLevelElementBehavior {
public:
    Ref<Figure> figure;
    Ref<Particles> trailParticles;
    float movementSpeed = 10;
    float outlineActiveWidth = 3.5f, outlineDisableWidth = 1.5f;

    void Initialise(ElementType itsType, ElementPosition position) override;
    void OnElementPlacedOnMap() override;
    void Highlight(bool firstSpawn) override;
    void Unhighlight() override;
    bool IsPlayableElement() const override { return true; }
    void Unload() override;

    void OnObjectClicked();
    void MarkAsSubmitted();  // and deaf to taps
    void OnElementSubmittedToBus();
    void setDisguised(bool disguised);

    // A new walk takes the place of one that runs, whose callback is dropped. Along the slots it goes
    // sideways.
    void MoveTo(std::vector<Vec3> points, bool isSlots, std::function<void()> onCompleted);
    void ChangeLastPositionInPath(Vec3 point) { path.back() = point; }
    bool IsMovementActive() const { return walking.running(); }
    void stopWalking();
    void turnTowards(Quat goal, float speed, float minimumDistance, std::function<void()> onCompleted = {});
    void turnToRest(float yaw);

    FIELDS_OF(BusStopLevelElementBehavior, figure, trailParticles, movementSpeed, outlineActiveWidth,
              outlineDisableWidth)

private:
    void setOff();
    void showReady(bool ready);
    void lookAtChild(bool looks);
    Routine walk(bool turns, std::function<void()> onCompleted);
    Routine turn(Quat goal, float speed, float minimumDistance, std::function<void()> onCompleted);

    std::vector<Vec3> path;
    Routine walking, turning;
    Round refusing;
};
using Passenger = BusStopHumanoidCharacterBehavior;

}  // namespace tile_templates::bus_stop
