#pragma once
// Triple merge: the child places farm items, and three equal ones side by side become the next. A first tap
// shows what would merge, a second one on the same cell places the item.
#include "games/match/triple_merge/board_view.h"
#include "games/match/triple_merge/item_slots.h"
#include "games/match/triple_merge/panels.h"

namespace match::triple_merge {

class TF_TouchGame : public Component {
public:
    Ref<TF_Resources> resources;
    Ref<BoardView> view;
    Ref<ItemSlots> slots;
    Ref<TF_PanelBuyItem> PanelBuyItem;
    Ref<Object> PanelOver, Redplus2, Redplus3;
    Ref<Text> TextGameScore, TextGameCoin, TextOverScore, TextOverBest;

    Farm farm;
    int cScore = 0;
    bool isFail = false;

    void started() override;
    void OnBoardTap(Cell cell);
    void TouchReady(int type);
    void TouchItems(std::string itemName);
    void LoadScene(bool mian);
    FIELDS(resources, view, slots, PanelBuyItem, PanelOver, Redplus2, Redplus3, TextGameScore, TextGameCoin,
           TextOverScore, TextOverBest, TouchReady, TouchItems, LoadScene)

private:
    int held() const { return slots->codes.cJewNo; }
    void set(Cell cell, int code);
    void SyncCJew();

    void tapEmpty(Cell cell);
    void tapOccupied(Cell cell);
    void place(Cell cell);
    void combine(const Merge& merge);
    void useTool(Cell cell);
    void openReward(Cell cell);

    void milk(const std::vector<Cell>& herd);
    void CheckMonster();
    void moveCows();

    void ShowScore(int tscore);
    void showAndSave();
    void GameOver();

    std::optional<Cell> cBlock;  // the empty cell on which the next tap places
};

}  // namespace match::triple_merge
