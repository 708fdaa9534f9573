/*
 * Runs the game on the board: taps and buttons change the farm, the view and the slots, then
 * showAndSave() shows the counters and stores the game. A first tap on an empty cell notes it in
 * cBlock and previews the merge; a second places the held item, checks the cows and then the end
 * of the game. Tools work on occupied cells instead, also with two taps. The cows walk a moment
 * later, from a timer. Once isFail is set, the board and the slots ignore taps and nothing more is
 * saved.
 */
#include "games/match/triple_merge/triple_merge.h"

#include "engine/ui/layout.h"
#include "games/kit/score.h"

namespace match::triple_merge {
namespace {
constexpr int pointsPerCoin = 100;
constexpr int rewardPoints = 200, rewardCoins = 100;
constexpr float cowsWait = 0.2f;

const char* mergeSound(int result) {
    if (result < 3) return "level1";
    return result < 5 || result > Code::maxN ? "level3" : "level4";
}
}  // namespace

void TF_TouchGame::started() {
    // The slots and the view take positions from the screen, so the layout must be settled before
    // pieces are made.
    layOutNow(object().root());
    const StoredGame stored = TF_GameData::load();
    farm = stored.farm;
    cScore = stored.cScore;
    slots->restore(stored.items, farm);
    if (farm.isEmpty()) farm.CreateJews();
    view->showAll(farm);
    view->tapped.add(*this, [this](Cell cell) { OnBoardTap(cell); });
    PanelBuyItem->closed.add(*this, [this] { showAndSave(); });
    showAndSave();
}

void TF_TouchGame::set(Cell cell, int code) {
    farm.MapData[cell] = code;
    view->put(cell, code);
}

void TF_TouchGame::SyncCJew() {
    cBlock.reset();
    view->SyncCJew();
}

// ---- Taps on the board

void TF_TouchGame::OnBoardTap(Cell cell) {
    if (isFail || PanelBuyItem->active()) return;
    if (farm.MapData[cell] == Code::reward) openReward(cell);
    else if (farm.MapData[cell] != Code::empty) tapOccupied(cell);
    else tapEmpty(cell);
    showAndSave();
}

void TF_TouchGame::tapEmpty(Cell cell) {
    if (cBlock != cell) {
        cBlock = cell;
        view->select(cell, held(), farm.CheckCombine(cell, held()).joined);
        return resources->PlaySfx("preview");
    }
    SyncCJew();
    if (Code::isTool(held())) resources->PlaySfx("refused");
    else place(cell);
}

void TF_TouchGame::tapOccupied(Cell cell) {
    // Asked before SyncCJew() drops the mark, otherwise no second tap would be seen.
    const bool again = view->marked() == cell;
    SyncCJew();
    if (!Code::isTool(held())) return resources->PlaySfx("refused");
    if (again) return useTool(cell);
    view->select(cell, held(), {});
    resources->PlaySfx("preview");
}

void TF_TouchGame::place(Cell cell) {
    after(cowsWait, [this] { moveCows(); });
    resources->PlaySfx("select");
    // The merge is looked up before the item lies on the cell, since a wildcard that joins nothing
    // is put down as a 1.
    const Merge merge = farm.CheckCombine(cell, held());
    set(cell, held() == Code::wildcard && !merge ? 1 : held());
    if (merge) {
        combine(merge);
    } else {
        TF_GameData::AddJewNo(farm.MapData[cell]);
        TF_GameData::AddStep();
    }
    slots->ClearCreateNew(farm);
    CheckMonster();
    // Fullness is asked after merges and milking have freed cells, so a last cell filled by a
    // merge lets the game go on.
    if (farm.isFull()) GameOver();
}

void TF_TouchGame::combine(const Merge& merge) {
    farm.CombineJews(merge);
    view->showMerge(merge);
    resources->PlaySfx(mergeSound(merge.result));
    TF_GameData::AddJewNo(merge.result);
    ShowScore(merge.score);
}

void TF_TouchGame::useTool(Cell cell) {
    // Both are read first: the slots soon hold another item, and the cell is emptied.
    const int tool = held(), hit = farm.MapData[cell];
    resources->explodeAt(view->placeOf(cell));
    TF_GameData::AddStep();
    TF_GameData::AddItemUse();
    // The shovel takes the piece off the view before set() clears the cell, so the dug item keeps
    // its piece.
    if (tool == Code::shovel) slots->hold(hit, *view->take(cell));
    else slots->ClearCreateNew(farm);
    resources->PlaySfx(tool == Code::shovel ? "push" : "elec");

    set(cell, Code::empty);
    if (farm.isEmpty()) {
        farm.CreateJews();
        view->showAll(farm);
    }
    if (tool != Code::bomb || hit != Code::cow) return;
    milk({cell});
    CheckMonster();
}

void TF_TouchGame::openReward(Cell cell) {
    SyncCJew();
    view->take(cell)->open();
    farm.MapData[cell] = Code::empty;
    resources->explodeAt(view->placeOf(cell));
    // ShowScore() already pays 200 / 100 = 2 coins, so a reward brings 102 in all.
    ShowScore(rewardPoints);
    TF_GameData::coins().add(rewardCoins);
}

// ---- Cows

void TF_TouchGame::milk(const std::vector<Cell>& herd) {
    // The whole herd turns to buckets before the merge check, so they can join one another: three
    // of them give milk.
    for (Cell cell : herd) {
        set(cell, Code::bucket);
        TF_GameData::AddJewNo(Code::bucket);
    }
    if (const Merge merge = farm.CheckCombine(herd.front(), Code::bucket)) combine(merge);
}

void TF_TouchGame::CheckMonster() {
    for (Cell cow : farm.cellsWith(Code::cow))
        if (const std::vector<Cell> herd = farm.trappedHerd(cow); !herd.empty()) milk(herd);
}

void TF_TouchGame::moveCows() {
    for (Cell cow : farm.cellsWith(Code::cow)) {
        const std::optional<Cell> goal = farm.DetectMove(cow);
        if (!goal) continue;
        view->showWalk(cow, *goal);
        // The board has changed under a quick first tap, which then counts no more.
        cBlock.reset();
        // A mark on the cell a cow walked to is dropped; elsewhere it stays, but the next tap
        // there previews again.
        if (view->marked() == goal) SyncCJew();
    }
    showAndSave();
}

// ---- Beside the board

void TF_TouchGame::TouchReady(int type) {
    if (isFail) return;
    const bool noRoom = type == 0 && !std::ranges::count(slots->codes.ready, Code::empty);
    resources->PlaySfx(noRoom ? "refused" : "push");
    if (noRoom) return;
    SyncCJew();
    slots->TouchReady(type, farm);
    showAndSave();
}

void TF_TouchGame::TouchItems(std::string itemName) {
    if (isFail) return;
    const int tool = itemName == "bomb" ? Code::bomb : Code::shovel;
    resources->PlaySfx("select");
    if (TF_GameData::owned(tool).spend(1)) {
        SyncCJew();
        slots->GenerateSpecial(tool);
    } else {
        // Buying only adds to the stock; the button must be pressed again to hold the tool.
        PanelBuyItem->RefreshInfo(tool);
    }
    showAndSave();
}

void TF_TouchGame::ShowScore(int tscore) {
    cScore += tscore;
    // Whole hundreds only: 300 points give 3 coins, and a rest under 100 is dropped at each call.
    TF_GameData::coins().add(tscore / pointsPerCoin);
    resources->PlaySfx("getcoin");
}

void TF_TouchGame::showAndSave() {
    view->RefreshEage(farm);
    TextGameScore->text = toText(cScore);
    TextGameCoin->text = toText(TF_GameData::coins().amount());
    Redplus2->setOn(!TF_GameData::owned(Code::bomb).covers(1));
    Redplus3->setOn(!TF_GameData::owned(Code::shovel).covers(1));
    // The tap that ends the game still comes here, as may the cows' timer; saving then would bring
    // back the game that GameOver() cleared.
    if (!isFail) TF_GameData::save({farm, slots->codes, cScore});
}

void TF_TouchGame::GameOver() {
    isFail = true;
    reportScore(cScore);
    TextOverScore->text = formatText("本场得分：{0}", cScore);
    TextOverBest->text = formatText("历史最佳：{0}", TF_GameData::GetBestScore(cScore));
    PanelOver->setOn(true);
    TF_GameData::ClearGame();
    resources->PlaySfx("gameover");
}

void TF_TouchGame::LoadScene(bool mian) { loadScene(mian ? "TF_GameMenu" : "TF_MainMenu"); }

}  // namespace match::triple_merge
