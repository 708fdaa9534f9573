#pragma once
#include "engine/media/video_player.h"
#include "engine/world/world.h"

namespace courses {

// A video that plays as it arrives and is not kept: episodes of all series have the same file names. Scenes
// have it by `use: shell/streamed-video`.
class StreamedVideo : public Component {
public:
    Ref<::VideoPlayer> VideoPlayer;
    Ref<Object> VideoFail, VideoLoad;
    Signal<> ended;

    void VideoLoading(const std::string& url);
    void VideoEpisode();  // stops it and clears its picture
    void retry() { VideoLoading(std::string(source())); }
    const std::string& source() const { return VideoPlayer->source; }

    void created() override;
    FIELDS(VideoPlayer, VideoFail, VideoLoad, ended, retry)
};

}  // namespace courses
