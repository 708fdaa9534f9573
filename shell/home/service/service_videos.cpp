#include "shell/home/service/service_videos.h"

#include "core/web/https_config.h"
#include "engine/ui/fill_list.h"
#include "host/hu_mode_bgm.h"
#include "shell/panels.h"

namespace home::service {

void ZOVVideoPlayer::OpenVideoPlayer(Ref<Object> button) {
    play(button->name, HttpsConfig::ResourceUrl + "/VideoPlayer/ComeZOV/" + button->name + ".mp4");
}

void ZOVVideoPlayer::play(const std::string& name, const std::string& url) {
    openPanel(object());
    if (HUModeBgm::Instance) HUModeBgm::Instance->PauseBgm();
    Video->VideoPlayer->stop();  // without an address, the last film must not go on
    Video->VideoPlayer->clearPicture();
    Video->VideoLoading(name, url);
}

void ZOVVideoPlayer::CloseVideoPlayer() { closePanel(object()); }

void ZOVVideoPlayer::disabled() {
    if (HUModeBgm::Instance) HUModeBgm::Instance->UnPauseBgm();
}

// ---- The library

void STVideoBook::OpenPanel() {
    openPanel(object());
    DefaultToggle->setSilently(true);
    ToggleSeletType(DefaultToggle);
}

void STVideoBook::ToggleSeletType(Ref<Toggle> toggle) {
    if (!toggle->checked || toggle == current) return;
    auto show = [this, toggle] {
        current = toggle;
        current->setSilently(true);
        OnVideoTreasury();
    };
    // The mark stays with the list that is shown, so that a category that fails can be tapped again.
    if (current) current->setSilently(true);
    SpecialTeamPort::Instance->PostVideoTreasury(toggle->object().name, {*this, show});
}

void STVideoBook::OnVideoTreasury() {
    const auto& videos = SpecialTeamManager::GetInstance().VideoTreasury;
    NullObj->setOn(videos.empty());
    fillList(*Scroll->content, BookItem, videos,
             [](Object& card, const SpecialTeamConfig::VideoTreasury& video) {
                 card.get<STBookItem>()->InitItem(video);
             });
    Scroll->stop();
    Scroll->toTop();
}

void STVideoBook::ClosePanel() { closePanel(object()); }

void STBookItem::InitItem(const SpecialTeamConfig::VideoTreasury& video) {
    videoUrl = video.videoUrl;
    Cover->replaceImage("视频宝典封面", video.coverUrl);
}

}  // namespace home::service
