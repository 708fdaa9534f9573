#include "games/sorting/goods_triple/hud.h"

namespace sorting::goods_triple {
namespace {
constexpr float _toScaleIn = 0.95f;
constexpr float _durationIn = 0.05f, _durationOut = 0.1f;  // seconds
constexpr float _amplitude = 1;
}  // namespace

void GoodsTripleMediator::InternalShow() {
    hud->SetActive(true);
    shown = true;
    Show();
}

void GoodsTripleMediator::InternalHide() {
    if (!std::exchange(shown, false)) return;
    hud->SetActive(false);
    letGo();
    Hide();
}

GoodsTripleHudManager::Mediator GoodsTripleHudManager::open(Mediator mediator) {
    _injector->Inject(*mediator);
    auto& huds = _gameView->Huds;
    auto view = std::ranges::find_if(huds, [&](auto& hud) {
        const GoodsTripleBaseHud& one = *hud;
        return mediator->ViewType() == typeid(one);
    });
    if (view != huds.end()) mediator->Mediate(*view);
    mediator->InternalShow();
    return mediator;
}

void GoodsTripleHudManager::close(GoodsTripleMediator& mediator) {
    mediator.InternalHide();
    mediator.Unmediate();
}

void GoodsTripleHudManager::HideSingle() {
    if (auto single = std::exchange(_openedHud, {})) close(*single);
}

void GoodsTripleButtonAnimation::PlayScaleIn() {
    scaleTo(object(), _toScaleIn, _durationIn).ease(Ease::InOutQuad).alone();
}

void GoodsTripleButtonAnimation::PlayScaleOut() {
    scaleTo(object(), 1, _durationOut).ease(Ease::OutBack, _amplitude).alone();
}
}  // namespace sorting::goods_triple
