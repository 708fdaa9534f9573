/*
 * Shows and hides the pages found among the controller's children, one for each type, and keeps a
 * list of open popup windows. Init() gathers the pages and InitPages() prepares them and switches
 * them off. show() and hide() start a page's animation; hiding is over only when OnPageClosed() is
 * called, which switches the page off and runs the waiting callback. The fade and pop animations
 * report their end through the PageMotion they are given.
 */
#include "games/tile_templates/tile_kit/ui_pages.h"

#include "games/kit/group_of.h"
#include "games/tile_templates/tile_kit/bounces.h"

namespace tile_templates {
namespace {
constexpr float largePart = 0.64f;  // of a pop's time lies between nothing and its largest size

void complete(const PageMotion& motion) {
    if (motion.onCompleted) motion.onCompleted();
}
}  // namespace

void BusStopUIController::Init() {
    // Set before the search, because pageOf() looks through the instance's pages to find
    // duplicates.
    instance = this;
    pages.clear();
    popupWindows.clear();
    for (auto& child : object().children()) {
        BusStopUIPage* page = child->get<BusStopUIPage>().get();
        if (!page) continue;
        if (!pageOf(typeid(*page))) pages.push_back(page);
        else
            logError(
                "[UI Controller] Page {0} is already added to the UIController. Please remove the duplicate "
                "object to resolve this issue.",
                page->classInfo().fullName);
    }
}

void BusStopUIController::InitPages() {
    for (auto& page : pages) {
        page->Init();
        page->object().setOn(false);
    }
}

Ref<BusStopUIPage> BusStopUIController::pageOf(std::type_index type) {
    if (!instance) return {};
    for (auto& held : instance->pages)
        if (BusStopUIPage* page = held.get(); page && type == typeid(*page)) return page;
    return {};
}

void BusStopUIController::show(BusStopUIPage& page) {
    if (page.IsPageDisplayed()) return;
    page.object().setOn(true);
    // hide() has taken the touches away, so a page shown again needs them back.
    groupOf(page.object()).touchable = true;
    page.PlayShowAnimation();
}

void BusStopUIController::hide(BusStopUIPage& page, std::function<void()> onPageClosed) {
    if (!page.IsPageDisplayed()) return complete({.onCompleted = std::move(onPageClosed)});
    instance->localPageClosedCallback = std::move(onPageClosed);
    groupOf(page.object()).touchable = false;
    page.PlayHideAnimation();
}

void BusStopUIController::OnPageOpened(BusStopUIPage& page) { instance->PageOpened(page); }

void BusStopUIController::OnPageClosed(BusStopUIPage& page) {
    page.object().setOn(false);
    instance->PageClosed(page);
    // The slot is emptied before the callback runs, so the callback may itself hide another page
    // and leave a new one there.
    complete({.onCompleted = std::exchange(instance->localPageClosedCallback, nullptr)});
}

void BusStopUIController::OnPopupWindowOpened(Component& window) {
    if (!instance || std::ranges::count(instance->popupWindows, Ref(window))) return;
    instance->popupWindows.push_back(window);
    instance->PopupOpened(window);
}

void BusStopUIController::OnPopupWindowClosed(Component& window) {
    if (instance && std::erase(instance->popupWindows, Ref(window))) instance->PopupClosed(window);
}

void BusStopUIFadeAnimation::fade(Component& owner, float goal, const PageMotion& motion) {
    running.end();
    if (!target) logError("A page's fade has no target");
    // The goal is set at once and holds if there is no duration. Otherwise the change below starts
    // from the opposite end, so a fade to 1 runs from 0.
    if (target) groupOf(*target).alpha = goal;
    if (!target || motion.duration <= 0) return complete(motion);
    OpacityGroup& group = groupOf(*target);
    running = change(group, group.alpha, goal, motion.duration).from(1 - goal).delay(motion.delay).unscaled();
    running.then(owner, [motion] { complete(motion); });
}

void BusStopUIScaleAnimation::pop(Component& owner, float goal, const PageMotion& motion) {
    running.end();
    if (!target) logError("A page's pop has no target");
    if (!target || motion.duration <= 0) {
        if (target) target->setLocalScale(goal);
        return complete(motion);
    }
    // Set now and not by the animation, or the old size would show during the delay.
    if (goal > 0) target->setLocalScale(0);
    // With 0.5 seconds, opening takes 0.32 to the largest size and 0.18 to the goal. Closing turns
    // this round: 0.18, then 0.32.
    const float first = motion.duration * (goal > 0 ? largePart : 1 - largePart);
    running = DOPushScale(owner, *target, motion.multiplier, goal, first, motion.duration - first,
                          Ease::OutCubic, Ease::InCubic);
    running.delay(motion.delay).then(owner, [motion] { complete(motion); });
}

}  // namespace tile_templates
