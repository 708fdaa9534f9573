#pragma once
// Screws, and the parts that they hold.
#include "engine/base/color.h"
#include "engine/world/routine.h"

namespace sorting::screw_sorting {

class CSKScrewBox;

// Falls once no screw holds it.
class CSKPart : public Component {
public:
    Vec3 screwDir{0};                           // where its last screw sat: it is pushed that way
    std::vector<Ref<Object>> collidingObjects;  // the detectors of its screws

    void UpdateScrewDirection();
    void CheckScrews();

    void started() override;
    FIELDS()

private:
    bool freed = false;
};

// Below a screw: finds the part that it holds.
class CSKPartDetector : public Component {
public:
    Ref<CSKPart> part;
    bool isCollided = false;

    Ref<CSKPart> sense() const;
    void OnPartCollision(CSKPart& detected);
    void ScrewRemoved();

    void frame() override;
    FIELDS()

private:
    float searched = 0;  // seconds
};

class CSKScrew : public Component {
public:
    Color color;            // black once it is sent to a box
    bool isMoving = false;  // stays set: a screw is tapped only once

    void MouseDown();
    void SetColor(Color to);
    void MoveScrewToTargetPos(Ref<Object> targetTra, Ref<CSKScrewBox> screwBox);
    void enterFromPanel(CSKScrewBox& box);
    static void CheckParts();

    FIELDS()

private:
    Routine fly(Ref<Object> target, Ref<CSKScrewBox> box, bool outOfModel);
    bool flying = false;
};

// On the collider of a screw's head.
class CSKMouseDown : public Component {
public:
    void MouseDownRay();
    void created() override;
    FIELDS()
};

}  // namespace sorting::screw_sorting
