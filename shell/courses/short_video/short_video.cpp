#include "shell/courses/short_video/short_video.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/ui/toggle.h"
#include "host/training/hu_coutse_train.h"
#include "shell/panels.h"

namespace courses::short_video {

namespace {
constexpr const char *showKey = "ShortVideoShow", *typeKey = "ShortVideoType";
constexpr int gratingInFront = 0;  // a show option
constexpr float gratingOpacity = 0.2f;

// Another version of the app may have had more options.
int storedOption(const char* key, const Object& toggles) {
    int option = LocalPrefs::GetInt(key);
    return option >= 0 && option < toggles.childCount() ? option : 0;
}

void storeTicked(const char* key, Object& toggles, int& option) {
    for (int i = 0; i < toggles.childCount(); i++)
        if (toggles.child(i).get<Toggle>()->checked) return LocalPrefs::SetInt(key, option = i);
}
}  // namespace

void ShortVideoCtr::started() {
    showOption = storedOption(showKey, *ShowTra);
    typeOption = storedOption(typeKey, *TypeTra);
    video->ended.add(*this, [this] { OverPanel->setOn(true); });
    PlayShortVideo();
}

void ShortVideoCtr::PlayShortVideo() {
    if (!GameStatic::Course) return;
    bool inFront = showOption == gratingInFront;
    Raster->RasterLocation(inFront, gratingOpacity);
    backdrop->setOn(inFront);
    std::string variant = inFront ? "无" : TypeTra->child(typeOption).name;
    std::string url = AnimationData->shortVideos() + GameStatic::Course->name + variant + ".mp4";
    if (url == video->source()) return;
    OverPanel->setOn(false);  // the last one may have ended behind the settings
    video->VideoLoading(url);
}

void ShortVideoCtr::OpenShortVideoSet() {
    openPanel(settings);
    offerTypes(true);  // hidden toggles would not turn each other off
    TypeTra->child(typeOption).get<Toggle>()->setSilently(true);
    ShowTra->child(showOption).get<Toggle>()->setSilently(true);
    offerTypes(showOption != gratingInFront);
}

void ShortVideoCtr::ButSaveSet() {
    storeTicked(showKey, *ShowTra, showOption);
    if (showOption != gratingInFront) storeTicked(typeKey, *TypeTra, typeOption);
    closePanel(settings);
    PlayShortVideo();
}

void ShortVideoCtr::ButQuit() {
    OverPanel->setOn(false);
    video->VideoEpisode();
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->CloseEnlightenment();
}

void ShortVideoCtr::ButRest() { UtilityTool::ScenesUtility::LoadLocalScene(); }

}  // namespace courses::short_video
