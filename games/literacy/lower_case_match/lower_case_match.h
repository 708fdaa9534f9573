#pragma once
// The child taps the egg with the small form of the capital letter that a hen shows and says.
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"

namespace literacy::lower_case_match {

class FLMGameManager : public QuizGame {
public:
    Picture BigLetterNormal, BigLetterCorrect, BigLetterWrong;
    Picture SmallLetterNormal, SmallLetterCorrect, SmallLetterWrong;
    Ref<Text> CurrentLetter;
    Ref<Image> CurLetterParent;
    std::vector<Ref<Text>> ButtonLetters;
    std::vector<Ref<Image>> ButtonSprites;
    Ref<SoundSource> AudioSource;
    Sound CorrectSound, WrongSound;
    Ref<Object> chick;  // hatches from the right egg

    void BtnSelectAnswer(int index);

    void begin(int) override;
    FIELDS_OF(QuizGame, BigLetterNormal, BigLetterCorrect, BigLetterWrong, SmallLetterNormal,
              SmallLetterCorrect, SmallLetterWrong, CurrentLetter, CurLetterParent, ButtonLetters,
              ButtonSprites, AudioSource, CorrectSound, WrongSound, chick, BtnSelectAnswer)

private:
    void SetCurrentLetter();
    Routine showVerdict(int picked);

    ShuffledPass<char> letters;  // the small ones
    int _currentAnswer = 0;
};

}  // namespace literacy::lower_case_match
