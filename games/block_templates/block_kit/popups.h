#pragma once
// Popups by id, over the screens. A hidden popup is switched off.
//
//     BlockPuzzlePopupManager::Instance()->Show("level_complete", result, [this](bool cancelled, auto& out) {
//         if (actionIn(out) == "next_level") NextLevel();
//     });
#include <any>

#include "engine/ui/toggle.h"
#include "games/block_templates/block_kit/singleton.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

using PopupClosed = std::function<void(bool cancelled, const std::any& outData)>;
std::string actionIn(const std::any& outData);  // that of HideWithAction(), or ""

class BlockPuzzlePopup : public BlockPuzzleUIBehaviour {
public:
    enum class AnimType { Fade, Zoom };
    enum class State { Shown, Hidden, Showing, Hidding };

    bool canAndroidBackClosePopup = true;
    float animDuration = 0.3f;
    AnimType animType = AnimType::Zoom;
    KeyCurve animCurve{{{0, 0, 0, 3}, {0.7f, 1.06f, 0, 0}, {1, 1, 0, 0}}};
    Ref<Object> animContainer;  // what zooms; none: its child "Panel"

    State state() const { return current; }
    virtual void Initialize();
    bool Show(const std::any& inData = {}, PopupClosed closed = {});  // only when it is wholly hidden
    void Hide(bool cancelled, const std::any& outData = {});
    void HideWithAction(const std::string& action) { Hide(false, action); }
    void cancel() { Hide(true); }

    FIELDS_OF(BlockPuzzleUIBehaviour, canAndroidBackClosePopup, animDuration, animType, animCurve,
              animContainer, HideWithAction, cancel)

protected:
    virtual void OnShowing(const std::any& inData) {}
    virtual void OnHiding(bool cancelled);

private:
    State current = State::Hidden;
    PopupClosed callback;
};

class BlockPuzzlePopupManager : public BlockPuzzleSingletonComponent<BlockPuzzlePopupManager> {
public:
    struct PopupInfo {
        std::string popupId;
        Ref<BlockPuzzlePopup> popup;
        RECORD(popupId, popup)
    };
    std::vector<PopupInfo> popupInfos;

    void Show(const std::string& id, const std::any& inData = {}, PopupClosed popupClosed = {});
    void open(const std::string& id) { Show(id); }  // for scene files
    bool CloseActivePopup();                        // true also for one that the back key may not close
    bool anyActive() const { return !activePopups.empty(); }
    void OnPopupHiding(BlockPuzzlePopup& popup);
    Ref<BlockPuzzlePopup> GetPopupById(const std::string& id) const;

    void created() override;
    FIELDS(popupInfos, open)

private:
    std::vector<Ref<BlockPuzzlePopup>> activePopups;  // the top one last
};

class BlockPuzzleSettingsPopup : public BlockPuzzlePopup {
public:
    Ref<Toggle> soundToggle;

    void OnSoundEffectsValueChanged(bool isOn);
    void OnHomeClick();
    void Toggle_Music(bool isOn);  // all sound, as the host's own switch does

    void created() override;
    FIELDS_OF(BlockPuzzlePopup, soundToggle, OnHomeClick, Toggle_Music)
};

// Shown with the Settings of the currency that ran short.
class BlockPuzzleNotEnoughCurrencyPopup : public BlockPuzzlePopup {
public:
    Ref<Text> titleText, messageText;
    FIELDS_OF(BlockPuzzlePopup, titleText, messageText)

private:
    void OnShowing(const std::any& inData) override;
};

}  // namespace block_templates
