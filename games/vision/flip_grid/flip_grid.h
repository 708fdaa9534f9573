#pragma once
// A chart of tiny pictures for practice with flipper lenses: the child brings one into focus, flips, and goes
// on to the next, at its own pace or following a marker.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/world/content.h"

namespace vision::flip_grid {

class FlipBeatManager : public Component {
public:
    struct Skin {
        std::string Name;
        std::vector<Picture> Sprites;
        RECORD(Name, Sprites)
    };
    Data<std::vector<Skin>> Skins;
    std::vector<Sound> ClickClips;
    Sound StartClips, EndClips;
    Ref<SoundSource> AudioSource;
    Ref<Dropdown> DropdownSkin, DropdownLevel;
    Ref<Text> TextScale, TextTitle;
    Ref<Object> PanelMain, PanelGame, ImageTip;
    Ref<Grid> SkinManager;  // its children are the cells
    Ref<Object> cell;       // their template

    void ButtonHand();
    void ButtonSelf();
    void LoadScene();

    void started() override;
    void frame() override;
    FIELDS(Skins, ClickClips, StartClips, EndClips, AudioSource, DropdownSkin, DropdownLevel, TextScale,
           TextTitle, PanelMain, PanelGame, ImageTip, SkinManager, cell, ButtonHand, ButtonSelf, LoadScene)

private:
    void InitDropdownSkin();
    void SetGameText();
    void SetListSprites();
    void RandomTransform();
    void NextSelfSprite();
    Routine WaitStartGame();
    Routine WaitGameEnd();

    std::vector<Picture> _currentSprites;
    bool _isSelf = false;  // the marker is on its way
    float _timer = 0;
    int _index = 0;  // the marked cell
};

}  // namespace vision::flip_grid
