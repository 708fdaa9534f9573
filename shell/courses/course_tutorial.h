#pragma once
#include "core/media/url_loaders.h"
#include "engine/ui/toggle.h"

namespace courses {

// How a course is played: its video first, its picture on the second tab. Scenes have it by
// `use: shell/tutorial`.
class CourseTutorial : public Component {
public:
    struct Medium {
        std::string name, url;  // the name is what a failure is told with
    };

    Ref<LoadVideoUrl> videoLoader;
    Ref<LoadTextureUrl> pictureLoader;
    Ref<Toggle> videoTab, pictureTab;

    void OpenPanel(Medium video, Medium picture);
    void ButVideo();
    void ButImage();
    void ClosePanel();

    void created() override;
    FIELDS(videoLoader, pictureLoader, videoTab, pictureTab, ButVideo, ButImage, ClosePanel)

private:
    void turnTo(bool isVideo);

    Medium video, picture;
};

}  // namespace courses
