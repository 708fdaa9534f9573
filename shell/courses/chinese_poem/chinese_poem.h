#pragma once
#include "core/media/url_loaders.h"
#include "shell/courses/timed_narration.h"

namespace courses::chinese_poem {

// A poem's timing file.
namespace ChinesePoemData {
struct TimeClip {
    float timer = 0;  // seconds into the narration
    bool IsPause = false;
    int ImageIndex = 0;
    RECORD(timer, IsPause, ImageIndex)
};
struct ChinesePoem {
    std::string Name, Description;
    std::vector<TimeClip> TimeClipList;
    RECORD(Name, Description, TimeClipList)
};
}  // namespace ChinesePoemData

// Reads the course's poem aloud, turns its pictures, and waits where the child is to speak.
class ChinesePoemCtr : public Component {
public:
    Ref<Object> MainObj, SetObj, GameObj, OverObj, PauseObj;
    Ref<LoadTextureUrl> TextureTitle, TextureGame;
    Ref<LoadAudioUrl> MusicAudio;
    Ref<LoadTxtUrl> TxtData;
    Ref<Image> progress;
    std::string chinesePoemUrl;  // empty: on the content server

    Routine InitCourse();
    void ButPlay();
    void AudioUnPause();
    void ButBlack();
    void ButRefresh();

    void started() override { InitCourse(); }
    void frame() override;
    FIELDS(MainObj, SetObj, GameObj, OverObj, PauseObj, TextureTitle, TextureGame, MusicAudio, TxtData,
           progress, chinesePoemUrl, ButPlay, AudioUnPause, ButBlack, ButRefresh)

private:
    void ProcessingEvent(const ChinesePoemData::TimeClip& clip);
    Routine fetchPictures();
    std::string address(std::string_view ending) const;
    std::string pictureAddress(int index) const;

    std::string title;  // its folder, and how the names of its files begin
    std::optional<ChinesePoemData::ChinesePoem> poem;
    TimedNarration narration;
};

}  // namespace courses::chinese_poem
