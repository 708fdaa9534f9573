/*
 * Gives out magnets for long combos and plays what a magnet does: it takes up to five blocks off
 * the board and carries them away. Both are routines that go on for seconds, with waits that let
 * their tweens play out. Item_Magnetic_Total is the count that matters, and the counter's text
 * follows it. putAway() brings everything back to rest, at the end of a pull and at reset().
 */
#include "games/puzzle/mystery_circle/magnet.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

namespace {
struct Reward {
    int combo, magnets;
};
// The combos must ascend, as rewardCombo() stops at the first one not reached.
constexpr Reward rewards[] = {{5, 1}, {15, 2}, {30, 3}};  // each once a game

constexpr Vec2 rewardPlace{3.6f, 4.65f}, workPlace{3.5f, 7.75f};
constexpr float rewardSize = 0.9f, smallSize = 0.5f;
constexpr float quick = 0.5f, travel = 1;  // seconds: of fades and changes of size; of a way
constexpr float explainSeconds = 1.5f;

// Where the taken blocks cling, below the magnet's middle.
constexpr Vec2 clingPlaces[] = {{-0.5f, -1.3f}, {0.6f, -1.35f}, {0, -1.8f}, {-0.9f, -2}, {0.9f, -2.1f}};
constexpr float takeSeconds = 0.1f, mostTilt = 25;
constexpr int takenOrder = 32;
}  // namespace

void Magnet::reset() {
    putAway();
    rewardsGiven = 0;
    Item_Magnetic_Total = 0;
    // A fade still running would write over the alpha set next.
    endTweens(*lit);
    lit->color.a = 0;
    counter->text = "0";
}

void Magnet::putAway() {
    for (const Ref<Object>& one : {UI_Magnetic, UI_Magnetic_Get}) {
        endTweens(*one);
        one->setOn(false);
        one->setLocalScale(0);
    }
    for (const Ref<Object>& one : std::exchange(load, {})) destroy(one);
}

Vec2 Magnet::buttonPlace() const { return pointInWorld(areaOnScreen(*UI_Magnetic_Item_Btn).center()); }

Routine Magnet::rewardCombo(int combo) {
    // A combo of 15 with nothing given yet brings two rewards in turn, 1 magnet and then 2.
    for (; rewardsGiven < std::size(rewards) && combo >= rewards[rewardsGiven].combo; rewardsGiven++)
        co_await Item_Get_Magnetic_Act(rewards[rewardsGiven].magnets);
}

Routine Magnet::Item_Get_Magnetic_Act(int n) {
    Object& gift = *UI_Magnetic_Get;
    play(Cue::rewardBegins);
    gift.setPosition(rewardPlace);
    gift.setOn(true);
    scaleTo(gift, rewardSize, quick).ease(Ease::OutBack).alone();
    co_await seconds(1);

    moveTo(gift, buttonPlace(), travel).ease(Ease::InOutBack);
    scaleTo(gift, smallSize, travel).ease(Ease::InOutBack);
    co_await seconds(1.2);

    scaleTo(gift, 0, quick);
    change(*lit, lit->color.a, 1, quick);
    Item_Magnetic_Total += n;
    co_await seconds(0.2);
    play(Cue::rewardCounted);
    co_await seconds(0.3);
    // The two waits before this add up to the 0.5 seconds of shrinking, so the gift is already out
    // of sight.
    gift.setOn(false);
    counter->text = std::to_string(Item_Magnetic_Total);
}

Routine Magnet::pull() {
    // There must be at least one magnet left; the count is not checked here.
    counter->text = std::to_string(--Item_Magnetic_Total);
    if (Item_Magnetic_Total == 0) change(*lit, lit->color.a, 0, quick);
    // The number of cling places is the limit, because attract() uses each block's index to choose
    // its place.
    const Row taken = pickDistinct(well->board.blocks(), int(std::size(clingPlaces)));

    play(Cue::magnetBegins);
    UI_Magnetic->setPosition(buttonPlace());
    UI_Magnetic->setOn(true);
    scaleTo(*UI_Magnetic, 1, quick).ease(Ease::OutBack);
    moveTo(*UI_Magnetic, workPlace, travel).ease(Ease::OutBack);
    co_await seconds(0.4);
    play(Cue::magnetArrives);
    co_await seconds(0.6);

    for (int i = 0; i < std::ssize(taken); i++) {
        attract(*well->take(taken[i].id), i);
        co_await seconds(takeSeconds);
    }
    // Longer than the half second that the last block needs to reach the magnet.
    co_await seconds(1);

    play(Cue::magnetReturns);
    // As children of the magnet, the blocks travel and shrink with it.
    for (const Ref<Object>& one : load) one->setParent(UI_Magnetic);
    moveTo(*UI_Magnetic, buttonPlace(), travel).ease(Ease::InOutBack);
    co_await scaleTo(*UI_Magnetic, 0, travel).ease(Ease::InBack);
    putAway();
}

void Magnet::attract(Piece& piece, int place) {
    Object& block = piece.object();
    // At half size, a middle that was 1 to the right of the block's position is only 0.5 away.
    // Taking that off the target brings the middle, not the left end, to the cling place.
    const Vec2 toMiddle = flat(piece.middle() - block.position()) * smallSize;
    piece.lift(takenOrder);
    moveTo(block, workPlace + clingPlaces[place] - toMiddle, quick).ease(Ease::InQuad);
    turnTo(block, Axis::z, randomFloat(-mostTilt, mostTilt), quick);
    scaleTo(block, smallSize, quick);
    load.emplace_back(block);
    play(Cue::magnetTakes);
}

void Magnet::Magnetic_Explain() {
    OpacityGroup& note = *UI_Magnetic_Explain;
    // A repeated call ends the showing before it and fades in from the present alpha.
    explaining.end();
    explaining = sequence(*this)
                     .add(change(note, note.alpha, 1, quick))
                     .wait(explainSeconds)
                     .add(change(note, note.alpha, 0, quick));
}

}  // namespace puzzle::mystery_circle
