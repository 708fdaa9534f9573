/*
 * Three singletons that the rest of the game calls for effects on the whole scene. The first two
 * hold a running routine, and the shaker also the place it returns to; the third keeps only its
 * lists and the materials it changes.
 */
#pragma once
// What a new level and a hit do to the whole picture: slow motion, a shake, other colours.
#include "engine/draw/material.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/jump/speed_box/singleton.h"

namespace jump::speed_box {

class SpeedBox_SlowMotion : public SpeedBox_Singleton<SpeedBox_SlowMotion> {
public:
    Sound SlowInAudio, SlowOutAudio;

    // A call during another slow motion replaces it, and its time counts from the start. With
    // shake set, a shake follows at the end.
    void DoSlow(float duration, float scale, bool shake);  // real seconds
    FIELDS(SlowInAudio, SlowOutAudio)

private:
    Routine slow(float duration, float scale, bool shake);
    Routine running;
};

class SpeedBox_Shaker : public SpeedBox_Singleton<SpeedBox_Shaker> {
public:
    struct Info {
        std::string Name = "Shake Name";
        float ShakeDecay = 0.002f;  // lost in a sixtieth of a second
        // Intensity sets how far the object moves and how long it shakes; amount scales only the
        // turn.
        float ShakeIntensity = 0.02f, ShakeAmount = 0.2f;
        float Delay = 0;
        RECORD(Name, ShakeDecay, ShakeIntensity, ShakeAmount, Delay)
    };
    Ref<Object> ShakeObject;
    std::vector<Info> ShakesPresents;

    // An index into ShakesPresents; beyond its end, or without a ShakeObject, nothing happens.
    void Do(int preset = 0);

    void created() override;
    FIELDS(ShakeObject, ShakesPresents)

private:
    Routine shake(Info how);
    Routine running;
    // Place and turn at rest, relative to the parent, read once in created().
    Vec3 startPlace{0};
    Quat startTurn{1, 0, 0, 0};
};

class SpeedBox_Stylish : public SpeedBox_Singleton<SpeedBox_Stylish> {
public:
    struct Palette {
        Color PlayerColor, PlayerRimColor;
        Color WallHorizontal, WallVertical;  // over their pictures
        Color Obstacles, ItemColor, LevelText;
        RECORD(PlayerColor, PlayerRimColor, WallHorizontal, WallVertical, Obstacles, ItemColor, LevelText)
    };
    // Chosen by number, starting over after the last: with 5 of them, 7 gives index 2.
    std::vector<Palette> Palettes;
    std::vector<Picture> WallHorizonatalMatList;
    // When off, ChangeStyle() leaves colours and pictures alone.
    bool ApplyNewStyles = true;
    Material WallHorizonatalMat, WallVerticalMat, ObstaclesMat, PlayerMat, ItemMat;
    Ref<Text> LevelText;

    void ChangeStyle(int palette);
    void WallHorizonatalMatTexyrue();  // other pictures on the walls
    FIELDS(Palettes, WallHorizonatalMatList, ApplyNewStyles, WallHorizonatalMat, WallVerticalMat,
           ObstaclesMat, PlayerMat, ItemMat, LevelText)
};

}  // namespace jump::speed_box
