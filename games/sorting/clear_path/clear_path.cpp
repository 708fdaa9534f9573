#include "games/sorting/clear_path/clear_path.h"

#include "engine/draw/camera.h"
#include "games/kit/whole_view.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::clear_path {
namespace {
constexpr float cameraSize = 7;
constexpr float stopPitch = 2.2f, exitRow = -2.6f;
constexpr float boxPitch = 5.2f, boxTime = 0.35f, activeScale = 1.25f, growTime = 0.25f;
const Vec3 boxGoal{10, 0, -10};

Vec3 placeOf(const Network::Stop& stop) {
    return {float(stop.place.x) * stopPitch, 0, exitRow + float(stop.place.y) * stopPitch};
}
}  // namespace

void CommandExpertLevelProperties::created() {
    const WrittenLevel& level = LevelManager::Instance()->CurrentLevel(*levels);
    LevelPrize = level.LevelPrize;
    network = Network(level);
    for (const Network::Stop& stop : network.stops) {
        for (int before : stop.from)
            copy(lineTemplate, &object())->lay(placeOf(network.stops[before]), placeOf(stop));
        items.emplace_back();
        if (!stop.item) continue;
        items.back() = copy(itemTemplate, &object());
        items.back()->object().setPosition(placeOf(stop));
        items.back()->Color = *stop.item;
    }
    for (CommandExpertItemColor color : network.boxes) {
        Boxes.push_back(copy(boxTemplate, &object()));
        Boxes.back()->Color = color;
        Boxes.back()->addSeats(network.seats);
        Boxes.back()->object().move({-boxPitch * float(Boxes.size()), 0, 0});
    }
}

void CommandExpertGameLoop::created() {
    Manager::created();
    GameManager::Instance()->OnGameStart.add(*this,
                                             [] { mainCamera()->get<WholeView>()->size = cameraSize; });
}

void CommandExpertGameLoop::started() {
    GameManager::Instance()->Prize = curLevel->LevelPrize;
    SortBoxes();
}

bool CommandExpertGameLoop::boxMoves() const {
    const CommandExpertBox& box = *activeBox();
    return std::abs(box.object().position().x) > 0.0001f ||
           std::ranges::any_of(box.Slots, [](auto& seat) { return seat.IsBusy && !seat.IsFull(); });
}

void CommandExpertGameLoop::ControlAllPathWays() {
    for (auto& line : _paths) line->CheckConnectionStatus();
}

void CommandExpertGameLoop::SortBoxes() {
    const auto& boxes = curLevel->Boxes;
    for (size_t place = 0; place < boxes.size(); place++) {
        Tween move = moveTo(boxes[place]->object(), Axis::x, -boxPitch * float(place), boxTime).alone();
        if (place == 0) move.then(*this, [] { CommandExpertSlotManager::Instance()->CheckSlots(); });
    }
    scaleTo(activeBox()->object(), activeScale, growTime);
}

void CommandExpertGameLoop::NextBox() {
    const Ref<CommandExpertBox> full = activeBox();
    std::erase(curLevel->Boxes, full);
    endTweens(full->object());  // it may have filled while it was still driving up
    moveTo(full->object(), boxGoal, boxTime);
    full->ShowParticle();
    scaleTo(full->object(), 0.001f, boxTime).delay(boxTime).thenHide();
    if (curLevel->Boxes.empty()) GameManager::Instance()->Win();
    else SortBoxes();
}

}  // namespace sorting::clear_path
