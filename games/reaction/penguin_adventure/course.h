#pragma once
// A level is a row of pieces, each a picture made of signs. Their ground fits together at any height.
#include "engine/draw/sprite.h"
#include "engine/draw/tile_map.h"
#include "engine/world/content.h"
#include "games/reaction/penguin_adventure/player.h"

namespace reaction::penguin_adventure {

// What a level may be made of: "####..####". # is ground.
struct Piece {
    std::string name;
    std::vector<std::string> rows;  // from the top
    RECORD(name, rows)
};

class Course : public Component {
public:
    struct Kind {
        std::string sign;
        Ref<Object> thing;  // template
        RECORD(sign, thing)
    };

    Data<std::vector<Piece>> library;
    std::vector<std::string> pieces;
    std::vector<Kind> kinds;  // several of one sign take turns
    Ref<TileMap> ground;
    Ref<PA_CameraFollow> view;
    Ref<Sprite> water;
    Ref<BoxCollider> waterBed, depth;  // what falls there is gone
    Ref<BoxCollider> sky;              // nobody flies out of sight
    std::vector<Ref<Object>> plants;   // templates
    int plantEvery = 5;                // squares

    static constexpr int startOrder = -100;

    bool isGround(Vec2 place) const;

    void created() override;
    FIELDS(library, pieces, kinds, ground, view, water, waterBed, depth, sky, plants, plantEvery)

private:
    const Piece& piece(const std::string& name) const;
    void layGround();
    void putThings();
    void plant();
    Vec2 middleOf(int x, int y) const;

    std::vector<std::string> rows;  // of the whole level, from the bottom
};

// On the camera: what lies far away passes by more slowly.
class Scenery : public Component {
public:
    Ref<Object> far, near;
    void lateFrame() override;
    FIELDS(far, near)
};

}  // namespace reaction::penguin_adventure
