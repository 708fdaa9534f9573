#pragma once
// Bricks breaker: a paddle keeps a ball in play that breaks bricks, in two levels against the clock. Some
// bricks let something fall that helps, or doesn't.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/kit_game.h"

namespace reaction::bricks_breaker {

class BricksBreakerBall : public Component {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS()
};

enum class Item { balls, laser, slow, fast, expand, shrink, death, bigball };

class BricksBreakerGameManager : public KitGame {
public:
    struct Level {
        std::vector<std::string> layout;  // # is a brick, b a bridge piece
        float seconds = 90;
        int bricks = 30;  // to be broken
        RECORD(layout, seconds, bricks)
    };
    std::vector<Level> levels;
    Ref<Object> brick, bridge, ball, shot, item;  // templates
    std::vector<Color> rowColors;                 // of the bricks, where nobody wears glasses
    std::vector<Picture> itemPictures;            // in the order of the kinds
    Ref<Object> player;                           // the paddle
    Ref<Sprite> playerLook;
    Ref<Object> crumbs;        // a template, in the colour of what broke
    std::vector<Sound> notes;  // one for each column
    Sound bounce, lost, launched, bridgeSound, laserSound, caught, bad, levelWon;

    void hits(BricksBreakerBall& ball, const Contact& contact);
    void take(Item kind);  // as the paddle does

    int level() const { return levelNumber; }
    int broken() const { return BreakBricks; }
    int ballCount() const { return BallCount; }
    float width() const;  // of the paddle

    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, levels, brick, bridge, ball, shot, item, rowColors, itemPictures, player, playerLook,
              crumbs, notes, bounce, lost, launched, bridgeSound, laserSound, caught, bad, levelWon)

private:
    struct Falling {
        Ref<Object> object;
        Item kind;
    };
    void ResetGame(int level);
    void CompleteLevel();
    void layOut(const std::vector<std::string>& rows);
    void waitForTap();  // the main ball does, on the paddle
    Ref<Object> newBall(Vec2 place);
    void launch(Object& one);
    void breakBrick(Object& one, bool byBall);
    void dropItem();
    void lose(Object& one);
    void movePaddle();
    void moveItems(float seconds);
    void shoot(float seconds);
    void finish(bool won);
    void resize(float scale);
    void clear();

    std::vector<Ref<Object>> bricks, ballsInPlay, shots;  // the main ball comes first
    std::vector<Falling> items;
    int levelNumber = 1, Score = 0, BreakBricks = 0, BallCount = 1;
    float timeLeft = 0, paddleScale = 0, sinceResized = 0, sinceBig = -1;
    int pairsLeft = 0;  // of laser shots
    float untilShot = 0;
    bool IsClickToStart = false, playing = false;
};

}  // namespace reaction::bricks_breaker
