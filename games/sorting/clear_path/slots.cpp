#include "games/sorting/clear_path/slots.h"

#include "games/sorting/clear_path/clear_path.h"
#include "games/sorting/sorting_kit/managers.h"
#include "games/sorting/sorting_kit/visual_manager.h"

namespace sorting::clear_path {
namespace {
constexpr float seatPitch = 1.05f;
constexpr float timeForLine = 0.2f, walkingHeight = 0.5f, turnRate = 25;
constexpr float timeToSeat = 0.2f, timeToSlot = 0.25f, slotHeight = 0.25f, settleTime = 0.25f;
constexpr float failAfter = 1;  // of a full row

// Its face is on its -z side. At the goal it turns to the viewer.
Quat facing(const Object& item, Vec3 goal) {
    const Vec3 away = (item.position() - goal) * Vec3(1, 0, 1);
    return turnAlong(glm::length(away) < 0.001f ? Vec3(0, 0, 1) : away);
}

CommandExpertBox::BoxSlot* seatFor(const CommandExpertItem& item) {
    CommandExpertBox& box = *CommandExpertGameLoop::Instance()->activeBox();
    return box.Color == item.Color ? box.GetEmptySlot() : nullptr;
}
}  // namespace

// ---- A box

void CommandExpertBox::addSeats(int seats) {
    for (int i = 0; i < seats; i++) {
        Ref<Object> point = copy(seat, object());
        point->setLocalPosition(seat->localPosition() +
                                Vec3((float(seats - 1) / 2 - float(i)) * seatPitch, 0, 0));
        Slots.push_back({point});
    }
}

void CommandExpertBox::started() {
    for (auto& model : meshes) model->material = VisualManager::Instance()->GetMaterialByItemColor(Color);
}

CommandExpertBox::BoxSlot* CommandExpertBox::GetEmptySlot() {
    auto empty = std::ranges::find(Slots, false, &BoxSlot::IsBusy);
    return empty == Slots.end() ? nullptr : &*empty;
}

void CommandExpertBox::ShowParticle() {
    particle->setOn(true);
    AudioManager::Instance()->PlaySound(CommandExpertAudioManager::Instance()->boxSound);
}

void CommandExpertSlot::SetToMe(CommandExpertItem& item) {
    MyItem = item;
    item.object().setParent(object());
}

// ---- Placing

void CommandExpertSlotManager::created() {
    Manager::created();
    GameManager::Instance()->OnContinue.add(*this, [this] {
        if (std::exchange(missedInPause, false)) SortSlots();  // also serves the box and watches a full row
    });
}

void CommandExpertSlotManager::SetToSlot(CommandExpertItem& item, const Path& path, bool sortSlots) {
    if (!GameManager::Instance()->IsPlaying() || item.InBox) return;
    item.motion.end();
    if (CommandExpertBox::BoxSlot* seat = seatFor(item)) {
        seat->IsBusy = item.InBox = true;
        item.object().setParent(seat->SlotPoint);
        goToBox(item, path, CommandExpertGameLoop::Instance()->activeBox(), *seat, sortSlots);
        return;
    }
    auto slot = std::ranges::find_if(Slots, [](auto& one) { return !one->IsFull(); });
    if (slot == Slots.end()) {
        if (!CommandExpertGameLoop::Instance()->boxMoves()) return GameManager::Instance()->Fail();
        waitForRoom(item, path, sortSlots);
        return;
    }
    (*slot)->SetToMe(item);
    item.motion.add(goToRow(item, path, *slot, sortSlots));
    if (AllSlotsFull()) after(failAfter, [this] { CheckFail(); });
}

// The row is full only once nobody is on the way: those who fill the box make room, and the next one may take
// this item before anybody who sets off later.
Routine CommandExpertSlotManager::waitForRoom(Ref<CommandExpertItem> item, Path path, bool sortSlots) {
    co_await until([item] {
        return GameManager::Instance()->IsPlaying() &&
               (seatFor(*item) || !CommandExpertGameLoop::Instance()->boxMoves());
    });
    SetToSlot(*item, path, sortSlots);
}

Routine CommandExpertSlotManager::MoveItem(Ref<CommandExpertItem> item, Path path) {
    item->figure->setPose(Figure::Pose::run);
    Object& walker = item->object();
    Sequence walk = sequence(*item);
    for (auto& line : path) {
        const Vec3 target = line->FirstPoint->position() + Vec3(0, walkingHeight, 0);
        walk.add(moveTo(walker, target, timeForLine).onStep(*item, [&walker, target] {
            walker.setTurn(
                glm::slerp(walker.turn(), facing(walker, target), std::min(frameTime() * turnRate, 1.0f)));
        }));
    }
    co_await walk;
}

Routine CommandExpertSlotManager::goToBox(Ref<CommandExpertItem> item, Path path, Ref<CommandExpertBox> box,
                                          CommandExpertBox::BoxSlot& seat, bool sortSlots) {
    if (!path.empty()) co_await MoveItem(item, path);
    co_await moveLocalTo(item->object(), Vec3(0), timeToSeat);
    seat.MyItem = item;
    if (box->Completed()) CommandExpertGameLoop::Instance()->NextBox();
    if (sortSlots) SortSlots();
    item->figure->setPose(Figure::Pose::sit);
    item->object().setLocalScale(1);
    turnTo(item->object(), {0, -90, 0}, settleTime);
}

Routine CommandExpertSlotManager::goToRow(Ref<CommandExpertItem> item, Path path, Ref<CommandExpertSlot> slot,
                                          bool sortSlots) {
    if (!path.empty()) co_await MoveItem(item, path);
    item->figure->setPose(Figure::Pose::idle);
    Object& walker = item->object();
    item->motion.add(sequence(*item)
                         .add(moveTo(walker, slot->object().position() + Vec3(0, slotHeight, 0), timeToSlot))
                         .with(turnInWorldTo(walker, facing(walker, slot->object().position()), 0.15f))
                         .add(scaleTo(walker, 1, settleTime))
                         .with(turnTo(walker, Vec3(0), 0.15f)));
    if (sortSlots) SortSlots();
}

// ---- The row

bool CommandExpertSlotManager::AllSlotsFull() const {
    return std::ranges::all_of(Slots, [](auto& slot) { return slot->IsFull(); });
}

// Nobody is placed during a pause, so whoever left a slot then would be lost.
bool CommandExpertSlotManager::mayRearrange() {
    missedInPause |= GameManager::Instance()->status == GameStatus::Pause;
    return GameManager::Instance()->IsPlaying();
}

void CommandExpertSlotManager::SortSlots() {
    if (!mayRearrange()) return;
    std::vector<Ref<CommandExpertItem>> held;
    for (auto& slot : Slots)
        if (slot->IsFull()) held.push_back(std::exchange(slot->MyItem, {}));
    std::ranges::stable_sort(held, {}, [](auto& item) { return item->Color; });
    for (auto& item : held) SetToSlot(*item, {}, false);
}

void CommandExpertSlotManager::CheckSlots() {
    if (!mayRearrange()) return;
    for (auto& slot : Slots)
        if (slot->IsFull() && seatFor(*slot->MyItem)) {
            SetToSlot(*slot->MyItem, {}, true);
            slot->ClearMe();
        }
}

void CommandExpertSlotManager::CheckFail() {
    if (!mayRearrange() || !AllSlotsFull()) return;
    if (CommandExpertGameLoop::Instance()->boxMoves()) after(failAfter, [this] { CheckFail(); });
    else GameManager::Instance()->Fail();
}

}  // namespace sorting::clear_path
