#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/ui/image.h"
#include "engine/world/routine.h"
#include "games/physics_drawing/save_my_pet/level.h"
#include "games/physics_drawing/save_my_pet/pets.h"

namespace physics_drawing::save_my_pet {

// Sets up a level, as its children.
class Stage : public Component {
public:
    Ref<Object> pup, hive;
    std::vector<Ref<Object>> blocks;  // in the order of their kinds
    std::vector<Picture> looks;       // of pups
    Ref<Image> backdrop;
    std::vector<Picture> places;  // eight levels in each, again and again

    std::vector<Ref<SMPDogController>> dogList;

    void lay(const Level& level, int number);
    FIELDS(pup, hive, blocks, looks, backdrop, places)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void putBlock(const Thing& one);
};

// A pane that cracks and then falls to pieces, once something has come down on it.
class SMPGlass : public Component {
public:
    Ref<Sprite> mSprite;
    Picture breakingSprite;
    Sound breakAudio;
    Ref<Object> shards;

    void contactEnter(const Contact& contact) override;
    FIELDS(mSprite, breakingSprite, breakAudio, shards)

private:
    Routine breakIn();
    bool isBreaking = false;
};

// A wall just out of sight, whatever the shape of the screen.
class SMPSetPosition : public Component {
public:
    float side = -1;  // 1: right
    void started() override;
    FIELDS(side)
};

}  // namespace physics_drawing::save_my_pet
