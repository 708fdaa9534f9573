#pragma once
// One tile of many has a slightly different colour. The child taps it before the question's time runs out.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/kit/kit_game.h"

namespace vision::color_choice {

class ColorChoice_Item;

class ColorChoice_Manager : public KitGame {
public:
    Ref<Dropdown> D_Level;  // option 0: three tiles a side, and so on
    Ref<Grid> GridLayoutGroup;
    Ref<ColorChoice_Item> Item;  // the tiles' template
    Ref<Text> TextGameCount;     // seconds left for the question
    std::vector<Picture> Skins;
    std::vector<Sound> TrueAudioClips, FlaseAudioClips;

    int Score = 100, AddScore = 0;
    float playTime = 180, pauseTime = 0;  // left for the game, for the question
    int timer = 0;                        // seconds for each question

    void Init(int diff);  // the level buttons
    void CooseTrue();
    void CooseFalse();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, D_Level, GridLayoutGroup, Item, TextGameCount, Skins, TrueAudioClips, FlaseAudioClips,
              Init)

private:
    void Refresh();

    std::vector<Ref<ColorChoice_Item>> _Items;
};

class ColorChoice_Item : public Component {
public:
    Ref<ColorChoice_Manager> Manager;
    Ref<::Image> Image;
    bool IsColor = false;  // the odd one

    void CooseButton();
    FIELDS(Manager, Image, CooseButton)
};

}  // namespace vision::color_choice
