#pragma once
// The board on the screen. It keeps no score and no goal: it only tells what each touch did.
#include "engine/draw/sprite.h"
#include "engine/world/routine.h"
#include "engine/world/signal.h"
#include "games/match/group_popping/groups.h"

namespace match::group_popping {

class P_S_GameBoardManager;

class P_S_GameBoardItem : public Component {
public:
    Ref<Sprite> sprite;           // a child, so that a swollen item takes no touches from its neighbours
    float moveTotalTime = 0.25f;  // of a slide

    Cell cell;
    Ref<P_S_GameBoardManager> gameboardManager;

    void NewXY(Cell to);
    void SetSelected(bool tf);

    void pointerEnter(const Pointer&) override;
    void pointerExit(const Pointer&) override;
    void pointerDown(const Pointer&) override;
    FIELDS(sprite, moveTotalTime)
};

enum class P_S_GameBoardEventType { GAME_ITEMS_MATCHED, GAME_ITEMS_NO_MATCH, LEVEL_CLEARED };

struct P_S_GameBoardEventData {
    P_S_GameBoardEventType EventType;
    Ref<P_S_GameBoardItem> ClickedItem{};
    std::vector<Ref<P_S_GameBoardItem>> RelatedItems{};  // they still stand in their places
};

class P_S_GameBoardManager : public Component {
public:
    int BoardWidth = 13, BoardHeight = 11;
    float PaddingX = 0.1f, PaddingY = 0.1f;  // between two items, each of which is 1 wide
    Ref<P_S_GameBoardItem> item;             // template
    Signal<P_S_GameBoardEventData> OnGameBoardChange;

    // Deals the first pictures of a skin: so many of them, at least two and at most all.
    void SetupBoard(const std::vector<std::string>& names, int MaxSpriteIndex);
    Ref<P_S_GameBoardItem> GetAt(Cell cell) const;
    int GetRemainingItemCount() const { return int(currentGameItems().size()); }
    const Values& values() const { return grid; }
    Vec3 placeOf(Cell cell) const { return {cell.x * (1 + PaddingX), cell.y * (1 + PaddingY), 0}; }

    void HandleGameBoardItemSelect(P_S_GameBoardItem& gbi);
    void HandleGameBoardItemClicked(P_S_GameBoardItem& gbi);
    void DeselectAll();
    FIELDS(BoardWidth, BoardHeight, PaddingX, PaddingY, item)

private:
    std::vector<Ref<P_S_GameBoardItem>> currentGameItems() const;
    Routine BoardCompressCheck();
    void follow(const std::vector<Slide>& slides);

    Values grid;
    CellBoard<Ref<P_S_GameBoardItem>> gameboardItems;
    bool boardLocked = false;
};

}  // namespace match::group_popping
