#pragma once
// How small a picture does the child still know from afar? A grown-up sets the drill up and may count the
// answers.
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/routine.h"
#include "shell/courses/hyperopia_drill/drill.h"

namespace courses::hyperopia_drill {

// A drill lasts while this is shown. Hiding it sends and stores what was done.
class QH_DrillPanel : public Component {
public:
    Ref<Text> Text_Self, Title, Text_Tip;
    Ref<Image> OnlyImage, Img_Self;
    std::vector<Picture> OnlyImageSprites;  // the mode's icon: manual, automatic
    Ref<Object> But_Top, But_Down, But_True, But_False;
    Ref<Object> Waiting, Missing;  // in place of pictures that are on their way, or did not come

    Routine StartGameTran(int skinIndex, QH_Data record, std::vector<std::string> levels);
    void ButtonSelfOnClick() { setAutomatic(!automatic); }
    void DownOrTopOnClick(bool forward);
    void TrueOrFalseOnClick(bool right);

    void enabled() override { setAutomatic(true); }
    void frame() override;
    void disabled() override;
    FIELDS(Text_Self, Title, Text_Tip, OnlyImage, Img_Self, OnlyImageSprites, But_Top, But_Down, But_True,
           But_False, Waiting, Missing, ButtonSelfOnClick, DownOrTopOnClick, TrueOrFalseOnClick)

private:
    void setAutomatic(bool on);
    void show(const std::string& picture);

    std::optional<Drill> drill;  // none until its pictures are here
    std::vector<std::string> SpriteList;
    int Versio = 0;  // the skin
    bool automatic = true;
    float timer = 0;
};

class QH_ConfigPanel : public Component {
public:
    Ref<Dropdown> VersionDropdown, DistanceDropdown, StartPlanDropdown, EndPlanDropdown, EyeDropdown,
        EyeDistanceDropdown;
    Ref<Object> Text_Tip;
    Ref<QH_DrillPanel> DrillPanel;

    void But_Affirm();
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);
    void ButBack();

    void started() override;
    FIELDS(VersionDropdown, DistanceDropdown, StartPlanDropdown, EndPlanDropdown, EyeDropdown,
           EyeDistanceDropdown, Text_Tip, DrillPanel, But_Affirm, OpenObject, CloseObject, ButBack)

private:
    Routine warn();
};

class QH_HistoryPanel : public Component {
public:
    Ref<Object> Item, Content, Image_NoData;

    static void SetItem(Object& row, const QH_Data& record, int number);

    void enabled() override;
    FIELDS(Item, Content, Image_NoData)
};

}  // namespace courses::hyperopia_drill
