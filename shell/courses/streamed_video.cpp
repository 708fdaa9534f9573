#include "shell/courses/streamed_video.h"

namespace courses {

void StreamedVideo::created() {
    VideoPlayer->ready.add(*this, [this] { VideoLoad->setOn(false); });
    VideoPlayer->ended.add(*this, [this] { ended(); });
    VideoPlayer->failed.add(*this, [this](const std::string& reason) {
        VideoFail->setOn(true);
        VideoLoad->setOn(false);
        logError("视频加载失败：{0}", reason);
    });
}

void StreamedVideo::VideoLoading(const std::string& url) {
    VideoEpisode();
    VideoLoad->setOn(true);
    VideoPlayer->open(url);
}

void StreamedVideo::VideoEpisode() {
    VideoPlayer->stop();
    VideoPlayer->clearPicture();
    VideoPlayer->source.clear();
    VideoFail->setOn(false);
    VideoLoad->setOn(false);
}

}  // namespace courses
