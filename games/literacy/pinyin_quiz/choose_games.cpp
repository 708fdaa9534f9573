/*
 * Runs the quizzes in which one of several buttons is right. Each StartGame shuffles its material
 * and shows the first question; the base class then asks RandomAnswer for the options, fills the
 * buttons and plays the clip. A tap is judged once, shown on the buttons and passed to answered,
 * and after a pause either the next button is freed or the level ends.
 */
#include "games/literacy/pinyin_quiz/choose_games.h"

#include "engine/ui/parts/motions.h"

namespace literacy::pinyin_quiz {

namespace {
constexpr float answerShownFor = 1.2f;
constexpr float chimeVolume = 0.6f;
constexpr float wordAfter = 0.45f;  // the chime comes first

// Keeps the order of the options, so the index of the right one stays valid for the texts.
template <class Item>
Choices<std::string> textsOf(const Choices<Item>& choices, std::string Item::*text) {
    Choices<std::string> texts{{}, choices.right};
    for (const Item& option : choices.options) texts.options.push_back(option.*text);
    return texts;
}

void hop(Object& thing) { punchScale(thing, Vec3(0.14f), 0.5f, 4); }
}  // namespace

// Only a right button changes its face; a wrong one gets just its mark. HideResult undoes both, as
// the same buttons serve every question.
void ChooseLetterBtnChoose::ShowResult(bool isRight) {
    mark->show(isRight);
    if (isRight) get<ButtonLook>()->up = right;
}

void ChooseLetterBtnChoose::HideResult() {
    mark->hide();
    get<ButtonLook>()->up = plain;
}

// ---- Asking and judging

void BaseChooseGameManager::setUpQuestion() {
    // RandomAnswer may also fill in what the question shows, so it is called once for each
    // question. It must give at least as many options as there are buttons, or at() throws.
    const Question question = RandomAnswer();
    _curAnswerIndex = question.choices.right;
    for (size_t i = 0; i < BtnChooses.size(); i++) {
        BtnChooses[i]->SetText(question.choices.options.at(i));
        BtnChooses[i]->HideResult();
        BtnChooses[i]->SetInteractable(true);
    }
    clip = question.Clip;
    BtnPlayAudio();
}

// Stopping comes before the test for a clip, so a silent question also cuts off the voice of the
// last answer.
void BaseChooseGameManager::BtnPlayAudio() {
    panel().AudioSource->stop();
    if (!clip) return;
    panel().AudioSource->play(clip);
    hop(*panel().speaker);
}

void BaseChooseGameManager::BtnSelectAnswer(int index) {
    // Locked before anything is counted, so a second tap cannot score again; setUpQuestion unlocks
    // them.
    for (auto& button : BtnChooses) button->SetInteractable(false);
    const bool isRight = index == _curAnswerIndex;
    (isRight ? RightCount : WrongCount)++;
    playOnce(isRight ? panel().rightChime : panel().wrongChime, chimeVolume);
    panel().AudioSource->play(pick(isRight ? panel().CorrectAudio : panel().WrongAudio));
    // A mistake marks two buttons: with 2 right and 0 tapped, 0 gets the wrong mark and 2 the
    // right one, without stars.
    if (!isRight) BtnChooses[index]->ShowResult(false);
    BtnChooses[_curAnswerIndex]->mark->right->find("Stars")->setOn(isRight);  // no cheer for a mistake
    BtnChooses[_curAnswerIndex]->ShowResult(true);
    answered(isRight);
    after(answerShownFor, [this] { SetBtnNextInteractable(); });
}

void BaseChooseGameManager::SetBtnNextInteractable() {
    if (isLastQuestion()) screen().GameOver(RightCount, WrongCount);
    else panel().BtnNext->usable = true;
}

// ---- By ear

void ChooseLetterGameManager::StartGame() {
    _suffledLetters = ShuffledPass(LetterData->Letters);
    ShowQuestion();
}

auto ChooseLetterGameManager::RandomAnswer() -> Question {
    const Letter letter = _suffledLetters.next();
    const auto choices = choicesFor(letter, LetterData->Letters, choiceCount, &Letter::heardAs);
    return {textsOf(choices, &Letter::LetterStr), letter.Clip()};
}

void ErrorExercisesGameManager::StartGame() {
    _suffledLetters = ShuffledPass(WordData->CoupleWords);
    ShowQuestion();
}

auto ErrorExercisesGameManager::RandomAnswer() -> Question {
    // The whole group goes on the buttons in its stored order; only the one to be spoken is drawn.
    const Choices<Letter> group{_suffledLetters.next(), randomInt(0, int(BtnChooses.size()))};
    return {textsOf(group, &Letter::LetterStr), group.options.at(group.right).Clip()};
}

void PFPGameController::StartGame() {
    std::vector<Letter> spelledOut = syllables->Letters;
    // A syllable of one part would leave nothing to read beside the blank. The list is a copy, so
    // the loaded data keeps them.
    std::erase_if(spelledOut, [](const Letter& letter) { return letter.syllable.parts().size() < 2; });
    _shuffledLetters = ShuffledPass(std::move(spelledOut));
    ShowQuestion();
}

auto PFPGameController::RandomAnswer() -> Question {
    const Letter letter = _shuffledLetters.next();
    const MissingPart missing = missingPartOf(letter.syllable);
    for (int k = 0; k < int(PinYinSlotImages.size()); k++) {
        Image& slot = *PinYinSlotImages[k];
        // Slots beyond the parts are switched off: with two parts, slots 0 and 1 stay on. The rest
        // are skipped before their text is touched.
        slot.object().setOn(k < int(missing.PinYinParts.size()));
        if (!slot.object().on()) continue;
        slot.picture = k == missing.blank ? SlotBlankSprite : SlotNormalSprite;
        slot.get<Text>()->text = k == missing.blank ? "" : missing.PinYinParts[k];
    }
    return {missing.choices, letter.Clip()};
}

// ---- By eye

void WritePinyinGamaManager::StartGame() {
    _suffledLetters = ShuffledPass(LetterData.words());
    ShowQuestion();
}

auto WritePinyinGamaManager::RandomAnswer() -> Question {
    word = _suffledLetters.next();
    asked->text = showsPinyin ? word.pinyin : word.text;
    if (written) written->text = "";
    picture->picture = riddle;
    const auto choices = choicesFor(word, _suffledLetters.all(), choiceCount, &Word::pinyin);
    // No clip is given, because the voice would tell the answer; it follows in answered.
    return {textsOf(choices, showsPinyin ? &Word::text : &Word::pinyin)};
}

void WritePinyinGamaManager::answered(bool isRight) {
    if (isRight && written) written->text = showsPinyin ? word.text : word.pinyin;
    if (!word.picture.empty()) picture->picture = findPicture(word.picture);
    hop(picture->object());
    // The word is read when the timer fires. That is still the one answered, as wordAfter is
    // shorter than answerShownFor, before which no next question can come.
    after(wordAfter, [this] { panel().AudioSource->playOnce(findSound(word.voice)); });
}

}  // namespace literacy::pinyin_quiz
