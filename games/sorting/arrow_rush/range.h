/*
 * Four components pass an arrow along by Ref, and ArrowRushTargetHandler joins them: it polls the
 * queue and the archer each frame, and the targets call it back when they are full and when they
 * have moved out. SetGoalList() has to run first, as nothing is shot while _activeTargets is
 * empty. IsFinished() and busy() answer separate questions: the targets can be full while arrows
 * still queue, and the queue can be empty with targets unfilled.
 */
#pragma once
// The shooting range: the queue of collected arrows, the archer, and the fan of targets around him.
#include <deque>

#include "engine/draw/animator.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "games/sorting/arrow_rush/arrow.h"

namespace sorting::arrow_rush {

class ArrowRushTargetHandler;

class ArrowRushSlotHandler : public Component {
public:
    Ref<Object> holder;
    Ref<ArrowRushArrow> arrowTemplate;

    void AddArrow(const ArrowRushArrow& boardArrow);
    Ref<ArrowRushArrow> GetAndRemoveFirst();
    bool HaveArrow() const { return !_list.empty(); }

    void frame() override;
    FIELDS(holder, arrowTemplate)

private:
    // The front is shot next; the index of an arrow gives its place in line.
    std::deque<Ref<ArrowRushArrow>> _list;
};

// Its object stands at the archer's place and is turned about z; the target hangs far out along its +y.
class ArrowRushTargetObj : public Component {
public:
    bool isHead = false;  // takes what no other target wants, and is never full
    Ref<Animator> animator;
    Ref<Object> moveHolder;
    Ref<Object> hanging;  // stays upright, wherever in the fan it is
    // In the order of the colour indices, since SetTarget() picks the one to show by colIndex.
    std::vector<Ref<ArrowRushArrowColor>> targetCols;
    Ref<WorldText> numberText;
    Ref<Object> targetMarker;
    int _targetNumber = 0;
    Sound hitSound, finishSound;

    void SetTarget(ArrowRushTargetHandler& targetHandler, int colIndex, int targetNumber);
    bool IsFinished() const { return !isHead && missing() <= 0; }
    int GetColIndex() const { return _colIndex; }
    // Stops at 0 for all but the head target, because OnValueChanged() no longer counts once a
    // target is full.
    int missing() const { return _targetNumber - _count; }
    void Shoot(Ref<ArrowRushArrow> arrow);
    void OnValueChanged(int number);
    void UpdateText();
    Routine MoveIn();
    void MoveOut();

    void started() override { UpdateText(); }
    void lateFrame() override;
    FIELDS(isHead, animator, moveHolder, hanging, targetCols, numberText, targetMarker, _targetNumber,
           hitSound, finishSound)

private:
    Routine receive(Ref<ArrowRushArrow> arrow);
    Routine leave();

    int _colIndex = noColor, _count = 0;
    Ref<ArrowRushTargetHandler> _targetHandler;
    // Kept so that a late arrow can stop the departure and MoveOut() can begin it again.
    Routine leaving;
};

class ArrowRushArchery : public Component {
public:
    Ref<Animator> animator;
    Ref<Object> arrowRoot, arrowMarker, arrowHolder;

    void Shoot(Ref<ArrowRushArrow> arrow, Ref<ArrowRushTargetObj> target);
    bool IsShooting() const { return bool(_currArrow); }

    void lateFrame() override { arrowMarker->setPosition(arrowRoot->position()); }
    FIELDS(animator, arrowRoot, arrowMarker, arrowHolder)

private:
    Routine shot(Ref<ArrowRushTargetObj> target);
    // Set from Shoot() until the rest after the shot is over; IsShooting() depends on it alone.
    Ref<ArrowRushArrow> _currArrow;
};

class ArrowRushTargetHandler : public Component {
public:
    Ref<ArrowRushArchery> Archery;
    Ref<ArrowRushTargetObj> HeadTarget, _targetTemplate;
    Ref<ArrowRushSlotHandler> SlotHandler;
    // At most kMaxTargetOnScreen, without the head target. A full one stays listed until its
    // successor comes.
    std::vector<Ref<ArrowRushTargetObj>> _activeTargets;
    std::deque<Ref<ArrowRushTargetObj>> _waitingTargets;

    void SetGoalList(const ArrowRushLevelDesignData& cfgs);
    Ref<ArrowRushTargetObj> GetTarget(const ArrowRushArrow& arrow) const;
    void OnTargetFinished(ArrowRushTargetObj& targetObj);
    void OnMoveOutFinished(ArrowRushTargetObj& targetObj);
    bool IsFinished() const;
    // An arrow flying from the bow to its target is not looked at here.
    bool busy() const { return Archery->IsShooting() || SlotHandler->HaveArrow(); }
    Wanted wanted() const;

    void frame() override;
    FIELDS(Archery, HeadTarget, _targetTemplate, SlotHandler)

private:
    Ref<ArrowRushTargetObj> GetTargetInstance();
    Ref<ArrowRushTargetObj> showNext();
};

}  // namespace sorting::arrow_rush
