#pragma once
#include <span>

#include "core/session/education_course_config.h"
#include "core/state/singletons.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "shell/courses/course_tutorial.h"
#include "shell/courses/pages.h"

namespace courses::enlightenment {

using EducationCourseConfig::Course;
class EnlightenmentView;

class EducationCourseMgr : public Singleton<EducationCourseMgr> {
public:
    EducationCourseConfig::EducationCourseResult EducationCourseResult;
    void InitEducationCourse(const std::string& text);
};

class EnligCourseItem : public Component {
public:
    Ref<LoadTextureUrl> cover;
    Ref<Text> title;
    Ref<Object> lockMarker, trainMarker, tutorialButton, overPanel;
    Ref<Object> frames;  // one child for each module
    Ref<CourseTutorial> tutorial;

    void InitItem(const Course& course, int module);
    void ButOnClick();
    void ButTutorial();
    void ClearTexture();
    FIELDS(cover, title, lockMarker, trainMarker, tutorialButton, overPanel, frames, tutorial, ButOnClick,
           ButTutorial)

private:
    Course course;
    std::string coverUrl;
};

// The bar below a module with more courses than a page holds.
class EnligCoursePage : public Component {
public:
    Ref<EnlightenmentView> view;
    Ref<Text> text;
    Ref<Button> previous, next;

    bool InitPanel(const CoursePages& pages);  // whether it is needed
    void ButTopPage();
    void ButNextPage();
    FIELDS(view, text, previous, next, ButTopPage, ButNextPage)

private:
    int page = 0;
};

// The eight tiles, and the courses of the chosen one.
class EnlightenmentView : public Component {
public:
    static inline int TypeIndex = -1;  // the module to which a course returns
    int CourseCount = 60;              // on a page

    Ref<Object> entrance, tiles, courseList, titles, item, emptyNote;
    Ref<Text> timeText;
    Ref<SoundSource> voice;
    Ref<Button> notesButton, guideButton;
    Ref<ScrollView> scroll;
    Ref<Grid> grid;
    Ref<EnligCoursePage> pageBar;

    void InitEducationCourse();
    void SetTypeItem(int index);
    void CourseList(int page);
    void ButGuide(Ref<Object> panel);
    void closeList();

    void lateFrame() override;
    FIELDS(CourseCount, entrance, tiles, courseList, titles, item, emptyNote, timeText, voice, notesButton,
           guideButton, scroll, grid, pageBar, SetTypeItem, ButGuide, closeList)

private:
    Routine InitGifAnim();
    void CreatCourseItem(std::span<const Course> list);

    std::vector<Course> courses;  // of the chosen module
};

// The early-education hub.
class EnlightenmentCtr : public ComponentSingleton<EnlightenmentCtr> {
public:
    Ref<EnlightenmentView> view;

    void PostCourseWeb();
    void ButBackHome();
    void ButTouchTeacher();
    void OpenURL(std::string url);
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);

    void started() override;
    void destroyed() override;
    FIELDS(view, ButBackHome, ButTouchTeacher, OpenURL, OpenObject, CloseObject)
};

}  // namespace courses::enlightenment
