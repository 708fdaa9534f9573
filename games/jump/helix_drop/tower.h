#pragma once
// The tower: rings of wooden blocks around a pole. A finger turns all of it.
#include "engine/world/object.h"
#include "engine/world/routine.h"

namespace jump::helix_drop {

// One layer. It has twelve places for blocks, the first one away from the viewer and the next ones clockwise.
class Ring : public Component {
public:
    std::string blocks;  // o: wood, x: thorns, b: wood with a burr that rolls to and fro, a dot: a gap
    Ref<Object> wood, thorns, burr;

    // What lies under the ball when the tower is turned like this.
    bool opensAt(float angle) const;
    bool carriesAt(float angle) const;     // and no burr comes there
    std::string under(float angle) const;  // from its left to its right
    Routine breakApart();

    void created() override;
    FIELDS(blocks, wood, thorns, burr)
};

class SpiraldropBase : public Component {
public:
    std::vector<Ref<Ring>> beginModels, easyModels, midModels, hardModels;
    std::vector<int> beginCountConfig, easyCountConfig, midCountConfig, hardCountConfig;  // by level
    Ref<Ring> finish, reviveBlock;
    Ref<Object> mainBranch;
    float maxRotateSpeed = 120;       // pixels in a 60th of a second
    float rotateSpeed = 280;          // degrees for the width of the screen
    float GamePadRotateSpeed = -150;  // degrees a second, the front to the pressed side
    float minSwipeDistX = 0.002f;

    void CreateLevel(int level);
    void Revive(int index);
    void turn(bool listens);
    void showAround(int index);  // the rest is out of sight

    FIELDS(beginModels, easyModels, midModels, hardModels, beginCountConfig, easyCountConfig, midCountConfig,
           hardCountConfig, finish, reviveBlock, mainBranch, maxRotateSpeed, rotateSpeed, GamePadRotateSpeed,
           minSwipeDistX)

    // To read.
    std::vector<Ref<Ring>> platforms;  // from the top down; the finish is the last
    float currentYOffset = 0;
    float currentAngle = 0, currentAngleSpeed = 0;

private:
    void add(const Ref<Ring>& model);
    void turnOn(int least, int most);
    void listen();
    void turnBy(float step, bool swings);

    float constructAngle = -20;
    std::vector<float> speedHistory;
};

}  // namespace jump::helix_drop
