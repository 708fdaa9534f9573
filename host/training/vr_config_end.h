#pragma once
#include "core/session/vr_experience_config.h"
#include "engine/ui/text.h"
#include "engine/world/routine.h"

// Plays the VR hall's courses one after the other. Nothing needs a touch: the phone is in the headset.
class VRConfigEnd : public Component {
public:
    Ref<Object> NextTrainTips, TrainEndTips;
    Ref<Text> NextTrainText, TimeCountText, TrainEndText;

    void InitVRConfig(int index, std::vector<VRExperienceConfig::VRCourseList> list);
    void PlayNextTrain();
    void OpenNextTrainTips();
    void OpenTrainEndTips();
    void HomeBtnOnClick();
    void askToLeave();

    void frame() override;
    FIELDS(NextTrainTips, TrainEndTips, NextTrainText, TimeCountText, TrainEndText, PlayNextTrain,
           HomeBtnOnClick, askToLeave)

private:
    bool allStarted() const;
    void courseStarts(int number);
    void showTip(const Ref<Object>& tip);
    Routine countDown(Ref<Text> text, const char* pattern, void (VRConfigEnd::*then)());

    std::vector<VRExperienceConfig::VRCourseList> _list;
    int _currentIndex = 0;  // of the course to play next
    float _courseTime = 0;
    bool _isCourseTime = false;
    Routine counting;
};
