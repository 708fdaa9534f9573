#pragma once
// Dress up: the child dresses a doll from a trunk, for as long as it likes.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/toggle.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/dress_up/content_item.h"

namespace physics_drawing::dress_up {

// One kind of clothes, with its tab on the trunk.
struct DressUpCategory {
    std::string TabName;
    Ref<Toggle> TargetTabBtn;
    Ref<Image> TargetImage;            // on the doll
    Ref<Object> CustomItemTemplate;    // in place of the usual one
    Picture CustomNoneSprite;          // what the doll wears without any of them
    std::vector<Picture> hiddenUnder;  // gowns and coats from which none of it may peep out
    bool isRandom = false;             // the die chooses one
    bool isReset = true;               // the broom takes them off
    int MultiSelectCount = 1;          // so many are worn at once
    bool isColorWheel = false;
    std::vector<Color> PresetColors;
    std::vector<int> SelectionList;  // what the doll wears, the oldest first
    Color SelectionColor;
    std::vector<Picture> SpriteList;
    std::vector<Picture> SpriteIconList;  // for pieces that are too small in their own pictures
    RECORD(TabName, TargetTabBtn, TargetImage, CustomItemTemplate, CustomNoneSprite, hiddenUnder, isRandom,
           isReset, MultiSelectCount, isColorWheel, PresetColors, SelectionList, SelectionColor, SpriteList,
           SpriteIconList)

    std::vector<Ref<ShiningNotesContentItem>> ContentItems;
};

class ShiningNotesManager : public KitGame {
public:
    std::vector<DressUpCategory> CategoriesTab;
    Ref<Object> ContentItems;      // the template of a piece in the trunk
    Ref<Object> ContentContainer;  // holds those of all kinds
    Picture NoneSprite;
    Ref<ShiningNotesSkinColorView> skin;
    Ref<ShiningNotesColorPickerObjView> ColorPickerObj;
    Ref<Object> SetButtons;
    Ref<Object> stage, doll, applause;
    Sound showSound;

    void ButtonGameStart();
    void ToggleShow(bool toggle);
    void ButtonRandomContent();
    void ButtonResetContent();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, CategoriesTab, ContentItems, ContentContainer, NoneSprite, skin, ColorPickerObj,
              SetButtons, stage, doll, applause, showSound, ToggleShow, ButtonRandomContent,
              ButtonResetContent)

private:
    void InitializeTabContent(DressUpCategory& category);
    void TabSelect(DressUpCategory& category);
    static void VisualizeAllContentStatus(DressUpCategory& category);
    void takeOff(DressUpCategory& category);
    void select(DressUpCategory& category, int contentIndex, bool selected);
    void hideCovered();
    void dressed();
    void moveStage();
};

}  // namespace physics_drawing::dress_up
