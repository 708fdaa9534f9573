/*
 * Splits the hint into a shared model, a module that runs it, and the views with their mediators.
 * One GoodsTripleToolModel carries the tool's configuration, its amount and the level, and is
 * handed around by shared pointer, so the slot, the module and the purchase panel can work on the
 * same state. A click is raised through the model's ON_CLICK, and OnTryTool takes the model it
 * concerns. What the panel sells goes back into that model through add().
 */
#pragma once
// The hint, which clears three goods alike wherever they stand: its button, and the panel that sells more.
#include "games/sorting/goods_triple/managers.h"

namespace sorting::goods_triple {
struct GoodsTripleToolModel : GoodsTripleObservable, GoodsTripleToolConfig {
    Signal<> ON_CLICK;
    std::string Label;
    Picture LockIcon;
    int Amount, Level;

    GoodsTripleToolModel(const GoodsTripleToolConfig& config, int amount, int level, Picture lockIcon);
    // Inclusive: a tool with LevelUnlocked 5 is open at Level 5 and still locked at 4.
    bool IsUnlocked() const { return Level >= LevelUnlocked; }
    void FireOnClick() { ON_CLICK(); }
    void add(int uses);  // stores the new amount and shows it
};

class GoodsTripleToolsModule : public GoodsTripleModule {
public:
    void Initialize() override;
    void Dispose() override;

private:
    void OnTryTool(const std::shared_ptr<GoodsTripleToolModel>& model);
    bool ProceedHintTool();  // false when no kind shows three times

    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    GoodsTripleInject<GoodsTripleLevelView> _levelView{this};
    GoodsTripleInject<GoodsTripleHudManager> _hudManager{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
};

class GoodsTripleToolSlotView : public GoodsTripleBaseHudWithModel<GoodsTripleToolModel> {
public:
    GoodsTripleToolType _type = GoodsTripleToolType::None;
    Ref<Button> _button;
    Ref<Image> _icon;  // its parent is the frame that a locked tool hides
    Ref<Text> _textAmount;

    void created() override;
    FIELDS_OF(GoodsTripleBaseHud, _type, _button, _icon, _textAmount)

protected:
    void OnModelChanged(const GoodsTripleToolModel& model) override;
    void OnClick();
};

class GoodsTripleToolsHudView : public GoodsTripleBaseHud {
public:
    std::vector<Ref<GoodsTripleToolSlotView>> _toolSlots;
    FIELDS_OF(GoodsTripleBaseHud, _toolSlots)
};

class GoodsTripleToolsHudMediator : public MediatorOf<GoodsTripleToolsHudView> {
    void Show() override;
    void Hide() override;

    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    GoodsTripleInject<GoodsTripleGameManager> _gameManager{this};
};

class GoodsTriplePurchaseToolHudView : public GoodsTripleBaseHud {
public:
    Ref<Button> _closeButton, _cashBtn;
    Ref<Object> _cashNotEnough;
    std::vector<Ref<Text>> _cashPrice;
    FIELDS_OF(GoodsTripleBaseHud, _closeButton, _cashBtn, _cashNotEnough, _cashPrice)
};

// The model comes in through the constructor while the managers are injected, so the panel sells
// for the tool it was opened with.
class PauseHudViewPurchaseToolHudMediator : public MediatorOf<GoodsTriplePurchaseToolHudView> {
public:
    explicit PauseHudViewPurchaseToolHudMediator(std::shared_ptr<GoodsTripleToolModel> model)
        : _model(std::move(model)) {}

private:
    void Show() override;
    // Unpausing belongs to Hide rather than to OnCloseClick, so that the level goes on however the
    // panel is taken down.
    void Hide() override { _levelManager->Unpause(); }
    void OnCloseClick() { InternalHide(); }
    void OnCashBtnClick();
    // Raises the amount by RewardAmount, which is the size of the pack and not one use. It takes
    // no cash itself.
    void ApplyReward() { _model->add(_model->RewardAmount); }
    // Cash equal to the price is enough: 100 buys at a price of 100, 99 does not.
    bool affordable() const { return _levelManager->Model->Cash >= _model->Price; }

    GoodsTripleInject<GoodsTripleGameManager> _gameManager{this};
    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    std::shared_ptr<GoodsTripleToolModel> _model;
};
}  // namespace sorting::goods_triple
