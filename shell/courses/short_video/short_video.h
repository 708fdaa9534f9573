#pragma once
#include "host/gratings/raster_manager.h"
#include "shell/courses/animation_data.h"
#include "shell/courses/streamed_video.h"

namespace courses::short_video {

// The course's short film, with its grating faintly over it or in full around it.
class ShortVideoCtr : public Component {
public:
    Data<courses::AnimationData> AnimationData;
    Ref<StreamedVideo> video;
    Ref<Object> OverPanel, settings, backdrop;
    Ref<Object> ShowTra;  // its toggles: the grating in front, behind
    Ref<Object> TypeTra;  // its toggles are named as the film's variants are
    Ref<RasterManager> Raster;

    void PlayShortVideo();
    void OpenShortVideoSet();
    void offerTypes(bool on) { TypeTra->setOn(on); }
    void ButSaveSet();
    void ButQuit();
    void ButRest();

    void started() override;
    FIELDS(AnimationData, video, OverPanel, settings, backdrop, ShowTra, TypeTra, Raster, OpenShortVideoSet,
           offerTypes, ButSaveSet, ButQuit, ButRest)

private:
    int showOption = 0, typeOption = 0;
};

}  // namespace courses::short_video
