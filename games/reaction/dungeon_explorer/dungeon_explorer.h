#pragma once
// An explorer runs and jumps through a cave and gathers its stars. There are five levels.
#include "engine/draw/sprite.h"
#include "engine/draw/tile_map.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/reaction/dungeon_explorer/cave.h"
#include "games/reaction/dungeon_explorer/explorer.h"

namespace reaction::dungeon_explorer {

class DungeonExplorerStarManager : public Component {
public:
    Picture collectedStarSprite, uncollectedStarSprite;
    std::vector<Ref<Image>> starSlots;
    Ref<Particles> sparks;

    int starsCollected = 0;

    void clear();
    void CollectStar(Object& star);
    FIELDS(collectedStarSprite, uncollectedStarSprite, starSlots, sparks)
};

// Goes to and fro between two points.
class DungeonExplorerEnemyPatrol : public Component {
public:
    float moveSpeed = 2;  // units a second
    Vec2 leftPoint{0}, rightPoint{0};
    bool movingRight = true;

    void frame() override;
    FIELDS(moveSpeed, leftPoint, rightPoint, movingRight)
};

class DungeonExplorerCameraFollow : public Component {
public:
    Ref<Object> target;
    Vec3 offset{0, 0, -10};
    float smoothSpeed = 5;  // the part of the way that it goes in a second
    Ref<Object> scenery;    // a far wall, which goes by more slowly
    float sceneryTile = 12;

    void jumpThere();
    void lateFrame() override;
    FIELDS(target, offset, smoothSpeed, scenery, sceneryTile)

private:
    void follow(float part);
};

// What a level looks like, from the first to the last.
struct Place {
    Picture wall;
    Color ground = Color::white;
    RECORD(wall, ground)
};

class DungeonExplorerGameManager : public KitGame {
public:
    Data<std::vector<Level>> levels;
    std::vector<Picture> ground;  // by its open sides: above 1, right 2, below 4, left 8
    std::vector<Picture> plants;  // and other small things that stand on it
    std::vector<Picture> buried;  // shows through where the ground is thick
    std::vector<Place> places;
    Ref<Object> level;  // the template: child 0 is its ground
    Ref<Object> star, checkpoint, walker, flyer, plant, find;
    Ref<Object> Player;
    Ref<DungeonExplorerStarManager> stars;
    Ref<DungeonExplorerCameraFollow> camera;
    Ref<Sprite> wall;
    Ref<LevelGrid> LevelPanel;
    Ref<Text> levelText;

    int currentLevel = 0;

    void LoadLevel(int number);  // from 1, as on its button
    void NextLevel();
    const Cave& cave() const { return terrain; }
    void lay(const Level& drawn);

    void started() override;
    void begin(int) override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, levels, ground, plants, buried, places, level, star, checkpoint, walker, flyer, plant,
              find, Player, stars, camera, wall, LevelPanel, levelText, LoadLevel, NextLevel)

private:
    void layGround(Object& map);
    void bury(Object& map, Color colour);
    void letPatrol(const Ref<Object>& source, char sign);

    Cave terrain;
    Ref<Object> laid;
    static inline std::optional<int> again;  // what a restart plays, also once it is won
};

}  // namespace reaction::dungeon_explorer
