#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "host/training/hidden_web_pages.h"
#include "host/training/hu_pause_type.h"

// The clock of a course. It counts real time, whatever the game does to its own, tells the server how it goes
// on, and ends the course.
class HUPlayType : public Component {
public:
    Ref<HUPauseType> PauseType;
    Ref<Text> TextPlayTime;
    Ref<Image> ImgPlayType;  // the course's difficulty
    std::vector<Picture> PlayTypeSprList;

    void OpenPlayTypePanel();  // starts it
    void ButtonPause();
    void ContinueTraining();
    void CourseTimeEnd();
    void UploadInterval();  // one record for the server
    void OnKeepTime() { touchTime = 0; }
    void VRSetCameraModel(bool isTrainHalf);  // which eye sees the game
    void leave();                             // without an end

    void frame() override;
    FIELDS(PauseType, TextPlayTime, ImgPlayType, PlayTypeSprList, ButtonPause)

private:
    void count(double seconds);

    bool running = false, secondHalf = false;
    double courseTime = 0;   // seconds left
    double sinceRecord = 0;  // seconds
    double touchTime = 0;    // milliseconds since a record arrived
    HiddenWebPages webPages;
};
