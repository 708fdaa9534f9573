#pragma once
#include "core/media/url_loaders.h"

// Before a course: a picture and a voice tell how to sit and what to put on.
class HUTrainPreparation : public Component {
public:
    Ref<LoadTextureUrl> picture;
    Ref<LoadAudioUrl> voice;

    void OpenTrainPreparationPanel();
    void ButtonTrainPreparationPanel();  // start
    void ButtonCloseObj();
    void OnBeginTrain();  // the server has begun the course
    void UpdatePackageAction();

    void disabled() override;
    FIELDS(picture, voice, ButtonTrainPreparationPanel, ButtonCloseObj)
};
