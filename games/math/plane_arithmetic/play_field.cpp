/*
 * Runs the rounds of one game, from the row of planes to the judging of a full one. Started builds
 * the planes; then for each round FocusPlane listens to a plane's slots and StartRound fills the
 * tray. Dropping a box into a free slot leads to OnValueAssigned, which asks the tracker and moves
 * on if the round is solved. A box is shown to belong to the tray or to a slot by its Target, and
 * its placeholder holds its place in the row.
 */
#include "games/math/plane_arithmetic/play_field.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/ui/layout.h"
#include "games/kit/draggable.h"

namespace math::plane_arithmetic {
namespace {
constexpr float planeDistance = 1.5f;  // in their own widths

// With a width of 400, round 2 stands at 1.5 * 400 * 2 = 1200. FocusPlane pans by the negative of
// the same value, so both must use this function.
float placeInRow(const AirPlane& plane, int round) {
    return planeDistance * plane.object().rectangle()->width() * float(round);
}
}  // namespace

void AirGameManager::StartGame(const AirConfiguration& config) {
    CurrentConfiguration = config;
    // Has to be in place before Started, whose listener reads the new game's equations and choices
    // from it.
    GameFlowTracker.emplace(config).EquationSolved = [this](int) { OnEquationSolved(); };
    Started();
}

void AirGameManager::OnEquationSolved() {
    if (!std::ranges::all_of(GameFlowTracker->Results(), &AirRoundResults::completed)) return;
    Finish();
    Finished();
}

// ---- Rounds

void AirDemo::created() {
    _gameManager->Started.add(*this, [this] { OnGameStarted(); });
}

const AirEquation& AirDemo::roundEquation() const {
    return _gameManager->GameFlowTracker->ActiveEquations().at(_currentRound);
}

void AirDemo::OnGameStarted() {
    // Let go before the planes are destroyed, or FocusPlane would reach for the slots of a plane
    // that is gone.
    _currentPlane = {};
    for (auto& plane : std::exchange(_planes, {})) destroy(plane->object());
    _currentRound = 0;
    ClearItems();
    for (int round = 0; round < _gameManager->CurrentConfiguration.AmountOfRounds; round++) {
        Ref<AirPlane> plane = copy(pick(planeTemplates), _planeContainer);
        plane->object().setLocalPosition({placeInRow(*plane, round), 0, 0});
        _planes.push_back(plane);
    }
    FocusPlane(0);
    StartRound(0);
}

void AirDemo::FocusPlane(int roundNumber) {
    // The plane that was left must not be heard any more, or its slots could still set off
    // judging.
    if (_currentPlane)
        for (auto& slot : _currentPlane->Slots) slot->ValueAssigned.removeAllOf(*this);
    _currentPlane = _planes.at(roundNumber);
    for (auto& slot : _currentPlane->Slots) slot->ValueAssigned.add(*this, [this] { OnValueAssigned(); });
    _panBehaviour->SetTarget({-placeInRow(*_currentPlane, roundNumber), 0, 0});
}

// Needs FocusPlane before it, since addBox gives the current plane's slots to each box as its
// targets.
void AirDemo::StartRound(int roundIndex) {
    const int amount = _gameManager->CurrentConfiguration.OptionsAmount;
    for (int number : _gameManager->GameFlowTracker->GetChoiceOptions(roundIndex, amount)) addBox(number);
    _currentPlane->SetOperation(roundEquation().operation);
    // The new placeholders have no proper places until the row is laid out, and the boxes are put
    // onto them in the next line.
    layOutNow(object());
    for (auto& box : _numberBoxes) box->object().setPosition(box->Target->position());
}

void AirDemo::addBox(int number) {
    Ref<AirNumberBox> box = copy(boxTemplate, _numberBoxContainer);
    box->SetValue(number);
    box->Target = box->placeholder = makeObject("Target", _targetsContainer);
    box->placeholder->add<Rectangle>().setSize(box->object().rectangle()->size());
    _numberBoxes.push_back(box);

    Ref<Draggable> handle = box->get<Draggable>();
    for (auto& slot : _currentPlane->Slots) handle->targets.emplace_back(slot->object());
    handle->onLift.add(*this, [this, box] { OnPointerDown(*box); });
    handle->onDrop.add(*this, [this, box](Ref<Object> target) { OnPointerUp(*box, target); });
    // Treated as a drop on the place it was lifted from: a slot takes the box back, while a
    // placeholder is no slot and so leads to the tray.
    handle->onCancel.add(*this, [this, box] { OnPointerUp(*box, box->liftedFrom); });
}

void AirDemo::ClearItems() {
    for (auto& box : std::exchange(_numberBoxes, {})) {
        box->placeholder->setOn(false);  // the next round's row is laid out within this frame
        destroy(box->placeholder);
        destroy(box->object());
    }
}

// ---- Carrying boxes

void AirDemo::OnPointerDown(AirNumberBox& box) {
    box.object().setLocalAngles(Vec3(0));
    // The old Target is kept for a lift that gets cancelled.
    box.liftedFrom = std::exchange(box.Target, {});
    box.placeholder->setOn(false);
    // Otherwise the box would find its own old slot taken when it is dropped there again.
    for (auto& slot : _currentPlane->Slots)
        if (slot->Value() == &box) slot->SetValue({});
}

// The target is the first slot that the box overlaps, whether it is free or not.
void AirDemo::OnPointerUp(AirNumberBox& box, Ref<Object> target) {
    playOnce(ClickClip);
    Ref<AirNumberBoxSlot> slot = target ? target->get<AirNumberBoxSlot>() : Ref<AirNumberBoxSlot>();
    if (!slot || slot->Value()) return putIntoTray(box);
    // Set first, because filling the slot can solve the round, and then the boxes are destroyed.
    box.Target = target;
    slot->SetValue(box);
}

// The row opens where the box was let go.
void AirDemo::putIntoTray(AirNumberBox& box) {
    box.object().setParent(_numberBoxContainer);
    // Last is right if nothing lies further right. Otherwise the first placeholder that is not
    // left of the box gives up its place: with 100, 200 and 300 in the row, a box let go at 250
    // goes before 300. Placeholders that are off belong to boxes outside the tray and are passed
    // over.
    box.placeholder->setLast();
    for (auto& other : _targetsContainer->children()) {
        if (!other->on() || other->position().x < box.object().position().x) continue;
        box.placeholder->setPlace(other->place());
        break;
    }
    box.placeholder->setOn(true);
    box.Target = box.placeholder;
}

// ---- Judging

void AirDemo::OnValueAssigned() {
    AirPlane& plane = *_currentPlane;
    if (!plane.full()) return;
    const AirMathOperations operation = roundEquation().operation;
    if (!_gameManager->GameFlowTracker->SolveEquation(_currentRound, plane.equation(0, operation),
                                                      plane.equation(1, operation)))
        return;
    plane.showSolved();
    // After the last plane the number is one past the end, so there is no round left to focus or
    // to read.
    if (++_currentRound == int(_planes.size())) return;  // the end page has its own sound
    playOnce(solvedSound);
    playOnce(flyOffSound);
    // The order matters: StartRound adds to the list that is emptied here, and uses the plane that
    // is focused in between.
    ClearItems();
    FocusPlane(_currentRound);
    StartRound(_currentRound);
}

}  // namespace math::plane_arithmetic
