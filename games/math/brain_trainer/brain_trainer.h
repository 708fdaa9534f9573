#pragma once
// The child chooses a kind of task and a level, sees an example, then answers ten tasks for up to five stars.
// In the names of its fields a level is a "stage", and a task is a "level".
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/stars.h"
#include "engine/world/round.h"
#include "games/kit/score.h"
#include "games/math/brain_trainer/answer_buttons.h"
#include "games/math/brain_trainer/player_data.h"
#include "games/math/brain_trainer/sound_manager.h"
#include "games/math/brain_trainer/strings_for_tasks.h"
#include "games/math/brain_trainer/tasks/placeholder.h"
#include "games/math/brain_trainer/time_bar.h"

namespace math::brain_trainer {

class MAGameManager : public Component {
public:
    Restart restart = Restart::held;
    Ref<MASoundManager> soundManager;
    Ref<MAInterfacePlaceholderManager> interfacePlaceholder_Manager;
    Ref<Object> gameTypeSelectScreen, typesList, typeCard, levelSelectScreen, gameScreen;
    Ref<LevelGrid> levelsList;
    Ref<Image> element_icon_Level;
    Ref<Text> txt_showNameGame, txt_Description, txt_Help, txt_Assignment, txt_currenLevelNumberInGame,
        txt_levelCompleted;
    Ref<Object> stage, parentScreen;  // the task with its answers, and the task's screens
    Ref<AnswerButtons> buttons;
    Ref<MATimeBar> timeBar;
    Ref<Stars> starParentObject, panelLevelCompletedStartParent;
    Ref<Object> panelTraining, countdown, blackout, panelLevelCompleted, panelset;
    Ref<Toggle> soundSwitch;

    MAPlayerDataManager playerDataManager;
    MAStringsForTasks txtResourceForGame;
    int currentStageNumber = 0;
    int currentLevelNumber = 0;  // tasks begun in this level
    bool isTraining = true;      // the task is only an example
    bool acceptAnswer = false;
    Question question;

    // ---- Screens, in brain_trainer.cpp
    void SelectGameTypeHandler(std::string nameGameType);
    void selectLevelHandler(int levelNumber);
    void TrainingConfirmationHandler();
    void CallHelp();
    void BackScreenHandler(int getScreenNumber);  // 1: to the kinds of task, 2: to the levels
    void LoadScene(bool isMain);
    void Toggle_Music(bool toggle);
    bool held() const { return panelset->on(); }  // no time passes behind the settings

    // ---- Answers and stars, in answers.cpp
    void ask(const Question& question, const std::array<std::string, 4>& answers);
    void ButtonSelectAnswerHandler(std::string nameButton);
    void RaitingStarsMinusOne();
    static std::string GetTextForPanelLevelCompleted(int currentScoreLevel, int numberIncorrAnswers,
                                                     int numberQuestions);

    void started() override;
    void frame() override;
    FIELDS(restart, soundManager, interfacePlaceholder_Manager, gameTypeSelectScreen, typesList, typeCard,
           levelSelectScreen, gameScreen, levelsList, element_icon_Level, txt_showNameGame, txt_Description,
           txt_Help, txt_Assignment, txt_currenLevelNumberInGame, txt_levelCompleted, stage, parentScreen,
           buttons, timeBar, starParentObject, panelLevelCompletedStartParent, panelTraining, countdown,
           blackout, panelLevelCompleted, panelset, soundSwitch, selectLevelHandler,
           TrainingConfirmationHandler, CallHelp, BackScreenHandler, LoadScene, Toggle_Music,
           ButtonSelectAnswerHandler)

private:
    void RaitingStarsSetInLevelsList();
    void showTraining();
    void stopPlay();
    void CreateGame();
    InterfacePlaceholder& placeholder() const { return interfacePlaceholder_Manager->of(type->key); }

    void WinCheckLevel(std::string_view nameButton);
    void afterAnswer();
    void completeLevel();
    void setRating(int stars);

    const TaskType* type = nullptr;  // the chosen one
    bool startCountdownIndicator = false;
    float countdownTime = 0;
    std::optional<std::string> firstValue;  // of an equation, until the second is tapped
    Round blink;                            // the moment after an answer
};

}  // namespace math::brain_trainer
