#pragma once
// The day's five courses: the cards that they are chosen from, and the slots that they go into.
#include "core/session/vr_experience_config.h"
#include "engine/ui/text.h"
#include "shell/courses/course_tutorial.h"

namespace courses::vr_hall {

class VRExperienceCount;
class VRExperienceSelectView;

// A card of the list, or a slot.
class VRExperienceCourseItem : public Component {
public:
    Ref<::LoadTextureUrl> LoadTextureUrl;
    Ref<VRExperienceSelectView> SelectView;
    Ref<Object> ButtonManager;
    // Of a card.
    Ref<Text> TextName, TextTime;
    Ref<Object> BtnIntro;
    Ref<CourseTutorial> Tutorial;
    // Of a slot.
    Ref<Object> BottomBGGroup;
    Ref<Text> NumText;
    Ref<Image> NumOutline;

    void InitCourse(const VRExperienceConfig::VRCourseList& config);
    void InitBottomBtn(int index, const VRExperienceConfig::VRCourseList* config);  // none: it is empty
    void RefreshBtnStatus();
    void OnSelectedChanged(bool isSelected);
    void BtnTutorial();
    void ClearTexture();

    FIELDS(LoadTextureUrl, SelectView, ButtonManager, TextName, TextTime, BtnIntro, Tutorial, BottomBGGroup,
           NumText, NumOutline, OnSelectedChanged, BtnTutorial)

private:
    void showCover();

    VRExperienceConfig::VRCourseList _config;
    std::string shownCover;
};

class VRExperienceSelectView : public Component {
public:
    std::vector<Ref<VRExperienceCourseItem>> BottomSlots;
    Ref<VRExperienceCount> DownCount;
    Signal<> onChange;  // a course was chosen or removed

    bool IsTrain() const;  // today's training is complete
    void SelectCourse(VRExperienceConfig::VRCourseList course);
    void DeselectCourse(VRExperienceConfig::VRCourseList course);
    void RefreshBottomSlots();
    void BtnReset();
    void BtnRamdon();
    void BtnPlay();

    void started() override { RefreshBottomSlots(); }
    FIELDS(BottomSlots, DownCount, onChange, BtnReset, BtnRamdon, BtnPlay)
};

}  // namespace courses::vr_hall
