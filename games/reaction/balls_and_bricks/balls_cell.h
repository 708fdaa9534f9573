#pragma once
// What stands on the table: bricks with the number of hits that they take, and rings that bring more balls.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"

namespace reaction::balls_and_bricks {

class BallsCell : public Component {
public:
    Ref<Sprite> spriteRenderer;
    Ref<WorldText> number;
    std::vector<Picture> Skins;  // one of them, by chance
    Ref<Particles> crumbs;       // switched off until it breaks
    Sound breaks;

    void SetCount(int count);
    int Count() const { return count; }
    // Each colour but the first stands for `colorStep` numbers; with 0 chance draws one anew after each hit.
    void SetColors(std::vector<Color> colors, int colorStep);
    Color GetColorFromCount(int count) const;
    void BallHit();

    void created() override;
    void frame() override { sinceColor += frameTime(); }
    FIELDS(spriteRenderer, number, Skins, crumbs, breaks)

private:
    void paint();

    std::vector<Color> colors;
    int colorStep = 0, count = 1;
    float sinceColor = 0;  // seconds
};

class BallsAddBall : public Component {
public:
    Ref<Object> border;  // its ring
    Signal<BallsAddBall&> OnCollision;

    void created() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(border)

private:
    float phase = 0;
};

}  // namespace reaction::balls_and_bricks
