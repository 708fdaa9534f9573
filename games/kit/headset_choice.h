#pragma once
// In a headset nobody can work a dropdown, so chance chooses.
//
//     wear(skins.at(chosenOrDrawn(skinChoice, int(skins.size()))));
#include "engine/base/random.h"
#include "engine/ui/dropdown.h"
#include "games/kit/played_with.h"

// A headset's scene need not have the dropdown.
inline int chosenOrDrawn(const Ref<Dropdown>& choice, int count) {
    return inHeadset() ? randomInt(0, count) : choice->chosen;
}
