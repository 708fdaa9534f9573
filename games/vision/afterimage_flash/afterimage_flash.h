#pragma once
// Two minutes of light and dark in turn: the child stares at a picture, then finds its afterimage on black.
#include "engine/base/json.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/vision/exercise.h"

namespace vision::afterimage_flash {

class FlashCycle : public Exercise {
public:
    Ref<::SoundSource> SoundSource;
    Sound Clip;                                 // tells that a picture is there again
    float IntervalLight = 5, IntervalDark = 3;  // seconds
    Ref<Object> BlackMask;

    void frame() override;
    FIELDS_OF(Exercise, SoundSource, Clip, IntervalLight, IntervalDark, BlackMask)

protected:
    void StartGame();
    virtual void DisplayPic() = 0;

private:
    Routine ShowPic();

    float _time = 0;
};

// One picture at a time, each at another place. The next run goes on with the next group.
class AEManager : public FlashCycle {
public:
    struct SkinGroup {
        std::vector<std::string> Sprites;  // one for each slot, by name: only what is shown is read
        RECORD(Sprites)
    };
    std::vector<Ref<Image>> Imgs;
    Data<std::vector<SkinGroup>> Skins;

    void begin(int) override;
    FIELDS_OF(FlashCycle, Imgs, Skins)

private:
    void DisplayPic() override;

    int Round = 0, Number = 0;  // the group and the slot that come next
};

// Four pictures at a time, drawn from one of the common skins.
class AImproveManager : public FlashCycle {
public:
    Ref<Dropdown> SkinDropdown;
    std::vector<Ref<Image>> Pic;

    void created() override;
    Task<bool> prepare() override;
    void begin(int) override;
    FIELDS_OF(FlashCycle, SkinDropdown, Pic)

private:
    void DisplayPic() override;

    std::vector<Picture> Skin;
};

}  // namespace vision::afterimage_flash
