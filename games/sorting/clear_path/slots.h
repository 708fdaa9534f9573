#pragma once
// Where the animals go: into the box of their colour, or to wait in the holding row.
#include "engine/draw/model.h"
#include "games/sorting/clear_path/paths.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting::clear_path {

class CommandExpertBox : public Component {
public:
    struct BoxSlot {
        Ref<Object> SlotPoint;
        Ref<CommandExpertItem> MyItem;  // once it has arrived
        bool IsBusy = false;            // from the moment it sets off
        bool IsFull() const { return bool(MyItem); }
    };
    CommandExpertItemColor Color = CommandExpertItemColor::Default;
    std::vector<BoxSlot> Slots;
    std::vector<Ref<Model>> meshes;
    Ref<Object> seat, particle;

    void addSeats(int seats);
    bool Completed() const { return std::ranges::all_of(Slots, &BoxSlot::IsFull); }
    BoxSlot* GetEmptySlot();
    void ShowParticle();

    void started() override;
    FIELDS(Color, meshes, seat, particle)
};

class CommandExpertSlot : public Component {
public:
    Ref<CommandExpertItem> MyItem;  // from the moment it sets off

    bool IsFull() const { return bool(MyItem); }
    void SetToMe(CommandExpertItem& item);
    void ClearMe() { MyItem = {}; }
    FIELDS()
};

class CommandExpertSlotManager : public Manager<CommandExpertSlotManager> {
public:
    std::vector<Ref<CommandExpertSlot>> Slots;

    void SetToSlot(CommandExpertItem& item, const Path& path, bool sortSlots);
    bool AllSlotsFull() const;
    void SortSlots();   // by colour; the active box takes its own
    void CheckSlots();  // for a box that has just arrived

    void created() override;
    FIELDS(Slots)

private:
    Routine waitForRoom(Ref<CommandExpertItem> item, Path path, bool sortSlots);
    Routine MoveItem(Ref<CommandExpertItem> item, Path path);
    Routine goToBox(Ref<CommandExpertItem> item, Path path, Ref<CommandExpertBox> box,
                    CommandExpertBox::BoxSlot& seat, bool sortSlots);
    Routine goToRow(Ref<CommandExpertItem> item, Path path, Ref<CommandExpertSlot> slot, bool sortSlots);
    bool mayRearrange();
    void CheckFail();

    bool missedInPause = false;
};

}  // namespace sorting::clear_path
