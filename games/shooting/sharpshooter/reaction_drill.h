#pragma once
// Load the gun, wait for the target, and fire: the screen tells how long it took.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/shooting/sharpshooter/cork_gun.h"

namespace shooting::sharpshooter {

class ReactionDrill : public Component {
public:
    std::vector<std::string> SkinList;  // names of pictures; the one after the shot ends in -hit
    Ref<Text> TextFanYin;
    Ref<Image> ImageFanYin;
    Ref<CorkGun> gun;
    Ref<Object> loaded;        // the cork in the gun
    Ref<Object> stars, cross;  // templates: for a hit and a shot that came too early
    Sound load, hit, dry;

    void ButShangZiDan();
    void ButKaiQiang();

    void enabled() override;
    void frame() override;
    FIELDS(SkinList, TextFanYin, ImageFanYin, gun, loaded, stars, cross, load, hit, dry, ButShangZiDan,
           ButKaiQiang)

private:
    Routine waitForTarget();

    Routine waiting;
    std::string skin;
    bool clockRuns = false;
    float time = 0;
};

}  // namespace shooting::sharpshooter
