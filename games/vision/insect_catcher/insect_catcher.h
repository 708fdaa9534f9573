#pragma once
// Insects and rubbish fall from the sky; the child slides a net under the insects.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/graphic.h"
#include "engine/world/pool.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::insect_catcher {

// On the net.
class InsectCatcherManager : public SimultaneousVisionUI {
public:
    Ref<Object> Product, sky;      // its copies go below the second
    std::vector<Picture> Sprites;  // three kinds of rubbish, then the insects
    Ref<OpacityGroup> MoreImage;
    Sound ClipTrue, ClipFalse, moreSound;
    Ref<Particles> sparks;

    void GameStart() override;
    void playFrame() override;
    void ended(bool won) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(SimultaneousVisionUI, Product, sky, Sprites, MoreImage, ClipTrue, ClipFalse, moreSound, sparks)

private:
    void GetProduct();
    void SetProduct(Object& go);
    void MoreProduct();

    Pool Products;
    float _wide = 0, _high = 0;
};

}  // namespace vision::insect_catcher
