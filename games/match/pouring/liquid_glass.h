#pragma once
#include "engine/draw/line.h"
#include "engine/draw/particles.h"
#include "games/match/pouring/tubes.h"

namespace match::pouring {

// Draws what is in a glass, level however the glass is tilted. Its object stands at the middle of the
// glass's bottom; see glass.template. Each colour bears a sign of its own, so units can be counted too.
class LiquidGlass : public Drawn {
public:
    struct Layer {
        int color = 0;
        float units = 0;
    };
    std::vector<Layer> layers;  // from the bottom

    Vec2 inside{1, 4};    // width and height
    float corner = 0.5f;  // radius of the two lower ones
    float unit = 1;       // height of one
    Ref<Line> stream;
    Ref<Particles> splash, sparkles;

    Vec2 surface() const;  // in the world, while it stands upright
    void streamInto(const LiquidGlass& target, Vec2 spout, int color);
    void endStream();
    void setFront(bool front);  // the stream stays behind the target's liquid
    void cheer();

    void created() override;
    void paint(Painter& painter) override;
    Bounds localBounds() const override { return {{-inside.x / 2, 0, 0}, {inside.x / 2, inside.y, 0}}; }
    FIELDS_OF(Drawn, inside, corner, unit, stream, splash, sparkles)

private:
    float areaOf(float units) const;
    void paintSigns(Painter& painter, float upright) const;

    std::vector<Vec2> outline;
    std::vector<Picture> signs;
};

}  // namespace match::pouring
