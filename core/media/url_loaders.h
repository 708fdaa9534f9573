#pragma once
// Components that fetch what the server names and show it. Files are kept on the device. While one loads its
// LoadObj shows, and after a failure its FailObj, with a button that tries again. Of several requests the
// last one counts.
#include "core/web/http_from_config.h"
#include "engine/media/video_player.h"
#include "engine/ui/image.h"
#include "engine/world/routine.h"

class UrlLoader : public Component {
protected:
    enum class State { loading, shown, failed };

    // One request. No longer true once the component is gone or has a newer one.
    struct Turn {
        Ref<UrlLoader> loader;
        int number;
        explicit operator bool() const { return loader && loader->latest == number; }
    };
    // Without an address the user is told, and there is no turn.
    std::optional<Turn> begin(const char* kind, const std::string& name, const std::string& url);
    void giveUp() { latest++; }  // what is still on its way will not show

    std::string name, url;  // of the last request

private:
    int latest = 0;
};

class LoadTextureUrl : public UrlLoader {
public:
    Ref<Image> SuccessObj;
    Ref<Object> FailObj, LoadObj;

    void LoadImage(const std::string& name, const std::string& url, bool isNative = false,
                   bool isSave = true);
    // For what is used again and again, like a row of a list: without an address it stays empty.
    void replaceImage(const std::string& name, const std::string& url, bool isNative = false,
                      bool isSave = true);
    void clear();
    void ResetLoadImage() { LoadImage(std::string(name), std::string(url)); }
    const std::string& ImgUrl() const { return url; }
    void SetNativeSize();  // as large as fits into this component's rectangle
    FIELDS(SuccessObj, FailObj, LoadObj, ResetLoadImage, SetNativeSize)

private:
    Task<> load(Turn turn, bool isNative, bool isSave);
    void show(State state);
};

class LoadGifUrl : public UrlLoader {
public:
    Ref<Image> SuccessObj;
    Ref<Object> FailObj, LoadObj;
    bool IsClear = true;  // hiding ends the animation for good

    Task<> LoadGif(std::string name, std::string url, float speed = 1);
    void ResetLoadGif() { LoadGif(name, url); }
    void disabled() override;
    FIELDS(SuccessObj, FailObj, LoadObj, IsClear, ResetLoadGif)

private:
    void show(State state);
};

class LoadAudioUrl : public UrlLoader {
public:
    Ref<SoundSource> AudioSource;
    bool plays = true;  // a sound when it arrives; LoadAudio() sets it anew

    Task<> LoadAudio(std::string name, std::string url, bool isPlay = true);
    void PlayClip(const Sound& clip);
    void stop();  // also one that has not arrived yet
    FIELDS(AudioSource)
};

class LoadTxtUrl : public UrlLoader {
public:
    // After a failure the last text that came.
    Task<std::string> TxtLoading(std::string name, std::string url);
    void forget() { text.clear(); }
    FIELDS()

private:
    std::string text;
};

// Plays while it is fetched; the next time it comes from the device.
class LoadVideoUrl : public UrlLoader {
public:
    Ref<::VideoPlayer> VideoPlayer;
    Ref<Object> VideoFail, VideoLoad, VideoPlay, VideoPause;

    void VideoLoading(const std::string& name, const std::string& url);
    void ResterLoading() { VideoLoading(std::string(name), std::string(url)); }
    void ButtonVideoPlay();
    void ButtonVideoPause();

    void created() override;
    FIELDS(VideoPlayer, VideoFail, VideoLoad, VideoPlay, VideoPause, ResterLoading, ButtonVideoPlay,
           ButtonVideoPause)

private:
    void ready();
    void fail(const std::string& reason);
    void showSurface(bool on);

    std::string file;  // the one that plays; empty while it comes from the server
};
