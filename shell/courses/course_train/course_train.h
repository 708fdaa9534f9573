#pragma once
// A day's courses as the carriages of a train, and the panel that swaps one of them. The teacher's plan and
// the theme courses both show it.
#include "core/web/callback.h"
#include "engine/ui/scroll_view.h"
#include "shell/courses/course_card.h"

namespace courses::course_train {

class CMChangeCourse;

class CMClassItem : public CourseCard {
public:
    Ref<Object> ButtonChange;
    Ref<Object> Frog;  // sits on a completed theme course; other plans have none
    Ref<CMChangeCourse> ChangeCourse;

    void InitItem(const ModuleConfig::Course& course);
    void ButtonStatusOnClick() { start(config.gameResourceId); }
    void ButtonReplaceLogOnClick();
    FIELDS_OF(CourseCard, ButtonChange, Frog, ChangeCourse, ButtonStatusOnClick, ButtonReplaceLogOnClick)
};

class CMCustomizedCourse : public Component {
public:
    Ref<Object> Chetoufalse, Chetoutrue;  // the engines of a free plan and of one in order
    Ref<Object> Content, ClassItem, NoDataObj, AllDone;
    Ref<ScrollView> Scroll;

    void askForCourses();
    void OpenCustomizedCourse();  // with those that came last
    void RefreshScene();
    void ButtonBlackHome();
    void ButtonScheme();

    void destroyed() override;
    FIELDS(Chetoufalse, Chetoutrue, Content, ClassItem, NoDataObj, AllDone, Scroll, RefreshScene,
           ButtonBlackHome, ButtonScheme)

private:
    Routine rollTo(Ref<Object> carriage);
};

class CMChangeCourseItem : public Component {
public:
    ModuleConfig::AwaitChangeCourseListResult config;
    Ref<LoadTextureUrl> Cover;
    Ref<Text> TextName;
    Ref<Object> ImageSelect;
    Ref<CMChangeCourse> ChangeCourse;

    void InitItem(const ModuleConfig::AwaitChangeCourseListResult& offer);
    void ButtonSelectOnClick();

    void disabled() override { ImageSelect->setOn(false); }
    FIELDS(Cover, TextName, ImageSelect, ChangeCourse, ButtonSelectOnClick)
};

class CMChangeCourse : public Component {
public:
    Ref<CMChangeCourseItem> item;  // the marked offer
    Ref<Object> ChangeCourseItem, Content, NoDataObj;
    Ref<ScrollView> Scroll;
    Ref<CMCustomizedCourse> Courses;

    void OpenChangeCourse();  // with the offers that came last
    void UpRestChangeCourseItem(CMChangeCourseItem& chosen);
    void swapFor(const ModuleConfig::AwaitChangeCourseListResult& offer);
    void ButtonClosePanel();

    void disabled() override { item = {}; }
    FIELDS(ChangeCourseItem, Content, NoDataObj, Scroll, Courses, ButtonClosePanel)

private:
    bool swapped = false;  // or perhaps: the answer may have been lost
};

}  // namespace courses::course_train
