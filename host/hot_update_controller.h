#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"
#include "engine/ui/canvas.h"

class HUGameTypeController;

// The host: with its overlays below it, it lives from the first scene to the end of the app. Games run
// between ButtonEnterTraining() and ButtonExitTraining().
class HotUpdateController : public ComponentSingleton<HotUpdateController>, public Courses {
public:
    std::string appKey;  // of the analytics service; never in a log

    // The action that a game's scene is opened with.
    void ButtonEnterTraining();
    void ButtonExitTraining();
    bool IsTraining() const { return training; }
    // Its game is still open, but has no clock any more.
    bool courseIsOverHere() const { return !training && leftScene == sceneName(); }
    void leaveToPlan();                      // and to the page of the user's kind of training
    void leaveTo(const std::string& scene);  // home, without a name
    void leaveCourse() override;             // without a word to the server
    void InitGlobalConfig();                 // volume, time, gravity, caches: as a game expects them

    // What lies over a course. Made when it is first needed.
    void ResetGameTypeView();
    void OpenDescribePanel();
    void OpenTrainPreparationPanel();  // after the check of the current course
    void PlayGameBgm();
    void PauseGameBgm();
    void OpenGameBgmSetPanel(bool isActive);

    // The host's canvas.
    void ScreenSpaceOverlay();
    bool IsQuitAppPanel() const;  // it stands in the world, for a headset: no place for a question
    void HotUpdateCanvasPortrait(bool isPortrait);

    void ButTouchTeacher();

    // Usage statistics, once the user has agreed.
    void InitAd();
    Task<> UploadEvent(int index);  // 1: a registration, 2: a login

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(appKey, ButtonExitTraining, ButTouchTeacher)

private:
    Ref<HUGameTypeController> gameType;
    Ref<Canvas> canvas;
    bool training = false;
    std::string leftScene;  // in which the last course ended
};
