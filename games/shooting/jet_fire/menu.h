#pragma once
// Where a run begins, and where its coins buy other children.
#include "engine/ui/slider.h"
#include "engine/world/scene_load.h"
#include "games/kit/shop_page.h"

namespace shooting::jet_fire {

class JetFireMenuScript : public Component {
public:
    Ref<Object> playSection, shopSection, loading;
    Ref<ProgressBar> loadingProgress;
    std::vector<Picture> characters;
    std::vector<std::string> names;
    Ref<Image> chosen;  // on the start page

    void PlayGameBtn_Onclick();
    void ShopBtn_Onclick();
    void MenuBtn_Onclick();

    void started() override { MenuBtn_Onclick(); }
    void frame() override;
    FIELDS(playSection, shopSection, loading, loadingProgress, characters, names, chosen, PlayGameBtn_Onclick,
           ShopBtn_Onclick, MenuBtn_Onclick)

private:
    std::shared_ptr<SceneLoad> load;  // of the run
};

}  // namespace shooting::jet_fire
