/*
 * Declares the question record, the box and the game that ties them to the belt. The game keeps
 * the current question for the whole round, so that its syllable can be played again, and takes
 * the next one from a shuffled pass over the question data. The box knows nothing of questions or
 * score; it is only told of hovering and collecting.
 */
#pragma once
// The child packs the dolls that carry the character of a spoken syllable. They ride past among others whose
// characters look like it, and five fill the box.
#include "engine/world/content.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/literacy/doll_packing/conveyor.h"

namespace literacy::doll_packing {

struct QuestionItem {
    std::string CorrectCharacter, Pinyin;
    // May be empty; the belt then carries right dolls only.
    std::vector<std::string> ConfusionCharacters;
    RECORD(CorrectCharacter, Pinyin, ConfusionCharacters)

    Sound PronunciationClip() const;
};

class SPBox : public Component {
public:
    enum class BoxState { Open, Glowing, Closed };

    Ref<Object> boxOpenObj, boxGlowObj, boxClosedObj;

    BoxState currentState = BoxState::Open;

    void OnDollHover();
    void OnDollExit();
    void PlayCollectAnimation();
    FIELDS(boxOpenObj, boxGlowObj, boxClosedObj)

private:
    void SwitchStateDisplay(BoxState state);

    // Holds either the growing of the glow or the collecting animation, so whichever must give way
    // can be ended through it.
    Tween currentSequence;
};

class SPGameManager : public QuizGame {
public:
    int gameTime = 120, scorePerCorrect = 3, scorePerWrong = 3, collectCountPerRound = 5;
    Data<std::vector<QuestionItem>> questionData;
    Ref<Text> pinyinText;
    Ref<SPConveyor> conveyor;
    Ref<SPBox> box;
    Ref<SoundSource> audioSource;
    Ref<VerdictMark> mark;

    QuestionItem currentQuestion;
    // Can go beyond collectCountPerRound while the next round is awaited; StartNewRound sets it
    // back to 0.
    int currentRoundCollectCount = 0;

    void PlayPronunciation() { audioSource->play(currentQuestion.PronunciationClip()); }

    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, gameTime, scorePerCorrect, scorePerWrong, collectCountPerRound, questionData,
              pinyinText, conveyor, box, audioSource, mark, PlayPronunciation)

private:
    void StartNewRound();
    Routine nextRoundAfter(float wait);
    void OnCorrectAnswer(Ref<SPDoll> doll);
    void OnWrongAnswer();

    ShuffledPass<QuestionItem> shuffledQuestions;
};

}  // namespace literacy::doll_packing
