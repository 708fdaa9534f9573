#pragma once
// How one screen of the game gives way to another: it gets dark, they change, and it gets light again.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/world/tween.h"

namespace action::chicken_defence {

class PeotectChickenUIFacade : public Component {
public:
    Ref<Image> maskImage;
    Ref<Object> GameLoadPanel;  // answers a press at once, when a level or the choice of levels is to come
    Sound Button;               // of all buttons

    void ChangeSceneState(std::function<void()> swap);

    void created() override;
    FIELDS(maskImage, GameLoadPanel, Button)

private:
    Tween fade(Color from, Color to);
    void HideMask();

    // The scene that a change opens begins in the dark.
    static inline bool isDark = false;
};
PeotectChickenUIFacade& screens();

class PeotectChickenStartLoadPanel : public Component {
public:
    // Whoever comes from a level to choose another one passes by here and the title.
    static inline bool leadsToLevels = false;

    Ref<ProgressBar> loadingImg;
    Ref<Text> loadingTxt;
    Ref<Object> mainPanel, levels;
    bool initPlayerManager = false;  // for trying out: without what is stored

    void started() override;
    FIELDS(loadingImg, loadingTxt, mainPanel, levels, initPlayerManager)

private:
    Routine load();
};

}  // namespace action::chicken_defence
