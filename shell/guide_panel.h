#pragma once
#include "core/media/url_loaders.h"
#include "shell/panels.h"

// The rules of a screen as a picture, and read out for children who can't read yet: `use: shell/guide`.
class GuidePanel : public Component {
public:
    Ref<LoadTextureUrl> LoadTexture;
    Ref<LoadAudioUrl> LoadAudio;
    std::string pictureName;  // in messages

    void open(const std::string& picture, const std::string& voice) {
        openPanel(object());
        LoadTexture->SuccessObj->object().setOn(false);
        LoadTexture->LoadImage(pictureName, picture);
        LoadAudio->LoadAudio("攻略音频", voice);
    }
    void ClosePanel() { closePanel(object()); }

    void disabled() override {
        if (LoadAudio) LoadAudio->stop();
    }
    FIELDS(LoadTexture, LoadAudio, pictureName, ClosePanel)
};
