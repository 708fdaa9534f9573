// The part of MAGameManager that judges answers and gives stars.
#include "engine/base/text.h"
#include "games/math/brain_trainer/game_manager.h"

namespace math::brain_trainer {
namespace {
constexpr float blinkTime = 0.4f;  // from an answer to the next task
constexpr float lostStarHop = 0.4f, lostStarTime = 0.4f;
}  // namespace

void MAGameManager::ask(const Question& asked, const std::array<std::string, 4>& answers) {
    question = asked;
    buttons->SetButtonsText(answers);
    if (isTraining) {  // a solved example explains the task to a child who cannot read the help
        for (std::string_view name : solution()) buttons->mark(name, true);
        return;
    }
    acceptAnswer = true;
    timeBar->StartScrollBar();
    showNextTap();
}

// The right buttons: any of them, or of an equation those still to be tapped, in this order. There may be
// none left after the first.
std::vector<std::string_view> MAGameManager::solution() const {
    std::vector<std::string_view> right;
    for (std::string_view one : AnswerButtons::names) {
        const std::string value = buttons->textOf(one);
        if (question.numberOfCorrectAnswers == 1 ? question.solvedBy(value)
                                                 : firstValue && question.solvedBy(*firstValue, value))
            right.push_back(one);
        if (question.numberOfCorrectAnswers == 1 || firstValue) continue;
        for (std::string_view other : AnswerButtons::names)
            if (one != other && question.solvedBy(value, buttons->textOf(other))) return {one, other};
    }
    return right;
}

void MAGameManager::showNextTap() {
    const auto taps = solution();
    if (taps.empty()) return hand->hide();
    showAnswer(*hand, currentLevelNumber - 1, {*buttons->object().find(taps[0])});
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
            return showNextTap();
        }
    }

    const bool right = firstValue ? question.solvedBy(*firstValue, tapped) : question.solvedBy(tapped);
    acceptAnswer = false;
    hand->hide();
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
