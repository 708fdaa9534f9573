#pragma once
#include "engine/world/routine.h"

namespace pet {

// The spot where the 3D pet stands, on the home page and in its park.
class PetModel : public Component {
public:
    Ref<Object> NowChick;  // none until one is placed

    // Places the model that the server names, from the device or the content server. When it can't be had the
    // user is told, and the answer is false. Of several requests the last one counts.
    Task<bool> load(std::string modelName3d);
    void SetChicken(Ref<Object> model);  // a copy of it takes the place of the one before

    bool busy() const;              // with anything but waving
    void act(std::string trigger);  // "Eat", "Play" or "Wash"; nothing while it is busy or not there
    FIELDS(act)

private:
    int latest = 0;
};

// Gives every model at and below this object the cartoon's shading.
void shadeAsCartoon(Object& object);

}  // namespace pet
