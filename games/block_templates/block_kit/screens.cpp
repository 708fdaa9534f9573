/*
 * Switches between screens and decides who gets the back key. The manager hides the current
 * screen, puts its id on the back stack unless the move itself goes back, then shows the next one;
 * each screen runs its own fade or swipe. At the start all screens are hidden at once and home is
 * shown without animation. A press of the back key goes to an active popup first and to the back
 * stack only if there is none.
 */
#include "games/block_templates/block_kit/screens.h"

#include "core/state/game_static.h"
#include "engine/device/input.h"
#include "engine/ui/parts/takes_input.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/popups.h"

namespace block_templates {

void BlockPuzzleScreen::Show(bool back, bool immediate) {
    transition(showTransition, true, back, immediate);
    OnShowing();
}

void BlockPuzzleScreen::Hide(bool back, bool immediate) {
    transition(hideTransition, false, back, immediate);
    OnHiding();
}

void BlockPuzzleScreen::transition(const TransitionInfo& info, bool show, bool back, bool immediate) {
    // What is left of the last transition would hide a screen that has come back meanwhile.
    BlockPuzzleUIAnimation::DestroyAllAnimations(object());
    // A screen that leaves with an animation stays visible until the animation's end hides it
    // below.
    SetVisibility(show || (info.animate && !immediate));
    // A swipe cut short may have left the screen aside; x returns to 0, y is kept.
    rectangle().setAnchoredPosition({0, rectangle().anchoredPosition().y});

    if (info.animate && !immediate) {
        const float time = info.animationDuration;
        // Going forward, the new screen (show, not back) comes from +width and the old one leaves
        // to -width. Going back, both signs turn round.
        const float aside = show == back ? -rectangle().width() : rectangle().width();
        BlockPuzzleUIAnimation& animation =
            info.animationType == TransitionInfo::Type::Fade
                ? BlockPuzzleUIAnimation::Alpha(object(), show ? 0 : 1, show ? 1 : 0, time)
                : BlockPuzzleUIAnimation::PositionX(object(), show ? aside : 0, show ? 0 : aside, time);
        if (!show) animation.OnAnimationFinished.add(*this, [this](Object&) { SetVisibility(false); });
        animation.styled(info.animationStyle, info.animationCurve).atOnce().Play();
    }
    info.onTransition();
}

// ---- The manager

void BlockPuzzleScreenManager::started() {
    for (const Ref<BlockPuzzleScreen>& screen : screens) {
        screen->Initialize();
        // Switched on but invisible: from here on only visibility tells a hidden screen from the
        // one showing.
        screen->object().setOn(true);
        screen->Hide(false, true);
    }
    Show(homeScreenId, false, true);
}

Ref<BlockPuzzleScreen> BlockPuzzleScreenManager::GetScreenById(const std::string& id) const {
    for (const Ref<BlockPuzzleScreen>& screen : screens)
        if (screen->id == id) return screen;
    edition().unknownScreen(id);
    return {};
}

void BlockPuzzleScreenManager::Show(const std::string& screenId) {
    if (screenId != CurrentScreenId()) Show(screenId, false, false);
}

void BlockPuzzleScreenManager::Show(const std::string& screenId, bool back, bool immediate) {
    Ref<BlockPuzzleScreen> screen = GetScreenById(screenId);
    if (!screen) return edition().screenNotShown(screenId);
    ignoreSecondTap();  // the bar above with its buttons stays
    if (currentScreen) {
        currentScreen->Hide(back, immediate);
        if (!back) backStack.push_back(currentScreen->id);
        // Sent while CurrentScreenId() still gives the old screen; OnShowingScreen follows once
        // the new one is current.
        OnSwitchingScreens(currentScreen->id, screenId);
    }
    screen->Show(back, immediate);
    currentScreen = screen;
    OnShowingScreen(screenId);
}

void BlockPuzzleScreenManager::Back() {
    if (backStack.empty())
        return logWarning("[ScreenController] There is no screen on the back stack to go back to.");
    // Taken out before the pop, because Show() gets it by reference and a reference into the stack
    // would dangle.
    const std::string last = std::move(backStack.back());
    backStack.pop_back();
    Show(last, true, false);
}

// With main, bundles, levels on the stack, BackTo("bundles") drops levels, and Back() then pops
// bundles and shows it.
void BlockPuzzleScreenManager::BackTo(const std::string& screenId) {
    while (!backStack.empty() && backStack.back() != screenId) backStack.pop_back();
    if (backStack.empty()) Home();
    else Back();
}

void BlockPuzzleScreenManager::Home() {
    if (atHome()) return;
    // Passing back as true keeps the screen being left off the stack and swipes in the homeward
    // direction.
    Show(homeScreenId, true, false);
    ClearBackStack();
}

void BlockPuzzleScreenManager::frame() {
    if (!holdsBackKey || !input.key(Key::escape).down) return;
    if (!BlockPuzzlePopupManager::Instance()->CloseActivePopup() && !atHome()) Back();
}

// Settled between two frames, so that no press goes to both the game and the host. At home the key is the
// host's, which asks before it quits; so it is while the host holds time for a panel of its own.
void BlockPuzzleScreenManager::lateFrame() {
    holdBackKey(edition().takesBackKey && timeScale() > 0 &&
                (!atHome() || BlockPuzzlePopupManager::Instance()->anyActive()));
}

void BlockPuzzleScreenManager::holdBackKey(bool hold) {
    // The host's flag is touched only when the hold changes, not on every frame.
    if (std::exchange(holdsBackKey, hold) != hold) GameStatic::IsSetActiveRequest = hold;
}

void BlockPuzzleScreenBackButton::started() {
    BlockPuzzleScreenManager& manager = *BlockPuzzleScreenManager::Instance();
    // Starts unseen, as the scene opens at home and that first Show() sends no OnSwitchingScreens.
    group().alpha = 0;
    get<Button>()->onClick.add(*this, [&manager] { manager.Back(); });
    manager.OnSwitchingScreens.add(*this, [this, &manager](const std::string& from, const std::string& to) {
        const bool comesHome = to == manager.homeScreenId;
        // Between two screens that are both not home the button is already visible, so it fades
        // only when home is left or reached.
        if (!fadesItself || (!comesHome && from != manager.homeScreenId)) return;
        BlockPuzzleUIAnimation::Alpha(object(), comesHome ? 1 : 0, comesHome ? 0 : 1, fadeDuration)
            .styled(Style::EaseOut)
            .atOnce()
            .Play();
    });
}

}  // namespace block_templates
