#pragma once
#include "games/kit/hint_hand.h"

namespace shooting::plane_shooter {

class PlanePlayerControl;

// Looks ahead, and lets the hand show what to press: towards coins and past obstacles until the child has got
// past some, and again when it does nothing.
class PlaneGuide : public Component {
public:
    Ref<PlanePlayerControl> player;
    Ref<HintHand> hand;
    Ref<Object> left, right, fire;  // what it presses

    void crashed();  // after a short flight the next one shows everything anew

    void frame() override;
    FIELDS(player, hand, left, right, fire)

private:
    struct Sight {
        float distance;
        std::string what;  // the name of the first thing in the way, empty when it is clear
    };
    struct Search {
        float radius = 0.85f;  // half the plane's width, and some more
        float behind = 0;      // begins so far behind it
        bool coins = false;    // in place of obstacles
    };
    Sight look(float aside, float length, const Search& search) const;  // so many degrees further around
    Sight look(float aside, float length) const { return look(aside, length, Search{}); }
    bool open(float aside, float length) const;
    void show(Ref<Object> button);
    Ref<Object> advice(const Sight& ahead, float length) const;

    int dodged = 0;  // in this flight
    float sinceLook = 0, idle = 0;
    bool inDanger = false, acted = false;  // something lies ahead; the child has done something about it
    Ref<Object> shown;
    static inline int learned = 0;  // obstacles dodged since the app started
};

}  // namespace shooting::plane_shooter
