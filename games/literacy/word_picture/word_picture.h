/*
 * Declares the word quiz in three layers: the data that selects the words, a button that shows a
 * picture and its verdict, and the game that connects them. The game tells its buttons what to
 * show and gets taps back as an index.
 */
#pragma once
// The parrot says a word. The child taps its picture among three.
#include "engine/world/content.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::word_picture {

// Which of the shared words are asked.
struct WordSData {
    // Names of word lists, and the texts of single words to drop from them.
    std::vector<std::string> lists, leftOut;
    RECORD(lists, leftOut)

    std::vector<Word> DataList() const;
};

class WordSButtonItem : public Component {
public:
    Ref<Image> _image;
    Ref<VerdictMark> mark;
    Ref<Object> stars;

    void SetSprite(const Picture& sprite);
    void ShowResult(bool isRight);
    FIELDS(_image, mark, stars)
};

class WordSGameManager : public QuizGame {
public:
    ::Data<WordSData> Data;
    float _totalTime = 120;
    // Their number sets how many pictures are offered, and their order gives the index passed to
    // BtnSelectAnswer().
    std::vector<Ref<WordSButtonItem>> ButtonItems;
    Ref<Text> LetterText;
    Ref<SoundSource> AudioSource;
    Sound RightAudio, WrongAudio;
    Ref<Object> parrot;

    void BtnSelectAnswer(int index);
    void BtnPlayAudio();

    void begin(int) override;
    FIELDS_OF(QuizGame, Data, _totalTime, ButtonItems, LetterText, AudioSource, RightAudio, WrongAudio,
              parrot, BtnSelectAnswer, BtnPlayAudio)

private:
    void SetCurrentLevel();
    void sayWord();

    // Filled anew at each begin().
    ShuffledPass<Word> words;
    Sound voice;
    // Index into ButtonItems.
    int _currentAnswer = 0;
};

}  // namespace literacy::word_picture
