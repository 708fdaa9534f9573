#include "host/hu_mode_bgm.h"

void HUModeBgm::PlayModelBgm(const std::string& softwareMusic) {
    if (address == softwareMusic) return;
    address = softwareMusic;
    audioLoader->LoadAudio("软件背景音频", softwareMusic);
}

void HUModeBgm::SetMute(bool on) { audioLoader->AudioSource->mute = !on; }
void HUModeBgm::PlayBgm() { audioLoader->AudioSource->restart(); }
void HUModeBgm::PauseBgm() { audioLoader->AudioSource->pause(); }
void HUModeBgm::UnPauseBgm() { audioLoader->AudioSource->resume(); }
void HUModeBgm::PlayBgmMusic(const Sound& clip) { audioLoader->AudioSource->play(clip); }
