#pragma once
#include "engine/draw/line.h"
#include "engine/ui/image.h"
#include "games/physics_drawing/line_rescue/level.h"
#include "games/physics_drawing/line_rescue/things.h"

namespace physics_drawing::line_rescue {

// Sets up a level, as its children. It waits, frozen, until the line is drawn.
class LineRescueLevel : public Component {
public:
    // ---- What a level is laid with
    Ref<Object> hero, home, camp;
    std::vector<Ref<Object>> blocks;  // in the order of their kinds
    Picture boy, goat;
    Ref<Image> backdrop;
    std::vector<Picture> places;  // eight levels in each, again and again
    Sound snap;                   // all comes loose

    // ---- What it holds
    std::vector<Ref<Object>> physicObject;    // their bodies stand still until then
    std::vector<Ref<Object>> colliderObject;  // theirs are off
    std::vector<Ref<Object>> forceObject;     // pushed once
    std::vector<Ref<Object>> spawnItemList;   // switched on
    Ref<LineRescuePlayer> mainPlayer;
    Ref<LineRescueFailTrigger> failTrigger;
    std::string levelQuestion;
    Ref<Line> hintObj;

    void lay(const Level& level, int number);
    void DeactivePhysicObject();
    void ActivePhysicObject();
    FIELDS(hero, home, camp, blocks, boy, goat, backdrop, places, snap, hintObj, ActivePhysicObject)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place);
    void putHero(const Hero& one);
    void putThing(const Thing& one);
    void putZone(const Zone& one);
};

}  // namespace physics_drawing::line_rescue
