#pragma once
// The belt, and the endless stream of dolls that it carries from left to right.
#include "engine/ui/text.h"
#include "engine/world/pool.h"
#include "games/kit/draggable.h"

namespace literacy::doll_packing {

// Its seat rides on while it is in the hand, so it comes back to where its place has got to.
class SPDoll : public Component {
public:
    Ref<Object> skinGroup1, skinGroup2;
    Ref<Text> characterText;
    Sound clickClip;

    bool IsCorrect = false;
    Ref<Object> seat;

    void Initialize(const std::string& character, bool isCorrect);
    float x() const { return seat->localPosition().x; }

    void pointerDown(const Pointer&) override { playOnce(clickClip); }
    FIELDS(skinGroup1, skinGroup2, characterText, clickClip, seat)
};

class SPConveyor : public Component {
public:
    std::vector<Ref<Object>> conveyorImages;
    float scrollSpeed = 100, dollSpacing = 300, edgeOffset = 500;
    float RightTextProbability = 0.46f;
    Ref<Object> dollTemplate, dollParent;

    std::vector<Ref<SPDoll>> activeDolls;

    void Initialize(std::function<void(SPDoll&)> onNewDoll);
    // Clears the belt and starts a new stream.
    void SetCurrentCharacters(std::string correctChar, std::vector<std::string> confusionChars);
    void run(float seconds);
    void RemoveDoll(Ref<SPDoll> doll);
    FIELDS(conveyorImages, scrollSpeed, dollSpacing, edgeOffset, RightTextProbability, dollTemplate,
           dollParent)

private:
    float screenHalfWidth() const { return object().rectangle()->width() / 2; }
    float spawnEndX() const { return screenHalfWidth() + edgeOffset; }
    float spawnStartX() const { return -spawnEndX(); }
    void SpawnDollAt(float xPos);
    void placeImages();

    Pool dollPool;
    std::string currentCorrectCharacter;
    std::vector<std::string> currentConfusionCharacters;
    float totalMovedDistance = 0;
};

}  // namespace literacy::doll_packing
