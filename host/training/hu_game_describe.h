#pragma once
#include "core/media/url_loaders.h"

// How a game is played, as a picture or a video.
class HUGameDescribe : public Component {
public:
    Ref<Object> Describe, GraphicCourse, VideoTutorial;  // its panels
    Ref<LoadTextureUrl> picture;
    Ref<LoadVideoUrl> video;
    Ref<Image> slogan;

    void OpenDescribePanel();
    void ButtonGraphicCourse();
    void ButtonVideoTutorial();
    void ButtonCloseObj(Ref<Object> panel);

    void disabled() override { loading.stop(); }
    FIELDS(Describe, GraphicCourse, VideoTutorial, picture, video, slogan, ButtonGraphicCourse,
           ButtonVideoTutorial, ButtonCloseObj)

private:
    Routine loadSlogan(std::string address);
    Routine loading;
};
