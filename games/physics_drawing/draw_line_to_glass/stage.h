#pragma once
#include "engine/ui/image.h"
#include "games/physics_drawing/draw_line_to_glass/level.h"
#include "games/physics_drawing/draw_line_to_glass/water.h"

namespace physics_drawing::draw_line_to_glass {

// Sets up a level, as its children.
class Stage : public Component {
public:
    std::vector<Ref<Object>> blocks;  // in the order of their kinds
    Ref<Object> urn, toad, hint;
    Ref<Image> backdrop;
    std::vector<Picture> places;  // ten levels in each, again and again

    Ref<HCDL_Tap> tap;
    Ref<HCDL_Glass> galss;
    std::vector<Ref<Object>> wallOrange;  // loose things

    void lay(const Level& level, int number);
    void release();  // what was held until now falls
    FIELDS(blocks, urn, toad, hint, backdrop, places)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void putThing(const Thing& one);
    static void balance(Object& seesaw, float lean);
    void putToad(const Level& level);
};

}  // namespace physics_drawing::draw_line_to_glass
