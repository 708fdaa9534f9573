#include "games/sorting/goods_triple/managers.h"

#include "engine/base/settings.h"
#include "games/sorting/goods_triple/end_huds.h"

namespace sorting::goods_triple {
namespace {
constexpr auto _showIntKey = "showInt";
#ifdef NDEBUG
constexpr bool debugBuild = false;
#else
constexpr bool debugBuild = true;
#endif

int64_t LoadDate(const std::string& key) { return readStoredTime(settings().getText(key)); }
}  // namespace

GoodsTripleLevelManager::GoodsTripleLevelManager(int lvl, int duration, int cash) {
    Model->Level = lvl;
    Model->Time = duration;
    Model->Cash = cash;
}

void GoodsTripleLevelManager::Initialize() {
    _levelDuration = Model->Time;
    _startTime = _timer->GetTime();
    listen(_timer->ONE_SECOND_TICK, [this] { countSecond(); });
}

void GoodsTripleLevelManager::countSecond() {
    if (_gameEnd || _pause) return;
    Model->Time = std::max(_levelDuration - (_timer->GetTime() - _startTime), 0.0);
    Model->SetChanged();
    if (Model->Time > 0) return;
    _gameEnd = true;
    _hudManager->ShowAdditional<GoodsTripleTimeIsUpHudMediator>();
}

void GoodsTripleLevelManager::Pause() {
    if (!std::exchange(_pause, true)) _startPauseTime = _timer->GetTime();
}

void GoodsTripleLevelManager::Unpause() {
    if (std::exchange(_pause, false)) _startTime += _timer->GetTime() - _startPauseTime;
}

void GoodsTripleLevelManager::FireGoodsOver() {
    if (std::exchange(_gameEnd, true)) return;  // the time ran out while the last three were merging
    _hudManager->ShowAdditional<GoodsTripleLevelCompleteHudMediator>();
    ON_GOODS_OVER();
}

void GoodsTripleGameAnalyticManager::Initialize(const GoodsTripleGameConfig& config) {
    IsActive = !debugBuild || config.SendEventsFromDebugBuild;
}

void GoodsTripleInterstitialAdsModule::Initialize() {
    listen(_gameManager->ON_TRY_TO_SHOW_INTERSTITIAL, [this] { TryToShowInterstitial(); });
}

void GoodsTripleInterstitialAdsModule::TryToShowInterstitial() const { CanShowInterstitial(_showIntKey); }

bool GoodsTripleInterstitialAdsModule::CanShowInterstitial(const std::string& key) const {
    const int64_t due = LoadDate(key);
    return utcNow() >= due && !_gameManager->IsTutorial();
}
}  // namespace sorting::goods_triple
