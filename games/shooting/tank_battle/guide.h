#pragma once
#include "games/kit/hint_hand.h"
#include "games/shooting/tank_battle/field.h"
#include "games/shooting/tank_battle/tanks.h"
#include "games/shooting/tank_battle/tutorial.h"

namespace shooting::tank_battle {

// Leads the hand that shows how to play: to the nearest tank and later to the star, around what can't be
// broken.
class Guide : public Component {
public:
    struct Order {
        Vec2 push{0};  // of the joystick
        bool fire = false;
        bool operator==(const Order&) const = default;
    };

    Ref<HintHand> hand;
    Ref<Joystick> joystick;
    Ref<Object> attack;
    Ref<BTB_TankPlayer> player;
    Ref<BTB_TutorialController> tutorial;

    bool teaches = false;  // a child that hasn't won yet, or is stuck: it comes sooner

    std::optional<Order> next() const;  // none when there is nothing to do

    void created() override;
    void frame() override;
    FIELDS(hand, joystick, attack, player, tutorial)

private:
    struct Target {
        Vec2 place, motion{0};
    };
    std::optional<Target> target() const;
    Target ahead(const Object& tank) const;
    CellBoard<Ground> field() const;
    void show(const Order& order);

    float untouched = 0, unfired = 0, driven = 0;  // seconds
    bool waitedFor = false;  // a child that had to be helped on is helped sooner, until it hits a tank
    float sinceLook = 0;
    std::optional<Order> shown;
};

}  // namespace shooting::tank_battle
