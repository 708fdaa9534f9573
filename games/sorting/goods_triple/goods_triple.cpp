#include "games/sorting/goods_triple/goods_triple.h"

#include "games/sorting/goods_triple/effects.h"
#include "games/sorting/goods_triple/end_huds.h"
#include "games/sorting/goods_triple/goods_module.h"
#include "games/sorting/goods_triple/play_huds.h"
#include "games/sorting/goods_triple/tools.h"
#include "games/sorting/goods_triple/tutorial.h"

namespace sorting::goods_triple {
namespace {
constexpr int levelAfterLast = 1;  // past the tutorial
}

void GoodsTripleGameStartBehaviour::started() {
    _timer = std::make_shared<GoodsTripleTimer>();
    Context = std::make_unique<GoodsTripleContext>(*this);
    Context->Install(std::make_shared<GoodsTripleInjector>(*Context),
                     std::make_shared<GoodsTripleHudManager>(),
                     std::make_shared<GoodsTripleGameStateManager>(),
                     std::make_shared<GoodsTripleGameAnalyticManager>(), _timer);
    for (Component* part : object().components())
        Context->InstallByType(std::shared_ptr<Component>(part, [](Component*) {}), typeid(*part));
    Context->ApplyInstall();
}

void GoodsTripleGameStartBehaviour::Reload() {
    Context->Get<GoodsTripleGameStateManager>()->Dispose();
    Context->Dispose();
    started();
}

void GoodsTripleGameInitializeState::Initialize() {
    _context->Install(GoodsTripleGameConfig::Load());
    _context->ApplyInstall();
    _gameStateManager->SwitchToState(std::make_shared<GoodsTripleGameLoadLevelState>());
}

void GoodsTripleGameLoadLevelState::Initialize() {
    GoodsTripleGameManager gameManager(*_config);
    GoodsTripleGameModel& model = gameManager.Model;
    const auto& levels = _config->LevelsConfig.Infos;
    if (model.CurLevel >= int(levels.size())) {
        model.CurLevel = levelAfterLast;
        model.Save();
    }
    auto levelView = copy(loadTemplate(levels.at(model.CurLevel).Template))->get<GoodsTripleLevelView>();
    levelView->GenerateGoods(*_config, model.CurLevel, *GoodsTripleResourcesManager::Instance(),
                             model.GoodsPurchased);
    _context->InstallBorrowed(*levelView);

    if (gameManager.IsTutorial()) _gameStateManager->SwitchToState<GameTutorialState>();
    else _gameStateManager->SwitchToState<GoodsTripleGamePlayState>();
}

void GoodsTripleModuleGameState::AddModule(std::shared_ptr<GoodsTripleModule> module) {
    _levelModules.push_back(module);
    _injector->Inject(*module);
    module->Initialize();
}

void GoodsTripleModuleGameState::DisposeLevelModules() {
    for (auto& module : std::exchange(_levelModules, {})) module->Dispose();
}

void GoodsTripleGamePlayState::Initialize() {
    auto gameManager = std::make_shared<GoodsTripleGameManager>(*_config);
    levelManager = std::make_shared<GoodsTripleLevelManager>(gameManager->Model.CurLevel,
                                                             _levelView->Duration, gameManager->Model.Cash);
    _context->Install(gameManager, levelManager, std::make_shared<GoodsTripleUISpriteManager>());
    _context->ApplyInstall();

    levelManager->Initialize();
    InitLevelModules();
    _gameView->TouchManager->object().setOn(true);
    _hudManager->ShowAdditional<GoodsTripleGamePlayHudMediator>();
}

void GoodsTripleGamePlayState::InitLevelModules() {
    AddModule<GoodsTripleGoodsModule>();
    AddModule<GoodsTripleUISpritesModule, GoodsTripleUISpritesModuleView>(*_gameView);
    AddModule<GoodsTripleInterstitialAdsModule>();
    AddModule<GoodsTripleToolsModule>();
    AddModule<GoodsTripleEffectsModule, GoodsTripleEffectsModuleView>(*_gameView);
}

void GoodsTripleGamePlayState::Dispose() {
    letGo();
    DisposeLevelModules();
    _gameView->TouchManager->object().setOn(false);
    // All of them: the settings may have been opened during the last merge.
    _hudManager->HideAdditional<GoodsTripleMediator>();
    levelManager->Dispose();
    destroy(Ref<Object>(_levelView->object()));
    _context->Uninstall<GoodsTripleGameManager, GoodsTripleLevelManager, GoodsTripleUISpriteManager,
                        GoodsTripleLevelView>();
}
}  // namespace sorting::goods_triple
