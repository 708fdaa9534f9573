#pragma once
// The child looks at one picture after another, small and then large. The blurred land behind it gives the
// eyes nothing else to focus on.
#include "engine/base/json.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"

namespace vision::flip_relax {

struct FlipBeatConfig {
    struct Stall {
        std::string Name;
        float Dim = 0;  // how far the backdrop runs together, in its own pixels
        RECORD(Name, Dim)
    };
    struct Skin {
        std::string Name;
        std::vector<std::string> Sprites;  // by name: only what is shown is read
        RECORD(Name, Sprites)
    };
    std::vector<Stall> Stalls;
    std::vector<Skin> Skins;
    float BigIconTime = 2, SmarIconTime = 3, GroupWaitTime = 2;  // seconds
    RECORD(Stalls, Skins, BigIconTime, SmarIconTime, GroupWaitTime)
};

class FlipBeatMgr : public Component {
public:
    Data<FlipBeatConfig> Config;
    int _stallIndex = 0;
    Ref<Dropdown> DropdownSkin;
    Ref<Image> SmarIcon, BigIcon;
    std::vector<std::string> Bg;
    Ref<Image> backdrop;  // shows one of them
    Ref<Object> startPage, playPage;

    void StartRelaxation();
    void BtnBack();

    void started() override;
    FIELDS(Config, _stallIndex, DropdownSkin, SmarIcon, BigIcon, Bg, backdrop, startPage, playPage,
           StartRelaxation, BtnBack)

private:
    Routine StartTrainImage();

    std::vector<std::string> _sprites;
};

}  // namespace vision::flip_relax
