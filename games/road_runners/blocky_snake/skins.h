#pragma once
#include "games/road_runners/road_kit/characters.h"

namespace road_runners::blocky_snake {

// A snake of the shop. In play its head goes first, and its body is on each parcel.
class B_S_CharacterInfor : public CharacterInforController {
public:
    Ref<Object> head, body;
    FIELDS_OF(CharacterInforController, head, body)
};

Ref<B_S_CharacterInfor> chosenSkin();  // of the scene's list

// Shields have the shape of the snake, all in one colour.
void showAsShield(const Ref<Object>& part, const Ref<Object>& shield, Color color);

}  // namespace road_runners::blocky_snake
