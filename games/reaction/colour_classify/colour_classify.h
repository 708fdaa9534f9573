#pragma once
// Classify: sleepy owlets drop onto a branch, which a tap swings over, and tumble to one door or the other.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"

namespace reaction::colour_classify {

// One of the two doors.
class Classify_Gate : public Component {
public:
    std::vector<Ref<Sprite>> ColorsIndicators;  // whose door it is
    Ref<Sprite> gradient;                       // lights up in the colour of who comes home
    Ref<Particles> particles;

    void addColor(Picture owlet);
    void showEffect(Color color);
    FIELDS(ColorsIndicators, gradient, particles)

private:
    size_t colorsCount = 0;
};

class Classify_ColorsGameplayManager : public KitGame {
public:
    struct Kind {
        Picture picture;
        Color color;
        RECORD(picture, color)
    };
    std::vector<Kind> itemsTemplates;
    std::vector<int> levelsThresholds{0, 0, 12, 30, 55, 85};  // so many have come when the next kind does
    float initialGenerationRate = 0.5f, maximumGenerationRate = 1.2f;  // a second
    int maxDifficultyScore = 150;
    float delayBeforeNewItem = 0.5f;
    std::vector<Ref<Classify_Gate>> gates;
    Ref<Object> item, arm;  // a template; what a tap swings over
    Ref<Object> generator;  // where they come from
    Ref<Sprite> highlighter;
    std::vector<Ref<Object>> livesBar;
    Ref<Object> view;
    Ref<HintHand> finger;  // shown while a new kind waits
    Ref<Object> tapSpot;
    Sound wrongItemSoundEffect, flip, newcomer;
    std::vector<Sound> SoundClips;  // at a door
    bool AutoPlay = false;          // the branch swings by itself, but for new kinds

    int lives() const { return livesLeft; }
    int openedGate() const { return opened; }

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, itemsTemplates, levelsThresholds, initialGenerationRate, maximumGenerationRate,
              maxDifficultyScore, delayBeforeNewItem, gates, item, arm, generator, highlighter, livesBar,
              view, finger, tapSpot, wrongItemSoundEffect, flip, newcomer, SoundClips, AutoPlay)

private:
    struct Introduced {
        Kind kind;
        int gate;
    };
    struct Owlet {
        Ref<Object> object;
        Introduced is;
        enum { held, falling, tumbling } state = held;
        float time = 0;  // in this state, or until it is released
        Vec2 speed{0};
        int gate = 0;  // where it tumbles to
    };
    void generate(float seconds);
    void AddNewItemType();
    Owlet& drop(const Introduced& kind);
    bool moves(Owlet& owlet, float seconds);  // false: it is through a door
    void OnItemEnteredGate(const Owlet& owlet);
    void showLives();
    void ToggleGate();
    void openGate(int gate);
    bool shouldIntroduce() const;
    float timeBetweenItems() const;

    std::vector<Kind> notYet;
    std::vector<Introduced> introduced;
    std::vector<Owlet> owlets;  // the lowest first
    int opened = 0, points = 0, livesLeft = 0, livesUsed = 0, generated = 0;
    float delay = 0;
    bool waitsForFlip = false;  // a new kind does
};

}  // namespace reaction::colour_classify
