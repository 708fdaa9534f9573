#pragma once
#include "core/session/module_config.h"
#include "core/state/singletons.h"
#include "host/training/hu_game_bgm_set.h"
#include "host/training/hu_game_describe.h"
#include "host/training/hu_play_type.h"
#include "host/training/hu_train_end.h"
#include "host/training/hu_train_preparation.h"

// What lies over a course: its description, preparation, clock, rest break and music. The host makes it when
// it is first needed; ask it by HotUpdateController.
class HUGameTypeController : public ComponentSingleton<HUGameTypeController> {
public:
    Ref<HUGameDescribe> GameDescribe;
    Ref<HUTrainPreparation> TrainPreparation;
    Ref<HUPlayType> PlayType;
    Ref<HUTrainEnd> TrainEnd;
    Ref<HUGameBgmSet> GameBgmSet;

    void OpenDescribePanel() { GameDescribe->OpenDescribePanel(); }
    void PlayGameBgm();
    void PauseGameBgm();
    void OpenGameBgmSetPanel(bool isActive);

    void OpenTrainPreparationPanel();  // asks the server, then opens it
    void OpenTrainEndPanel();          // tells the server, then opens it
    void OnPreparationPanel() { TrainPreparation->OpenTrainPreparationPanel(); }
    void OpenPlayTypePanel() { PlayType->OpenPlayTypePanel(); }
    void OnTrainEndPanel() { TrainEnd->OpenTrainEndPanel(); }
    void ButtonCloseObj(Ref<Object> panel);

    void leaveCourse();  // nothing of it goes on or shows

    // The ids by which the server knows the course, as the user's kind of training wants them.
    static ModuleConfig::PreparationBeforeTrainPlugin preparationIds();
    static ModuleConfig::CoursePlugin courseIds();  // for its begin and its end

    FIELDS(GameDescribe, TrainPreparation, PlayType, TrainEnd, GameBgmSet, ButtonCloseObj)

private:
    bool ending = false;  // the server is being told
};
