#pragma once
// Screens by id, one visible at a time, with a way back. Hidden screens stay on and keep running.
//
//     BlockPuzzleScreenManager::Instance()->Show("bundles");     // in a scene:
//     BlockPuzzleScreenManager.open(bundles)
#include "games/block_templates/block_kit/singleton.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

class BlockPuzzleScreen : public BlockPuzzleUIBehaviour {
public:
    struct TransitionInfo {
        enum class Type { Fade, Swipe };
        bool animate = false;
        Type animationType = Type::Fade;
        float animationDuration = 0;
        Style animationStyle = Style::Linear;
        KeyCurve animationCurve;
        Signal<> onTransition;
        RECORD(animate, animationType, animationDuration, animationStyle, animationCurve, onTransition)
    };
    std::string id;
    TransitionInfo showTransition, hideTransition;

    virtual void Initialize() {}  // once, when the scene starts
    virtual void Show(bool back, bool immediate);
    virtual void Hide(bool back, bool immediate);
    virtual void OnShowing() {}
    virtual void OnHiding() {}
    void SetVisibility(bool isVisible) { setVisible(object(), isVisible); }

    FIELDS_OF(BlockPuzzleUIBehaviour, id, showTransition, hideTransition)

private:
    void transition(const TransitionInfo& info, bool show, bool back, bool immediate);
};

class BlockPuzzleScreenManager : public BlockPuzzleSingletonComponent<BlockPuzzleScreenManager> {
public:
    std::string homeScreenId = "main";
    std::vector<Ref<BlockPuzzleScreen>> screens;
    Signal<const std::string&, const std::string&> OnSwitchingScreens;  // from, to
    Signal<const std::string&> OnShowingScreen;

    std::string CurrentScreenId() const { return currentScreen ? currentScreen->id : ""; }
    bool atHome() const { return CurrentScreenId() == homeScreenId; }
    Ref<BlockPuzzleScreen> GetScreenById(const std::string& id) const;

    void Show(const std::string& screenId);  // unless it is showing
    void Show(const std::string& screenId, bool back, bool immediate);
    void open(const std::string& screenId) { Show(screenId); }  // for scene files
    void Back();
    void BackTo(const std::string& screenId);  // home, when the way back doesn't lead there
    void Home();
    void ClearBackStack() { backStack.clear(); }

    void started() override;
    void frame() override;
    void lateFrame() override;
    void disabled() override { holdBackKey(false); }
    FIELDS(homeScreenId, screens, open, Back, BackTo, Home)

private:
    void holdBackKey(bool hold);

    std::vector<std::string> backStack;
    Ref<BlockPuzzleScreen> currentScreen;
    bool holdsBackKey = false;
};

// On a Button.
class BlockPuzzleScreenBackButton : public BlockPuzzleUIBehaviour {
public:
    float fadeDuration = 0.5f;
    bool fadesItself = true;  // off where a top bar fades it

    void started() override;
    FIELDS_OF(BlockPuzzleUIBehaviour, fadeDuration, fadesItself)
};

}  // namespace block_templates
