#include "games/block_templates/block_kit/popups.h"

#include "engine/ui/parts/takes_input.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates {
namespace {
using Animation = BlockPuzzleUIAnimation;
}  // namespace

std::string actionIn(const std::any& outData) {
    const std::string* action = std::any_cast<std::string>(&outData);
    return action ? *action : "";
}

void BlockPuzzlePopup::Initialize() {
    if (!animContainer) animContainer = object().find("Panel");
    object().setOn(false);
    group().alpha = 0;
    current = State::Hidden;
}

bool BlockPuzzlePopup::Show(const std::any& inData, PopupClosed closed) {
    if (current != State::Hidden) return false;
    callback = std::move(closed);
    current = State::Showing;
    object().setOn(true);
    group().touchable = true;

    Animation* last = &Animation::Alpha(object(), 0, 1, animDuration).atOnce();
    if (animType == AnimType::Zoom) {
        last->styled(Style::EaseOut).Play();
        Animation::ScaleX(*animContainer, 0, 1, animDuration)
            .styled(Style::Custom, animCurve)
            .atOnce()
            .Play();
        last =
            &Animation::ScaleY(*animContainer, 0, 1, animDuration).styled(Style::Custom, animCurve).atOnce();
    }
    last->OnAnimationFinished.add(*this, [this](Object&) { current = State::Shown; });
    last->Play();
    OnShowing(inData);
    return true;
}

void BlockPuzzlePopup::Hide(bool cancelled, const std::any& outData) {
    if (current == State::Hidden || current == State::Hidding) return;
    if (current == State::Showing) {
        Animation::DestroyAllAnimations(object());
        if (animContainer) Animation::DestroyAllAnimations(*animContainer);
    }
    current = State::Hidding;
    group().touchable = false;  // a double tap works its buttons once,
    ignoreSecondTap();          // and nothing below them
    if (callback) guarded(*this, "a closed popup's callback", [&] { callback(cancelled, outData); });

    Animation& fade = Animation::Alpha(object(), 1, 0, animDuration).styled(Style::EaseOut).atOnce();
    fade.OnAnimationFinished.add(*this, [this](Object& own) {
        current = State::Hidden;
        own.setOn(false);
    });
    fade.Play();
    OnHiding(cancelled);
}

void BlockPuzzlePopup::OnHiding(bool) { BlockPuzzlePopupManager::Instance()->OnPopupHiding(*this); }

// ---- The manager

void BlockPuzzlePopupManager::created() {
    BlockPuzzleSingletonComponent::created();
    for (const PopupInfo& info : popupInfos) info.popup->Initialize();
}

Ref<BlockPuzzlePopup> BlockPuzzlePopupManager::GetPopupById(const std::string& id) const {
    auto found = std::ranges::find(popupInfos, id, &PopupInfo::popupId);
    return found == popupInfos.end() ? nullptr : found->popup;
}

void BlockPuzzlePopupManager::Show(const std::string& id, const std::any& inData, PopupClosed popupClosed) {
    Ref<BlockPuzzlePopup> popup = GetPopupById(id);
    if (!popup) return edition().unknownPopup(id);
    if (!popup->Show(inData, std::move(popupClosed))) return;
    popup->object().setLast();  // the one that has the back key lies on top
    activePopups.push_back(popup);
}

bool BlockPuzzlePopupManager::CloseActivePopup() {
    if (activePopups.empty()) return false;
    if (Ref<BlockPuzzlePopup> top = activePopups.back(); top->canAndroidBackClosePopup) top->Hide(true);
    return true;
}

void BlockPuzzlePopupManager::OnPopupHiding(BlockPuzzlePopup& popup) { std::erase(activePopups, &popup); }

// ---- Two that every game may use

void BlockPuzzleSettingsPopup::created() {
    soundToggle->setSilently(BlockPuzzleSoundManager::Instance()->IsSoundEffectsOn);
    soundToggle->onChange.add(*this, [this](bool isOn) { OnSoundEffectsValueChanged(isOn); });
}

void BlockPuzzleSettingsPopup::OnSoundEffectsValueChanged(bool isOn) {
    BlockPuzzleSoundManager::Instance()->SetSoundTypeOnOff(BlockPuzzleSoundManager::SoundType::SoundEffect,
                                                           isOn);
}

void BlockPuzzleSettingsPopup::OnHomeClick() {
    Ref<BlockPuzzleScreenManager> screens = BlockPuzzleScreenManager::Instance();
    screens->BackTo(screens->homeScreenId);
}

void BlockPuzzleSettingsPopup::Toggle_Music(bool isOn) { setAppVolume(isOn ? 1 : 0); }

void BlockPuzzleNotEnoughCurrencyPopup::OnShowing(const std::any& inData) {
    const auto* currencySettings = std::any_cast<BlockPuzzleCurrencyManager::Settings>(&inData);
    if (!currencySettings) return;
    titleText->text = currencySettings->popupTitleText;
    messageText->text = currencySettings->popupMessageText;
}

}  // namespace block_templates
