#pragma once
#include "engine/draw/clip.h"
#include "engine/world/routine.h"

namespace vision::hidden_objects {

// One thing in the play area. Its first child carries its picture, and that is what its clips move.
class HOGHiddenObject : public Component {
public:
    bool isHidden = false;  // still to be found
    NamedClip animationIntro, animationHint, animationFind;

    Routine DelayAnimation(float delayValue);
    void Hidden(bool hiddenValue) { isHidden = hiddenValue; }
    void ObjectIntro() { play(animationIntro); }
    void ObjectHint() { play(animationHint); }

    void pointerDown(const Pointer&) override;
    FIELDS(isHidden, animationIntro, animationHint, animationFind, Hidden, ObjectIntro, ObjectHint)

private:
    float play(const NamedClip& clip);  // answers how long it takes
};

}  // namespace vision::hidden_objects
