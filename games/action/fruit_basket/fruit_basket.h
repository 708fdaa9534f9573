#pragma once
// An elephant in a boat catches falling fruit: four of the kind that its basket shows, whose English name is
// then spoken and written, and another kind's turn comes. Each fruit of another kind costs a life.
#include "engine/media/sound.h"
#include "games/kit/hint_hand.h"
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
    std::string hue;  // at the beginning no fruit of the wanted one's hue falls with it
    RECORD(FruitName, FruitSprite, FruitAudio, hue)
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
    float quickening = 1, quickest = 1;  // all falls so much faster with each new target, up to this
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
    Ref<HintHand> hand;
    Ref<Object> guideButton, grip, landing;  // where the hand presses, and where it slides the boat to
    std::vector<Ref<Hours>> light;

    int CurrentTargetFruit = -1, CollectedCount = 0;
    bool steered = false;  // since this fruit's turn began

    void StartGame();
    void OnFruitCollected(FruitType type);
    void OnFruitMissed(FruitType type);
    void fallIntoWater(const OHItem& item);
    float pace() const;  // 1: as fast as at the start

    void created() override { Instance = *this; }
    Task<> intro() override;
    void begin(int) override;
    void frame() override;
    void ended(bool) override;
    FIELDS_OF(QuizGame, Health, MinSpawnInterval, MaxSpawnInterval, TargetFruitCount, ScorePerCollect,
              ScorePerMiss, DamagePerWrong, quickening, quickest, fruits, GamePanel, GuidePanel,
              FruitTemplate, Basket, FruitNameDisplayImage, FruitIcon, FruitName, otherIcon, progress, heap,
              splash, mark, voice, CollectClip, WrongClip, splashSound, guideVoice, hand, guideButton, grip,
              landing, light, StartGame)

private:
    const Fruit& target() const { return fruits[size_t(CurrentTargetFruit)]; }
    bool isTarget(FruitType type) const { return type == GetFruitTypeByName(target().FruitName); }
    int anyOther() const;
    void SelectNewTargetFruit();
    void UpdateProgressBar();
    void SpawnFruit();
    void OnTargetCompleted();
    void clearAboveBasket();
    struct GoodPlace {
        float x;
        bool isEscape;
    };
    std::optional<GoodPlace> goodPlace() const;
    void showTheWay();

    float untilNext = 0, idle = 0;
    int completed = 0, caught = 0;
    bool earned = false;  // a star: the boat may also fill by itself
};

}  // namespace action::fruit_basket
