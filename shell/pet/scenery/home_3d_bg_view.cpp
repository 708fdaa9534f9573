/*
 * Puts either a still picture with a coloured lawn or a video behind the pet, and runs the panel
 * where another one is chosen. The name in the local preferences decides: started() hooks up the
 * player's two signals first and then shows that name, and a new choice takes the same way through
 * show(). A picture stands at once. A video has to load, so the picture's objects leave only when
 * the player is ready, and a failure puts them back.
 */
#include "shell/pet/scenery/home_3d_bg_view.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "engine/draw/miniature.h"
#include "shell/panels.h"

namespace pet {

namespace {
constexpr const char* choiceKey = "3DSceneBG";
constexpr const char* pictureMark = "Normal";  // the first picture's name, and part of all others'

std::string storedChoice() { return LocalPrefs::GetString(choiceKey, pictureMark); }
}  // namespace

void Home3DBGView::started() {
    LoadVideo->VideoPlayer->ready.add(*this, [this] { VideoPrepare(); });
    LoadVideo->VideoPlayer->failed.add(*this, [this](const std::string&) { VideoFail(); });
    show(storedChoice());
}

void Home3DBGView::show(const std::string& choice) {
    // The mark may stand anywhere in the name: "Normal2" would be a picture. A name without it is
    // taken for a video and becomes part of its address.
    if (choice.find(pictureMark) != choice.npos) return InitBackGround(choice);
    VideoBG = choice;
    InitVideoBackGround();
}

void Home3DBGView::InitBackGround(const std::string& name) {
    showPicture();
    // A name that no entry bears leaves the picture and the lawn's colour as they were.
    for (const BgSprite& sprite : BgSprites) {
        if (sprite.name != name) continue;
        BGNormalImage->picture = findPicture(sprite.picture);
        lawn->own().color = sprite.ground;
    }
}

void Home3DBGView::InitVideoBackGround() {
    // NormalBG isn't touched here, so a picture that shows now stays until VideoPrepare() takes it
    // away.
    if (groundWhileLoading) GroundObject->setOn(true);
    VideoObject->setOn(true);  // a hidden player stands still
    LoadVideo->VideoLoading(VideoBG, HttpsConfig::ResourceUrl + videoFolder + VideoBG + ".mp4");
}

void Home3DBGView::VideoPrepare() {
    GroundObject->setOn(false);
    NormalBG->setOn(false);
}

void Home3DBGView::VideoFail() { showPicture(); }

void Home3DBGView::showPicture() {
    NormalBG->setOn(true);
    GroundObject->setOn(true);
    VideoObject->setOn(false);
}

// ---- The chooser

void Home3DBGView::OpenChangeBG() {
    openPanel(ChangeBackgroundPanel);
    for (Ref<Toggle>& toggle : ChangeBackgroundPanel->getAllBelow<Toggle>())
        if (toggle->object().name == storedChoice()) toggle->set(true);
    showPreviews();
}

Routine Home3DBGView::showPreviews() {
    // One card a frame spreads the reading out. A card can be destroyed during such a wait, hence
    // the test of each reference.
    for (Ref<BackgroundPreview> preview : ChangeBackgroundPanel->getAllBelow<BackgroundPreview>()) {
        if (preview) preview->show();
        co_await nextFrame();
    }
}

void BackgroundPreview::show() {
    Ref<Image> image = get<Image>();
    // Cut down to the card's own size, so the card needn't hold the large picture.
    image->picture = miniature(findPicture(picture), object().rectangle()->size());
    image->color.a = 1;
}

void Home3DBGView::CloseChangeBG() { closePanel(ChangeBackgroundPanel); }

void Home3DBGView::ButtonChangeGround(Ref<ToggleGroup> group) {
    // With nothing checked the stored choice stays, and the panels close all the same.
    if (Ref<Toggle> chosen = group->checked()) {
        LocalPrefs::SetString(choiceKey, chosen->object().name);
        show(chosen->object().name);
    }
    CloseChangeBG();
    closePanel(ParkSetting);
}

void Home3DBGView::RefreshScene() { UtilityTool::ScenesUtility::LoadLocalScene(); }

}  // namespace pet
