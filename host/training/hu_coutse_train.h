#pragma once
#include "core/session/education_course_config.h"
#include "core/session/vr_experience_config.h"
#include "core/state/singletons.h"
#include "engine/ui/text.h"
#include "host/training/hidden_web_pages.h"

class VRConfigEnd;

// The clock of courses outside the training plan: early education, the pet's daily course and the classroom.
// It counts real time, and leads back to the screen that opened the course.
class HUCoutseTrain : public ComponentSingleton<HUCoutseTrain> {
public:
    Ref<Text> TextPlayTime, TextEnlightenmentTime;
    Ref<Object> ClassRoomStartObj, ClassRoomOverObj, EnlightenmentStartObj, EnlightenmentOverObj;
    Ref<Object> question;  // whether to leave early
    Ref<Text> questionText;

    // Opens `scene` for an open course, which returns to `backTo`. A failed update of its package starts
    // none.
    void startCourse(const EducationCourseConfig::Course& course, const std::string& scene,
                     const std::string& backTo);

    void OpenEnlightenment();  // for GameStatic::Course; tells the server every minute
    void OpenClassRoom(float time);
    // The VR hall's playlist, from its course at `index` on. It has a clock of its own.
    void OpenVRConfig(int index, std::vector<VRExperienceConfig::VRCourseList> list);
    bool inPlaylist() const;
    void CloseEnlightenment();  // to GameStatic::PackageName
    void CloseClassRoom();
    void QutiCourseTrain(const std::string& scene);
    void PostSaveTraiLog();
    void CourseTimeEnd();

    bool inCourse() const { return bool(overObject); }  // also while its end shows
    void stop();                                        // without a word to the server

    void askToLeave();
    void stay();
    void leave();

    void frame() override;
    FIELDS(TextPlayTime, TextEnlightenmentTime, ClassRoomStartObj, ClassRoomOverObj, EnlightenmentStartObj,
           EnlightenmentOverObj, question, questionText, CloseEnlightenment, CloseClassRoom, askToLeave, stay,
           leave)

private:
    void open(float time, const Ref<Object>& start, const Ref<Object>& over);
    void showTime();
    void timeIsUp();

    bool running = false, posting = false;
    double courseTime = 0;  // seconds left
    double sinceLog = 0;
    Ref<Object> overObject;
    Ref<VRConfigEnd> playlist;
    HiddenWebPages webPages;
};
