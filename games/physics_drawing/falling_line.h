#pragma once
// One line a level: it grows under the finger, and is a solid thing that falls once the finger lifts. A mere
// tap leaves a dot and takes nothing.
//
//     - Drawing: {use: physics_drawing/falling-line, color: FFD23E, thickness: 0.4}
#include "engine/physics/body.h"
#include "engine/physics/joints.h"
#include "engine/world/signal.h"
#include "games/kit/drawn_stroke.h"

namespace physics_drawing {

// On a solid thing that a line may cross, and on which it may begin.
class SMPTarget : public Component {
public:
    FIELDS()
};

class DrawingManager : public Component {
public:
    Ref<Object> path, pointTemplate;  // of a line and of a dot
    Ref<Object> mousePointer;         // follows the finger softly, so that a hand may tremble
    float lineThickness = 0.4f, lineMass = 1;

    // ---- In which the games differ
    Ref<Line> blockLine;  // shows that the way is barred; without it a line just doesn't grow
    float dotMass = 1;    // for each square unit
    Signal<> onDrawn;     // this level's line is used up

    int cloneNumber = 0;  // lines of this level

    void physicsStep() override;
    void frame() override;
    FIELDS(path, pointTemplate, mousePointer, lineThickness, lineMass, blockLine, dotMass, onDrawn)

private:
    void press(Vec2 finger);
    void takeBack();
    void begin(Vec2 finger);
    void extend(Vec2 finger);
    bool canPassWhenDraw(Vec2 from, Vec2 to) const;
    void release(Vec2 finger);
    void makeLinePhysics();
    void makeAPoint(Vec2 place);

    HeldFinger finger;
    bool canDraw = false;
    std::optional<Vec2> touchDownPosition;  // of a press beside all things
    Ref<DrawnStroke> stroke;                // under the finger
};

}  // namespace physics_drawing
