#pragma once
// Between two scenes of a game.
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace road_runners {

class LoadingManager : public Component {
public:
    static inline std::string target;  // the scene that it opens; none: the game's home
    static inline Picture background;  // of what comes; none: the scene's own

    Ref<Text> loadingPercentText;
    Ref<ProgressBar> loadingSliderImage;  // none where no progress is told
    Ref<Image> picture;                   // shows the background
    Ref<Object> ImageBg1, ImageBg2;       // take turns; may be missing

    void started() override;
    void frame() override;
    FIELDS(loadingPercentText, loadingSliderImage, picture, ImageBg1, ImageBg2)

private:
    Routine CRLoadScene();
    Routine showDots();
    void SetLoadingAmount(float amount);

    std::string next;
    float waited = 0;
};

}  // namespace road_runners
