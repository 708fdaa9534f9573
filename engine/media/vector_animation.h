#pragma once
#include "engine/draw/picture.h"
#include "engine/world/routine.h"
#include "engine/world/signal.h"

// Plays a Lottie animation in the Sprite or Image on the same object: all of it, or one of its named
// stretches.
class VectorAnimation : public Component {
public:
    bool playing = true;
    bool loop = true;              // or it stops after one round,
    bool rewind = true;            // at its start again or at its end
    double time = 0;               // seconds from the animation's start
    Signal<std::string> finished;  // at the end of every round, with the stretch's name

    // False when it can't be read: then nothing changes. Of several, the last one counts. With a stretch, the
    // first round plays from `time` to the stretch's end. An unknown or empty name means all of it.
    Task<bool> open(std::string json, std::string stretch = {});
    void choose(const std::string& stretch);  // shows its first frame and waits there

    std::string stretch() const;  // empty for all of it
    double frameRate() const;
    double length() const;  // of all of it, in seconds

    void frame() override;
    void lateFrame() override;

    FIELDS(playing, loop, rewind, finished, choose)

private:
    struct Lottie;

    std::shared_ptr<Lottie> lottie;
    std::string chosen;
    Picture picture;
    int latest = 0;  // of the animations that were opened
};
FIELDS_IN_SOURCE(VectorAnimation)
