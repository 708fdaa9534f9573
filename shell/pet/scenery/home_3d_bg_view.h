#pragma once
#include "core/media/url_loaders.h"
#include "engine/draw/model.h"
#include "engine/ui/toggle.h"

namespace pet {

// A background on its card in the chooser. Reading all of them would hold up the screen's start.
class BackgroundPreview : public Component {
public:
    std::string picture;

    void show();
    FIELDS(picture)
};

// What stands behind the 3D pet: a picture with a lawn, or a video. The home page and the pet's park share
// the choice. See shell/scenery and shell/background-chooser.
class Home3DBGView : public Component {
public:
    struct BgSprite {
        std::string name, picture;  // large, so only the one that shows is read
        Color ground;               // of the lawn before it
        RECORD(name, picture, ground)
    };
    std::vector<BgSprite> BgSprites;
    Ref<Image> BGNormalImage;
    Ref<Object> NormalBG, GroundObject, VideoObject;
    Ref<Model> lawn;
    Ref<LoadVideoUrl> LoadVideo;
    std::string videoFolder;  // on the content server
    bool groundWhileLoading = true;
    Ref<Object> ChangeBackgroundPanel;  // with a toggle for each background, named like it
    Ref<Object> ParkSetting;            // a panel that a choice closes too; may be missing

    void OpenChangeBG();
    void CloseChangeBG();
    void ButtonChangeGround(Ref<ToggleGroup> group);
    void RefreshScene();

    void started() override;
    FIELDS(BgSprites, BGNormalImage, NormalBG, GroundObject, VideoObject, lawn, LoadVideo, videoFolder,
           groundWhileLoading, ChangeBackgroundPanel, ParkSetting, OpenChangeBG, CloseChangeBG,
           ButtonChangeGround, RefreshScene)

private:
    void show(const std::string& choice);
    void InitBackGround(const std::string& name);
    void InitVideoBackGround();
    void VideoPrepare();
    void VideoFail();
    void showPicture();
    Routine showPreviews();

    std::string VideoBG;
};

}  // namespace pet
