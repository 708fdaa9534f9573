/*
 * Takes each collected arrow from the board to a target. AddArrow() queues a copy; frame() of the
 * target handler takes the first one out whenever the archer is idle, and GetTarget() chooses
 * where it goes. shot() lays it in the bow and hands it to the target, whose receive() flies it in
 * and counts it. A full target makes room only while others wait. The next arrow may be aimed
 * before the last one has landed, so a target that is already full can still be hit, and the
 * counting and leaving allow for that.
 */
#include "games/sorting/arrow_rush/range.h"

#include "engine/base/format.h"
#include "games/sorting/arrow_rush/arrow_rush.h"
#include "games/sorting/arrow_rush/helper.h"

namespace sorting::arrow_rush {
using namespace ArrowRushHelper;
namespace {
constexpr float kArrowOffset = 0.1f;

constexpr float kSpeedFactor = 7.5f;  // of taking an arrow and aiming
constexpr float aimLead = 1.1f;       // the bow points at its target a little before the arrow lies in it
constexpr float drawSpeed = 12.375f, restAfterShot = 0.1f;

constexpr float flightSpeed = 10;
constexpr Vec3 scatter{0.5f, 0.5f, 0.2f};
constexpr int coinsForHit = 3, coinsForSpare = 1;
constexpr float numberSwell = 2.5f;

constexpr float stayWhenFull = 1, kMoveInOutTime = 0.25f;
constexpr Vec3 outside{0, 4, 0};
}  // namespace

// ---- The queue

void ArrowRushSlotHandler::AddArrow(const ArrowRushArrow& boardArrow) {
    // The board's arrow is left as it is. The copy starts at the same place, and frame() slides it
    // into line.
    Ref<ArrowRushArrow> arrow = copy(arrowTemplate, holder);
    arrow->ShowColor(boardArrow.GetColorIndex());
    arrow->object().setPosition(boardArrow.object().position());
    _list.push_back(arrow);
}

Ref<ArrowRushArrow> ArrowRushSlotHandler::GetAndRemoveFirst() {
    if (_list.empty()) return {};
    Ref<ArrowRushArrow> first = _list.front();
    _list.pop_front();
    return first;
}

void ArrowRushSlotHandler::frame() {
    const float part = closing(0.1f);
    // Places follow from the index alone, so the queue closes up by itself when the first arrow is
    // taken: the one resting at 0.2 then heads for 0.1.
    for (size_t i = 0; i < _list.size(); i++) {
        Object& arrow = _list[i]->object();
        arrow.setLocalPosition(mix(arrow.localPosition(), Vec3(i * kArrowOffset, 0, 0), part));
    }
}

// ---- The archer

void ArrowRushArchery::Shoot(Ref<ArrowRushArrow> arrow, Ref<ArrowRushTargetObj> target) {
    stopRoutines();
    _currArrow = arrow;
    arrow->OnShoot();
    arrow->object().setParent(arrowHolder);
    ArrowRushUIManager::Instance->audioSource->playOnce(ArrowRushUIManager::Instance->popSound);
    shot(target);
}

Routine ArrowRushArchery::shot(Ref<ArrowRushTargetObj> target) {
    const Ref<Object> arrow = _currArrow->object();
    const Vec3 place = arrow->localPosition(), size = arrow->localScale();
    // Angles above 180 become negative so that mixing goes the short way: from 350 to 20 is a turn
    // of 30 from -10, not one of 330 back.
    const Vec3 tilt = GetNegativeAngle(arrow->localAngles());
    const Vec3 aimed = GetNegativeAngle(object().localAngles());
    const Vec3 aim = GetNegativeAngle(target->object().localAngles());
    // The loop ends on part, not on t, so its last pass runs with part at exactly 1 and the arrow
    // ends up straight and in place. The aim is reached earlier, at a part of about 0.91, because
    // of aimLead.
    for (float t = 0, part = 0; part < 1;
         t += frameTime() * kSpeedFactor * ArrowRushLevelManager::SpeedFactor()) {
        part = SmoothStep(t);
        arrow->setLocalPosition(place * (1 - part));
        arrow->setLocalAngles(tilt * (1 - part));
        arrow->setLocalScale(mix(size, Vec3(1), part));
        object().setLocalAngles(mix(aimed, aim, aimLead * part));
        co_await nextFrame();
    }

    animator->speed = drawSpeed;
    animator->play("PreShoot");
    co_await nextFrame();
    while (animator->is("PreShoot")) co_await nextFrame();

    arrow->setLocalPosition(Vec3(0));
    // On a very slow device a full target may have left by now.
    (target ? target : object().getAbove<ArrowRushTargetHandler>()->HeadTarget)->Shoot(_currArrow);
    // _currArrow stays set during this rest, though the target already has the arrow, so
    // IsShooting() holds the next one back.
    co_await seconds(restAfterShot / ArrowRushLevelManager::SpeedFactor());
    _currArrow = {};
}

// ---- A target

void ArrowRushTargetObj::SetTarget(ArrowRushTargetHandler& targetHandler, int colIndex, int targetNumber) {
    _targetHandler = targetHandler;
    _colIndex = colIndex;
    _targetNumber = targetNumber;
    _count = 0;
    showOnly(targetCols, colIndex);
    UpdateText();
}

void ArrowRushTargetObj::UpdateText() { numberText->text = IsFinished() ? "" : toText(missing()); }

void ArrowRushTargetObj::OnValueChanged(int number) {
    if (IsFinished()) return;
    _count += number;
    UpdateText();
    numberText->object().setLocalScale(numberSwell);
}

void ArrowRushTargetObj::lateFrame() {
    hanging->setLocalAngles(-object().localAngles());
    settleScale(numberText->object());
}

// Stopping the departure is no loss: receive() finds the target full after this arrow and reports
// it again, which starts the wait anew.
void ArrowRushTargetObj::Shoot(Ref<ArrowRushArrow> arrow) {
    leaving.stop();  // it waits for this arrow too
    arrow->object().setParent(targetMarker);
    receive(arrow);
}

Routine ArrowRushTargetObj::receive(Ref<ArrowRushArrow> arrow) {
    const Vec3 from = arrow->object().localPosition();
    const Vec3 to = scatter * Vec3{randomFloat(-1, 1), randomFloat(-1, 1), randomFloat()};
    for (float t = 0; t <= 1; t += frameTime() * flightSpeed) {
        arrow->object().setLocalPosition(mix(from, to, t));
        co_await nextFrame();
    }
    arrow->object().setLocalPosition(to);

    // Read before counting, so that only the arrow that fills the target plays finishSound. A
    // later one is not counted and plays hitSound.
    const bool wasFull = IsFinished();
    OnValueChanged(1);
    playOnce(IsFinished() && !wasFull ? finishSound : hitSound);
    ArrowRushLevelManager::I->AddCoins(isHead ? coinsForSpare : coinsForHit, targetMarker->position(),
                                       Vec3(0));
    animator->play(IsFinished() ? "Finish" : "Shoot");
    // The head target always ends here, since it is never finished. So it needs no _targetHandler,
    // which only SetTarget() fills in.
    if (!IsFinished()) co_return;
    ArrowRushLevelManager::I->levelEntity->OnTargetFinished(_colIndex);
    _targetHandler->OnTargetFinished(*this);
}

void ArrowRushTargetObj::MoveOut() {
    leaving.stop();
    leaving = leave();
}

Routine ArrowRushTargetObj::leave() {
    co_await seconds(stayWhenFull);
    const Vec3 from = moveHolder->localPosition();
    for (float t = 0; t < kMoveInOutTime; t += frameTime()) {
        moveHolder->setLocalPosition(from + outside * SmoothStep(t / kMoveInOutTime));
        co_await nextFrame();
    }
    moveHolder->setLocalPosition(from + outside);
    _targetHandler->OnMoveOutFinished(*this);
}

Routine ArrowRushTargetObj::MoveIn() {
    for (float t = 0; t < kMoveInOutTime; t += frameTime()) {
        moveHolder->setLocalPosition(outside * SmoothStep(1 - t / kMoveInOutTime));
        co_await nextFrame();
    }
    moveHolder->setLocalPosition(Vec3(0));
}

// ---- All targets

Ref<ArrowRushTargetObj> ArrowRushTargetHandler::GetTargetInstance() {
    Ref<ArrowRushTargetObj> target = copy(_targetTemplate, Ref<Object>(object()));
    target->object().setOn(false);
    _waitingTargets.push_back(target);
    return target;
}

Ref<ArrowRushTargetObj> ArrowRushTargetHandler::showNext() {
    Ref<ArrowRushTargetObj> next = _waitingTargets.front();
    _waitingTargets.pop_front();
    _activeTargets.push_back(next);
    next->object().setOn(true);
    return next;
}

// Adds targets without clearing any, so it expects a handler that has none yet. Of five goals the
// first three are shown at once and two wait, in the order of the level.
void ArrowRushTargetHandler::SetGoalList(const ArrowRushLevelDesignData& cfgs) {
    for (const auto& goal : cfgs.Targets) {
        GetTargetInstance()->SetTarget(*this, goal.colorIndex, goal.targetAmount);
        if (_activeTargets.size() < kMaxTargetOnScreen) showNext();
    }
    // They share the fan from the head to its mirror image; one alone hangs straight above the archer.
    const Vec3 head = HeadTarget->object().localAngles();
    const int count = int(_activeTargets.size());
    // With the head at z 60, three targets step by 40 to 20, -20 and -60, and two stand at 0 and
    // -60.
    for (int i = 0; i < count; i++)
        _activeTargets[i]->object().setLocalAngles(
            count == 1 ? Vec3(0) : head - Vec3(0, 0, 2 * head.z / count * (i + 1)));
}

// The first match wins and showNext() appends, so of two targets with one colour the one shown
// earlier fills first.
Ref<ArrowRushTargetObj> ArrowRushTargetHandler::GetTarget(const ArrowRushArrow& arrow) const {
    for (auto& target : _activeTargets)
        if (!target->IsFinished() && target->GetColIndex() == arrow.GetColorIndex()) return target;
    return HeadTarget;
}

void ArrowRushTargetHandler::frame() {
    if (!SlotHandler->HaveArrow() || _activeTargets.empty() || Archery->IsShooting()) return;
    Ref<ArrowRushArrow> arrow = SlotHandler->GetAndRemoveFirst();
    Archery->Shoot(arrow, GetTarget(*arrow));
}

void ArrowRushTargetHandler::OnTargetFinished(ArrowRushTargetObj& targetObj) {
    if (!_waitingTargets.empty()) targetObj.MoveOut();
}

void ArrowRushTargetHandler::OnMoveOutFinished(ArrowRushTargetObj& targetObj) {
    // Two full targets may leave while only one waits. The second then finds no successor and
    // stays in the list, where it counts as finished.
    if (_waitingTargets.empty()) return;
    std::erase(_activeTargets, Ref<ArrowRushTargetObj>(targetObj));
    Ref<ArrowRushTargetObj> next = showNext();
    next->object().setLocalAngles(targetObj.object().localAngles());
    next->MoveIn();
    destroy(Ref<Object>(targetObj.object()));
}

bool ArrowRushTargetHandler::IsFinished() const {
    // Also true before SetGoalList() has run, since all_of() holds for an empty list.
    return _waitingTargets.empty() &&
           std::ranges::all_of(_activeTargets, [](auto& target) { return target->IsFinished(); });
}

Wanted ArrowRushTargetHandler::wanted() const {
    Wanted arrows{};
    // Targets of one colour add up: 3 and 4 missing make 7. Those still waiting are left out.
    for (auto& target : _activeTargets) arrows.at(target->GetColIndex()) += target->missing();
    return arrows;
}

}  // namespace sorting::arrow_rush
