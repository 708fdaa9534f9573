#pragma once
// Pages that are shown and hidden by their class, and bring their own ways in and out.
//
//     BusStopUIController::HidePage<Play>([] { BusStopUIController::ShowPage<Over>(); });
#include <typeindex>

#include "engine/base/json.h"
#include "engine/world/signal.h"
#include "engine/world/tween.h"

namespace tile_templates {

// On a child of the controller's object. It tells the controller when it counts as opened and as closed.
class BusStopUIPage : public Component {
public:
    virtual void Init() {}
    virtual void PlayShowAnimation() = 0;
    virtual void PlayHideAnimation() = 0;

    bool IsPageDisplayed() const { return object().on(); }
    FIELDS()
};

class BusStopUIController : public Component {
public:
    Signal<Ref<BusStopUIPage>> PageOpened, PageClosed;
    Signal<Ref<Component>> PopupOpened, PopupClosed;

    void Init();       // finds the pages
    void InitPages();  // sets them up, all hidden

    template <class T>
    static Ref<T> GetPage() {
        return static_cast<T*>(pageOf(typeid(T)).get());
    }
    template <class T>
    static void ShowPage() {
        show(*pageOf(typeid(T)));
    }
    // One callback waits at a time, for whichever page closes next.
    template <class T>
    static void HidePage(std::function<void()> onPageClosed = {}) {
        hide(*pageOf(typeid(T)), std::move(onPageClosed));
    }
    static void OnPageOpened(BusStopUIPage& page);
    static void OnPageClosed(BusStopUIPage& page);

    // A game without these pages may tell of its pop-ups too; nobody listens then.
    static void OnPopupWindowOpened(Component& window);
    static void OnPopupWindowClosed(Component& window);
    static bool IsPopupOpened() { return instance && !instance->popupWindows.empty(); }

    FIELDS()

private:
    static Ref<BusStopUIPage> pageOf(std::type_index type);
    static void show(BusStopUIPage& page);
    static void hide(BusStopUIPage& page, std::function<void()> onPageClosed);

    static inline Ref<BusStopUIController> instance;
    std::vector<Ref<BusStopUIPage>> pages;
    std::vector<Ref<Component>> popupWindows;
    std::function<void()> localPageClosedCallback;
};

// How a part of a page comes and goes. With no duration it does so at once.
struct PageMotion {
    float duration = 0, delay = 0;
    float multiplier = 1;  // of a pop: the size that it passes on its way
    std::function<void()> onCompleted;
};

// Fades an object with all below it, at any time scale.
struct BusStopUIFadeAnimation {
    Ref<Object> target;
    RECORD(target)

    void Show(Component& owner, const PageMotion& motion = {}) { fade(owner, 1, motion); }
    void Hide(Component& owner, const PageMotion& motion = {}) { fade(owner, 0, motion); }

private:
    void fade(Component& owner, float goal, const PageMotion& motion);
    Tween running;
};

// Pops an object in from nothing, and out again.
struct BusStopUIScaleAnimation {
    Ref<Object> target;
    RECORD(target)

    void Show(Component& owner, const PageMotion& motion = {}) { pop(owner, 1, motion); }
    void Hide(Component& owner, const PageMotion& motion = {}) { pop(owner, 0, motion); }

private:
    void pop(Component& owner, float goal, const PageMotion& motion);
    Tween running;
};

}  // namespace tile_templates
