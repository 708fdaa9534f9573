/*
 * Runs the quiz: begin starts the clock and shuffles the questions, NextQuestion deals one out to
 * the stones, and a tap on a stone comes back through OnAnswerSelected. A right answer locks the
 * stones and leads to the next question after a pause; a wrong one costs points and leaves the
 * question standing. The stones are looked up once in created and used again for every question,
 * so ResetItem has to undo what an answer did to them.
 */
#include "games/literacy/fossil_restorer/fossil_restorer.h"

#include "games/kit/pinyin.h"

namespace literacy::fossil_restorer {
namespace {
constexpr int optionCount = 4;
}  // namespace

std::vector<std::string> GenerateOptions(const FossilRestorerQuestionItem& question) {
    std::vector<std::string> options = pickDistinct(question.WrongAnswers, optionCount - 1);
    options.push_back(question.CorrectAnswer);
    // The right answer goes in before the padding, so the resize cannot cut it off: without any
    // wrong answers the list grows from one entry to the answer and three "?".
    options.resize(optionCount, "?");
    return shuffled(std::move(options));
}

void FossilRestorerGameManager::created() {
    Instance = *this;
    answerItems = AnswerGroup->getAllBelow<FossilRestorerAnswerItem>(true);
}

void FossilRestorerGameManager::begin(int) {
    startQuiz(float(GameTime));
    if (QuestionData) availableQuestions = ShuffledPass(QuestionData->Questions);
    NextQuestion();
}

void FossilRestorerGameManager::NextQuestion() {
    for (auto& item : answerItems) item->ResetItem();
    // Without questions the stones are reset but get no new text, and the fossil stays as it is.
    if (availableQuestions.all().empty()) return;
    currentQuestion = availableQuestions.next();
    PinyinText->text = currentQuestion.Pinyin;
    dig->goOn();

    const std::vector<std::string> options = GenerateOptions(currentQuestion);
    for (size_t i = 0; i < std::min(options.size(), answerItems.size()); i++)
        answerItems[i]->SetItem(options[i], options[i] == currentQuestion.CorrectAnswer);
}

void FossilRestorerGameManager::OnAnswerSelected(FossilRestorerAnswerItem& selectedItem, bool isCorrect) {
    if (!asking()) return;
    if (isCorrect) HandleCorrectAnswer(selectedItem);
    else HandleWrongAnswer(selectedItem);
}

void FossilRestorerGameManager::HandleCorrectAnswer(FossilRestorerAnswerItem& item) {
    item.ShowCorrectIcon();
    for (auto& one : answerItems) one->DisableInteraction();
    setScore(score() + ScorePerCorrect);
    dig->brush();
    // Only now: spoken with the question, it would spare the child the reading.
    if (const auto syllable = parseSyllable(currentQuestion.Pinyin)) playOnce(findSound(syllable->sound()));
    busyFor(CorrectClips.empty() ? DelayBeforeNextQuestion : praise(CorrectClips),
            [this] { NextQuestion(); });
}

void FossilRestorerGameManager::HandleWrongAnswer(FossilRestorerAnswerItem& item) {
    item.ShowWrongIcon();
    item.DisableInteraction();
    // The score stops at zero: with the default of 3 points a mistake takes 5 down to 2, and the
    // next one gives 0 instead of -1.
    setScore(std::max(score() - ScorePerWrong, 0));
    if (!WrongClips.empty()) warn(WrongClips);
}

// ---- The stones

void FossilRestorerAnswerItem::created() {
    HideIcons();
    CorrectIcon->color.a = WrongIcon->color.a = 0;
}

void FossilRestorerAnswerItem::SetItem(const std::string& answer, bool correct) {
    AnswerText->text = answer;
    isCorrect = correct;
}

void FossilRestorerAnswerItem::ResetItem() {
    HideIcons();
    ItemButton->usable = true;
}

void FossilRestorerAnswerItem::OnItemClick() {
    if (auto game = FossilRestorerGameManager::Instance) game->OnAnswerSelected(*this, isCorrect);
}

void FossilRestorerAnswerItem::HideIcons() {
    // Running motions end first, or they would go on scaling an icon that is being put back to 1.
    iconMotions.end();
    for (const auto& icon : {CorrectIcon, WrongIcon}) {
        icon->object().setOn(false);
        icon->object().setLocalScale(1);
    }
}

void FossilRestorerAnswerItem::showIcon(Image& icon) {
    icon.object().setOn(true);
    iconMotions.add(change(icon, icon.color.a, 1, IconFadeDuration));
    // With the defaults the icon swells to 1.2 in 0.3 s and settles at 1 in another 0.15 s. Both
    // motions belong to iconMotions, so HideIcons can end them when the next question comes early.
    iconMotions.add<Tween>(sequence(*this)
                               .add(scaleTo(icon.object(), IconScale, IconScaleDuration).ease(Ease::OutBack))
                               .add(scaleTo(icon.object(), 1, IconScaleDuration / 2)));
}

}  // namespace literacy::fossil_restorer
