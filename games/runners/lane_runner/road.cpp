/*
 * Keeps a road without end before the runner out of a few floors. At the start each template gets
 * a pool, the floors are copied, and Reseted() lays them all. From then on frame() compares the
 * runner's z with a marker; once it is reached, the hindmost floor gives its things back to their
 * pools and is laid again at the far end. The pools must be filled before that first laying, as
 * lay() takes from them.
 */
#include "games/runners/lane_runner/road.h"

#include "engine/base/format.h"
#include "engine/base/smoothing.h"
#include "engine/draw/camera.h"
#include "games/runners/lane_runner/lane_runner.h"

namespace runners::lane_runner {

namespace {
constexpr Vec3 posStart{-100, -100, -100};  // where floors wait
constexpr float columnWidth = laneWidth / 2;
constexpr float betweenRows = 1.2f;                  // seconds: a jump takes 0.9
constexpr float closedWidth = 0.1f, closeSpeed = 4;  // parts of an open umbrella

int most(const std::vector<SetItem>& patterns, int thing) {
    int most = 0;
    for (const SetItem& pattern : patterns) {
        int count = 0;
        for (const auto& column : pattern.itemType)
            count += int(std::ranges::count_if(column, [&](Vec2 slot) { return slot.x == float(thing); }));
        most = std::max(most, count);
    }
    return most;
}
}  // namespace

void ER_PatternSystem::started() {
    if (patternItem.empty()) patternItem = drawPatterns();
    for (size_t i = 0; i < item_Pref.size(); i++) {
        auto name = [i](Object& copy, int number) { copy.name = formatText("Item[{0}][{1}]", i, number); };
        // What was taken stays with its floor until that is laid again.
        pools.emplace_back(
            item_Pref[i], Ref<Object>(),
            Pool::Rules{
                .empty = Pool::Empty::giveNothing, .isFree = [](Object&) { return false; }, .made = name});
        // Enough for the fullest pattern on all floors at once, and one more: 9 coins at most and
        // 4 floors make 37. Template numbers begin at 1, hence i + 1.
        pools.back().fill(most(patternItem, int(i) + 1) * amountFloorSpawn + 1);
    }
    for (int i = 0; i < amountFloorSpawn; i++) {
        queneFloor.push_back({copy(floor_Pref, posStart), {}});
        queneFloor.back().floorObj->name = formatText("Floor[{0}]", i);
    }
    Reseted();
}

void ER_PatternSystem::Reseted() {
    laid = 0;
    // With a length of 32 the first floor has its middle at 32 and ends at 48; it moves only once
    // the runner is at 64.
    posFloorLast = nextPosFloor;
    marker = 2 * nextPosFloor;
    ground->setPosition({0, 0, 0});
    for (QueueFloor& floor : queneFloor) {
        empty(floor);
        lay(floor);
    }
    loadingPercent = 100;
}

void ER_PatternSystem::frame() {
    if (!loadingComplete || player->object().position().z < marker) return;
    marker += nextPosFloor;
    ground->move({0, 0, nextPosFloor});
    std::ranges::rotate(queneFloor, queneFloor.begin() + 1);
    empty(queneFloor.back());
    lay(queneFloor.back());
}

void ER_PatternSystem::empty(QueueFloor& floor) {
    for (auto& item : floor.getItem) Pool::giveBackToItsPool(Ref<Object>(item->object()));
    floor.getItem.clear();
}

// Any that leaves time for a move between two rows.
SetItem ER_PatternSystem::drawPattern() const {
    // At speed 10 two rows need 24 of 32 units and pass; three need 36 and are drawn again. Floors
    // without rows always fit, so drawPatterns() lets the loop end.
    SetItem pattern;
    do pattern = pick(patternItem);
    while (float(pattern.rows) * betweenRows * player->game->speedHere() > nextPosFloor);
    return pattern;
}

void ER_PatternSystem::lay(QueueFloor& floor) {
    const SetItem pattern = drawPattern();
    Object& object = *floor.floorObj;
    object.setPosition({0, 0, posFloorLast});
    posFloorLast += nextPosFloor;
    // With 3 floors to a place and 4 places, floors 3 to 5 show the second place, and floor 12 the
    // first again, now turned by 180 degrees.
    const int place = laid / floorsOfPlace % object.childCount();
    for (int i = 0; i < object.childCount(); i++) object.child(i).setOn(i == place);
    // The next time it comes with its sides changed.
    const int round = laid / floorsOfPlace / object.childCount();
    object.child(place).setAngles({0, round % 2 * 180.0f, 0});
    laid++;

    for (int column = 0; column < SetItem::columns; column++) {
        for (int slot = 0; slot < SetItem::slots; slot++) {
            const Vec2 wanted = pattern.itemType[column][slot];
            const int thing = int(wanted.x);
            if (thing < 1 || thing > int(pools.size())) continue;
            // Columns 0, 2 and 4 are the lanes at x -1.8, 0 and 1.8; slot 0 lies 15 units beyond
            // the floor's middle, slot 30 as far before it.
            const Vec3 at{columnWidth * float(column - 2), wanted.y, float(SetItem::slots / 2 - slot)};
            if (Ref<Object> item = pools[thing - 1].take(object.position() + at))
                floor.getItem.push_back(item->get<ER_Item>());
        }
    }
}

void Umbrellas::frame() {
    const float goal = mainCamera()->object().position().y > closeFrom ? closedWidth : 1;
    if (open == goal) return;
    // Closing from 1 to 0.1 at 4 a second takes about 0.23 seconds.
    open = stepTowards(open, goal, closeSpeed * frameTime());
    for (auto& umbrella : object().children()) umbrella->setLocalScale({open, 1, open});
}

}  // namespace runners::lane_runner
