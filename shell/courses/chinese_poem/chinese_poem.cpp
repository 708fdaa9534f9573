/*
 * Plays a narrated poem from pictures, a sound file and a timing text, all found under one address
 * pattern. InitCourse() loads them, and ButPlay() starts the narration once both the sound and the
 * timing are there. From then on frame() asks the narration which time point has passed, turns the
 * picture, and at some points waits until AudioUnPause() goes on.
 */
#include "shell/courses/chinese_poem/chinese_poem.h"

#include "core/media/media_caches.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "engine/base/files.h"
#include "host/training/hu_coutse_train.h"

namespace courses::chinese_poem {

// With the title "moon", ".mp3" gives base + "moon/moon.mp3", and picture 3 gives base +
// "moon/moon3.png". No slash is put after the base, so chinesePoemUrl must end with its own.
std::string ChinesePoemCtr::address(std::string_view ending) const {
    std::string base =
        chinesePoemUrl.empty() ? HttpsConfig::ResourceUrl + "/Resources/ChinesePoem/" : chinesePoemUrl;
    return formatText("{0}{1}/{2}{3}", base, title, title, ending);
}

std::string ChinesePoemCtr::pictureAddress(int index) const { return address(formatText("{0}.png", index)); }

Routine ChinesePoemCtr::InitCourse() {
    if (!GameStatic::Course) co_return;
    title = GameStatic::Course->sceneName;
    TextureTitle->LoadImage("课程封面", pictureAddress(0), true);
    MusicAudio->LoadAudio("课程音乐", address(".mp3"), false);
    std::string timing = co_await TxtData->TxtLoading("课程文本", address(".txt"));
    // ButPlay() may have called InitCourse() again during the wait. The first poem read stays: the
    // narration and fetchPictures() work on its TimeClipList, which a second one would replace
    // under them.
    if (timing.empty() || poem) co_return;
    try {
        poem = fromJson<ChinesePoemData::ChinesePoem>(timing);
    } catch (const std::exception& error) {
        logError("课程文本：{0}", error.what());
        std::string kept;  // or every later try would read the same
        if (OtherTool::IsFileExists(address(".txt"), DownloadFileType::TEXTFILE, kept)) deleteFile(kept);
        co_return;
    }
    fetchPictures();
}

// Ahead of their times, so that the page is never blank while its verse is spoken.
Routine ChinesePoemCtr::fetchPictures() {
    auto& known = TextureDataManager::GetInstance();
    for (const auto& clip : poem->TimeClipList) {
        std::string url = pictureAddress(clip.ImageIndex);
        if (url == TextureTitle->ImgUrl() || known.ContainsKey(url)) continue;
        HttpFromConfig answer =
            co_await WebTaskClient::GetTexture({.Name = "课程界面", .Url = url, .IsPopup = false});
        // Asked again after the wait, since the same picture may have been added by another load
        // in the meantime.
        if (answer.Texture2D && !known.ContainsKey(url)) known.AddTexture(url, answer.Texture2D);
    }
}

void ChinesePoemCtr::ButPlay() {
    MainObj->setOn(false);
    SetObj->setOn(true);
    GameObj->setOn(true);
    // Sound and timing load separately, so either may still be lacking. The files are then asked
    // for again and the narration isn't started, which keeps frame() idle.
    if (!MusicAudio->AudioSource->clip || !poem) {
        InitCourse();
        return OtherTool::WarningTip("课程文件为空\n请换个课程加载吧！");
    }
    TextureGame->LoadImage("课程界面", pictureAddress(0), true);  // until its first time point
    narration.start(MusicAudio->AudioSource, poem->TimeClipList);
}

void ChinesePoemCtr::frame() {
    if (!GameObj->on() || !narration.started()) return;
    // The result is an index into TimeClipList, or nothing; one frame handles one point at most.
    if (auto point = narration.takePassed()) ProcessingEvent(poem->TimeClipList[*point]);
    progress->amount = narration.progress();
    if (!narration.over()) return;
    GameObj->setOn(false);
    OverObj->setOn(true);
}

void ChinesePoemCtr::ProcessingEvent(const ChinesePoemData::TimeClip& clip) {
    TextureGame->LoadImage("课程界面", pictureAddress(clip.ImageIndex), true);
    // The picture has been turned by now, so the child sees the new page during the pause.
    if (!clip.IsPause) return;
    narration.pause();
    PauseObj->setOn(true);
}

void ChinesePoemCtr::AudioUnPause() {
    PauseObj->setOn(false);
    narration.resume();
}

void ChinesePoemCtr::ButBlack() {
    narration.pause();
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->CloseEnlightenment();
}

void ChinesePoemCtr::ButRefresh() { UtilityTool::ScenesUtility::LoadLocalScene(); }

}  // namespace courses::chinese_poem
