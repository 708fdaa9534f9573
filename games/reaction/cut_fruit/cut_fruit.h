#pragma once
// Cut fruit: a volcano throws fruit, and a finger cuts it.
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "games/kit/kit_game.h"
#include "games/reaction/slicing/blade.h"

namespace reaction::cut_fruit {

// On each fruit.
class CutFruitObjectKill : public Component {
public:
    Color inside = Color::white;
    Ref<Object> core;                                 // on the cut faces
    std::vector<Ref<Object>> splashes, flatSplashes;  // the two of one number go together
    std::vector<Sound> audioClips;

    void OnKill(Vec2 along);
    FIELDS(inside, core, splashes, flatSplashes, audioClips)
};

class CutFruitMouseControl : public Blade {
public:
    FIELDS_OF(Blade)

protected:
    bool plays() const override;
    void meet(Object& thing) override;
};

// Throws fruit out of the crater, and takes what falls back.
class CutFruitDispenser : public Component {
public:
    struct Level {
        int fruits = 2;         // in a volley
        float interval = 2.5f;  // seconds between two
        float scale = 5;
        int points = 1;  // for a fruit cut, and off for one that is missed
        RECORD(fruits, interval, scale, points)
    };
    std::vector<Level> levels;
    std::vector<Ref<Object>> fruits;  // templates
    float timer = 3;                  // seconds before the first volley
    float powerScale = 1;
    Sound thud;
    Ref<Particles> smoke;

    void start(int level);
    void frame() override;
    void FireUp(int num);
    void overlapEnter(const Overlap& overlap) override;
    int points() const { return now.points; }

    FIELDS(levels, fruits, timer, powerScale, thud, smoke)

private:
    void Spawn();
    Level now;
    float withe = 3;  // half the width of the throw zone
};

class CutFruitUIManager : public KitGame {
public:
    static inline Ref<CutFruitUIManager> instance;

    Ref<CutFruitDispenser> cutFruitDispenser;
    Ref<Object> sun;       // rises through the whole game
    Ref<WorldText> minus;  // what a missed fruit costs, where it fell
    Sound missedSound;

    void fruitCut();
    void fruitMissed(Vec3 place);
    bool mayCut() const { return running() || isOver; }  // after the end what still flies

    void created() override { instance = this; }
    void begin(int level) override;
    void frame() override;
    void ended(bool) override { isOver = true; }
    FIELDS_OF(KitGame, cutFruitDispenser, sun, minus, missedSound)

private:
    void SetScore(int score);
    void showDaytime();

    bool isOver = false;
    int _score = 0;
    float TimeCountdown = 0;  // seconds
    Background dawn;
    Vec3 sunAtDawn{0};
};

}  // namespace reaction::cut_fruit
