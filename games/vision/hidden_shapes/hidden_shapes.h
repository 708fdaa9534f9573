#pragma once
// A shape stands in the spotlight as a black shadow. The child picks its name, and it shows its colours.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"
#include "games/kit/words.h"

namespace vision::hidden_shapes {

// One set of shapes. No two of them may throw the same shadow.
struct HSGGameSkins {
    std::string title;
    std::vector<std::string> skinList;  // words that have a picture
    RECORD(title, skinList)
};

const Word& shapeNamed(const std::string& name);  // throws for one that is no word

// Afterwards none is in its former place.
void ShuffleArray(std::vector<std::string>& array);

class HSGGameController : public KitGame {
public:
    Data<std::vector<HSGGameSkins>> SkinLists;
    Ref<Dropdown> SkinsDropdown;
    Ref<Image> shapeHolder;  // its object is named after the shape
    Ref<Object> answersHolder;
    Ref<Particles> revealEffect;  // may be left out
    float timeBonus = 2, bonusPerLevel = 10;
    Sound soundCorrect, soundWrong, soundTimeUp;

    std::vector<std::string> shapeList, allAnswers;
    int objectIndex = 0;
    bool timeRunning = false;
    float timeLeft = 0;
    float score = 0, scoreCount = 0;  // earned, and shown so far

    void ChooseAnswer(Object& answerButton);
    void ChangeScore(float value);

    void created() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, SkinLists, SkinsDropdown, shapeHolder, answersHolder, revealEffect, timeBonus,
              bonusPerLevel, soundCorrect, soundWrong, soundTimeUp, ChangeScore)

private:
    void SetFREE(int level);
    Routine UpdateLevel();
    Routine RevealObject();
    Routine LevelUp();
    void UpdateScore();
    void UpdateTime();

    void dealAnswers(const std::string& right);
    void allowAnswers(bool allowed);
    void playOnAll(const char* shapeState, const char* buttonState);
    void showTimeLeft();
};

}  // namespace vision::hidden_shapes
