#pragma once
#include "core/media/url_loaders.h"
#include "host/gratings/raster_manager.h"
#include "shell/courses/timed_narration.h"

namespace courses::picture_book {

// Gives its Image a background when it first shows: those of all stories would take a second to read.
class PageScenery : public Component {
public:
    std::string picture;
    Ref<Object> card;  // on the shelf: the cards fill one after the other, so that it opens at once
    void created() override;
    FIELDS(picture, card)

private:
    void show();
};

// On the pages of one story: when they turn.
class PictureBookConfig : public Component {
public:
    struct TimeClip {
        float timer = 0;  // seconds into the narration
        bool IsPause = false;
        std::vector<Ref<Object>> OpenObject, CloseObject;
        RECORD(timer, IsPause, OpenObject, CloseObject)
    };
    std::vector<TimeClip> TimeClipConfigs;
    FIELDS(TimeClipConfigs)
};

// A shelf of stories. Each is read aloud over its pages, or shown as a film. A story's card, its pages and
// its files on the content server bear its name.
class PictureBookCtr : public Component {
public:
    Ref<Object> MainPanel, ChoosePanel, AudioPlayer, VideoPlayer;
    Ref<SoundSource> BookSource;
    Ref<Object> AudioChoose;  // holds the pages of every story
    Ref<::LoadVideoUrl> LoadVideoUrl;
    Ref<RasterManager> raster;
    Ref<Object> cards, pauseButton, goOnButton;
    Ref<Image> progress;

    void begin();  // the start page's button
    void LoadChooseAudioCilp(Ref<Object> card);
    void AudioSuccess(const Sound& clip);
    void AudioPause() { narration.pause(); }
    void AudioUnPause() { narration.resume(); }
    void ButtonVideo();
    void ButtonAudio();
    void LoadScene();
    void leave();

    void started() override;
    void frame() override;
    FIELDS(MainPanel, ChoosePanel, AudioPlayer, VideoPlayer, BookSource, AudioChoose, LoadVideoUrl, raster,
           cards, pauseButton, goOnButton, progress, begin, LoadChooseAudioCilp, AudioPause, AudioUnPause,
           ButtonVideo, ButtonAudio, LoadScene, leave)

private:
    void showShelf();
    Routine download();
    void ProcessingEvent(const PictureBookConfig::TimeClip& clip);
    std::string narrationUrl() const;

    std::string story;
    Ref<PictureBookConfig> pages;
    TimedNarration narration;
    Routine loading;
};

}  // namespace courses::picture_book
