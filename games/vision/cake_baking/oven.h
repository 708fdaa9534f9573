#pragma once
// The last two steps: the cake is carried into the oven, and the oven is set as the recipe says.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/vision/cake_baking/cake_baking.h"

namespace vision::cake_baking {

// Beside its Image and a Draggable.
class BackCakeMoveCake : public Component {
public:
    Ref<BackCakeManager> Manager;
    Ref<Image> stove;
    Ref<Object> targetPosition, Next;
    Sound arrivalSound;

    void started() override;
    FIELDS(Manager, stove, targetPosition, Next, arrivalSound)

private:
    void arrive();
};

// One eye reads the recipe, the other what is set.
class Oven : public Component {
public:
    Ref<BackCakeManager> Manager;
    Ref<Text> Temperature, Time;  // of the recipe
    Ref<Text> Value;
    Ref<Image> TimePointer;
    Ref<Object> controls, baking;  // the second takes the place of the first
    Ref<Image> cake, stove;
    Sound startSound;

    void ButtonTemChick(int digit);
    void ButtonTemDel() { enter(_valueTem / 10); }
    void ButtonTimeChick(int position);
    void ButtonCheckOK();

    void started() override;
    FIELDS(Manager, Temperature, Time, Value, TimePointer, controls, baking, cake, stove, startSound,
           ButtonTemChick, ButtonTemDel, ButtonTimeChick, ButtonCheckOK)

private:
    void RandomTemperatureAndTime();
    void enter(int degrees);

    int _temperature = 0, _time = 0;  // asked for: °C and minutes
    int _valueTem = 0, _valueTime = 0;
};

}  // namespace vision::cake_baking
