#include "games/math/brain_trainer/brain_trainer.h"

#include "core/state/game_static.h"
#include "engine/ui/fill_list.h"
#include "games/math/brain_trainer/main_menu.h"

namespace math::brain_trainer {
namespace {
constexpr float countdownFrom = 3, countdownEnd = 0.5f;
constexpr float exampleScale = 0.66f;  // the example makes room for its explanation
constexpr float growTime = 0.3f;
}  // namespace

void MAGameManager::started() {
    if (!MAPlayerDataManager::initialized()) MAPlayerDataManager::InitPlayerData();
    txtResourceForGame = MAStringsForTasks(sceneGlasses());
    soundManager->SetPlayerPrefAudioInGame();
    soundManager->PlayMusic(soundManager->music_mainMenuThem);
    soundSwitch->setSilently(appVolume() > 0);

    fillList(*typesList, typeCard, taskTypes(), [this](Object& card, const TaskType& one) {
        card.name = one.key;
        card.find("Face/Picture")->get<Image>()->picture = findPicture(one.icon());
        card.getBelow<Text>(true)->text = one.title;
        card.get<Button>()->onClick.add(*this, [this, &one] { SelectGameTypeHandler(std::string(one.key)); });
    });
    if (!GameStatic::IsGameMain) findOne<MAMainMenuManager>()->callGameScreen();
}

void MAGameManager::SelectGameTypeHandler(std::string nameGameType) {
    soundManager->click();
    type = findTaskType(nameGameType);
    gameTypeSelectScreen->setOn(false);
    levelSelectScreen->setOn(true);
    if (!type) return;

    const TaskTexts& texts = txtResourceForGame.of(type->key);
    txt_showNameGame->text = type->title;
    txt_Description->text = texts.Description;
    txt_Help->text = texts.Help;
    element_icon_Level->picture = findPicture(type->icon());
    RaitingStarsSetInLevelsList();
    for (auto& screen : parentScreen->children()) screen->setOn(screen->name == type->screen);
}

void MAGameManager::RaitingStarsSetInLevelsList() {
    levelsList->show(type->levels->totalStagesInGame(), [key = type->key](int level) {
        const LevelData data = MAPlayerDataManager::GetGamesData(key, level);
        const bool played = data.points > 0 || MAPlayerDataManager::GetGamesData(key, level + 1).open;
        return LevelState{data.open, played ? data.points : -1};
    });
    // A locked level answers a tap too, with a no.
    for (auto& tile : levelsList->tiles->getAllBelow<Button>(true)) tile->usable = true;
}

void MAGameManager::selectLevelHandler(int levelNumber) {
    if (!type || !MAPlayerDataManager::GetGamesData(type->key, levelNumber).open)
        return soundManager->PlaySound(soundManager->sound_incorrectAnswer);
    currentStageNumber = levelNumber;
    currentLevelNumber = 0;
    playerDataManager.numberWrongAnswersForWholeLevel = 0;
    setRating(mostStars);
    timeBar->ResetScrollBar();
    showTraining();
}

// The stars, the mistakes and the time stay as they are.
void MAGameManager::CallHelp() {
    const bool answered = blink.running();
    if (answered && currentLevelNumber == Level::totalLevelsInGame) return;  // nothing is left to help with
    if (!answered) currentLevelNumber--;                                     // another task takes its number
    showTraining();
}

void MAGameManager::showTraining() {
    stopPlay();
    soundManager->click();
    panelset->setOn(false);
    levelSelectScreen->setOn(false);
    gameScreen->setOn(true);
    panelTraining->setOn(true);
    endTweens(*stage);
    stage->setLocalScale(exampleScale);
    CreateGame();
    soundManager->say(findSound(type->voice()));
    if (soundManager->currentMusic != soundManager->music_inGameTheme)
        soundManager->PlayMusic(soundManager->music_inGameTheme);
}

void MAGameManager::TrainingConfirmationHandler() {
    soundManager->click();
    soundManager->say({});
    panelTraining->setOn(false);
    scaleTo(*stage, 1.f, growTime).ease(Ease::OutQuad);
    isTraining = false;
    placeholder().StopWork();
    placeholder().clearScreen();
    buttons->SetButtonsText({" ", " ", " ", " "});
    startCountdownIndicator = true;
    countdownTime = countdownFrom;
}

void MAGameManager::frame() {
    if (!startCountdownIndicator || held()) return;

    if (countdownTime > countdownEnd) {
        const std::string number = toText(int(std::nearbyint(countdownTime)));
        Text& label = *countdown->getBelow<Text>(true);
        if (!countdown->on() || label.text != number) soundManager->PlaySound(soundManager->sound_countdown);
        label.text = number;
        countdown->setOn(true);
        countdownTime -= frameTime();
        return;
    }

    startCountdownIndicator = false;
    countdown->setOn(false);
    soundManager->PlaySound(soundManager->sound_startGame);
    timeBar->object().parent()->setOn(true);
    CreateGame();
}

// Nothing is judged, and no time passes, until the task has its answers: see ask().
void MAGameManager::CreateGame() {
    acceptAnswer = false;
    firstValue.reset();
    timeBar->StopScrollBar();
    timeBar->SetStep(Level::stepTimer);
    if (!isTraining) currentLevelNumber++;
    txt_currenLevelNumberInGame->text = formatText("{0}/{1}", currentLevelNumber, Level::totalLevelsInGame);
    txt_Assignment->text = txtResourceForGame.of(type->key).Assignment;
    placeholder().setOn(true);
    placeholder().StartWork((*type->levels)(currentStageNumber));
}

// Whatever is under way ends: the countdown, the task, and the step that would bring the next one.
void MAGameManager::stopPlay() {
    blink.end();
    acceptAnswer = startCountdownIndicator = false;
    isTraining = true;
    timeBar->StopScrollBar();
    soundManager->say({});
    interfacePlaceholder_Manager->DisableAllPlaceholders();
    for (Ref<Object> part : {timeBar->object().parent(), countdown, blackout, panelLevelCompleted})
        part->setOn(false);
}

void MAGameManager::BackScreenHandler(int getScreenNumber) {
    soundManager->click();
    stopPlay();
    const bool toLevels = getScreenNumber == 2, levelsOverGame = getScreenNumber == 3;
    gameTypeSelectScreen->setOn(!toLevels && !levelsOverGame);
    levelSelectScreen->setOn(toLevels || levelsOverGame);
    gameScreen->setOn(levelsOverGame);
    if (toLevels || !soundManager->musicPlays) soundManager->PlayMusic(soundManager->music_mainMenuThem);
}

void MAGameManager::LoadScene(bool isMain) {
    soundManager->click();
    reopenScene(isMain, restart);
}

void MAGameManager::Toggle_Music(bool toggle) {
    setAppVolume(toggle ? 1 : 0);
    soundManager->click();
}

}  // namespace math::brain_trainer
