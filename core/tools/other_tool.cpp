/*
 * Connects screens and games with the host, the stored settings, the packages and the download
 * folders. The toast service and PackageRequest are tested before use, so without them a call does
 * less but goes through. IsFileExists() decides both where a download belongs and whether a usable
 * one is already there.
 */
#include "core/tools/other_tool.h"

#include "core/media/file_on_trial.h"
#include "core/packages/package_request.h"
#include "core/state/host_services.h"
#include "core/state/local_prefs.h"
#include "core/state/path_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_parts.h"
#include "engine/base/files.h"
#include "engine/base/hash.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/media/video_player.h"
#include "engine/world/pch.h"

void OtherTool::WarningTip(const std::string& tip) {
    // The log gets the text after withoutSecrets(), the toast gets it as it came. It is logged
    // even when no host can show it.
    logToast(withoutSecrets(tip));
    if (Services::toasts) Services::toasts->WarningTip(tip);
}

std::string OtherTool::HistoryScore(int newScore) {
    // One key for each scene, such as "TestHistory" for the scene Test.
    std::string key = sceneName() + "History";
    int best = LocalPrefs::GetInt(key);
    // A missing key reads as 0, so a first score of 0 or less stores nothing and gives "0".
    if (newScore > best) LocalPrefs::SetInt(key, best = newScore);
    return std::to_string(best);
}

bool OtherTool::IsBackLoginRegist() {
    if (GameStatic::IsLogin) return true;
    WarningTip("需要登录才能使用呦！\n正在为你跳转登录界面！");
    if (PackageRequest::Instance) PackageRequest::Instance->UpdatePackage("LoginRegist");
    return false;
}

bool OtherTool::IsHandheld() { return isPhone(); }

Ref<Object> OtherTool::Instantiate(const std::string& path, Ref<Object> parent) {
    Ref<Object> source = loadTemplate(path);
    return source ? copy(source, parent) : source;
}

void OtherTool::RemoveTweens() { endAllTweens(); }

bool OtherTool::IsFileExists(const std::string& url, DownloadFileType fileType, std::string& savePath) {
    auto folder = [&] {
        switch (fileType) {
            case DownloadFileType::TEXTUREFILE:
                return PathStatic::PersistentDataPath::TEXTUREFILE();
            case DownloadFileType::AUDIOFILE:
                return PathStatic::PersistentDataPath::AUDIOFILE();
            case DownloadFileType::VIDEOFILE:
                return PathStatic::PersistentDataPath::VIDEOFILE();
            case DownloadFileType::TEXTFILE:
                return PathStatic::PersistentDataPath::TEXTFILE();
            case DownloadFileType::ASSETBUNDLE:
                return PathStatic::PersistentDataPath::ASSETBUNDLE();
        }
        return PathStatic::PersistentDataPath::OTHERFILE();
    };
    constexpr size_t longest = 240;  // of a file's name, with room for ".part"
    // Without a slash, rfind() gives npos, and npos + 1 is 0: the whole text is the name. A query
    // stays part of it, so "a/pic.png?v=2" gives "pic.png?v=2".
    std::string name = url.substr(url.rfind('/') + 1);
    // The same long name gives the same digest, so a later call finds the file again.
    if (name.size() > longest) name = digestText(Digest::sha256, name);  // a signed link, perhaps
    // ".." would lead out of the folder. The test for c >= 0 lets UTF-8 bytes pass, which are
    // negative where char is signed.
    bool usable =
        !name.empty() && name != "." && name != ".." &&
        std::none_of(name.begin(), name.end(), [](char c) { return (c >= 0 && c < ' ') || c == '\\'; });
    savePath = usable ? folder() + "/" + name : "";
    // Has to come before fileExists(), so that a file dropped here counts as missing.
    if (usable) FileOnTrial::dropIfItEndedTheApp(savePath);
    return usable && fileExists(savePath) && fileSize(savePath) > 0;  // a power cut can leave it empty
}

const std::string& OtherTool::ReturnMainOfPairUrl(bool isFirstTry) {
    if (isFirstTry) return HttpsConfig::ResourceUrl;
    logWarning("备用地址二次请求！  {}", isFirstTry);
    return HttpsConfig::FallbackUrl;
}

void OtherTool::VideoPlayerVolume(bool isPause) { isPause ? pauseAllVideos() : playAllVideos(); }
