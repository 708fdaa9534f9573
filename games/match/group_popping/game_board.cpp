/*
 * Deals a grid of pictures and turns pointer touches into events. Two boards of one size run side
 * by side, the names in grid and the items in gameboardItems, and a change to one must reach the
 * other. A click on a group empties its cells, sends the matched event, destroys the items and
 * locks the board. After a short wait the coroutine closes the gaps, unlocks and checks whether a
 * group is left.
 */
#include "games/match/group_popping/game_board.h"

#include "engine/base/random.h"
#include "engine/world/tween.h"
#include "games/kit/glasses.h"

namespace match::group_popping {

namespace {
constexpr float BOARD_COMPRESS_DELAY = 0.15f;
constexpr Vec3 SELECTED_SCALE = {1.2f, 1.2f, 1};
constexpr int fewestColors = 2;
}  // namespace

using enum P_S_GameBoardEventType;

void P_S_GameBoardManager::SetupBoard(const std::vector<std::string>& names, int MaxSpriteIndex) {
    for (auto& left : object().children()) destroy(left);
    // At least two kinds, but no more than there are names: with 6 names, 9 asked gives 6 and 1
    // asked gives 2. The result may equal names.size(), so randomInt must leave out its upper end.
    const int maxSpriteIndex = std::min(std::max(MaxSpriteIndex, fewestColors), int(names.size()));
    grid = {BoardWidth, BoardHeight};
    gameboardItems = {BoardWidth, BoardHeight};
    for (Cell cell : grid.cells()) {
        const int drawn = randomInt(0, maxSpriteIndex);
        Ref<P_S_GameBoardItem> one = copy(item, Ref<Object>(object()));
        one->object().name = "Sprite_" + names[drawn];
        one->object().setLocalPosition(placeOf(cell));
        one->sprite->picture = findPicture(names[drawn]);
        one->sprite->color = eyeColor(drawn);
        one->cell = cell;
        one->gameboardManager = this;
        grid[cell] = names[drawn];
        gameboardItems[cell] = one;
    }
    boardLocked = false;
}

Ref<P_S_GameBoardItem> P_S_GameBoardManager::GetAt(Cell cell) const {
    return gameboardItems.contains(cell) ? gameboardItems[cell] : Ref<P_S_GameBoardItem>();
}

std::vector<Ref<P_S_GameBoardItem>> P_S_GameBoardManager::currentGameItems() const {
    std::vector<Ref<P_S_GameBoardItem>> items;
    for (Cell cell : gameboardItems.cells())
        if (gameboardItems[cell]) items.push_back(gameboardItems[cell]);
    return items;
}

// ---- Touches

void P_S_GameBoardManager::HandleGameBoardItemSelect(P_S_GameBoardItem& gbi) {
    gbi.SetSelected(true);
    // A lone item gets an empty list here, which is why it is scaled by itself first.
    for (Cell cell : SetAllNeighbors(grid, gbi.cell)) gameboardItems[cell]->SetSelected(true);
}

void P_S_GameBoardManager::DeselectAll() {
    for (auto& one : currentGameItems()) one->SetSelected(false);
}

void P_S_GameBoardManager::HandleGameBoardItemClicked(P_S_GameBoardItem& gbi) {
    if (boardLocked) return;
    const std::vector<Cell> friends = SetAllNeighbors(grid, gbi.cell);
    if (friends.empty()) return OnGameBoardChange({GAME_ITEMS_NO_MATCH, gbi});

    P_S_GameBoardEventData matched{GAME_ITEMS_MATCHED, gbi};
    for (Cell cell : friends) {
        grid[cell].clear();
        // The cell is left null, so GetAt() and the remaining count no longer see the item, while
        // the event still holds it.
        matched.RelatedItems.push_back(std::exchange(gameboardItems[cell], {}));
    }
    // Listeners read the position and sprite of these items, so they must hear of them before the
    // items are destroyed.
    OnGameBoardChange(matched);
    for (auto& one : matched.RelatedItems) destroy(one->object());
    boardLocked = true;
    BoardCompressCheck();
}

Routine P_S_GameBoardManager::BoardCompressCheck() {
    co_await seconds(BOARD_COMPRESS_DELAY);
    // The slides to the right start from cells that the vertical ones have filled, so the items
    // have to follow in this order.
    follow(CompressVertical(grid));
    follow(CompressRight(grid));
    boardLocked = false;
    // Sent when no group is left, even with lone items still standing; the listener judges whether
    // that is enough.
    if (!AnyoneWithNeightbors(grid)) OnGameBoardChange({LEVEL_CLEARED, {}, currentGameItems()});
}

void P_S_GameBoardManager::follow(const std::vector<Slide>& slides) {
    for (auto [from, to] : slides) {
        gameboardItems[to] = std::exchange(gameboardItems[from], {});
        gameboardItems[to]->NewXY(to);
    }
}

// ---- One item

void P_S_GameBoardItem::NewXY(Cell to) {
    // The cell changes at once while the picture is still on its way, so a click during the slide
    // already counts for the new place.
    cell = to;
    moveLocalTo(object(), gameboardManager->placeOf(to), moveTotalTime).alone();
}

void P_S_GameBoardItem::SetSelected(bool tf) {
    sprite->object().setLocalScale(tf ? SELECTED_SCALE : Vec3(1));
}

void P_S_GameBoardItem::pointerEnter(const Pointer&) { gameboardManager->HandleGameBoardItemSelect(*this); }
void P_S_GameBoardItem::pointerExit(const Pointer&) { gameboardManager->DeselectAll(); }
void P_S_GameBoardItem::pointerDown(const Pointer&) { gameboardManager->HandleGameBoardItemClicked(*this); }

}  // namespace match::group_popping
