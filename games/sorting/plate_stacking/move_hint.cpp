/*
 * Works out the next tap and points a hand at it. Each frame asks nextTap() anew while the game is
 * on and no transfer runs, and the hand starts over only when its plate changes. nextTap() first
 * looks for a partner of the stack already chosen, and otherwise for any stack that has one.
 */
#include "games/sorting/plate_stacking/move_hint.h"

#include "games/sorting/plate_stacking/game_loop.h"

namespace sorting::plate_stacking {

Ref<PlateStackedCubeGroup> nextTap() {
    PlateStackedGameLoop& loop = *PlateStackedGameLoop::Instance();
    const Stacks playable = loop.playableStacks();
    auto partnerOf = [&](const Ref<PlateStackedCubeGroup>& stack) -> Ref<PlateStackedCubeGroup> {
        for (const Ref<PlateStackedCubeGroup>& other : playable)
            if (stack && other != stack && other->CorrectTopItems(*stack)) return other;
        return {};
    };
    // With no stack chosen partnerOf() gives none, and the search goes on below.
    if (Ref<PlateStackedCubeGroup> goal = partnerOf(loop.CurCubeGroup)) return goal;
    for (const Ref<PlateStackedCubeGroup>& stack : playable)
        if (partnerOf(stack)) return stack;
    return {};
}

void MoveHint::started() { setOn(LevelManager::loadLastIndex() == 1); }

void MoveHint::frame() {
    const bool waiting =
        GameManager::Instance()->IsPlaying() && !PlateStackedGameLoop::Instance()->TransferBusy();
    const Ref<PlateStackedCubeGroup> stack = waiting ? nextTap() : Ref<PlateStackedCubeGroup>();
    if (!stack) {
        // Forgetting the plate lets the hand start again on the same one after a pause.
        shownPlate = nullptr;
        hand->hide();
    } else if (std::exchange(shownPlate, stack->Items[0]) != stack->Items[0]) {
        hand->tap(shownPlate->object());
    }
}

}  // namespace sorting::plate_stacking
