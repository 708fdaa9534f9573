#include "games/sorting/goods_triple/play_huds.h"

#include "engine/base/text.h"
#include "games/kit/score.h"

namespace sorting::goods_triple {
namespace {
constexpr auto _levelCountFormat = "第{0}关";
constexpr int hour = 3600;  // seconds; whole ones are not shown
}  // namespace

void GoodsTripleGamePlayHudView::OnModelChanged(const GoodsTripleLevelModel& model) {
    _txtLevel->text = formatText(_levelCountFormat, model.Level + 1);
    _txtStar->text = toText(model.Stars);
    _txtTime->text = minutesText(float(int(model.Time) % hour));
    _txtCash->text = toText(model.Cash);
}

void GoodsTripleGamePlayHudMediator::Show() {
    View()._completeLvlButton->object().setOn(false);
    View().SetModel(_levelManager->Model);
    listen(View()._settingsButton->onClick, [this] { OnSettingsButtonClick(); });
    listen(View()._completeLvlButton->onClick, [this] { OnCompleteButtonClick(); });
}

void GoodsTripleGamePlayHudMediator::OnSettingsButtonClick() {
    _hudManager->ShowAdditional<GoodsTripleSettingsHudMediator>();
}

void GoodsTripleSettingsHudMediator::Show() {
    _levelManager->Pause();
    // The page hides buttons that nobody listened to when it first opened.
    View()._resetBtn->object().setOn(true);
    View()._homeBtn->object().setOn(true);
    for (auto& button : View()._closeBtn) listen(button->onClick, [this] { CloseBtnClick(); });
    listen(View()._resetBtn->onClick, [this] { ResetBtnClick(); });
    listen(View()._homeBtn->onClick, HomeBtnClick);
}

void GoodsTripleSettingsHudMediator::ResetBtnClick() {
    InternalHide();
    _gameStateManager->SwitchToState<GoodsTripleGameInitializeState>();
}

void GoodsTripleSettingsHudMediator::HomeBtnClick() { reopenScene(true, Restart::byName, "GoodsTriple"); }
}  // namespace sorting::goods_triple
