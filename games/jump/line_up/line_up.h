#pragma once
// Line up: pupils slide up and down on their stools, and a tap stops each one beside the one before it. A
// finished row has its photo taken, and the next class comes.
#include "engine/draw/camera.h"
#include "engine/media/sound.h"
#include "games/jump/line_up/obstacle.h"
#include "games/kit/kit_game.h"

namespace jump::line_up {

class LineUpGameManager : public KitGame {
public:
    Ref<Camera> view;
    Ref<LineUpObstacle> obstacleTemplate;
    std::vector<Picture> ObstacleSprites, ObstacleSprites2;  // a row has all of its own from one of them
    float minObstacleSpeed = 1;                              // units a second
    int maxObstacleSpeed = 2;
    int minBridgeLength = 5, maxBridgeLength = 7;  // columns from the first to the last
    float firstObstacleY = 1, heightDistanceLastFirst = 1;
    float followSpeed = 2.8f;  // part of the way left, each second
    Ref<Object> SuccessImage;  // the photo, and where the row stands on it
    Ref<Object> photoRow;
    Ref<Sprite> screen, formerScreen;
    std::vector<Picture> screens;  // each row has the next
    Ref<Object> ButtonSetting;     // only while one slides
    Sound button, perfect, sameColor, wrongColor, gameover, shutter, roll;

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, view, obstacleTemplate, ObstacleSprites, ObstacleSprites2, minObstacleSpeed,
              maxObstacleSpeed, minBridgeLength, maxBridgeLength, firstObstacleY, heightDistanceLastFirst,
              followSpeed, SuccessImage, photoRow, screen, formerScreen, screens, button, perfect, sameColor,
              wrongColor, gameover, shutter, roll, ButtonSetting)

    // To read.
    int bridgeLength = 0;
    std::vector<Ref<LineUpObstacle>> row;  // from the left, without the last one
    Ref<LineUpObstacle> bridgeEnd;
    Ref<LineUpObstacle> sliding;  // the newest of the row

private:
    Routine play();
    void createRow();
    void clearRow();
    void changeScreen();
    Ref<LineUpObstacle> makeObstacle(Vec2 place);
    void spawnObstacle();
    void stop();
    Routine takePhoto();
    void miss();
    void lose();
    void follow();

    Vec2 size{0};  // of each
    std::vector<Picture> sprites;
    size_t made = 0;  // of this row
    float cameraGoal = 0;
    int points = 0, rows = 0;
};

}  // namespace jump::line_up
