#pragma once
// An elephant in a boat catches falling fruit: four of the kind that its basket shows, whose English name is
// then spoken and written, and another kind's turn comes. Each fruit of another kind costs a life.
#include "engine/media/sound.h"
#include "games/kit/hours.h"
#include "games/kit/quiz.h"

namespace action::fruit_basket {

enum class FruitType {
    Apple,
    Banana,
    Grape,
    Lemon,
    Orange,
    Peach,
    Pear,
    Pineapple,
    Pitaya,
    Starfruit,
    Strawberry,
    Watermelon
};
FruitType GetFruitTypeByName(std::string name);  // in any case; what it doesn't know is an apple

struct Fruit {
    std::string FruitName;
    Picture FruitSprite;
    Sound FruitAudio;
    RECORD(FruitName, FruitSprite, FruitAudio)
};

// A falling fruit.
class OHItem : public Component {
public:
    float fallSpeed = 200;

    FruitType fruitType = FruitType::Apple;

    void Initialize(FruitType type, Picture picture);
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(fallSpeed)

private:
    bool isCollected = false, isWet = false;
};

// Glides below the finger.
class OHBasket : public Component {
public:
    static constexpr bool onRectangle = true;

    float moveSpeed = 500;

    float reach() const;  // to either side
    void frame() override;
    FIELDS(moveSpeed)
};

// A bar that fills softly, with its numbers.
class OHProgressBar : public Component {
public:
    Ref<ProgressBar> ProgressFill;
    Ref<Text> ProgressText;
    float AnimationDuration = 0.3f;
    Ease AnimationEase = Ease::OutQuad;

    void SetProgress(float progress);
    void SetProgress(int current, int total);
    void ResetProgress();
    void PlayCompleteAnimation();
    FIELDS(ProgressFill, ProgressText, AnimationDuration, AnimationEase)
};

class OHGameManager : public QuizGame {
public:
    static inline Ref<OHGameManager> Instance;

    int Health = 3;  // at the start
    float MinSpawnInterval = 1, MaxSpawnInterval = 3;
    int TargetFruitCount = 4, ScorePerCollect = 2, ScorePerMiss = -1, DamagePerWrong = 1;
    std::vector<Fruit> fruits;
    Ref<Object> GamePanel, GuidePanel, FruitTemplate, Basket;
    Ref<Object> FruitNameDisplayImage;  // a card with picture and name
    std::vector<Ref<Image>> FruitIcon;  // on the basket and wherever else it is shown
    std::vector<Ref<Text>> FruitName;
    Ref<Image> otherIcon;  // on the guide page
    Ref<OHProgressBar> progress;
    std::vector<Ref<Object>> heap;  // what has been caught lies in the basket
    Ref<Object> splash;             // a template
    Ref<VerdictMark> mark;
    Ref<SoundSource> voice;
    Sound CollectClip, WrongClip, splashSound, guideVoice;
    std::vector<Ref<Hours>> light;

    int CurrentTargetFruit = -1, CollectedCount = 0;

    void StartGame();
    void OnFruitCollected(FruitType type);
    void OnFruitMissed(FruitType type);
    void fallIntoWater(const OHItem& item);

    void created() override { Instance = *this; }
    Task<> intro() override;
    void begin(int) override;
    void frame() override;
    void ended(bool) override;
    FIELDS_OF(QuizGame, Health, MinSpawnInterval, MaxSpawnInterval, TargetFruitCount, ScorePerCollect,
              ScorePerMiss, DamagePerWrong, fruits, GamePanel, GuidePanel, FruitTemplate, Basket,
              FruitNameDisplayImage, FruitIcon, FruitName, otherIcon, progress, heap, splash, mark, voice,
              CollectClip, WrongClip, splashSound, guideVoice, light, StartGame)

private:
    const Fruit& target() const { return fruits[size_t(CurrentTargetFruit)]; }
    bool isTarget(FruitType type) const { return type == GetFruitTypeByName(target().FruitName); }
    int anyOther() const;
    void SelectNewTargetFruit();
    void UpdateProgressBar();
    void SpawnFruit();
    void OnTargetCompleted();

    float untilNext = 0;
    int completed = 0;
};

}  // namespace action::fruit_basket
