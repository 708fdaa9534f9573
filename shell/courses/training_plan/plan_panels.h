#pragma once
// The panels over the training plan.
#include "core/media/url_loaders.h"
#include "engine/ui/text.h"
#include "shell/courses/theme_choice.h"
#include "shell/courses/training_plan/overlay.h"

namespace courses::training_plan {

class OverlayCourseTagSet;

// What the plan asks for, in numbers and pictures.
class OverlayTrainingPlan : public Component {
public:
    Ref<Text> TextTrainTime, TextClassNumber, TextTrainRounds, TextTrainingFrequency;
    Ref<Object> TrainingPlanItem, TrainingPlanContent;

    void OpenPanel();
    void ClosePanel();
    FIELDS(TextTrainTime, TextClassNumber, TextTrainRounds, TextTrainingFrequency, TrainingPlanItem,
           TrainingPlanContent, OpenPanel, ClosePanel)
};

// The plan brings its themes along.
class OverlayThemeChoose : public ThemePanel {
    void fetch() override;
    void choose(const std::string& id) override;

public:
    FIELDS_OF(ThemePanel)
};

class OverlayChangeTheme : public Component {
public:
    Ref<LoadAudioUrl> loadAudioUrl;

    void OpenChangeThemeWindow();
    FIELDS(loadAudioUrl, OpenChangeThemeWindow)
};

// A course that was trained may be trained again, for stars.
class OverlayResetCard : public Component {
public:
    Ref<Text> TextCourse, TextStarCount, TextDayCanReset, TextNeedStar;
    Ref<Object> ExchangeLimitObj;
    Ref<OverlayCourseTagSet> CourseTagSet;

    void OpenPanel();
    void ClosePanel();
    void ButtonYes();
    FIELDS(TextCourse, TextStarCount, TextDayCanReset, TextNeedStar, ExchangeLimitObj, CourseTagSet,
           OpenPanel, ClosePanel, ButtonYes)

private:
    void ask(const char* name, const char* path, std::function<void(const std::string& answer)> then);

    bool redeemed = false;  // or perhaps: the answer may have been lost
};

}  // namespace courses::training_plan
