#pragma once
// The films of the service page, and its library of more.
#include "core/media/url_loaders.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "shell/home/service/special_team_port.h"

namespace home::service {

// The app's music rests while it is open.
class ZOVVideoPlayer : public Component {
public:
    Ref<LoadVideoUrl> Video;

    void OpenVideoPlayer(Ref<Object> button);  // named like its film
    void OpenBookVideoPlayer(const std::string& url) { play("视频宝典", url); }
    void CloseVideoPlayer();

    void disabled() override;
    FIELDS(Video, OpenVideoPlayer, CloseVideoPlayer)

private:
    void play(const std::string& name, const std::string& url);
};

class STBookItem : public Component {
public:
    Ref<LoadTextureUrl> Cover;
    Ref<ZOVVideoPlayer> Player;

    void InitItem(const SpecialTeamConfig::VideoTreasury& video);
    void ButtonOpenVideo() { Player->OpenBookVideoPlayer(videoUrl); }
    FIELDS(Cover, Player, ButtonOpenVideo)

private:
    std::string videoUrl;
};

// Each toggle is named like its category on the server.
class STVideoBook : public Component {
public:
    Ref<Toggle> DefaultToggle;
    Ref<ScrollView> Scroll;
    Ref<Object> BookItem, NullObj;

    void OpenPanel();
    void ToggleSeletType(Ref<Toggle> toggle);
    void ClosePanel();
    FIELDS(DefaultToggle, Scroll, BookItem, NullObj, OpenPanel, ToggleSeletType, ClosePanel)

private:
    void OnVideoTreasury();

    Ref<Toggle> current;  // whose videos are shown; one that failed is asked for again
};

}  // namespace home::service
