/*
 * Keeps the score of a level in play: what is still wanted, the moves left and the super combo
 * bar. A popped block is counted at once and may win the game at once, while its panel changes
 * later, when a copy of the fruit has flown there. Moves that run out start a countdown to the
 * loss. Objectives and panels are two lists in the same order, joined by index, so they must keep
 * matching.
 */
#include "games/sorting/link_blocks/objectives.h"

#include "engine/base/format.h"
#include "games/kit/in_world.h"
#include "games/sorting/link_blocks/effects.h"
#include "games/sorting/sorting_kit/managers.h"
#include "games/sorting/sorting_kit/pool_manager.h"

namespace sorting::link_blocks {
namespace {
constexpr float flightTime = 0.35f, countAfter = 0.55f, pulseTime = 0.15f;
constexpr float failAfter = 2;  // the last line has that long to win
constexpr float barTime = 0.5f;

const Picture& spriteOf(FruitTowerBlockColor color) {
    return FruitTowerVisualManager::Instance()->GetBlockSprite(color);
}
}  // namespace

void FruitTowerObjectiveItemPanel::Initialize(Objective objective) {
    _myObjective = objective;
    UpdateTexts();
}

void FruitTowerObjectiveItemPanel::InitializeWithDelay(Objective objective) {
    _myObjective = objective;
    // The objective is stored now and read when the time is up. If another block is counted in
    // between, the earlier call already shows the newer number: 5 to 4 and soon after to 3 goes
    // straight to 3.
    after(countAfter, [this] { UpdateTexts(); });
}

void FruitTowerObjectiveItemPanel::UpdateTexts() {
    counText->text = _myObjective.Count == 0 ? "" : toText(_myObjective.Count);
    tick->setOn(_myObjective.Count == 0);
    Icon->picture = spriteOf(_myObjective.Color);
}

void FruitTowerFlayingBlockUI::Initialize(Vec3 start, Vec3 target, const Picture& sprite) {
    // The object comes from a pool and is used again, so an earlier flight must not go on moving
    // it beside the new one.
    flight.end();
    image->picture = sprite;
    object().setPosition(pointOnScreen(start));
    object().setLocalScale(0.1f);
    // Growing runs alongside the flight, so the fruit arrives after 0.35 seconds, swells until 0.5
    // and is gone at 0.65. The panel's number changes at 0.55, during the last step.
    flight = sequence(*this)
                 .add(moveTo(object(), target, flightTime))
                 .with(scaleTo(object(), 1, pulseTime))
                 .add(scaleTo(object(), 1.5f, pulseTime))
                 .add(scaleTo(object(), 1, pulseTime))
                 .call([this] { object().setOn(false); });
}

// ---- Objectives and moves

void FruitTowerObjectiveManager::started() {
    const FruitTowerLevelProperties& level = FruitTowerGameController::Instance()->currentLevel();
    // A copy, because the counts go down during play and the level's data must stay as it is for
    // the next try.
    _currentObjectives = level.LevelObjectives;
    _currentMoves = level.Moves;
    _movesText->text = toText(_currentMoves);
    GameManager::Instance()->Prize = level.LevelPrize;
    CreateUI();
}

void FruitTowerObjectiveManager::CreateUI() {
    for (const Objective& objective : _currentObjectives) {
        _createdObjectiveItemPanels.push_back(copy(_objectiveItemPanelTemplate, _objectiveItemPanelsParent));
        _createdObjectiveItemPanels.back()->Initialize(objective);
    }
}

void FruitTowerObjectiveManager::BlockIsPopable(FruitTowerBlock& block) {
    const std::optional<size_t> counted = countBlock(_currentObjectives, block.MyBlockColor);
    // Fruit that no objective counts changes nothing here: no panel, no flight and no check for a
    // win.
    if (!counted) return;
    FruitTowerObjectiveItemPanel& panel = *_createdObjectiveItemPanels[*counted];
    panel.InitializeWithDelay(_currentObjectives[*counted]);
    SpawnBlockUI(block, panel.Icon->object());
    // Comes last, after the panel and the flight have been started, and doesn't wait for either to
    // finish.
    CheckWinStatus();
}

void FruitTowerObjectiveManager::SpawnBlockUI(FruitTowerBlock& block, Object& target) {
    auto flying =
        PoolManager::Instance()->GetObjectFromPool<FruitTowerFlayingBlockUI>("FlayingBlockUI", {}, {}, 5);
    // Without a free object from the pool only the flight is left out; the block has already been
    // counted.
    if (!flying) return;
    flying->object().setParent(target, false);
    flying->Initialize(block.object().position(), target.position(), spriteOf(block.MyBlockColor));
}

void FruitTowerObjectiveManager::UseMoves() {
    AddMoves(-1);
    // The check of an earlier move would come before the last line has popped.
    if (_currentMoves < 1) CheckFail();
}

void FruitTowerObjectiveManager::AddMoves(int amount) {
    _currentMoves += amount;
    UpdateMovesText();
}

// The number is read when the text has grown, not when the move is made, so quick changes show the
// latest value. Below 0 it still reads 0.
void FruitTowerObjectiveManager::UpdateMovesText() {
    sequence(*this)
        .add(scaleTo(_movesText->object(), 1.7f, 0.2f))
        .call([this] { _movesText->text = toText(std::max(_currentMoves, 0)); })
        .add(scaleTo(_movesText->object(), 1, 0.1f));
}

// Counts frame by frame instead of waiting once, so that a pause can set the time back to the full
// two seconds.
Routine FruitTowerObjectiveManager::CheckFail() {
    for (float left = failAfter; left > 0; left -= frameTime()) {
        co_await nextFrame();
        // What was bought in the shop may still win, and has as long to be used.
        if (GameManager::Instance()->status == GameStatus::Pause) left = failAfter;
    }
    // Asked again, since AddMoves may have brought new moves during the countdown.
    if (_currentMoves < 1) GameManager::Instance()->Fail();
}

void FruitTowerObjectiveManager::CheckWinStatus() {
    if (allDone(_currentObjectives)) GameManager::Instance()->Win();
}

// ---- The super combo

void FruitTowerObjectiveManager::UpdateSuperComboBar(int count) {
    superComboCountText->text = formatText("{0}/10", count);
    barFilling.end();
    // Starts from the amount now shown, so a quick change turns the bar round without a jump. With
    // 10 needed, 4 blocks fill 0.4 of it, and 12 fill no more than 10 do.
    barFilling = change(*superComboBar, superComboBar->amount,
                        std::min(float(count) / float(countForSuperCombo), 1.0f), barTime)
                     .ease(Ease::OutQuad);

    const bool reached = count >= countForSuperCombo;
    // Only crossing the limit touches the star. Going from 10 to 11 blocks returns here and leaves
    // the pulse running; stepping back to 9 goes on and ends it.
    if (std::exchange(superCombo, reached) == reached) return;
    Object& star = superComboStar->object();
    // The pulse loops without end, so it must be stopped before another tween scales the same
    // star.
    startSequence.end();
    if (reached)
        startSequence = sequence(*this)
                            .add(scaleTo(star, 1, pulseTime))
                            .add(scaleTo(star, 1.5f, pulseTime))
                            .add(scaleTo(star, 1, pulseTime))
                            .loop();
    else startSequence = scaleTo(star, 1, 0.25f);
}

void FruitTowerObjectiveManager::UpdateSuperComboBarSprite(const Picture& sprite) {
    sequence(*this)
        .add(scaleTo(superComboStar->object(), 0.001f, 0.1f))
        .call([this, sprite] { superComboStar->picture = sprite; })
        .add(scaleTo(superComboStar->object(), 1, 0.1f));
}

}  // namespace sorting::link_blocks
