/*
 * Shows the power-ups as a bar of buttons, with panels for buying one and for presenting new ones.
 * Init makes a button for each power-up, and OnLevelStarted decides which buttons appear, which
 * are locked and what the unlock panel presents. A button redraws itself from its power-up in
 * lateFrame, so changes of stock, timer or selection need no notice. Clicks go to PUController,
 * which selects, uses or sells; the panels reach it through PUController::Instance, which must be
 * set before they are used.
 */
#include "games/tile_templates/tile_kit/power_up_bar.h"

#include "games/kit/pops.h"
#include "games/tile_templates/tile_kit/easing.h"
#include "games/tile_templates/tile_kit/ui_pages.h"

namespace tile_templates {
namespace {
constexpr float popTime = 0.3f, turnPageTime = 0.25f;
constexpr float turnPageFrom = 0.6f;  // of the picture's size
constexpr float alphaUnderTimer = 0.3f;

void popIn(Object& object, float from, float seconds, bool wide) {
    Tween pop = growIn(object, from, seconds);
    if (wide) pop.ease(BusStopEase::GetFunction(Ease::OutBack));
}

void showPopup(Component& panel, bool shown) {
    panel.object().setOn(shown);
    if (shown) BusStopUIController::OnPopupWindowOpened(panel);
    else BusStopUIController::OnPopupWindowClosed(panel);
}
}  // namespace

void FloatingText::show(const std::string& text) {
    if (text.empty()) return;
    // Kept from the first call, since a later one may find the text in mid-rise. With rest at 100
    // and rise 50, a message that interrupts at 130 still goes from 100 to 150.
    if (!rest) rest = object().rectangle()->anchoredPosition();
    // Ended before the object is switched on, as the old tween was told to hide it when done.
    rising.end();
    label->text = text;
    object().setOn(true);
    rising = slideTo(object(), *rest + Vec2(0, rise), floatingTextDelay).from(*rest);
    rising.ease(floatingTextEasing).thenHide();
}

// ---- A button

void PUUIBehavior::Init(PUUIController& itsBar, PUBehavior& powerUp) {
    bar = itsBar;
    behavior = powerUp;
    object().name = powerUp.settings.type;
    iconImage->picture = powerUp.settings.icon;
    backgroundImage->color = powerUp.settings.backgroundColor;
    lockText->text = formatText("关卡{0}", powerUp.settings.requiredLevel);
    Disable();
}

void PUUIBehavior::Activate() {
    isActive = true;
    object().setOn(true);
    popIn(object(), 0, popTime, bar->popsWide);
    // Fills the button now rather than at the next lateFrame.
    Redraw();
}

void PUUIBehavior::Disable() {
    isActive = false;
    object().setOn(false);
}

void PUUIBehavior::SetBlockState(int level) {
    // With requiredLevel 5, level 4 is locked and level 5 is open.
    isLocked = level < behavior->settings.requiredLevel;
    lockObject->setOn(isLocked);
    defaultElements->setOn(!isLocked);
}

void PUUIBehavior::Redraw() {
    if (!behavior) return;
    const int amount = behavior->stock.amount();
    amountText->text = toText(amount);
    amountContainerObject->setOn(amount > 0 || !bar->showsBuySign);
    amountPurchaseObject->setOn(!amountContainerObject->on());
    busyStateVisualsObject->setOn(behavior->settings.visualiseActiveState && behavior->IsBusy);
    selectedObject->setOn(bar->controller->SelectedPU() == behavior);

    const PUTimer* timer = behavior->GetTimer();
    const bool counts = timer && timer->IsActive();
    timerObject->setOn(counts);
    iconImage->color.a = counts ? alphaUnderTimer : 1;
    if (!counts) return;
    // The fill runs down: 4 seconds into a 10 second timer it is 0.6, and the text reads 6.
    timerBackground->amount = 1 - timer->State();
    timerText->text = timer->Seconds();
}

void PUUIBehavior::OnButtonClicked() {
    PUController& controller = *bar->controller;
    const PUSettings& settings = behavior->settings;
    if (isLocked) return playOnce(bar->refusedSound);
    if (behavior->stock.amount() < 1) {
        if (behavior->IsBusy && behavior->IsSelectable()) return;  // its last one is still at work
        // A selection must not stay on behind the purchase panel.
        controller.UnselectPowerUp();
        playOnce(bar->tapSound);
        return bar->powerUpPurchasePanel->Show(settings);
    }
    if (behavior->IsBusy) return;

    controller.Tapped();
    if (behavior->IsSelectable()) {
        // Nothing is spent yet; that happens when the power-up is applied to an element. A tap on
        // the selected one clears the selection, which returns false and makes no sound.
        if (controller.SelectPowerUp(settings.type)) playOnce(bar->tapSound);
        return;
    }
    playOnce(bar->tapSound);
    if (controller.UsePowerUp(settings.type)) bounce.Bounce(*this);
    else playOnce(bar->refusedSound);
}

// ---- The panels

void PUUIPurchasePanel::Show(const PUSettings& shown) {
    // The type alone is kept; the purchase looks the power-up up again by it.
    type = shown.type;
    powerUpPurchasePreview->picture = shown.icon;
    powerUpPurchaseDescriptionText->text = shown.description;
    powerUpPurchasePriceText->text = toText(shown.price);
    powerUpPurchaseAmountText->text = formatText("x{0}", shown.purchaseAmount);
    CurrencyText->text = toText(PUController::Instance->coins().amount());
    showPopup(*this, true);
}

void PUUIPurchasePanel::PurchasePUButton() {
    if (PUController::Instance->PurchasePowerUp(type)) ClosePurchasePUPanel();
    else floatingText->show(tooDearMessage);
}

void PUUIPurchasePanel::ClosePurchasePUPanel() { showPopup(*this, false); }

void PUUIUnlockPanel::Show(std::vector<Ref<PUBehavior>> powerUps) {
    unlockedPowerUps = std::move(powerUps);
    showPopup(*this, true);
    // Needs at least one power-up, since PreparePage reads the list with at().
    PreparePage(0);
}

void PUUIUnlockPanel::PreparePage(int index) {
    pageIndex = index;
    const PUSettings& settings = unlockedPowerUps.at(index)->settings;
    preview->picture = settings.icon;
    description->text = settings.description;
    popIn(preview->object(), turnPageFrom, turnPageTime, PUController::Instance->bar->popsWide);
}

void PUUIUnlockPanel::ClosePanel() {
    if (pageIndex + 1 < int(unlockedPowerUps.size())) return PreparePage(pageIndex + 1);
    showPopup(*this, false);
    // Marked only after the last page: with three power-ups, the first two clicks just turn the
    // page. If the panel isn't closed to the end, they are presented again when that level next
    // starts.
    for (auto& powerUp : unlockedPowerUps) PUController::Instance->UnlockPowerUp(*powerUp);
}

// ---- The bar

void PUUIController::Init(PUController& itsController) {
    controller = itsController;
    for (auto& powerUp : controller->powerUps) {
        // Appends without clearing, so a second Init would double the buttons.
        uiBehaviors.push_back(copy(itemTemplate, containerTransform));
        uiBehaviors.back()->Init(*this, *powerUp);
    }
}

void PUUIController::OnLevelStarted(int level) {
    std::vector<Ref<PUBehavior>> brought;
    for (auto& button : uiBehaviors) {
        PUBehavior& powerUp = *button->behavior;
        const int required = powerUp.settings.requiredLevel;
        const bool locks = controller->early == PUController::Early::locked;
        if (!powerUp.IsActive()) {
            button->Disable();
            continue;
        }
        // Where buttons come late, one that has come stays, also in an earlier level.
        if (locks || level >= required) button->Activate();
        if (locks) button->SetBlockState(level);
        // A required level of 0 is not presented, and the level must match exactly: one that needs
        // 5 isn't presented at level 6, even if it was never shown.
        if (required != 0 && level == required && !controller->IsUnlocked(powerUp))
            brought.push_back(powerUp);
    }
    if (unlockPanel && !brought.empty()) unlockPanel->Show(brought);
}

void PUUIController::showSelection(Ref<PUBehavior> selected) const {
    if (!selectionPanelObject) return;
    selectionPanelObject->setOn(bool(selected));
    // The last picture and text stay as they are, hidden with the panel.
    if (!selected) return;
    selectionIconImage->picture = selected->settings.icon;
    selectionDescriptionText->text = selected->settings.description;
}

Ref<PUUIBehavior> PUUIController::GetPanel(std::string_view type) const {
    for (auto& button : uiBehaviors)
        if (button->behavior->settings.type == type) return button;
    return {};
}

}  // namespace tile_templates
