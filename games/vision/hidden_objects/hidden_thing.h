#pragma once
#include "engine/draw/clip.h"
#include "engine/world/routine.h"

namespace vision::hidden_objects {

// One thing in the play area. Its first child carries its picture, and that is what its clips move.
class HOGHiddenObject : public Component {
public:
    bool isHidden = false;  // still to be found
    float iconRotation = 0;
    NamedClip animationIntro, animationHint, animationFind, animationIcon;

    Routine DelayAnimation(float delayValue);
    void Hidden(bool hiddenValue) { isHidden = hiddenValue; }
    void ObjectIntro() { play(animationIntro); }
    void ObjectHint() { play(animationHint); }
    void ObjectFind() { play(animationFind); }
    void ObjectIcon() { play(animationIcon); }
    void SetIconRotation();

    void pointerDown(const Pointer&) override;
    FIELDS(isHidden, iconRotation, animationIntro, animationHint, animationFind, animationIcon, Hidden,
           ObjectIntro, ObjectHint, ObjectFind, ObjectIcon, SetIconRotation)

private:
    float play(const NamedClip& clip);  // answers how long it takes
};

}  // namespace vision::hidden_objects
