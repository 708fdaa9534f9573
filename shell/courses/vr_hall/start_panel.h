#pragma once
#include "core/session/vr_experience_config.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"

namespace courses::vr_hall {

// Gives the child time to put on the headset, and then starts the playlist.
class VRExperienceCount : public Component {
public:
    Ref<Object> VRTipConfig, PhoneTipsGO, NumCountGO, NoVRTips;
    Ref<Text> NumCountTextLeft, NumCountTextRight;  // one for each eye
    Sound PhoneTipsAudio, CountDownAudio;
    Ref<SoundSource> Source;

    void OpenNoVRTips();
    void OpenVRTipCountDown(int index, std::vector<VRExperienceConfig::VRCourseList> list);
    void HomeBtnOnClick();

    FIELDS(VRTipConfig, PhoneTipsGO, NumCountGO, NoVRTips, NumCountTextLeft, NumCountTextRight,
           PhoneTipsAudio, CountDownAudio, Source, HomeBtnOnClick)

private:
    void show(const Ref<Object>& part);
    Routine StartCountdown(int index, std::vector<VRExperienceConfig::VRCourseList> list);

    Routine counting;
};

}  // namespace courses::vr_hall
