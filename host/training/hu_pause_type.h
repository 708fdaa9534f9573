#pragma once
#include "core/media/url_loaders.h"
#include "engine/ui/text.h"

class HUPlayType;

// The pause of a course: how the game is played, on with it, or back to the plan.
class HUPauseType : public Component {
public:
    Ref<HUPlayType> PlayType;
    Ref<LoadTextureUrl> picture;
    Ref<LoadVideoUrl> video;
    Ref<Object> GraphicCourse, VideoTutorial;
    Ref<Text> TextPauseTime;

    void OpenPlayTypePanel(float courseTime);
    void ButtonTrainGraphicCourse();
    void ButtonTrainVideoTutorial();
    void ButtonTeacher();
    void ButtonExitTraining();  // the server's course stays open
    void ButtonContinueTraining();
    FIELDS(PlayType, picture, video, GraphicCourse, VideoTutorial, TextPauseTime, ButtonTrainGraphicCourse,
           ButtonTrainVideoTutorial, ButtonTeacher, ButtonExitTraining, ButtonContinueTraining)

private:
    bool wasMuted = false;
};
