/*
 * Declares a small step counter and the two parties that follow it. GoodsTripleTutorialManager
 * knows the order of the steps and announces each completed one; GameTutorialState creates it,
 * switches the slots and moves it on after a merge, while the hud's mediator injects the same
 * manager and aims the hand.
 */
#pragma once
// The first level: only the two slots of the current step can be touched, and a hand shows the move.
#include "games/kit/hint_hand.h"
#include "games/sorting/goods_triple/goods_triple.h"

namespace sorting::goods_triple {
class GoodsTripleTutorialManager {
public:
    Signal<> ON_STEP_COMPLETE;
    // Read with at(), so a step that is listed in steps needs an entry here.
    std::map<GoodsTripleTutorialStep, GoodsTripleTutorialStepInfo> StepInfoMap;

    void Initialize(const GoodsTripleGameConfig& config);
    GoodsTripleTutorialStep GetCurrentStep() const;
    void CompleteCurrentStep();
    std::string GetCurrentStepEventName() const;

private:
    std::vector<GoodsTripleTutorialStep> steps;
    // Index into steps of the current one, and also the number in its event name. From
    // steps.size() on, the current step is none.
    size_t completed = 0;
};

class GameTutorialState : public GoodsTripleGamePlayState {
public:
    void Initialize() override;
    void Dispose() override;

private:
    void OnStepComplete();
    void OnGoodsMerged();
    void DisableAllGoodSlots();
    void EnableGoodsSlots(int targetShelfIndex, int targetSlotIndex);

    GoodsTripleInject<GoodsTripleGameAnalyticManager> _gameAnalyticManager{this};
    std::shared_ptr<GoodsTripleTutorialManager> tutorialManager;
};

class GoodsTripleGameTutorialHudView : public GoodsTripleBaseHud {
public:
    Ref<HintHand> _tutorialHand;
    FIELDS_OF(GoodsTripleBaseHud, _tutorialHand)
};

class GoodsTripleGameTutorialHudMediator : public MediatorOf<GoodsTripleGameTutorialHudView> {
    void Show() override;
    void OnStepComplete();
    Vec2 pointAt(int shelf, int slot) const;

    GoodsTripleInject<GoodsTripleLevelView> _levelView{this};
    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleTutorialManager> _tutorialManager{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
};
}  // namespace sorting::goods_triple
