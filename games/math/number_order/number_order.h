#pragma once
// Number tiles are dragged into a train's wagons, from the largest to the smallest.
#include "games/kit/draggable.h"
#include "games/kit/quiz.h"

namespace math::number_order {

class CompareSizeItem : public Component {
public:
    int Num = 0;
    Ref<Text> NumText;

    void SetNum(int num);
    FIELDS(NumText)
};

class CompareSizeSlot : public Component {
public:
    Ref<CompareSizeItem> currItem;
    Ref<Object> sizeSign;  // smaller from wagon to wagon

    bool IsEmpty() const { return !currItem; }
    int Num() const { return IsEmpty() ? 0 : currItem->Num; }
    void SetItem(Ref<CompareSizeItem> item);  // or none
    FIELDS(sizeSign)
};

class CompareSizeController : public QuizGame {
public:
    int CompareNumMin = 2, CompareNumMax = 6;
    int WaitTime = 30;     // seconds for a task; it falls with each step up
    int LevelUpTimes = 5;  // won tasks from one step up to the next
    Ref<Object> PosGroup, ChoiceGroup, PosItem, ChoiceItem;
    Sound LargeToSmall, Interaction;
    Ref<VerdictMark> mark;

    std::vector<int> TargetOrder;
    std::vector<Ref<CompareSizeItem>> Items;
    std::vector<Ref<CompareSizeSlot>> Slots;

    void begin(int) override;
    FIELDS_OF(QuizGame, CompareNumMin, CompareNumMax, WaitTime, LevelUpTimes, PosGroup, ChoiceGroup, PosItem,
              ChoiceItem, LargeToSmall, Interaction, mark)

private:
    void InitializeNumbers();
    void GenerateTargetOrder(const std::vector<int>& numbers);
    void addTileAndSlot();
    void drop(Ref<CompareSizeItem> tile, Ref<Object> target);
    Ref<CompareSizeSlot> slotOf(Ref<CompareSizeItem> tile) const;
    bool IsWin() const;
    void Win();
    void ReStartGame();

    int CurrNumCount = 0;
    int CurrLevelTimes = 1;  // so the first step up comes one task early
};

}  // namespace math::number_order
