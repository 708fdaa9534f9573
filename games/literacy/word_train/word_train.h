#pragma once
// A train rolls in with a car for each word of an English sentence. The child listens, and loads the words
// in their order.
#include "games/kit/draggable.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::word_train {

std::vector<std::string> wordsOf(const std::string& sentence);

class Car : public Component {
public:
    Ref<Text> word;  // seen only after a mistake
    FIELDS(word)
};

// A word tile. Where it hangs tells whether it is placed.
class WTrainChoiceItem : public Component {
public:
    Ref<Text> ChoiceText;
    Ref<Object> ChoiceParent;

    Ref<Car> car() const { return object().parent()->get<Car>(); }  // none while it is at home or in the hand
    bool IsCorrect() const;
    void BackOriginalPos() { get<Draggable>()->settle(*ChoiceParent, true); }

    void created() override { ChoiceParent = object().parent(); }
    FIELDS(ChoiceText)
};

class WTrainMove : public Component {
public:
    float duration = 3, startDelay = 0.5f;
    Ref<Object> Horn, Yun;  // the button to listen, and the steam
    Ref<SoundSource> AudioSource;
    Sound HornClip, rollClip;

    Sound TextClip;

    void PlayAudio() { AudioSource->play(TextClip); }
    Tween TrainEnter();
    Tween TrainLeave();
    FIELDS(duration, startDelay, Horn, Yun, AudioSource, HornClip, rollClip, PlayAudio)

private:
    float screenWidth() const { return object().parent()->rectangle()->width(); }
    Tween drive(float from, float to);
};

// Turns as far as its train has come.
class Wheel : public Component {
public:
    void created() override { train = object().getAbove<WTrainMove>(); }
    void lateFrame() override;
    FIELDS()

private:
    Ref<WTrainMove> train;
};

class WTrainGameManager : public QuizGame {
public:
    std::string TextData;  // the word list of the sentences
    std::vector<Ref<WTrainChoiceItem>> Choices;
    std::vector<Ref<Car>> Bodys;
    Ref<WTrainMove> Train;
    Ref<Object> ChoicesParent;
    Ref<Object> Records;  // a mark for each sentence of a game
    Sound PlaceClip;

    int _textCount = 0;  // words in this sentence
    int _textIndex = 0;  // sentences begun

    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, TextData, Choices, Bodys, Train, ChoicesParent, Records, PlaceClip)

private:
    void SpawnChoices();
    void deal(const std::vector<std::string>& words);
    void put(WTrainChoiceItem& tile, Ref<Object> car);
    void CheckIsPlaced();
    void ShowRightOrWrong(int index, bool isRight);

    ShuffledPass<Word> sentences;
    std::vector<int> _suffleIndex{0, 1, 2, 3};
};

}  // namespace literacy::word_train
