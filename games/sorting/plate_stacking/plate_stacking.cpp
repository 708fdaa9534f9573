/*
 * Runs one level: the clock, the taps, the plates still to clear and a new deal when no move is
 * left. A tap lifts a stack's top run or sends the lifted run onto a matching stack; runs that
 * land or clear report back through CheckAllCubeGroupsTop, CheckFail and AddScore. Covers must be
 * looked at before CheckFail, since a stack that has just opened may offer a move. An emptied
 * stack can leave the level's CubeGroups, so code that may empty one loops over a copy.
 */
#include "games/sorting/plate_stacking/plate_stacking.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "games/sorting/plate_stacking/camera_controls.h"

namespace sorting::plate_stacking {
namespace {
constexpr float stuckAfter = 0.1f;  // seconds
constexpr float nudge = 0.5f;       // of the last locked stack, out from under the one above
constexpr int spreadColumns = 4;
constexpr Vec3 spreadCorner{-2, 0.75f, 2};

float heightOf(const Ref<PlateStackedCubeGroup>& stack) { return stack->object().position().y; }

// Appends at the end, so until ReSort turns the list round its first plate is the bottom one, the
// reverse of the usual order.
void dealTo(PlateStackedCubeGroup& stack, const Ref<PlateStackedItem>& plate) {
    stack.Items.push_back(plate);
    plate->object().setParent(stack.object());
}
}  // namespace

PlateStackedLevelProperties& PlateStackedGameLoop::GetCurrentLevel() { return *findSingle(_currentLevel); }

Stacks PlateStackedGameLoop::playableStacks() {
    Stacks playable = GetCurrentLevel().CubeGroups;
    std::erase_if(playable, [](auto& stack) { return !stack->unlocked() || stack->Items.empty(); });
    // Stable, so stacks of equal height keep the level's order. bringInMore puts a locked stack's
    // plates on the first one.
    std::ranges::stable_sort(playable, std::greater(), heightOf);
    return playable;
}

// ---- Clock and win

void PlateStackedGameLoop::started() {
    currentTime = float(GetCurrentLevel().Time);
    UpdateTimeText();
}

void PlateStackedGameLoop::frame() {
    if (!timer || !GameManager::Instance()->IsPlaying()) return;
    // The last step may leave a small negative rest, which still shows as 00:00 because int() cuts
    // towards zero.
    if (currentTime <= 0) {
        if (!lastPlatesGo()) GameManager::Instance()->Fail();
        return;
    }
    currentTime -= frameTime();
    UpdateTimeText();
}

// All that is left is on its way to be cleared.
bool PlateStackedGameLoop::lastPlatesGo() {
    // Plates leave Items as soon as they begin to clear, so an empty list counts as done. Ten of
    // one colour may still be in flight.
    return std::ranges::all_of(GetCurrentLevel().CubeGroups, [](auto& stack) {
        return stack->Items.empty() ||
               (stack->Items.size() == MaxItemCount && stack->GetTopItems().size() == MaxItemCount);
    });
}

std::string PlateStackedGameLoop::CalculateRemainingTime() const {
    const int left = int(currentTime);
    return formatText("{0:00}:{1:00}", left / 60, left % 60);
}

void PlateStackedGameLoop::UpdateTimeText() {
    UIManager::Instance()->UpdateTimeText(CalculateRemainingTime());
}

void PlateStackedGameLoop::AddScore(PlateStackedItemColor color) {
    if (int& left = MyItemsCount[size_t(color)]; left > 0) left--;
    CheckWinStatus();
}

void PlateStackedGameLoop::CheckWinStatus() {
    if (std::ranges::max(MyItemsCount) == 0) GameManager::Instance()->Win();
}

// ---- Taps

void PlateStackedGameLoop::SelectOrReleaseCubeGroup(PlateStackedCubeGroup& stack) {
    StartTimer();
    if (!GameManager::Instance()->IsPlaying()) return;
    if (CurCubeGroup == &stack) {
        releaseSelection();
    } else if (CurCubeGroup && stack.CorrectTopItems(*CurCubeGroup)) {
        CurCubeGroup->TransferMyItems(stack);
        // The lifted run has gone to the other stack. What lies on top now was never lifted, so it
        // is released without a move.
        std::exchange(CurCubeGroup, {})->ReleaseMe(false);
    } else {
        releaseSelection();
        stack.SelectMe();
        // SelectMe refuses a busy stack, which must not become the current one.
        if (stack.selected) CurCubeGroup = stack;
    }
}

void PlateStackedGameLoop::releaseSelection() {
    if (CurCubeGroup) std::exchange(CurCubeGroup, {})->ReleaseMe(true);
}

void PlateStackedGameLoop::CheckAllCubeGroupsTop() {
    for (const Ref<PlateStackedCubeGroup>& stack : GetCurrentLevel().CubeGroups) stack->CheckUp();
}

// ---- When no move is left

bool PlateStackedGameLoop::TransferBusy() {
    return std::ranges::any_of(GetCurrentLevel().CubeGroups, [](auto& stack) { return stack->IsBusy(); });
}

bool PlateStackedGameLoop::FailCheck(const Stacks& stacks) {
    Colors tops;
    for (const Ref<PlateStackedCubeGroup>& stack : stacks)
        if (!stack->Items.empty()) tops.push_back(stack->Items[0]->ItemColor);
    return noMoveLeft(tops);
}

void PlateStackedGameLoop::CheckFail() {
    if (!TransferBusy()) CheckFailEnum();
}

Routine PlateStackedGameLoop::CheckFailEnum() {
    co_await seconds(stuckAfter);
    // A run that has set off meanwhile asks again when it lands.
    if (TransferBusy() || !FailCheck(playableStacks())) co_return;
    dealAnew(playableStacks());

    // A deal may leave no move either, and the child could only wait for the clock. Ten that lie on top with
    // nowhere to go clear where they are; else it is dealt once more.
    co_await until([this] { return !TransferBusy(); });
    if (!GameManager::Instance()->IsPlaying()) co_return;
    CheckAllCubeGroupsTop();
    if (!FailCheck(playableStacks())) co_return;
    releaseSelection();
    for (const Ref<PlateStackedCubeGroup>& stack : playableStacks())
        if (stack->GetTopItems().size() >= MaxItemCount) stack->CheckAndDestroyTopItems();
    // If a clear has begun, the stacks are busy and this does nothing; the end of the clear calls
    // CheckFail again. Otherwise a new round starts, and dealingOrder sorts by its other rule.
    CheckFail();
}

void PlateStackedGameLoop::dealAnew(Stacks playable) {
    if (playable.empty()) return;
    releaseSelection();  // while the stack still knows which plates it has lifted
    Plates pool;
    Colors colors;
    for (const Ref<PlateStackedCubeGroup>& stack : playable)
        for (const Ref<PlateStackedItem>& plate : std::exchange(stack->Items, {})) {
            pool.push_back(plate);
            colors.push_back(plate->ItemColor);
        }
    // This can only shorten the list. In the first five deals 22 plates from five stacks go onto
    // the first four, and the fifth stays empty.
    playable.resize(stacksToDealOver(int(playable.size()), int(pool.size()), shuffleCount++));
    // Comes before the dealing, so that plates from a locked stack end up at the bottom.
    if (!enoughToClear(colors)) bringInMore(playable);

    size_t turn = 0;
    for (int i : dealingOrder(colors, randomizeCount++)) dealTo(*playable[turn++ % playable.size()], pool[i]);
    for (const Ref<PlateStackedCubeGroup>& stack : playable) stack->ReSort();
}

void PlateStackedGameLoop::bringInMore(const Stacks& playable) {
    Stacks locked = GetCurrentLevel().CubeGroups;
    std::erase_if(locked, [](auto& stack) { return stack->unlocked() || stack->Items.empty(); });
    if (locked.empty()) return spreadOut();

    PlateStackedCubeGroup& lowest = *std::ranges::min(locked, {}, heightOf);
    // The last locked stack keeps its plates and slides half a unit in x and in z, each way at
    // random. It is open from now on but takes no plates in this deal.
    if (locked.size() == 1) {
        auto aside = [] { return randomFloat() > 0.5f ? -nudge : nudge; };
        lowest.Unlock();
        lowest.slideTo(lowest.object().position() + Vec3{aside(), 0, aside()});
    } else {
        for (const Ref<PlateStackedItem>& plate : std::exchange(lowest.Items, {}))
            dealTo(*playable[0], plate);
        lowest.DestroyMe();
    }
}

void PlateStackedGameLoop::spreadOut() {
    const Vec3 corner = GetCurrentLevel().CenterPoint->position() + spreadCorner;
    int number = 0;
    for (const Ref<PlateStackedCubeGroup>& stack : GetCurrentLevel().CubeGroups) {
        const int column = number % spreadColumns, row = number / spreadColumns;
        stack->Unlock();
        // dealAnew sorts the stacks it dealt to as well, so this second ReSort turns them over:
        // dealt R and then B, a stack first has B on top and ends with R on top.
        stack->slideTo(corner + Vec3(column, 0, -row)).then(*this, [stack] { stack->ReSort(); });
        number++;
    }
}

}  // namespace sorting::plate_stacking
