/*
 * Runs the tutorial as a list of steps, each naming two slots. The state installs the tutorial
 * manager in the context, leaves just the two slots of the current step enabled, and shows the hud
 * with the hand. A merge sends the step's analytics event and completes the step; ON_STEP_COMPLETE
 * then makes both the state and the hand's mediator read the new step from the manager. Past the
 * last step they get none, on which the slots stay off and the hand hides.
 */
#include "games/sorting/goods_triple/tutorial.h"

namespace sorting::goods_triple {
namespace {
constexpr auto _tutorialStepWord = "tutorial_step_";
constexpr float _speed = 275;  // of the hand, pixels a second
constexpr float framesPerSecond = 60;
}  // namespace

void GoodsTripleTutorialManager::Initialize(const GoodsTripleGameConfig& config) {
    steps = config.TutorialSteps;
    // Keyed by step, so the infos may come in any order; of two for the same step the later one
    // stays.
    for (auto& info : config.TutorialStepInfos) StepInfoMap[info.Step] = info;
}

GoodsTripleTutorialStep GoodsTripleTutorialManager::GetCurrentStep() const {
    return completed < steps.size() ? steps[completed] : GoodsTripleTutorialStep::none;
}

void GoodsTripleTutorialManager::CompleteCurrentStep() {
    // Raised before the signal, because the listeners ask GetCurrentStep() at once and must get
    // the next step.
    completed++;
    ON_STEP_COMPLETE();
}

std::string GoodsTripleTutorialManager::GetCurrentStepEventName() const {
    // Counts from zero: the first step is sent as tutorial_step_0.
    return _tutorialStepWord + std::to_string(completed);
}

void GameTutorialState::Initialize() {
    GoodsTripleGamePlayState::Initialize();
    tutorialManager = std::make_shared<GoodsTripleTutorialManager>();
    tutorialManager->Initialize(*_config);
    // Has to be in the context before ShowAdditional below, as the hud's mediator injects this
    // manager.
    _context->Install(tutorialManager);
    _context->ApplyInstall();

    // The signal comes with a completed step, so the first step has to be opened by hand.
    OnStepComplete();
    _hudManager->ShowAdditional<GoodsTripleGameTutorialHudMediator>();
    listen(tutorialManager->ON_STEP_COMPLETE, [this] { OnStepComplete(); });
    listen(levelManager->ON_GOODS_MERGED, [this] { OnGoodsMerged(); });
}

void GameTutorialState::Dispose() {
    GoodsTripleGamePlayState::Dispose();
    _context->Uninstall<GoodsTripleTutorialManager>();
}

void GameTutorialState::OnStepComplete() {
    // Clears the pair of the step before, which would otherwise stay touchable beside the new one.
    DisableAllGoodSlots();
    const auto step = tutorialManager->GetCurrentStep();
    if (step == GoodsTripleTutorialStep::none) return;
    // Two pairs of shelf and slot: {0, 2, 1, 0} means slot 2 of shelf 0 and slot 0 of shelf 1. The
    // hand slides from the first pair to the second.
    const auto& indexes = tutorialManager->StepInfoMap.at(step).Indexes;
    EnableGoodsSlots(indexes.at(0), indexes.at(1));
    EnableGoodsSlots(indexes.at(2), indexes.at(3));
}

void GameTutorialState::OnGoodsMerged() {
    // Sent before the step is completed, since the name is made from the counter that
    // CompleteCurrentStep() raises.
    _gameAnalyticManager->FireSendCustomEvent(tutorialManager->GetCurrentStepEventName());
    tutorialManager->CompleteCurrentStep();
}

void GameTutorialState::DisableAllGoodSlots() {
    for (auto& slot : _levelView->slots()) slot->Enabled(false);
}

void GameTutorialState::EnableGoodsSlots(int targetShelfIndex, int targetSlotIndex) {
    if (auto slot = _levelView->slot(targetShelfIndex, targetSlotIndex)) slot->Enabled(true);
}

void GoodsTripleGameTutorialHudMediator::Show() {
    View()._tutorialHand->speed = _speed;
    // IntervalTime is counted in frames: 90 gives a rest of 1.5 seconds.
    View()._tutorialHand->restTime = float(_config->IntervalTime) / framesPerSecond;
    OnStepComplete();
    listen(_tutorialManager->ON_STEP_COMPLETE, [this] { OnStepComplete(); });
}

void GoodsTripleGameTutorialHudMediator::OnStepComplete() {
    HintHand& hand = *View()._tutorialHand;
    const auto step = _tutorialManager->GetCurrentStep();
    if (step == GoodsTripleTutorialStep::none) return hand.hide();
    const auto& indexes = _tutorialManager->StepInfoMap.at(step).Indexes;
    hand.slide(pointAt(indexes.at(0), indexes.at(1)), pointAt(indexes.at(2), indexes.at(3)));
}

Vec2 GoodsTripleGameTutorialHudMediator::pointAt(int shelf, int slot) const {
    // The slot's place in the world becomes a point on the screen; the shift is multiplied by the
    // canvas scale to keep its proportion to the hud.
    return flat(_gameView->Camera->toScreen(_levelView->slot(shelf, slot)->Position())) +
           Vec2(0, _config->TouchShiftY * _gameView->Canvas->scale());
}
}  // namespace sorting::goods_triple
