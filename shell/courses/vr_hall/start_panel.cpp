/*
 * Runs the panel between pressing play and the first game. It shows either the hint about the
 * missing headset, or the spoken instructions followed by a countdown that hands the courses to
 * HUCoutseTrain. Leaving the panel stops the countdown.
 */
#include "shell/courses/vr_hall/start_panel.h"

#include "host/training/hu_coutse_train.h"
#include "shell/panels.h"

namespace courses::vr_hall {

using VRExperienceConfig::VRCourseList;

namespace {
constexpr int countsFrom = 12;  // as the voice does
}

void VRExperienceCount::show(const Ref<Object>& part) {
    // Exactly one part stays on, so each call also hides the one before.
    for (const Ref<Object>& one : {PhoneTipsGO, NumCountGO, NoVRTips}) one->setOn(one == part);
    openPanel(VRTipConfig, {*this, [this] { HomeBtnOnClick(); }});
}

void VRExperienceCount::OpenNoVRTips() { show(NoVRTips); }

void VRExperienceCount::OpenVRTipCountDown(int index, std::vector<VRCourseList> list) {
    // A countdown still running would otherwise start the training a second time.
    counting.stop();
    counting = StartCountdown(index, std::move(list));
}

// The list is taken by value because the routine outlives the call that started it.
Routine VRExperienceCount::StartCountdown(int index, std::vector<VRCourseList> list) {
    show(PhoneTipsGO);
    Source->play(PhoneTipsAudio);
    co_await seconds(PhoneTipsAudio.length());
    show(NumCountGO);
    Source->play(CountDownAudio);
    for (int left = countsFrom; left > 0; left--) {
        NumCountTextLeft->text = NumCountTextRight->text = std::to_string(left);
        co_await seconds(1);
    }
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->OpenVRConfig(index, std::move(list));
}

void VRExperienceCount::HomeBtnOnClick() {
    // Stopped first, so that the training cannot open after the child has left.
    counting.stop();
    closePanel(VRTipConfig);
    // Still here because its first game could not be fetched: it would try again behind the child's back.
    if (HUCoutseTrain::Instance && HUCoutseTrain::Instance->inPlaylist()) HUCoutseTrain::Instance->leave();
}

}  // namespace courses::vr_hall
