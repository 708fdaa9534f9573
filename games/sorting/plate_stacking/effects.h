#pragma once
// What is seen and heard around the plates.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "games/sorting/plate_stacking/plate.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::plate_stacking {

void showCount(const PlateStackedItem& lowestOfRun, int count);
void puffOfSmoke(const PlateStackedItem& plate, int number);  // its number among those that clear

// The number over a stack.
class PlateStackedInfoText3D : public Component {
public:
    Ref<WorldText> text;
    Ref<Sprite> Bg;

    void SetText(const std::string& txt, std::optional<Color> bgColor = {});

    void lateFrame() override;
    FIELDS(text, Bg)
};

class PlateStackedParticleColorSetter : public Component {
public:
    std::vector<Ref<Particles>> particles;

    void MakeColor(Color color);

    FIELDS(particles)
};

class PlateSounds : public Manager<PlateSounds> {
public:
    Sound clickSound, destroySound;

    void PlayClickSound();
    void PlayPopSound(int idx, float delay);  // each of a run louder
    void PlayDestroySound(int idx);           // each of a clear lower

    FIELDS(clickSound, destroySound)
};

}  // namespace sorting::plate_stacking
