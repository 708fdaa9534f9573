/*
 * Sells tools for coins and fills the list of honours. RefreshInfo() notes the tool that price()
 * and OnClick() go by, so it must run before a click. Either answer closes the panel and fires
 * closed, on which the board refreshes and saves.
 */
#include "games/match/triple_merge/panels.h"

#include "games/match/triple_merge/game_data.h"

namespace match::triple_merge {
namespace {
// The menu lists the honours in this order.
constexpr int honoured[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, Code::bucket, Code::milk};
}

int TF_PanelBuyItem::price() const { return cBuyItem == Code::bomb ? bombcost : shovecost; }

void TF_PanelBuyItem::RefreshInfo(int tool) {
    cBuyItem = tool;
    lbName->text = tool == Code::bomb ? "炸弹" : "铲子";
    lbDetail->text = tool == Code::bomb ? "移除任何物体,如果是奶牛,则把奶牛变成牛奶桶。"
                                        : "挖掉所选物体,并把它作为当前物件,可被下次使用。";
    lbCost->text = toText(price());
    picture->picture = resources->looks->pictureOf(tool);
    btnYes->setOn(TF_GameData::coins().covers(price()));
    object().setOn(true);
}

void TF_PanelBuyItem::OnClick(bool yes) {
    resources->PlaySfx("select");
    // Coins go first, and the tool is added only if spend() succeeds.
    if (yes && TF_GameData::coins().spend(price())) TF_GameData::owned(cBuyItem).add(1);
    object().setOn(false);
    closed();
}

void TF_MainMenu::created() {
    for (int code : honoured) {
        Ref<Object> made = copy(entry, entries);
        made->find("Picture")->get<Image>()->picture = looks->pictureOf(code);
        made->find("Label")->get<Text>()->text = "x" + std::to_string(TF_GameData::made(code));
    }
}

}  // namespace match::triple_merge
