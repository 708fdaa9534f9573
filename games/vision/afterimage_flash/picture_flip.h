#pragma once
// Each picture of a skin comes twice on white, with black after it, until two minutes are over.
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "games/vision/exercise.h"

namespace vision::afterimage_flash {

class PSTGameController : public Exercise {
public:
    Ref<SoundSource> audioSource;
    Ref<Toggle> ToggleMusic;
    Ref<Dropdown> DropdownSkin;
    Ref<Image> Item, BlackPanel;
    Ref<OpacityGroup> Controls;                // fade in the dark, where they would outshine the afterimage
    float showDuration = 3, hideDuration = 2;  // seconds

    float TotalTime = 120;  // left

    void ButtonMusic();  // of this exercise alone

    void created() override;
    Task<bool> prepare() override;
    Task<> intro() override;
    void begin(int) override;
    void frame() override;
    void ended(bool) override;
    FIELDS_OF(Exercise, audioSource, ToggleMusic, DropdownSkin, Item, BlackPanel, Controls, showDuration,
              hideDuration, ButtonMusic)

private:
    Routine SkinAssetBundleRequest();
    Routine VisibilityRoutine();
    void setLight(bool on);

    std::vector<Picture> Skins;  // empty until they are fetched
    bool isGame = false;
};

}  // namespace vision::afterimage_flash
