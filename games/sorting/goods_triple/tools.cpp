#include "games/sorting/goods_triple/tools.h"

namespace sorting::goods_triple {
namespace {
constexpr auto _pattern = "LVL {0}";
}

GoodsTripleToolModel::GoodsTripleToolModel(const GoodsTripleToolConfig& config, int amount, int level,
                                           Picture lockIcon)
    : GoodsTripleToolConfig(config), LockIcon(std::move(lockIcon)), Amount(amount), Level(level) {
    for (char letter : enumNames<GoodsTripleToolType>[int(Type)]) Label += char(std::toupper(letter));
}

void GoodsTripleToolModel::add(int uses) {
    Amount += uses;
    GoodsTripleGameModel::SaveToolAmount(Type, Amount);
    SetChanged();
}

void GoodsTripleToolsModule::Initialize() {
    for (const GoodsTripleToolConfig& tool : _config->ToolConfigs) {
        const int amount =
            std::max(GoodsTripleGameModel::LoadToolAmount(tool.Type, _config->DefaultToolAmount), 0);
        auto model = std::make_shared<GoodsTripleToolModel>(
            tool, amount, _levelManager->Model->Level, GoodsTripleResourcesManager::Instance()->LockIcon);
        _levelManager->ToolsMap[tool.Type] = model;
        listen(model->ON_CLICK, [this, type = tool.Type] { OnTryTool(_levelManager->ToolsMap.at(type)); });
    }
    _hudManager->ShowAdditional<GoodsTripleToolsHudMediator>();
}

void GoodsTripleToolsModule::Dispose() {
    letGo();
    _hudManager->HideAdditional<GoodsTripleToolsHudMediator>();
    _levelManager->ToolsMap.clear();
}

void GoodsTripleToolsModule::OnTryTool(const std::shared_ptr<GoodsTripleToolModel>& model) {
    if (!model->IsUnlocked()) return;
    if (model->Amount < 1) _hudManager->ShowAdditional<PauseHudViewPurchaseToolHudMediator>(model);
    else if (ProceedHintTool()) model->add(-1);
}

bool GoodsTripleToolsModule::ProceedHintTool() {
    Slots standing = _levelView->slots();
    std::erase_if(standing, [](auto& slot) { return !slot->good || slot->good->held; });

    // The kind that shows most often; of several, the one seen first.
    Slots most;
    for (auto& slot : standing) {
        Slots alike = standing;
        std::erase_if(alike, [&](auto& other) { return other->good->ID != slot->good->ID; });
        if (alike.size() > most.size()) most = std::move(alike);
    }
    if (most.size() < triple) return false;
    _levelManager->FireExecuteHintTool(pickDistinct(std::move(most), triple));
    return true;
}

void GoodsTripleToolSlotView::created() {
    _button->onClick.add(*this, [this] { OnClick(); });
}

void GoodsTripleToolSlotView::OnClick() {
    if (_model) _model->FireOnClick();
}

void GoodsTripleToolSlotView::OnModelChanged(const GoodsTripleToolModel& model) {
    _icon->object().parent()->setOn(model.IsUnlocked());
    _icon->picture = model.Icon;
    _textAmount->text = model.IsUnlocked() ? toText(model.Amount) : formatText(_pattern, model.LevelUnlocked);
}

void GoodsTripleToolsHudMediator::Show() {
    for (auto& slot : View()._toolSlots) {
        slot->SetActive(!_gameManager->IsTutorial());
        slot->SetModel(_levelManager->ToolsMap.at(slot->_type));
    }
}

void GoodsTripleToolsHudMediator::Hide() {
    for (auto& slot : View()._toolSlots) slot->SetModel({});
}

void PauseHudViewPurchaseToolHudMediator::Show() {
    _levelManager->Pause();
    View()._cashBtn->object().setOn(affordable());
    View()._cashNotEnough->setOn(!affordable());
    for (auto& price : View()._cashPrice) price->text = toText(_model->Price);
    listen(View()._closeButton->onClick, [this] { OnCloseClick(); });
    listen(View()._cashBtn->onClick, [this] { OnCashBtnClick(); });
}

void PauseHudViewPurchaseToolHudMediator::OnCashBtnClick() {
    if (affordable()) {
        GoodsTripleLevelModel& level = *_levelManager->Model;
        level.Cash -= _model->Price;
        level.SetChanged();
        _gameManager->Model.Cash = level.Cash;
        _gameManager->Model.Save();
        ApplyReward();
    }
    InternalHide();
}
}  // namespace sorting::goods_triple
