#include "games/math/number_order/number_order.h"

#include "engine/base/format.h"
#include "engine/ui/layout.h"
#include "games/kit/quiz_draws.h"

namespace math::number_order {
namespace {
constexpr int largestNumber = 30;
constexpr int pointsForTask = 2;
constexpr int secondsLessEachStep = 2, leastSeconds = 15, mostSeconds = 40;
constexpr int mostWideSlots = 5;
const Vec2 wideSlot{276, 286}, narrowSlot{244, 254};
constexpr float smallestSign = 0.3f;
constexpr float hopHeight = 36, hopTime = 0.2f, hopsApart = 0.1f;
}  // namespace

void CompareSizeItem::SetNum(int num) {
    Num = num;
    NumText->text = toText(num);
    object().name = "CompareSizeItem_" + toText(num);
}

void CompareSizeSlot::SetItem(Ref<CompareSizeItem> item) {
    currItem = item;
    if (item) item->get<Draggable>()->settle(object(), true);
}

// ---- Tasks

void CompareSizeController::begin(int) {
    CurrNumCount = CompareNumMin;
    startQuiz(float(WaitTime));
    playOnce(LargeToSmall);
    InitializeNumbers();
}

void CompareSizeController::InitializeNumbers() {
    TargetOrder = drawDistinct(CurrNumCount, [] { return randomInt(1, largestNumber + 1); });
    GenerateTargetOrder(TargetOrder);
    std::sort(TargetOrder.begin(), TargetOrder.end(), std::greater());
}

void CompareSizeController::GenerateTargetOrder(const std::vector<int>& numbers) {
    while (Items.size() < numbers.size()) addTileAndSlot();
    const int count = int(numbers.size());
    for (int i = 0; i < count; i++) {
        Items[i]->SetNum(numbers[i]);
        Items[i]->object().setParent(ChoiceGroup);
        Slots[i]->SetItem({});
        Slots[i]->object().rectangle()->setSize(count <= mostWideSlots ? wideSlot : narrowSlot);
        Slots[i]->sizeSign->setLocalScale(1 - (1 - smallestSign) * float(i) / float(std::max(count - 1, 1)));

        Ref<Draggable> drag = Items[i]->get<Draggable>();
        drag->usable = true;
        drag->targets.clear();
        for (auto& slot : Slots) drag->targets.push_back(slot->object());
        for (auto& tile : Items) drag->targets.push_back(tile->object());
    }
    layOutNow(*PosGroup->parent());
}

void CompareSizeController::addTileAndSlot() {
    Slots.push_back(copy(PosItem, PosGroup)->get<CompareSizeSlot>());
    const Ref<CompareSizeItem> tile = copy(ChoiceItem, ChoiceGroup)->get<CompareSizeItem>();
    tile->get<Draggable>()->onDrop.add(*this, [this, tile](Ref<Object> target) { drop(tile, target); });
    Items.push_back(tile);
}

// ---- Moves

// The tile changes places with whatever is where it falls. Anywhere else it goes back by itself.
void CompareSizeController::drop(Ref<CompareSizeItem> tile, Ref<Object> target) {
    playOnce(Interaction);
    if (!target) return;
    const Ref<CompareSizeSlot> from = slotOf(tile), to = target->getAbove<CompareSizeSlot>();
    if (from == to) return;

    const Ref<CompareSizeItem> other = to ? to->currItem : target->get<CompareSizeItem>();
    if (from) from->SetItem(other);
    else if (other) other->object().setParent(ChoiceGroup);
    if (to) to->SetItem(tile);
    else tile->get<Draggable>()->settle(*ChoiceGroup, true);
    if (IsWin()) Win();
}

Ref<CompareSizeSlot> CompareSizeController::slotOf(Ref<CompareSizeItem> tile) const {
    for (auto& slot : Slots)
        if (slot->currItem == tile) return slot;
    return {};
}

bool CompareSizeController::IsWin() const {
    return std::equal(Slots.begin(), Slots.end(), TargetOrder.begin(), TargetOrder.end(),
                      [](auto& slot, int number) { return slot->Num() == number; });
}

void CompareSizeController::Win() {
    for (auto& slot : Slots) {
        Object& tile = slot->currItem->object();
        tile.get<Draggable>()->usable = false;
        const float wait = hopsApart * float(slot->object().place());
        round.add(
            moveLocalTo(tile, Axis::y, hopHeight, hopTime).ease(Ease::OutQuad).loop(2, true).delay(wait));
    }
    const float pause = praise();
    mark->show(true, pause);
    busyFor(pause, [this] {
        setScore(score() + pointsForTask);
        ReStartGame();
    });
}

void CompareSizeController::ReStartGame() {
    if (++CurrLevelTimes >= LevelUpTimes) {
        CurrLevelTimes = 0;
        CurrNumCount = std::clamp(CurrNumCount + 1, CompareNumMin, CompareNumMax);
        WaitTime = std::clamp(WaitTime - secondsLessEachStep, leastSeconds, mostSeconds);
    }
    for (auto& tile : Items) endTweens(tile->object());
    clock.refill(float(WaitTime));
    InitializeNumbers();
}

}  // namespace math::number_order
