#pragma once
// Draws the one line of a level, for which there is so much ink. It blocks nothing until the finger lifts;
// then it falls.
#include "games/kit/drawn_stroke.h"

namespace physics_drawing::draw_line_to_glass {

class HCDL_GameManager;

// Rocks while it draws.
class HCDL_Pencil : public Component {
public:
    float angle = 8, frequency = 22;
    void started() override;
    void frame() override;
    FIELDS(angle, frequency)

private:
    float startRotation = 0;
};

class GlassPen : public StrokePen {
public:
    Ref<HCDL_GameManager> game;
    Ref<HCDL_Pencil> pencil;

    void frame() override;
    FIELDS_OF(StrokePen, game, pencil)

protected:
    bool mayBegin() override;
    bool mayReach(Vec2 place) override;
    void grown() override;
    void finished() override;
    void takenAway() override;
};

// Where a line could run: through the places of its children.
class HCDL_Hint : public Component {
public:
    void frame() override;
    FIELDS()
};

}  // namespace physics_drawing::draw_line_to_glass
