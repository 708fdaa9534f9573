#pragma once
// A kart races against the clock on three lanes. Hearts make it faster, obstacles slower. The kart only
// steers: it is the road and the items that move.
#include "engine/base/json.h"
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/vision/kart_race/kart.h"
#include "games/vision/kart_race/race.h"

namespace vision::kart_race {

class GoKartingManager : public KitGame {
public:
    struct ObstacleRange {
        std::string difficult;
        float min = 1, max = 1;  // seconds from item to item
        float speed = 1;
        int Time = 0;
        RECORD(difficult, min, max, speed, Time)
    };

    std::vector<ObstacleRange> Range;       // by level
    std::vector<Picture> ItemSpritesGroup;  // the heart, then five obstacles
    std::vector<Ref<Animator>> MoveSide;    // the lanes
    std::vector<Ref<Animator>> AniGroup;    // what moves as fast as the kart
    float Distance = 0;                     // metres
    float MeterPerSecond = 0;               // despite its name: in one physics step, at speed 1
    float AccelerateRate = 1.4f, DecelerateRate = 0.7f;
    int AddScore = 0;
    Sound startSound, heartSound, obstacleSound;
    Ref<Text> TextDistance;
    Ref<ProgressBar> way;
    Ref<Object> flames;  // behind the kart while a heart drives it
    Ref<Object> buttons;
    Ref<Rectangle> startLine, finishLine;
    float unitsPerMetre = 0;  // as road.clip moves

    bool IsGame = false;  // the race is on, and not paused
    float curSpeed = 0;
    Race race;

    void TouchAccelerate();
    void TouchObstacle();

    void begin(int level) override;
    void ended(bool won) override { halt(); }
    void frame() override;
    void physicsStep() override;
    FIELDS_OF(KitGame, Range, ItemSpritesGroup, MoveSide, AniGroup, Distance, MeterPerSecond, AccelerateRate,
              DecelerateRate, AddScore, startSound, heartSound, obstacleSound, TextDistance, way, flames,
              buttons, startLine, finishLine, unitsPerMetre)

private:
    void GameRun();
    void halt();
    void SetSpeed(float speed);
    void changeSpeed(float rate);
    Routine sendItems();
    void showRace();
    void placeLines();

    ObstacleRange preset;
    bool setUp = false;  // the lights are green
    Timer speedChange;
};

}  // namespace vision::kart_race
