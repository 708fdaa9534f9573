#pragma once
// What lies on the road besides coins, shields and magnets.
#include "engine/draw/model.h"
#include "engine/draw/world_text.h"
#include "games/road_runners/blocky_snake/rules.h"

namespace road_runners::blocky_snake {

void hideWhenFar(WorldText& text);  // or the numbers would be a knot on the horizon

// A crate. Each touch counts it down by one and scores a point; at 0 it bursts.
class B_S_BlockController : public Component {
public:
    B_S_BlockType blockType = B_S_BlockType::EASY;
    Ref<WorldText> textMesh;
    Ref<Object> look;  // shrinks back at each touch
    float height = 2;

    void InitValues(int blockNumber);
    void CountDownBrokenNumber();
    int number() const { return currentBrokenNumber; }
    void frame() override { hideWhenFar(*textMesh); }
    FIELDS(blockType, textMesh, look, height)

private:
    void Explode();

    int currentBrokenNumber = 1;
};

// Parcels that join the snake.
class B_S_BodyPartAdder : public Component {
public:
    Ref<WorldText> textMesh;
    Ref<Object> look;

    void InitValues(int number);
    int GetAddedBodyPart() const { return bodyPartNumber; }
    void overlapEnter(const Overlap& overlap) override;
    void frame() override { hideWhenFar(*textMesh); }
    FIELDS(textMesh, look)

private:
    int bodyPartNumber = 1;
    bool isHitPlayer = false;
};

class B_S_FadingTextController : public Component {
public:
    void SetTextAndMoveUp(const std::string& text, float movingUpSpeed, Color textColor);
    FIELDS()
};

// A stretch of road, and the places on it where things may lie.
class B_S_GroundController : public Component {
public:
    std::vector<Vec3> blockPoints, itemPoints, obstaclePoints;

    Vec3 size() const { return get<Model>()->localBounds().size(); }
    Vec3 GetLeftPos() const { return object().position() - Vec3(size().x / 2, 0, 0); }
    Vec3 GetRightPos() const { return object().position() + Vec3(size().x / 2, 0, 0); }
    FIELDS(blockPoints, itemPoints, obstaclePoints)
};

// Shows meshes in turn.
class B_S_MeshLooper : public Component {
public:
    float delay = 0.2f;
    std::vector<Mesh> meshs;

    void enabled() override;
    FIELDS(delay, meshs)

private:
    Routine loop();
};

// What one place is built of.
class B_S_EnvironmentPack : public Component {
public:
    std::string environmentName;  // bought under this name
    int unlockPrice = 0;          // 0: everybody's
    std::string title;
    Picture background;  // on its card, and while it loads
    Color sky, horizon;
    Ref<Object> groundTemplate;
    std::vector<Ref<Object>> listObstacleTemplate, listLeftWallTemplate, listRightWallTemplate;
    Ref<Object> surroundings;  // as far as the eye sees; goes along with the snake

    FIELDS(environmentName, unlockPrice, title, background, sky, horizon, groundTemplate,
           listObstacleTemplate, listLeftWallTemplate, listRightWallTemplate, surroundings)
};

}  // namespace road_runners::blocky_snake
