#include "shell/courses/relaxation/audio_video.h"

#include "core/packages/package_request.h"
#include "core/session/module_manager.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_task_client.h"
#include "host/hu_mode_bgm.h"
#include "host/training/hu_game_type_controller.h"
#include "shell/panels.h"

namespace courses::relaxation {

namespace {
const ModuleConfig::BeginTrainResult& course() { return ModuleManager::GetInstance().BeginTrainResult; }
}  // namespace

// ---- The voice

void AudioViewType::OpenAudioViewType() {
    Picture->LoadImage("放松训练", course().noticeImg);
    if (course().audioFrequency.empty()) {
        OtherTool::WarningTip("音频检测\n放松训练下载地址为空！");
        return failed();
    }
    WebTaskClient::GetAudioClip({.Name = "放松训练\n",
                                 .Url = course().audioFrequency,
                                 .Success = {*this, [this](HttpFromConfig& got) { Success(got.AudioClip); }},
                                 .Fail = {*this, [this](HttpFromConfig&) { failed(); }}});
}

void AudioViewType::Success(const Sound& clip) {
    AudioPlayer->stop();
    AudioPlayer->clip = clip;
    SliderAudio->to = clip.length();
    UpdateSlider();
    TogglePauseUnPause();  // the child may have pressed play while it was fetched
}

void AudioViewType::UpdateSlider() {
    AudioPlayer->setPosition(SliderAudio->value);
    showTime();
}

void AudioViewType::showTime() {
    using UtilityTool::TimeUtility::TimeOfMs1;
    TextTime->text = TimeOfMs1(SliderAudio->value) + "/" + TimeOfMs1(SliderAudio->to);
}

void AudioViewType::TogglePauseUnPause() { AudioToggle->checked ? PauseAudio() : UnPauseAudio(); }
void AudioViewType::PauseAudio() { AudioPlayer->pause(); }

void AudioViewType::UnPauseAudio() {
    if (!AudioPlayer->clip) return;
    AudioPlayer->restart();
    AudioPlayer->setPosition(SliderAudio->value);  // where it stood, or was moved to meanwhile
}

void AudioViewType::frame() {
    if (!AudioPlayer->clip || AudioToggle->checked || SliderAudio->held()) return;
    if (AudioPlayer->playing()) {
        SliderAudio->setSilently(AudioPlayer->position());
    } else if (AudioPlayer->position() >= AudioPlayer->clip.length()) {  // ready to be heard again
        AudioToggle->set(true);
        SliderAudio->setSilently(0);
        playedOut();
    }
    showTime();
}

void AudioViewType::disabled() {
    if (AudioToggle) AudioToggle->set(true);
}

// ---- The course

void AudioVideoController::started() {
    Video->VideoPlayer->ready.add(*this, [this] {
        filmFailed = false;
        if (!AudioView->object().on() && !ending) Video->ButtonVideoPlay();
    });
    Video->VideoPlayer->ended.add(*this, [this] { EndButton->setOn(true); });
    Video->VideoPlayer->failed.add(*this, [this](const std::string&) {
        filmFailed = true;
        offerEndWithoutBoth();
    });
    AudioView->playedOut.add(*this, [this] {
        EndButton->setOn(true);
        ButtonCloseAudio();  // its page covers the button
    });
    AudioView->failed.add(*this, [this] {
        voiceFailed = true;
        offerEndWithoutBoth();
    });
    ButtonVideoplay();
}

void AudioVideoController::offerEndWithoutBoth() {
    if (filmFailed && voiceFailed) EndButton->setOn(true);
}

void AudioVideoController::destroyed() { forgetPanels(); }

void AudioVideoController::ButtonVideoplay() {
    filmFailed = course().videoCourse.empty();
    Video->VideoLoading("放松训练", course().videoCourse);
}

void AudioVideoController::ButtonOpenAudio() {
    if (Video->VideoPlayer->playing()) Video->ButtonVideoPause();
    openPanel(AudioView->object());
    AudioView->OpenAudioViewType();
}

void AudioVideoController::ButtonCloseAudio() { closePanel(AudioView->object()); }

void AudioVideoController::ButtonGameEndCheckPoint() {
    if (HUGameTypeController::Instance && !std::exchange(ending, true))
        HUGameTypeController::Instance->OpenTrainEndPanel();
}

void AudioVideoController::ButtonBlackHome() {
    if (HUModeBgm::Instance) HUModeBgm::Instance->PlayBgm();
    if (PackageRequest::Instance)
        PackageRequest::Instance->UpdatePackage(
            std::string(enumNames<TrainingModeType>[size_t(GameStatic::HomeModeType)]));
}

}  // namespace courses::relaxation
