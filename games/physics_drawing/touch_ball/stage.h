#pragma once
#include "engine/ui/image.h"
#include "games/kit/whole_view.h"
#include "games/physics_drawing/touch_ball/ball.h"
#include "games/physics_drawing/touch_ball/pins.h"
#include "games/physics_drawing/touch_ball/things.h"

namespace physics_drawing::touch_ball {

// Sets up a level, as its children.
class TBLevelManager : public Component {
public:
    static inline int levelnumber = 0;  // the one to play, from 1, as long as the app runs

    Ref<Object> ball, pin, holder;
    std::vector<Ref<Object>> thingTemplates;  // in the order of their kinds
    Ref<Object> cable;                        // from a button to what it switches
    Ref<Image> backdrop;
    std::vector<Picture> places;  // ten levels in each, again and again
    Ref<WholeView> view;

    Ref<TBPlayerController> player;  // the ball in play
    std::vector<Ref<TBPins>> pins;
    std::vector<Ref<Object>> things;

    void lay(const Level& level, int number);
    void newBall();
    FIELDS(ball, pin, holder, thingTemplates, cable, backdrop, places, view)

private:
    Ref<Object> put(const Ref<Object>& source, Vec2 place, float turn = 0);
    void putPin(const Pin& one);
    void putThing(const Thing& one);
    void connect(const Thing& one, Object& button);
    void comeNear(const Level& level);
};

}  // namespace physics_drawing::touch_ball
