#pragma once
// The child hears a word and drags the fish that carries it, one of four, into the net.
#include "games/kit/draggable.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::fisherman {

class FishermanDrag : public Component {
public:
    Ref<Text> wordText;

    int Id = 0;
    Word word;

    void SetWords(const Word& carried, int id);
    void ResetPos();

    void created() override { _fishContent = object().parent(); }
    FIELDS(wordText)

private:
    Ref<Object> _fishContent;
};

class FishermanGameManager : public QuizGame {
public:
    float _totalTime = 120;
    std::vector<std::string> WordsData;  // names of word lists; their words with a picture are asked
    std::vector<Ref<FishermanDrag>> DragFishs;
    std::vector<Ref<Object>> Nets;  // waiting, right, wrong
    Ref<Image> caught;              // in the right net
    Ref<SoundSource> AudioSource;
    Sound rightClip, wrongClip;

    int CurrentAnswer = 0;

    void BtnPlayAudio();

    void begin(int) override;
    void frame() override;
    void ended(bool) override;
    FIELDS_OF(QuizGame, _totalTime, WordsData, DragFishs, Nets, caught, AudioSource, rightClip, wrongClip,
              BtnPlayAudio)

private:
    enum Net { waiting, right, wrong };

    void SetCurrentLevel();
    Routine ShowAnswer(Ref<FishermanDrag> fish);
    void showNet(Net shown);

    ShuffledPass<Word> words;
};

}  // namespace literacy::fisherman
