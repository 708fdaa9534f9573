#pragma once
// Plate stacking: the child moves plates onto others of their colour, and ten of a colour clear.
#include "games/sorting/plate_stacking/level.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::plate_stacking {

// One level: its clock, the taps, the plates that are left, and a new deal whenever no move is.
class PlateStackedGameLoop : public Manager<PlateStackedGameLoop> {
public:
    Ref<PlateStackedCubeGroup> CurCubeGroup;
    int randomizeCount = 0, shuffleCount = 0;
    float currentTime = 0;  // that is left

    PlateStackedLevelProperties& GetCurrentLevel();
    Stacks playableStacks();  // open and not empty, the highest first

    void StartTimer() { timer = true; }
    std::string CalculateRemainingTime() const;

    void AddItemColor(PlateStackedItemColor color) { MyItemsCount[size_t(color)]++; }
    void AddScore(PlateStackedItemColor color);  // one of them has cleared

    void SelectOrReleaseCubeGroup(PlateStackedCubeGroup& stack);
    void releaseSelection();
    void CheckAllCubeGroupsTop();
    bool TransferBusy();
    void CheckFail();
    static bool FailCheck(const Stacks& stacks);  // no move is left

    void started() override;
    void frame() override;
    FIELDS()

private:
    void UpdateTimeText();
    bool lastPlatesGo();
    void CheckWinStatus();
    Routine CheckFailEnum();
    void dealAnew(Stacks playable);
    void bringInMore(const Stacks& playable);
    void spreadOut();

    Ref<PlateStackedLevelProperties> _currentLevel;
    ColorCounts MyItemsCount{};
    bool timer = false;  // the clock waits for the first tap
};

}  // namespace sorting::plate_stacking
