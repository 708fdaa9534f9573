#pragma once
// What the child sees of the power-ups: their buttons and panels, each with a template of its own.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/tile_templates/tile_kit/bounces.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates {

// A short message that rises or stands, and goes. The next one takes its place.
class FloatingText : public Component {
public:
    Ref<Text> label;
    float floatingTextDelay = 1;
    float rise = 50;
    Ease floatingTextEasing = Ease::OutQuart;

    void show(const std::string& text);  // an empty one is not shown
    FIELDS(label, floatingTextDelay, rise, floatingTextEasing)

private:
    std::optional<Vec2> rest;
    Tween rising;
};

// One button.
class PUUIBehavior : public Component {
public:
    Ref<Image> backgroundImage, iconImage, timerBackground;
    Ref<Text> amountText, timerText, lockText;
    Ref<Object> defaultElements, amountContainerObject, busyStateVisualsObject, timerObject, lockObject;
    Ref<Object> amountPurchaseObject, selectedObject;
    SimpleBounce bounce;

    Ref<PUBehavior> behavior;
    bool isActive = false, isLocked = false;  // in this level

    void Init(PUUIController& itsBar, PUBehavior& powerUp);
    void Activate();  // pops in
    void Disable();
    void SetBlockState(int level);
    void OnButtonClicked();
    void Redraw();

    void lateFrame() override { Redraw(); }
    FIELDS(backgroundImage, iconImage, timerBackground, amountText, timerText, lockText, defaultElements,
           amountContainerObject, busyStateVisualsObject, timerObject, lockObject, amountPurchaseObject,
           selectedObject, bounce, OnButtonClicked)

private:
    Ref<PUUIController> bar;
};

class PUUIPurchasePanel : public Component {
public:
    Ref<Image> powerUpPurchasePreview;
    Ref<Text> powerUpPurchaseAmountText, powerUpPurchaseDescriptionText, powerUpPurchasePriceText,
        CurrencyText;
    Ref<FloatingText> floatingText;
    std::string tooDearMessage;  // none: it stays silent

    void Show(const PUSettings& shown);
    void PurchasePUButton();
    void ClosePurchasePUPanel();
    FIELDS(powerUpPurchasePreview, powerUpPurchaseAmountText, powerUpPurchaseDescriptionText,
           powerUpPurchasePriceText, CurrencyText, floatingText, tooDearMessage, PurchasePUButton,
           ClosePurchasePUPanel)

private:
    std::string type;
};

// Presents the power-ups that a level brings, one after the other.
class PUUIUnlockPanel : public Component {
public:
    Ref<Image> preview;
    Ref<Text> description;

    void Show(std::vector<Ref<PUBehavior>> powerUps);
    void ClosePanel();  // turns to the next one first
    FIELDS(preview, description, ClosePanel)

private:
    void PreparePage(int index);

    std::vector<Ref<PUBehavior>> unlockedPowerUps;
    int pageIndex = 0;
};

class PUUIController : public Component {
public:
    Ref<Object> containerTransform;
    Ref<PUUIBehavior> itemTemplate;
    Ref<FloatingText> floatingText;
    Ref<PUUIPurchasePanel> powerUpPurchasePanel;
    Ref<PUUIUnlockPanel> unlockPanel;
    Ref<Object> selectionPanelObject;  // tells what the selected one does; none: nothing does
    Ref<Image> selectionIconImage;
    Ref<Text> selectionDescriptionText;
    bool showsBuySign = true;  // off: an empty stock reads 0
    bool popsWide = false;     // what pops in swings as far as the bus stop's easing does
    Sound tapSound;            // of a button that acts, selects or opens the purchase panel
    Sound refusedSound;        // of one that is locked or can't act

    Ref<PUController> controller;

    void Init(PUController& itsController);
    void OnLevelStarted(int level);
    void SpawnFloatingText(const std::string& text) const { floatingText->show(text); }
    void showSelection(Ref<PUBehavior> selected) const;
    void OnSelectionCloseButtonClicked() { controller->UnselectPowerUp(); }

    Ref<PUUIBehavior> GetPanel(std::string_view type) const;

    FIELDS(containerTransform, itemTemplate, floatingText, powerUpPurchasePanel, unlockPanel,
           selectionPanelObject, selectionIconImage, selectionDescriptionText, showsBuySign, popsWide,
           tapSound, refusedSound, OnSelectionCloseButtonClicked)

private:
    std::vector<Ref<PUUIBehavior>> uiBehaviors;
};

}  // namespace tile_templates
