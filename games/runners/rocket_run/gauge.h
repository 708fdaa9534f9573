#pragma once
// How much there is of fuel, power and shield.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/runners/rocket_run/field.h"

namespace runners::rocket_run {

class RR_FillManager : public Component {
public:
    RR_ItemType type = RR_ItemType::FUEL;
    Ref<Image> fillIndicator;
    Ref<Object> fillAnimator;  // sways while little is left
    Ref<Object> offer;         // to buy a full one; shown while it is idle
    float reduce = 6;          // what it loses in 100 frames, in hundredths
    float fill = 0.25f;        // what one item adds
    int boostPrice = 30;       // and one coin has to be left
    Sound alert, noMoney, addMoney;

    float currentFill = 1;
    bool active = false, low = false;
    Signal<bool> onActive;  // a boost begins or ends
    Signal<> onEmpty;       // no fuel

    void ReduceFill(float hundredths);
    void FillIndic();
    void ResetFill();  // full
    void empty();      // and idle
    void ClickOn();    // buys a full one

    void advance();  // each frame of a flight
    FIELDS(type, fillIndicator, fillAnimator, offer, reduce, fill, boostPrice, alert, noMoney, addMoney,
           ClickOn)

private:
    void setFill(float to);
    void setActive(bool on);
    void warn();
    bool warned = false;
};

}  // namespace runners::rocket_run
