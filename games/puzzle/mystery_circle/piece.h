#pragma once
// A block as the child sees it: one bar with a picture on each cell. Its object stands at the leftmost cell.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/world/content.h"
#include "games/puzzle/mystery_circle/board.h"

namespace puzzle::mystery_circle {

struct Look {
    Color color;
    std::string picture;  // by name: only the chosen skin is read
    RECORD(color, picture)
};

struct Skin {
    std::string Name;
    std::vector<Look> Sprites;
    RECORD(Name, Sprites)
};

// How blocks leave the board when they are knocked off.
struct Flight {
    int order;       // of drawing
    float mostLift;  // of the upward impulse
};

class MysteryCircle_BrokenEffect : public Component {
public:
    Ref<Sprite> image, shadow, light, motif;
    Ref<Object> spark, fire;
    Look Bomb_image, Hard_image_first, Hard_image_second;
    int block_type = 1;  // its width
    float alpha = 1;

    void dress(const Block& block, const Look& ordinary);
    Vec3 middle() const;
    void setOrder(int order);
    void fadeTo(float goal, float seconds, float delay);
    void crack();
    void explode();
    void lift(int order);  // off the board, with its shadow
    void flyOff(Flight flight);

    void lateFrame() override;
    FIELDS(image, shadow, light, motif, spark, fire, Bomb_image, Hard_image_first, Hard_image_second,
           block_type)

private:
    void wear(const Look& look);

    float shownAlpha = 1;
};
using Piece = MysteryCircle_BrokenEffect;

}  // namespace puzzle::mystery_circle
