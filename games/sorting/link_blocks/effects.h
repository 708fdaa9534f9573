#pragma once
// The game's own colours, pictures and sounds.
#include "engine/draw/picture.h"
#include "engine/media/sound.h"
#include "engine/world/timers.h"
#include "games/sorting/link_blocks/level.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting::link_blocks {

class FruitTowerVisualManager : public Manager<FruitTowerVisualManager> {
public:
    std::vector<Color> LineColors;  // both in the order of the blocks' colours
    std::vector<Picture> BlockSprites;
    Ref<Object> confetti;

    Color GetLineColor(FruitTowerBlockColor color) const { return LineColors.at(size_t(color)); }
    const Picture& GetBlockSprite(FruitTowerBlockColor color) const { return BlockSprites.at(size_t(color)); }
    void ShakeCamera(float duration, float strength, int vibrato);  // one at a time

    void started() override;
    FIELDS(LineColors, BlockSprites, confetti)

private:
    Vec3 camOriginalPos{0};
    bool cameraShaking = false;
};

class FruitTowerAudioManager : public Manager<FruitTowerAudioManager> {
public:
    Sound blockPopSound, blockPopSound2, splashSound, superComboSound;
    std::vector<Sound> popMallet;  // rising notes
    float popPitch = 1;            // climbs while pops follow each other quickly

    void PlayBlockPopSound();
    void PlayPopMallet(int index);
    void PlaySplashSound();
    void PlaySuperComboSound();

    FIELDS(blockPopSound, blockPopSound2, splashSound, superComboSound, popMallet, ResetPopPitch)

private:
    void ResetPopPitch() { popPitch = 1; }

    int64_t popFrame = -1;
    int popsInFrame = 0;
};

}  // namespace sorting::link_blocks
