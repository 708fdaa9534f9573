#pragma once
#include "engine/draw/picture_files.h"
#include "engine/world/routine.h"

// Plays an animated GIF, over and over, in the Sprite or Image on the same object.
class AnimatedPicture : public Component {
public:
    float speed = 1;

    // From its first frame on, once it is decoded. False when it is no GIF: then nothing changes.
    Task<bool> open(Bytes file);

    void frame() override;

    FIELDS(speed)

private:
    void show(size_t number);

    Bytes gif;
    std::optional<GifFrames> frames;  // those after the shown one
    std::vector<double> lengths;      // seconds
    size_t shown = 0;
    double shownFor = 0;
    Picture picture;
    Pixels spare;  // whose room takes the next frame
};
FIELDS_IN_SOURCE(AnimatedPicture)
