#pragma once
// What the modules and panels of a level share.
#include "games/sorting/goods_triple/game_model.h"
#include "games/sorting/goods_triple/hud.h"
#include "games/sorting/goods_triple/level_view.h"
#include "games/sorting/goods_triple/timer.h"

namespace sorting::goods_triple {
struct GoodsTripleToolModel;

struct GoodsTripleLevelModel : GoodsTripleObservable {
    double Time = 0;  // seconds left
    int Stars = 0;    // earned in this level
    int Level = 0, Cash = 0;
};

// Counts the level's time down and ends the level, once.
class GoodsTripleLevelManager : public Injected {
public:
    Signal<> ON_GOODS_MERGED, ON_GOODS_OVER;
    Signal<const Slots&> ON_EXECUTE_HINT_TOOL;
    const std::shared_ptr<GoodsTripleLevelModel> Model = std::make_shared<GoodsTripleLevelModel>();
    std::map<GoodsTripleToolType, std::shared_ptr<GoodsTripleToolModel>> ToolsMap;

    GoodsTripleLevelManager(int lvl, int duration, int cash);
    void Initialize();
    void Pause();
    void Unpause();
    bool GameEnd() const { return _gameEnd; }

    void FireGoodsMerged() { ON_GOODS_MERGED(); }
    void FireExecuteHintTool(const Slots& slots) { ON_EXECUTE_HINT_TOOL(slots); }
    void FireGoodsOver();

private:
    void countSecond();

    GoodsTripleInject<GoodsTripleTimer> _timer{this};
    GoodsTripleInject<GoodsTripleHudManager> _hudManager{this};
    double _levelDuration = 0, _startTime = 0, _startPauseTime = 0;
    bool _gameEnd = false, _pause = false;
};

struct GoodsTripleGameManager {
    GoodsTripleGameModel Model;
    Signal<> ON_VIBRATE, ON_TRY_TO_SHOW_INTERSTITIAL;

    explicit GoodsTripleGameManager(const GoodsTripleGameConfig& config)
        : Model(GoodsTripleGameModel::Load(config)) {}
    bool IsTutorial() const { return Model.CurLevel == 0; }
    void FireVibrate() { ON_VIBRATE(); }
    void FireTryToShowInt() { ON_TRY_TO_SHOW_INTERSTITIAL(); }
};

struct GoodsTripleUISpriteManager {
    Signal<int, Vec3> ON_SPAWN_UI_SPRITES;
    void FireSpawnUISprite(int count, Vec3 position) { ON_SPAWN_UI_SPRITES(count, position); }
};

// A hook: nothing leaves the device.
struct GoodsTripleGameAnalyticManager {
    Signal<const std::string&> ON_CUSTOM_EVENT;
    bool IsActive = false;

    void Initialize(const GoodsTripleGameConfig& config);
    void FireSendCustomEvent(const std::string& eventName) { ON_CUSTOM_EVENT(eventName); }
};

// A hook between two levels: the app shows nothing there.
class GoodsTripleInterstitialAdsModule : public GoodsTripleModule {
public:
    void Initialize() override;
    bool CanShowInterstitial(const std::string& key) const;

private:
    void TryToShowInterstitial() const;
    GoodsTripleInject<GoodsTripleGameManager> _gameManager{this};
};
}  // namespace sorting::goods_triple
