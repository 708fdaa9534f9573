#pragma once
// Pups, and the bees that are after them.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"

namespace physics_drawing::save_my_pet {

// Stands still until the line is drawn.
class SMPDogController : public Component {
public:
    Ref<Sprite> look, face;
    Picture worried, hurt, happy;
    Ref<Object> balloon;
    Ref<Object> deathVfx;  // takes it out of the game
    Sound dogAudio;

    void hang();
    void Activate();
    void Hurt();
    void rejoice();

    void contactEnter(const Contact& contact) override;
    FIELDS(look, face, worried, hurt, happy, balloon, deathVfx, dogAudio)

private:
    void leave();

    bool hangs = false;
};

// A hive. It lets its bees out one by one.
class SMPBeeCellular : public Component {
public:
    int beeTotalInCell = 3;
    float genDelay = 2;  // seconds
    Ref<Object> beeTemplates;

    void started() override { drawDelay(); }
    void frame() override;
    FIELDS(beeTotalInCell, genDelay, beeTemplates)

private:
    void drawDelay();

    float currentGenDelay = 0, genTimer = 0;
    int currentBeeTotal = 0;
};

// Flies to a pup. After a bounce it waits a moment, and then charges twice as hard.
class SMPBeeController : public Component {
public:
    enum class STATE { MOVE, ATTACK };

    float charingTime = 0.6f;
    Ref<Object> deathVfx;
    Ref<Object> look;
    Ref<SoundSource> beeSound;
    Sound bounceSound;  // off a line
    STATE currentState = STATE::MOVE;

    void StartToAttack();

    void started() override;
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(charingTime, deathVfx, look, beeSound, bounceSound)

private:
    Ref<SMPDogController> target;
    float timer = 0;
};

}  // namespace physics_drawing::save_my_pet
