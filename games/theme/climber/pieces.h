#pragma once
// What the tower's pools hold. A piece is told its kind and place before it is shown.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/routine.h"
#include "games/theme/climber/game_setting.h"

namespace theme::climber {

class Scribblehop_Player;

enum class Scribblehop_ObjectType { Tile, Item, Coin, Enemy, Bullet };

// To and fro along one axis, beginning towards the left or down.
struct Patrol {
    Vec3 axis{0}, startPos{0};
    float speed = 0, distance = 0;
    float direction = -1;

    bool step(Object& walker);  // whether it turned
};

// Goes back to its pool when it is left behind.
class Piece : public Component {
public:
    void frame() override;

protected:
    virtual Scribblehop_ObjectType type() const = 0;
    void putBack();
};

class Scribblehop_Tile : public Piece {
public:
    std::vector<Picture> sprites;  // by kind
    Ref<Sprite> sr;
    Sound crumbling;
    TileKind tileType = TileKind::normal;

    void setUp(TileKind kind, const TileSetting& setting);
    bool falling() const;

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(sprites, sr, crumbling)

private:
    Scribblehop_ObjectType type() const override { return Scribblehop_ObjectType::Tile; }
    Patrol patrol;
};

class Scribblehop_Enemy : public Piece {
public:
    std::vector<float> Speed, Distance;  // by kind
    std::vector<Picture> Sprites;
    Ref<Sprite> sr;
    Sound beaten;

    void setUp(int enemyType);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Speed, Distance, Sprites, sr, beaten)

private:
    Scribblehop_ObjectType type() const override { return Scribblehop_ObjectType::Enemy; }
    Patrol patrol;
};

class Scribblehop_Coin : public Piece {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()

private:
    Scribblehop_ObjectType type() const override { return Scribblehop_ObjectType::Coin; }
};

class Scribblehop_Bullet : public Piece {
public:
    void enabled() override;
    FIELDS()

private:
    Scribblehop_ObjectType type() const override { return Scribblehop_ObjectType::Bullet; }
};

// Carries the character upward for a while, past everything.
class Scribblehop_PowerUp : public Piece {
public:
    std::vector<Picture> sprites;  // by kind
    std::vector<float> powerTime;
    Ref<Sprite> sr;
    Sound takeOff;

    void setUp(int kind);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(sprites, powerTime, sr, takeOff)

private:
    Scribblehop_ObjectType type() const override { return Scribblehop_ObjectType::Item; }
    Routine carry(Ref<Scribblehop_Player> taker);

    int itemType = 0;
    Ref<Scribblehop_Player> player;  // while it flies
};

}  // namespace theme::climber
