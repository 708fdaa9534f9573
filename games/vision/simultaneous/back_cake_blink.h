#pragma once
// Lets a thing blink when the training's settings choose its side: `BackCakeBlink: {side: player}`, and no
// code. The sprites and images of its object and of all below it fade softly and come back, at most 1.25
// times a second, and all in step. The game tints and fades them as ever, and may switch this off for a
// while.
#include "engine/base/color.h"
#include "engine/world/component.h"

namespace vision {

class SimuTrainSet;

class BackCakeBlink : public Component {
public:
    enum class Side { player, other };

    Side side = Side::other;
    bool changesEyes =
        false;  // it comes back in the other eye's colour each time, but for the one-colour mode

    bool blinks() const;

    void enabled() override { lastBeat.reset(); }
    void lateFrame() override;
    void disabled() override;
    FIELDS(side, changesEyes)

private:
    // A tint, with the opacity that the game gave it and the one that was written over that.
    struct Part {
        Ref<Component> visible;
        Color* color;
        float given, written;
    };
    void gather(Object& from);
    void dim(float brightness);

    mutable Ref<SimuTrainSet> settings;
    std::vector<Part> parts;
    std::optional<int> lastBeat;
};

}  // namespace vision
