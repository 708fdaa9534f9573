#include "host/hu_mode_bgm.h"

void HUModeBgm::PlayModelBgm(const std::string& softwareMusic) {
    if (address == softwareMusic) return;
    address = softwareMusic;
    audioLoader->LoadAudio("软件背景音频", softwareMusic);
}

void HUModeBgm::SetMute(bool on) { audioLoader->AudioSource->mute = !on; }
void HUModeBgm::PlayBgmMusic(const Sound& clip) { audioLoader->AudioSource->play(clip); }

// Music that is still on its way rests too.
void HUModeBgm::PauseBgm() {
    audioLoader->plays = false;
    audioLoader->AudioSource->pause();
}

void HUModeBgm::PlayBgm() {
    audioLoader->plays = true;
    audioLoader->AudioSource->restart();
}

void HUModeBgm::UnPauseBgm() {
    audioLoader->plays = true;
    audioLoader->AudioSource->resume();
}
