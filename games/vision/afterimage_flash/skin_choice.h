#pragma once
// The choice among the common skins, on the start pages of these exercises.
#include "engine/ui/dropdown.h"
#include "engine/world/routine.h"

namespace vision::afterimage_flash {

void listSkins(Dropdown& choice);
Task<bool> fetchChosenSkin(Dropdown& choice);  // in a headset chance chooses

}  // namespace vision::afterimage_flash
