#pragma once
#include "engine/draw/model.h"
#include "games/physics_drawing/box_throw/box.h"
#include "games/physics_drawing/box_throw/level.h"

namespace physics_drawing::box_throw {

// Sets up a level, as its children.
class Stage : public Component {
public:
    Ref<Object> boxTemplate;
    std::vector<Ref<Object>> thingTemplates;  // one for each kind
    Ref<Object> flap;                         // that a button opens
    std::vector<Picture> stickers;            // on cartons: what is in them

    Ref<TBBoxScript> box;

    void clear();
    void lay(const Level& level, int number);  // in place of what stood there
    FIELDS(boxTemplate, thingTemplates, flap, stickers)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place, float turn = 0);
    void size(Object& thing, Vec2 size, float round);
};

}  // namespace physics_drawing::box_throw
