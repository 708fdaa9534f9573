#pragma once
// Goods triple: the child drags goods between shelves, and three alike on one shelf clear.
// Here is the flow: initialize, load a level, play it, until a panel sends it back to one of the first two.
#include "games/sorting/goods_triple/managers.h"
#include "games/sorting/goods_triple/state_manager.h"

namespace sorting::goods_triple {
using GoodsTripleGameState = GoodsTripleState;
using GoodsTripleGameStateManager = GoodsTripleStateManager<GoodsTripleGameState>;

// Puts the game together. No state runs until a level is chosen.
class GoodsTripleGameStartBehaviour : public Component {
public:
    Signal<bool> APPLICATION_PAUSED;
    Signal<> APPLICATION_QUITED;
    std::unique_ptr<GoodsTripleContext> Context;

    void Reload();

    void started() override;
    void frame() override { _timer->frame(); }
    void lateFrame() override { _timer->POST_TICK(); }
    void physicsStep() override { _timer->FIXED_TICK(); }
    void appPaused(bool paused) override { APPLICATION_PAUSED(paused); }
    void appQuitting() override { APPLICATION_QUITED(); }
    FIELDS(Reload)

private:
    std::shared_ptr<GoodsTripleTimer> _timer;
};

class GoodsTripleGameInitializeState : public GoodsTripleGameState {
public:
    void Initialize() override;

private:
    GoodsTripleInject<GoodsTripleGameStateManager> _gameStateManager{this};
    GoodsTripleInject<GoodsTripleContext> _context{this};
};

class GoodsTripleGameLoadLevelState : public GoodsTripleGameState {
public:
    void Initialize() override;

private:
    GoodsTripleInject<GoodsTripleGameStateManager> _gameStateManager{this};
    GoodsTripleInject<GoodsTripleContext> _context{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
};

class GoodsTripleModuleGameState : public GoodsTripleGameState {
protected:
    virtual void InitLevelModules() {}
    void AddModule(std::shared_ptr<GoodsTripleModule> module);
    template <class T>
    void AddModule() {
        AddModule(std::make_shared<T>());
    }
    // Without its view the game goes on without that module.
    template <class T, class View>
    void AddModule(Component& host) {
        if (Ref<View> view = host.get<View>()) AddModule(std::make_shared<T>(view));
    }
    void DisposeLevelModules();

    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleHudManager> _hudManager{this};

private:
    GoodsTripleInject<GoodsTripleInjector> _injector{this};
    std::vector<std::shared_ptr<GoodsTripleModule>> _levelModules;
};

class GoodsTripleGamePlayState : public GoodsTripleModuleGameState {
public:
    void Initialize() override;
    void Dispose() override;

protected:
    void InitLevelModules() override;

    GoodsTripleInject<GoodsTripleContext> _context{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
    GoodsTripleInject<GoodsTripleLevelView> _levelView{this};
    std::shared_ptr<GoodsTripleLevelManager> levelManager;
};
}  // namespace sorting::goods_triple
