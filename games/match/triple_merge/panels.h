#pragma once
// The panel that sells tools, and the menu with its honours.
#include "engine/ui/text.h"
#include "engine/world/signal.h"
#include "games/match/triple_merge/pieces.h"

namespace match::triple_merge {

class TF_PanelBuyItem : public Component {
public:
    Ref<TF_Resources> resources;
    Ref<Text> lbName, lbCost, lbDetail;
    Ref<Image> picture;
    Ref<Object> btnYes;
    int bombcost = 125, shovecost = 250;
    Signal<> closed;

    void RefreshInfo(int tool);  // and opens
    void OnClick(bool yes);
    FIELDS(resources, lbName, lbCost, lbDetail, picture, btnYes, bombcost, shovecost, OnClick)

private:
    int price() const;

    int cBuyItem = 0;
};

// In the scene TF_GameMenu; the scene of this name is the board.
class TF_MainMenu : public Component {
public:
    Data<FarmLooks> looks;
    Ref<Object> PanelHonor, entries, entry;

    void created() override;
    void OpenPanelHonor() { PanelHonor->setOn(true); }
    void Loadnewlevel(std::string levelname) { loadScene(levelname); }
    FIELDS(looks, PanelHonor, entries, entry, OpenPanelHonor, Loadnewlevel)
};

}  // namespace match::triple_merge
