#pragma once
// Each panel is a view in the scene, which only shows, and a mediator, which is made when the panel opens.
#include "games/sorting/goods_triple/game_view.h"
#include "games/sorting/goods_triple/injection.h"

namespace sorting::goods_triple {
class GoodsTripleBaseHud : public Component {
public:
    void SetActive(bool shown) { object().setOn(shown); }
    FIELDS()
};

// Draws its model at once, and again whenever that changes.
template <class T>
class GoodsTripleBaseHudWithModel : public GoodsTripleBaseHud {
public:
    void SetModel(std::shared_ptr<T> model) {
        if (_model) _model->RemoveObserver(*this);
        _model = std::move(model);
        if (!_model) return;
        _model->AddObserver(*this, [this] { OnModelChanged(*_model); });
        OnModelChanged(*_model);
    }

protected:
    virtual void OnModelChanged(const T& model) = 0;
    std::shared_ptr<T> _model;
};

class GoodsTripleMediator : public Injected {
public:
    virtual std::type_index ViewType() const = 0;
    void Mediate(Ref<GoodsTripleBaseHud> view) { hud = view; }
    void Unmediate() { hud = {}; }
    void InternalShow();
    void InternalHide();  // also takes its listeners off the buttons; a second call does nothing

protected:
    virtual void Show() = 0;
    virtual void Hide() {}
    Ref<GoodsTripleBaseHud> hud;

private:
    bool shown = false;
};

template <class T>
class MediatorOf : public GoodsTripleMediator {
public:
    std::type_index ViewType() const override { return typeid(T); }
    T& View() const { return static_cast<T&>(*hud); }
};

class GoodsTripleHudManager : public Injected {
public:
    // In place of the single one that is open.
    template <class T, class... Arguments>
    void ShowSingle(Arguments... arguments) {
        HideSingle();
        _openedHud = open(std::make_shared<T>(arguments...));
    }
    void HideSingle();

    // Beside whatever is open. One that closes itself stays listed until HideAdditional().
    template <class T, class... Arguments>
    void ShowAdditional(Arguments... arguments) {
        _additionalHuds.push_back(open(std::make_shared<T>(arguments...)));
    }
    template <class T>
    void HideAdditional() {
        for (size_t i = _additionalHuds.size(); i-- > 0;) {
            if (!isA<T>(_additionalHuds[i])) continue;
            close(*_additionalHuds[i]);
            _additionalHuds.erase(_additionalHuds.begin() + i);
        }
    }
    template <class T>
    bool IsShowed() const {
        return std::ranges::any_of(_additionalHuds, isA<T>) || isA<T>(_openedHud);
    }

private:
    using Mediator = std::shared_ptr<GoodsTripleMediator>;
    template <class T>
    static bool isA(const Mediator& mediator) {
        return dynamic_cast<T*>(mediator.get());
    }
    Mediator open(Mediator mediator);
    static void close(GoodsTripleMediator& mediator);

    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleInjector> _injector{this};
    Mediator _openedHud;
    std::vector<Mediator> _additionalHuds;
};

// A button shrinks a little under the finger.
class GoodsTripleButtonAnimation : public Component {
public:
    void PlayScaleIn();
    void PlayScaleOut();

    void pointerDown(const Pointer&) override { PlayScaleIn(); }
    void pointerUp(const Pointer&) override { PlayScaleOut(); }
    FIELDS()
};
}  // namespace sorting::goods_triple
