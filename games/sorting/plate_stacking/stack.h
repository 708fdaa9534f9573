#pragma once
#include "engine/world/tween.h"
#include "games/sorting/plate_stacking/plate.h"

namespace sorting::plate_stacking {

using Plates = std::vector<Ref<PlateStackedItem>>;

// A stack of plates, which are its children. It stands at the middle of its cover.
class PlateStackedCubeGroup : public Component {
public:
    Plates Items;  // the top one first
    Ref<Model> lockObject;
    bool selected = false;

    bool unlocked() const { return isUnlocked; }
    bool IsBusy() const { return motions > 0; }
    Plates GetTopItems() const;  // those of the top one's colour
    bool CorrectTopItems(const PlateStackedCubeGroup& other) const;

    void putOnTop(Ref<PlateStackedItem> plate);  // while the level is laid out
    void Click();
    void SelectMe();
    void ReleaseMe(bool doMove);
    void TransferMyItems(PlateStackedCubeGroup& newCubeGroup);
    void CheckAndDestroyTopItems();
    void ReSort();  // stacks its list up anew, the first one at the bottom
    Tween slideTo(Vec3 place);

    void CheckUp();  // opens it when nothing stands on it any more
    void Unlock();
    void DestroyMe();  // if it is empty

    FIELDS(lockObject)

private:
    void receive(const Plates& run, PlateStackedCubeGroup& from);
    void clearAway(PlateStackedItem& plate, int number);
    void PlayTransferSound(int count);
    void cover();
    void drawPlates(bool drawn);

    bool isUnlocked = false;
    int motions = 0;   // that make it busy
    int arriving = 0;  // runs in the air
};

}  // namespace sorting::plate_stacking
