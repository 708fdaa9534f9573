/*
 * Holds the parts of a screen where courses are paid for with stars. ClassRoomCtr talks to the
 * server, ClassRoomMgr keeps the last answer, and ClassRoomView turns it into rows of
 * ClassRoomItem. The rows share the panels they are wired to, and ClassRoomExchange goes back to
 * ClassRoomCtr to pay.
 */
#pragma once
// The classroom: courses that the child unlocks with stars.
#include "core/state/singletons.h"
#include "engine/ui/text.h"
#include "shell/courses/classroom/class_room_config.h"
#include "shell/courses/course_tutorial.h"
#include "shell/guide_panel.h"

namespace courses::classroom {

// Not a component, unlike ClassRoomCtr, so the answer isn't tied to the objects of one scene.
class ClassRoomMgr : public Singleton<ClassRoomMgr> {
public:
    ClassRoomConfig::PetCourseParkResult PetRedeemCourseResult;

    void InitPetCoursePark(const std::string& textContent);
};

// Asks before the stars are spent.
class ClassRoomExchange : public Component {
public:
    Ref<Text> TextTip;

    void OpenPanel(const ClassRoomConfig::CoursePark& task);
    void OnButOnCilk();
    void ClosePanel();
    FIELDS(TextTip, OnButOnCilk, ClosePanel)

private:
    void UpdatePackageAction();

    // Set by OpenPanel(), which must therefore come before OnButOnCilk().
    ClassRoomConfig::CoursePark course;
};

class ClassRoomItem : public Component {
public:
    Ref<Text> TextCourseName, TextCourseType, TextCoin;
    Ref<LoadTextureUrl> LoadTexture;
    Ref<Object> Group;
    Ref<ClassRoomExchange> Exchange;
    Ref<CourseTutorial> Tutorial;

    void InitItem(const ClassRoomConfig::CoursePark& task);
    void ButtonDetails();
    void OnBtnClick();
    FIELDS(TextCourseName, TextCourseType, TextCoin, LoadTexture, Group, Exchange, Tutorial, ButtonDetails,
           OnBtnClick)

private:
    // The row's own copy; its buttons still work on the course shown when a new answer replaces
    // the list in ClassRoomMgr.
    ClassRoomConfig::CoursePark course;
};

class ClassRoomView : public Component {
public:
    Ref<Object> CourceItem, CourceContent, NoCourses;
    Ref<Text> TextCoin;
    Ref<GuidePanel> RoomGuide;

    void PanelSet();
    void ButtonGuide();
    void ButtonBack();
    FIELDS(CourceItem, CourceContent, NoCourses, TextCoin, RoomGuide, ButtonGuide, ButtonBack)
};

class ClassRoomCtr : public ComponentSingleton<ClassRoomCtr> {
public:
    void PostPetCoursePark();
    // `active` runs after the server has granted the task, and not at all if it refuses.
    void PostTaskReceive(const std::string& taskId, const std::string& ruleId, std::function<void()> active);

    void started() override;
    void destroyed() override { forgetPanels(); }
    FIELDS()

private:
    Ref<ClassRoomView> view;
};

}  // namespace courses::classroom
