#pragma once
// Lays a level out.
#include "engine/ui/image.h"
#include "games/kit/whole_view.h"
#include "games/physics_drawing/help_shower/level.h"
#include "games/physics_drawing/help_shower/shower.h"
#include "games/physics_drawing/help_shower/things.h"

namespace physics_drawing::help_shower {

class HelpShowerLevelStage : public Component {
public:
    std::vector<Ref<Object>> templates;  // one for each kind of piece
    Ref<WholeView> view;
    Ref<HelpShowerParticleGenerator> shower;
    Ref<Image> backdrop;
    std::vector<Picture> places;  // one for each chapter
    std::vector<Color> portalColors;
    Picture plank;  // of ledges that lean

    Ref<HelpShowerDuck> duck;
    Ref<HelpShowerBathtub> tub;

    void lay(const Level& level, int number);

    float direction() const;  // from the duck to its tub, −1 or 1

    FIELDS(templates, view, shower, backdrop, places, portalColors, plank)

private:
    void put(const Piece& piece);
    static void cover(Object& snow, Vec2 ground);
    static void standOnGround(Object& stand);
    void join(const Ref<HelpShowerPortal>& portal);

    std::vector<Ref<HelpShowerPortal>> portals;
    std::vector<Ref<Object>> stands;  // of seesaws
    std::vector<Vec2> way;
};

}  // namespace physics_drawing::help_shower
