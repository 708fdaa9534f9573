#pragma once
#include "engine/ui/image.h"
#include "games/physics_drawing/archer_rescue/character.h"
#include "games/physics_drawing/archer_rescue/level.h"

namespace physics_drawing::archer_rescue {

// Sets up a level, as its children.
class Stage : public Component {
public:
    Ref<Object> friendTemplate, cushion;
    std::vector<Ref<Object>> thingTemplates;  // in the order of their kinds
    std::vector<Picture> animals, kites;      // each level begins with the next ones
    Ref<Image> backdrop;
    std::vector<Picture> places;  // ten levels in each, again and again

    std::vector<Ref<RTMHangingCharacter>> friends;
    std::vector<Ref<Object>> things;

    void lay(const Level& level, int number);
    FIELDS(friendTemplate, cushion, thingTemplates, animals, kites, backdrop, places)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void hang(const Friend& one, int look);
    void putThing(const Thing& one);
};

}  // namespace physics_drawing::archer_rescue
