#pragma once
// The child steers its animal into the lane where the same one comes, and every second point lets it grow.
// Each picture is cut into an upper and a lower half for the two eyes, the player's the other way round than
// those that come: an eye alone has nothing to compare.
#include <array>

#include "engine/base/json.h"
#include "games/vision/simultaneous/lanes.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::growing_animal {

class AGMoving;
class AGPlayer;

using Layers = std::array<Picture, 2>;
Layers layersOf(const Picture& animal);  // in white: its upper and lower half, with as much of it in each

class AnimalGrowsGameManager : public SimultaneousVisionUI {
public:
    struct Player {
        Layers Sprites;
        int stage = 0;
    };
    struct Skins {
        std::string Name;
        std::vector<Picture> stages;  // three, the smallest first
        std::vector<Player> Players;
        RECORD(Name, stages)
    };

    std::vector<Skins> SkinList;
    Ref<AGPlayer> PlayeObj;
    Ref<AGMoving> MovingObj;
    Player PlayerData;
    int SkinsInGame = 0;  // its family's place in the list

    void grow();
    void deal();

    void created() override;
    void GameStart() override;
    FIELDS_OF(SimultaneousVisionUI, SkinList, PlayeObj, MovingObj)
};

// Shows an animal: the player's, or one of those that come.
class AnimalLooks : public Component {
public:
    Ref<Sprite> top, bottom;

    void show(const AnimalGrowsGameManager::Player& animal);
    FIELDS(top, bottom)
};

// The column that comes; its children are the three animals.
class AGMoving : public Component {
public:
    Ref<AnimalGrowsGameManager> Manager;
    float Speed = 3;

    void frame() override;
    FIELDS(Manager, Speed)
};

class AGPlayer : public LanePlayer {
public:
    Ref<AnimalGrowsGameManager> Manager;
    Ref<AnimalLooks> animal;
    Ref<Object> growth;  // the effect
    Sound ClipChick, ClipError;

    void showGrowth();
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(LanePlayer, Manager, animal, growth, ClipChick, ClipError)

private:
    Timer growthShown;
};

}  // namespace vision::growing_animal
