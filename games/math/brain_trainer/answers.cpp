// The part of MAGameManager that judges answers and gives stars.
#include "engine/base/text.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
constexpr float blinkTime = 0.4f;  // from an answer to the next task
constexpr float lostStarHop = 0.4f, lostStarTime = 0.4f;
}  // namespace

void MAGameManager::ask(const Question& asked, const std::array<std::string, 4>& answers) {
    question = asked;
    buttons->SetButtonsText(answers);
    if (isTraining) return;
    acceptAnswer = true;
    timeBar->StartScrollBar();
}

void MAGameManager::ButtonSelectAnswerHandler(std::string nameButton) {
    soundManager->click();
    if (acceptAnswer) WinCheckLevel(nameButton);
}

void MAGameManager::WinCheckLevel(std::string_view nameButton) {
    const std::string tapped = buttons->textOf(nameButton);
    if (tapped.empty()) return;
    if (question.numberOfCorrectAnswers == 2) {
        placeholder().ForEquationGame_SetValueOnScreen(firstValue ? 2 : 1, tapped);
        if (!firstValue) {
            firstValue = tapped;
            return;
        }
    }

    const bool right = firstValue ? question.solvedBy(*firstValue, tapped) : question.solvedBy(tapped);
    acceptAnswer = false;
    buttons->mark(nameButton, right);
    soundManager->PlaySound(right ? soundManager->sound_correctAnswer : soundManager->sound_incorrectAnswer);
    if (!right) {
        RaitingStarsMinusOne();
        playerDataManager.numberWrongAnswersForWholeLevel++;
    }
    blink.add(after(blinkTime, [this] { afterAnswer(); }));
}

void MAGameManager::afterAnswer() {
    if (currentLevelNumber < Level::totalLevelsInGame) CreateGame();
    else completeLevel();
}

void MAGameManager::completeLevel() {
    const int stars = playerDataManager.currentScoreLevel;
    timeBar->StopScrollBar();
    soundManager->PlaySound(soundManager->sound_gameWin);
    soundManager->PlayMusic(soundManager->music_winTheme);

    panelLevelCompletedStartParent->set(stars);
    txt_levelCompleted->text = GetTextForPanelLevelCompleted(
        stars, playerDataManager.numberWrongAnswersForWholeLevel, Level::totalLevelsInGame);
    if (stars == mostStars) panelLevelCompleted->find("BG")->get<Toggle>()->set(true);
    blackout->setOn(true);
    panelLevelCompleted->setOn(true);

    // The next level opens however this one went.
    if (currentStageNumber < type->levels->totalStagesInGame())
        MAPlayerDataManager::SetLevelOpening(type->key, currentStageNumber + 1);
    MAPlayerDataManager::SetPointsPerLevel(type->key, currentStageNumber, stars);
    RaitingStarsSetInLevelsList();
}

std::string MAGameManager::GetTextForPanelLevelCompleted(int currentScoreLevel, int numberIncorrAnswers,
                                                         int numberQuestions) {
    const std::string text = replaced(MAStringsForTasks::GuideText(currentScoreLevel, numberIncorrAnswers),
                                      "{DIncorrAnswers}", toText(numberIncorrAnswers));
    return replaced(text, "{DCorrAnswers}", toText(numberQuestions - numberIncorrAnswers));
}

void MAGameManager::RaitingStarsMinusOne() {
    if (playerDataManager.currentScoreLevel == 0) return;
    setRating(playerDataManager.currentScoreLevel - 1);
    punchScale(starParentObject->object().child(playerDataManager.currentScoreLevel), Vec3(lostStarHop),
               lostStarTime);
}

void MAGameManager::setRating(int stars) {
    starParentObject->set(playerDataManager.currentScoreLevel = stars);
}

}  // namespace math::brain_trainer
