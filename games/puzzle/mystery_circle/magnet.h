#pragma once
// Long streaks earn magnets. One of them pulls five blocks off the board.
#include "engine/ui/image.h"
#include "games/puzzle/mystery_circle/well.h"

namespace puzzle::mystery_circle {

class Magnet : public Component {
public:
    Ref<Well> well;
    Ref<Object> UI_Magnetic, UI_Magnetic_Get;  // at work, and on its way to the button
    Ref<Object> UI_Magnetic_Item_Btn;
    Ref<Image> lit;  // on the button, while there are magnets
    Ref<Text> counter;
    Ref<OpacityGroup> UI_Magnetic_Explain;

    int Item_Magnetic_Total = 0;

    void reset();
    void putAway();  // whatever it was doing
    Routine rewardCombo(int combo);
    Routine Item_Get_Magnetic_Act(int n);
    Routine pull();
    void Magnetic_Explain();

    FIELDS(well, UI_Magnetic, UI_Magnetic_Get, UI_Magnetic_Item_Btn, lit, counter, UI_Magnetic_Explain)

private:
    Vec2 buttonPlace() const;  // in the world
    void attract(Piece& piece, int place);

    size_t rewardsGiven = 0;  // in this game
    std::vector<Ref<Object>> load;
    Tween explaining;
};

}  // namespace puzzle::mystery_circle
