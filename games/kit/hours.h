#pragma once
#include "engine/draw/sprite.h"
#include "engine/ui/image.h"

// The light of a place goes on as the hours do, so that a long game doesn't always look the same. On the
// place, and whatever else it shines on: Play/Background: {Hours: {lights: [FFFFFF, FFD8C8], sprites:
// Far/Look}}. Where the place is no image, it shines on the sprites alone.
class Hours : public Component {
public:
    std::vector<Color> lights;  // one after the other, and again
    std::vector<Ref<Sprite>> sprites;
    float time = 4;  // seconds from one to the next

    void show(int hour);
    FIELDS(lights, sprites, time)

private:
    int shown = 0;
};
