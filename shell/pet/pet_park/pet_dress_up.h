#pragma once
// The panel in which the child chooses the pet's skin.
#include "core/media/vector_anim.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "shell/pet/pet_park/pet_park_config.h"

namespace pet::pet_park {

class PetDressUpList;

// The card of one skin. It is used again for other skins, and then drops what comes for the one before.
class PetDressUpItem : public Component {
public:
    Ref<Text> Textlevel, TextName;
    Ref<Object> Selset, Unlocked;  // the marks of the chosen card and of a locked one
    Ref<Image> thumbnail;
    Picture standIn;  // until the thumbnail is there
    Ref<PetDressUpList> DressUpList;

    void InitItem(const PetParkConfig::SkinList& config, bool isDefault);
    void ButtonOnClick();
    void SaveSkinAnim();
    FIELDS(Textlevel, TextName, Selset, Unlocked, thumbnail, standIn, DressUpList, ButtonOnClick)

private:
    Routine GetAnimator();
    Routine GetTextureLoad();
    void preview();

    PetParkConfig::SkinList _config;
    std::string _json;
    int latest = 0;
};

class PetDressUpList : public Component {
public:
    Ref<Toggle> TogglePet;
    Ref<Object> DressUpItem, Content, nothing;
    Ref<ScrollView> scroll;
    Ref<VectorAnimPlayer> PlayerV2;
    std::string thumbnailLabel;    // in the log of downloads
    bool reloadAfterSave = false;  // the park, for its new model

    void InitPetDressUpList();
    void UpRestPetDressUpItem(Ref<Toggle> tg);  // loads its tab
    void select(Ref<PetDressUpItem> item);
    void InitRightAnim(const std::string& json) { PlayerV2->InitVectorAnim("右边装扮", json); }
    void ButtonSaveSkinAnim();
    FIELDS(TogglePet, DressUpItem, Content, nothing, scroll, PlayerV2, thumbnailLabel, reloadAfterSave,
           UpRestPetDressUpItem, ButtonSaveSkinAnim)

private:
    void OpenTypeDefaultSkinList();
    void OpenSkinList();
    void CreatPetDressUpItem(const std::vector<PetParkConfig::SkinList>& list);

    Ref<PetDressUpItem> _item;
};

class PetDressUpView : public Component {
public:
    Ref<PetDressUpList> DressUpList;
    Ref<Text> TextUserLevel;

    void OpenPetDressUpPanel();
    void ButtonClosePanel();
    FIELDS(DressUpList, TextUserLevel, OpenPetDressUpPanel, ButtonClosePanel)
};

}  // namespace pet::pet_park
