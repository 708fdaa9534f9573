#include "games/sorting/goods_triple/good_controller.h"

#include "games/sorting/goods_triple/audio.h"
#include "games/sorting/goods_triple/game_view.h"
#include "games/sorting/goods_triple/timer.h"

namespace sorting::goods_triple {
namespace {
constexpr float landing = 0.8f;  // of the way: from here on the good is heard

class GoodsTripleGoodFollowTouch : public GoodsTripleGoodState {
public:
    explicit GoodsTripleGoodFollowTouch(const Pointer& event) : _eventData(event) {}

    void Initialize() override {
        Object& good = _controller->View->object();
        good.setAngles(Vec3(0));
        _distance =
            distance(_gameView->Camera->object().position(), good.position()) - _config->DistanceFromShelf;
        listen(_gameView->TouchManager->ON_DRAG, [this](const Pointer& event) { OnDrag(event); });
        listen(_timer->TICK, [this] { OnTick(); });
    }

private:
    void OnDrag(const Pointer& event) {
        if (event.id == _eventData.id) _eventData = event;
    }
    void OnTick() {
        Object& good = _controller->View->object();
        const Vec3 target = _gameView->Camera->fromScreen(deep(_eventData.position, _distance));
        good.setPosition(mix(good.position(), target, frameTime() * _config->FollowTouchSpeed));
    }

    GoodsTripleInject<GoodsTripleTimer> _timer{this};
    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
    Pointer _eventData;
    float _distance = 0;  // from the camera
};

class GoodsTripleGoodMoveToPosition : public GoodsTripleGoodState {
public:
    GoodsTripleGoodMoveToPosition(Vec3 position, float duration)
        : _targetPosition(position), _duration(duration) {}

    void Initialize() override {
        _startPosition = _controller->View->object().position();
        listen(_timer->TICK, [this] { OnTick(); });
    }

private:
    void OnTick() {
        const float before = _elapsed / _duration;
        _elapsed += frameTime();
        const float part = _elapsed / _duration;
        _controller->View->object().setPosition(mix(_startPosition, _targetPosition, part));
        if (before <= landing && part > landing) GoodsTripleAudioManager::Instance()->PlaySetBottleSound();
    }

    GoodsTripleInject<GoodsTripleTimer> _timer{this};
    Vec3 _startPosition{0}, _targetPosition;
    float _duration, _elapsed = 0;
};
}  // namespace

GoodsTripleGoodController::GoodsTripleGoodController(Ref<GoodsTripleGoodView> view,
                                                     const GoodsTripleContext& parent)
    : View(view), context(parent) {
    auto injector = std::make_shared<GoodsTripleInjector>(context);
    context.InstallBorrowed(*this);
    context.Install(injector);
    injector->Inject(_stateManager);
    View->held = true;
}

GoodsTripleGoodController::~GoodsTripleGoodController() {
    if (View) View->held = false;
}

void GoodsTripleGoodController::FollowTouch(const Pointer& event) {
    _stateManager.SwitchToState(std::make_shared<GoodsTripleGoodFollowTouch>(event));
}

void GoodsTripleGoodController::MoveToPosition(Vec3 position, float duration) {
    _stateManager.SwitchToState(std::make_shared<GoodsTripleGoodMoveToPosition>(position, duration));
}
}  // namespace sorting::goods_triple
