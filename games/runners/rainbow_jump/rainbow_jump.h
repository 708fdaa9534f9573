#pragma once
// Rainbow jump: up a waterfall from plank to plank, while each line of planks glides to one side.
#include <deque>

#include "engine/draw/camera.h"
#include "engine/draw/line.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/kit_game.h"

namespace runners::rainbow_jump {

// A plank.
class RainbowObstacle : public Component {
public:
    Ref<Sprite> look;

    void InitOBstacle(const Picture& sprite, Vec2 position, float speed, float width);
    float width() const { return look->size.x; }

    void contactStay(const Contact& contact) override;
    FIELDS(look)
};

class RainbowGameManager : public KitGame {
public:
    float obstacleHeight = 0.2f, verticalGapBetweenLines = 2;  // together from line to line
    float minObstacleWidth = 1, maxObstacleWidth = 3;
    float minHorizontalGap = 1, maxHorizontalGap = 2;
    float minHorizontalSpeed = 1.5f, maxHorizontalSpeed = 2.5f;
    std::vector<Color> colorTable;  // of the trail, one for each player; none: it leaves no trail
    std::vector<Picture> PlatformSprites, PlayerSprites;
    Ref<Camera> camObject;
    Ref<Body> player;
    Ref<Sprite> playerLook;
    Ref<Trail> trail;
    Ref<Object> startPlatform;
    Ref<Sprite> startLook;
    Ref<RainbowObstacle> obstacleTemplate;
    Ref<Object> TipText;
    Ref<Particles> splash;
    Sound jump, landed, gameOver;

    struct Line {
        float height = 0, speed = 0;
        std::deque<Ref<RainbowObstacle>> bars;  // from left to right
    };
    const std::deque<Line>& lines() const { return course; }  // the lowest one first
    bool hasStarted() const { return begun; }
    bool inAir() const { return flying; }
    void land();

    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, obstacleHeight, verticalGapBetweenLines, minObstacleWidth, maxObstacleWidth,
              minHorizontalGap, maxHorizontalGap, minHorizontalSpeed, maxHorizontalSpeed, colorTable,
              PlatformSprites, PlayerSprites, camObject, player, playerLook, trail, startPlatform, startLook,
              obstacleTemplate, TipText, splash, jump, landed, gameOver)

private:
    void ShowPlayer();
    void ClearScene();
    void newLine();
    void newObstacle(Line& line, int side);
    void refresh();
    void play();
    void leap();
    void showTenths();
    bool isLost() const;

    std::deque<Line> course;
    Vec2 screenSize{0};  // from the middle to the corner
    int lineNumber = 0, tenths = 0;
    bool begun = false, flying = false;
};

// Climbs with the player, and never comes down.
class RainbowCameraFollow : public Component {
public:
    Ref<Object> TargetYFollow;
    float speed = 6, yOffset = 0;
    Ref<Object> water;    // falls behind the planks
    float waterTile = 6;  // after which it repeats
    Ref<Object> banks;    // sink beside it
    float bankTile = 12;
    Ref<Object> gate;  // comes by again and again

    void ResetCameraPosition();
    void lateFrame() override;
    FIELDS(TargetYFollow, speed, yOffset, water, waterTile, banks, bankTile, gate)
};

}  // namespace runners::rainbow_jump
