#pragma once
// The bubbles, the floor of soap bars and the child's taps.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/world/timers.h"

namespace shooting::bubble_shooter {

class PTBUICanvas;
class PTBBubble;

class PTBGameController : public Component {
public:
    Ref<Object> bubble;  // a template, as all that follow but the two places
    Ref<Object> spawnArea, fallArea;
    Ref<Object> ShotObject, Crosshair, ReadyGoEffect;
    float BubbleSizeIncrease = 0.1f;
    float StartDelay = 1;

    void StartGame(float gravity);
    void CheckBubbles();  // a new wave when none is left
    void GameOver();
    Vec2 placeOnLine(Ref<Object> garment);       // the next one; what hung there long ago makes room
    float nextDepth() { return depth += 0.1f; }  // so that each bubble lies whole before or behind another
    PTBUICanvas& canvas();
    bool playing() const { return isPlaying; }

    void frame() override;
    FIELDS(bubble, spawnArea, fallArea, ShotObject, Crosshair, ReadyGoEffect, BubbleSizeIncrease, StartDelay)

private:
    void UpdateLevel();
    void Shoot(Vec2 screenPoint);

    std::vector<Ref<class PTBBlock>> blocks;
    Timer checks;
    std::vector<Ref<Object>> line;
    int freed = 0;
    float bubbleSize = 0, depth = 0;
    bool isPlaying = false;
};

class PTBBubble : public Component {
public:
    float splitSizeChange = -0.1f, minimumSize = 0.3f;
    float bounceUp = 10, bounceRight = 5;  // of the two halves
    Ref<Object> popEffect, fallEffect;
    Ref<Sprite> Base;  // what is in it
    std::vector<Picture> GlossList;
    Ref<Object> look;
    std::vector<Sound> SoundClip;  // from large to small
    Sound freed;                   // the last tap

    void Split();
    void bounce();

    void started() override;
    void frame() override;
    FIELDS(splitSizeChange, minimumSize, bounceUp, bounceRight, popEffect, fallEffect, Base, GlossList, look,
           SoundClip, freed)

private:
    void flyHome();
    Ref<PTBGameController> controller;
};

class PTBBlock : public Component {
public:
    Ref<Object> breakEffect;
    Sound SoundClip;

    void contactEnter(const Contact& contact) override;
    FIELDS(breakEffect, SoundClip)
};

class PTBShot : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

// Stands on the left or right edge of the screen.
class PTBAlignToScreen : public Component {
public:
    std::string alignTo = "Left";
    void started() override;
    FIELDS(alignTo)
};

// So that things of one kind differ; a scale below 0 mirrors them.
class PTBRandomizeTransform : public Component {
public:
    Vec2 rotationRange{-90, 90}, scaleRange{-0.9f, 1.1f};
    void started() override;
    FIELDS(rotationRange, scaleRange)
};

}  // namespace shooting::bubble_shooter
